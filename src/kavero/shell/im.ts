/*
 * Opens a lasting socket for one token and mirrors its state in the storage: when the gateway last
 * showed life, whether the chat is open, and the session id it assigned. Each frame goes on to the
 * callback after that.
 */
import type { ChatFrame } from '@/records/frame'
import { emitEvent } from '@/runtime/device/bus'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import { openLastingSocket, type LastingSocket } from '@/runtime/network/lasting-socket'

export const retryDelay = 5000

const noteSignOfLife = (): void => setStorage('socketTime', Math.floor(Date.now() / 1000))

/** One session's connection to the chat gateway. It holds until somebody closes it. */
export function openIm(url: string, token: string, callback: (frame: ChatFrame) => void): LastingSocket {
  const socket = openLastingSocket<ChatFrame>({
    // Built for each attempt, so a reconnect carries the session id received in the meantime.
    address: () => `${url}?${new URLSearchParams({ identify: 'chat', token, session_id: getStorage('chatSessionId') ?? '' })}`,
    ping: { frame: { type: 'ping' }, period: 20_000 },
    silenceLimit: 40_000,
    retryDelay: () => retryDelay,
    opened() {
      noteSignOfLife()
      setStorage('isChatOpen', true)
      emitEvent('chat_connected')
    },
    received(frame) {
      if (frame.type === 'pong') noteSignOfLife()
      if (frame.type === 'init' && frame.data?.session_id) setStorage('chatSessionId', frame.data.session_id)
      callback(frame)
    },
    dropped: () => setStorage('isChatOpen', false),
  })
  return {
    send: socket.send,
    // Removes the mark after closing, so a chat that was ended differs from one that has dropped,
    // which is marked false.
    close() {
      socket.close()
      removeStorage('isChatOpen')
    },
  }
}
