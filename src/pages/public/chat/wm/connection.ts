/*
 * Keeps a socket to the add-on open and tells through `errorTips` how the line is. Frames that
 * can't go out are kept in `waiting` and follow in their order at the next opening. Losses are
 * retried until an orderly close or a `clear` frame ends that.
 */
import type { Ref } from 'vue'
import type { KefuFrame } from '@/records/service'
import { openLastingSocket } from '@/runtime/network/lasting-socket'

const quickAttempts = 3
const pause = 3000
/** Begins when it is announced, after the usual pause. */
const longPause = 10_000
/** The add-on has meant to close. */
const orderlyCloses = new Set([1000, 10000])

const frameOf = (a: string, data?: object) => ({ c: 'Message', a, data })

/** The socket to the add-on. It writes how the line is into `errorTips`. */
export function connectAddon(address: string, errorTips: Ref<string>, received: (frame: KefuFrame) => void) {
  const waiting: object[] = []
  let isOpen = false
  let isDismissed = false
  let announcement: ReturnType<typeof setTimeout> | undefined

  const isFinal = (closeCode = 0): boolean => isDismissed || orderlyCloses.has(closeCode)

  const socket = openLastingSocket<KefuFrame>({
    address: () => address,
    ping: { frame: frameOf('ping'), period: 28_000 },
    // Attempts 1 to 3 wait 3 seconds each, later ones 13: 3 until the announcement and the 10 it
    // speaks of.
    retryDelay: (attempt, closeCode) => (isFinal(closeCode) ? undefined : attempt <= quickAttempts ? pause : pause + longPause),
    received(frame) {
      // Noted before the frame is handed on, so that a close which follows it is already final.
      if (frame.msgtype === 'clear') isDismissed = true
      received(frame)
    },
    opened() {
      isOpen = true
      errorTips.value = ''
      // The queue is emptied as it is read, so no frame goes out again at a later opening.
      for (const frame of waiting.splice(0)) socket.send(frame)
    },
    retrying(attempt) {
      if (attempt <= quickAttempts) errorTips.value = `重连WebSocket第${attempt}次`
    },
    failed: () => (errorTips.value = 'WebSocket 发生错误!'),
    dropped(attempt, closeCode) {
      isOpen = false
      if (orderlyCloses.has(closeCode ?? 0)) return
      // A notice that already counts the retries is kept.
      if (!errorTips.value.includes('重连')) errorTips.value = '网络链接已断开!'
      if (attempt <= quickAttempts || isDismissed) return
      announcement = setTimeout(() => (errorTips.value = '每隔10秒将再次尝试重连 WebSocket'), pause)
    },
  })

  return {
    isOpen: (): boolean => isOpen,
    /** While the line is down, frames wait for the next connection. */
    send(action: string, data?: object): void {
      if (!socket.send(frameOf(action, data))) waiting.push(frameOf(action, data))
    },
    close(): void {
      // Otherwise the timer could still write a notice after the chat has been closed.
      clearTimeout(announcement)
      socket.close()
    },
  }
}
