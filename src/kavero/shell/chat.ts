/*
 * Keeps at most one connection to the chat gateway and ties it to the stored token. A changed
 * token closes the old connection and clears what belonged to its session; init then fetches the
 * settings and opens a new one through openIm. Frames come back through dispatch, which passes
 * them to pages as events, hands counters to takeCounts or answers the gateway.
 */
import { CHAT_HOST } from '@/config'
import { $http } from '@/kavero/request'
import type { GatewayConfig } from '@/records/chat'
import type { ChatFrame } from '@/records/frame'
import { isLost, isSet } from '@/records/reply'
import { emitEvent, listen } from '@/runtime/device/bus'
import { getStorage, removeStorage, setStorage, watchStorage } from '@/runtime/device/storage'
import type { LastingSocket } from '@/runtime/network/lasting-socket'
import { forgetCounts, takeCounts } from './counters'
import { openIm, retryDelay } from './im'

let socket: LastingSocket | undefined
/**
 * True while init waits for the settings: there is no socket yet, but a login event must not start
 * a second attempt.
 */
let isOnItsWay = false
/**
 * Raised by each disconnect. An init that finds another number after its wait has been overtaken
 * and gives up.
 */
let lastTurn = 0
let retry: ReturnType<typeof setTimeout> | undefined

export function gatewayAddress({ basic, system = {} }: GatewayConfig): string {
  const host = basic?.host_url || CHAT_HOST
  const isSecure = isSet(system.is_ssl)
  if (isSecure && system.ssl_type === 'reverse_proxy') return `wss://${host}/websocket/`
  return `${isSecure ? 'wss' : 'ws'}://${host}:${system.gateway_port}/`
}

function disconnect(): void {
  lastTurn++
  clearTimeout(retry)
  isOnItsWay = false
  socket?.close()
  socket = undefined
}

/** Opens the one connection to the chat gateway, for the current session, in place of any earlier one. */
export async function init(): Promise<void> {
  disconnect()
  const turn = lastTurn
  isOnItsWay = true
  const reply = await $http('common.chat')
  if (turn !== lastTurn) return
  isOnItsWay = false
  const { data } = reply
  if (data?.emoji) setStorage('chatEmojiList', data.emoji)
  // Read after the wait, so the connection gets the token that holds now.
  const token = getStorage('token')
  if (!token) return
  if (data?.config) socket = openIm(gatewayAddress(data.config), token, dispatch)
  else if (isLost(reply)) retry = setTimeout(() => void init(), retryDelay)
}

/** Sends a frame to the chat gateway; false when it was lost, because the connection is down. */
export function sendChatFrame(frame: object): boolean {
  return socket?.send(frame) ?? false
}

function dispatch(frame: ChatFrame): void {
  const { msg_type, data } = frame
  const message = data?.message ?? {}
  if (msg_type === 'chat_one' || msg_type === 'chat_group') emitEvent(msg_type, frame)
  switch (data?.type) {
    case 'chat_list':
      emitEvent('chat_list', frame)
      break
    case 'chat_num':
      takeCounts(message)
      break
    case 'update_group':
      sendChatFrame({ type: 'update_group', message: { list_id: message.list_id } })
  }
}

/** The connection changes with the session: no page has to see to it. */
export function followSession(changed: () => void): void {
  // Closing comes first, so that no frame of the old session can refill the counters once they are
  // cleared.
  watchStorage('token', () => {
    disconnect()
    removeStorage('chatSessionId')
    forgetCounts()
    if (!getStorage('token')) return
    void init()
    changed()
  })
  listen('login', ({ islogin }) => {
    if (islogin && !socket && !isOnItsWay) void init()
  })
}
