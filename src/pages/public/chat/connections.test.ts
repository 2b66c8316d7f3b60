/*
 * Tests how the two service chats hold on to their connection, with a fake socket and fake timers.
 * Each socket that gets opened is recorded in `sockets` with its address, its handlers and what
 * was sent over it. A test plays the server by calling the handlers of the newest one and moves
 * the clock with `pass`; a reconnect shows as one more record.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { setStorage } from '@/runtime/device/storage'
import type { SocketHandlers } from '@/runtime/network/socket'
import { silentPhone } from '../../../../tests/harness/silent-phone'
import { openServiceChat } from './kavero/chat'
import { connectAddon } from './wm/connection'

const sockets: { address: string; server: Required<SocketHandlers>; sent: unknown[] }[] = []

vi.mock('@/runtime/network/socket', () => ({
  openSocket(address: string, server: Required<SocketHandlers>) {
    const sent: unknown[] = []
    sockets.push({ address, server, sent })
    // `push` returns the new length, so `send` reports success. `close` tells the handlers
    // nothing: a drop happens only when a test calls `server().close`.
    return { send: (text: string) => sent.push(JSON.parse(text)) > 0, close() {} }
  },
}))

const server = () => sockets.at(-1)!.server
const arrive = (frame: object) => server().message(JSON.stringify(frame))
const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000)

beforeEach(() => {
  vi.useFakeTimers()
  silentPhone({})
  sockets.length = 0
})
afterEach(() => void vi.useRealTimers())

function openTemplate() {
  const dropped = vi.fn<(isFinal: boolean) => void>()
  setStorage('token', 'T')
  openServiceChat({ basic: { host_url: 'chat.test' }, system: { gateway_port: 81 } }, { opened() {}, received() {}, dropped })
  server().open()
  return dropped
}

function openAddon() {
  const notice = ref('')
  const connection = connectAddon('ws://kefu.test', notice, () => {})
  server().open()
  return { notice, connection }
}

it('the template chat comes back to its session, and gives up after twelve attempts in a row', () => {
  const dropped = openTemplate()
  // 5 seconds is the chat's own retry delay, so each round ends with a new socket that the next
  // round can close.
  const failAttempts = (count: number) => Array.from({ length: count }, () => (server().close(1006), pass(5)))
  arrive({ code: 1, type: 'init', data: { session_id: 'S' } })
  // An init frame without code 1 must not replace the session: the address below still has `S`.
  arrive({ code: 0, type: 'init', data: { session_id: 'refused' } })
  failAttempts(11)
  expect(sockets.at(-1)!.address).toBe('ws://chat.test:81/?token=T&session_id=S')
  // Opening ends the row of failures. Had the count gone on from 11, the chat would have given up
  // during the next 12 rounds.
  server().open()
  failAttempts(12)
  expect(dropped).toHaveBeenLastCalledWith(false)
  server().close(1006)
  pass(600)
  expect(dropped).toHaveBeenLastCalledWith(true)
  // The first socket, 11 retries before the successful opening and 12 after it; the last close
  // adds none.
  expect(sockets).toHaveLength(1 + 11 + 12)
})

it('the template chat takes silence for a drop only from a server that has answered pings', () => {
  const dropped = openTemplate()
  pass(60)
  expect(sockets[0]!.sent).toEqual([{ type: 'ping' }, { type: 'ping' }, { type: 'ping' }])
  expect(dropped).not.toHaveBeenCalled()
  arrive({ code: 1, type: 'pong' })
  pass(20)
  arrive({ code: 1, type: 'pong' })
  // The second pong started the silence afresh, so the 45 second limit is reached exactly here,
  // and not 20 seconds sooner.
  pass(45)
  expect(dropped).toHaveBeenCalledOnce()
})

it('the add-on is tried three times quickly and then slowly, and gets what has waited', () => {
  const { notice, connection } = openAddon()
  const after = (seconds: number) => (pass(seconds), [sockets.length, notice.value])
  server().close(1006)
  connection.send('leaveMessage', { contact: '1' })
  expect(after(2)).toEqual([1, '网络链接已断开!'])
  expect(after(1)).toEqual([2, '重连WebSocket第1次'])
  // No second one opens beside it.
  expect(after(60)).toEqual([2, '重连WebSocket第1次'])
  for (const attempt of [2, 3]) {
    server().close(1006)
    expect(after(3)).toEqual([attempt + 1, `重连WebSocket第${attempt}次`])
  }
  // An error followed by a close must count as one drop: only one socket is added, after 3 + 10
  // seconds.
  server().error()
  server().close(1006)
  expect(after(2)).toEqual([4, '网络链接已断开!'])
  expect(after(10)).toEqual([4, '每隔10秒将再次尝试重连 WebSocket'])
  expect(after(1)[0]).toBe(5)
  server().open()
  expect(after(28)).toEqual([5, ''])
  // The message was sent while the line was down. It waits through all the failed sockets and goes
  // out on the fifth, ahead of the ping.
  expect(sockets[4]!.sent).toEqual([{ c: 'Message', a: 'leaveMessage', data: { contact: '1' } }, { c: 'Message', a: 'ping' }])
})

it.each([
  ['has closed in order', 1000, 'show_msg'],
  ['has sent the client away', 1006, 'clear'],
])('an add-on that %s is left alone', (_, closeCode, msgtype) => {
  openAddon()
  arrive({ msgtype })
  server().close(closeCode)
  pass(60)
  expect(sockets).toHaveLength(1)
})
