/*
 * Drives the chat connection from sign-in to sign-out against a fake socket, fake timers and a
 * canned answer for "common.chat". Only the lowest layer is replaced, so chat.ts, im.ts,
 * counters.ts and the lasting socket run together. A test plays the gateway by calling the
 * handlers that were passed to openSocket, and moves the clock to let answers, pings and retries
 * happen. chat.ts keeps its connection in module variables, so each test has to end signed out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { emitEvent, listen } from '@/runtime/device/bus'
import { vibrate } from '@/runtime/device/device'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import type { SocketHandlers } from '@/runtime/network/socket'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { playVoicesTip } from './broadcast'
import { followSession, gatewayAddress, init, sendChatFrame } from './chat'

/**
 * Each socket ever opened, oldest first. isClosed is set when the app closes the socket; calling
 * gateway.close() instead plays the far end going away.
 */
const sockets: { url: URL; gateway: Required<SocketHandlers>; isClosed: boolean; sent: object[] }[] = []

vi.mock('@/runtime/network/socket', () => ({
  openSocket(address: string, gateway: Required<SocketHandlers>) {
    const socket = { url: new URL(address), gateway, isClosed: false, sent: [] as object[] }
    sockets.push(socket)
    return { send: (text: string) => socket.sent.push(JSON.parse(text)) > 0, close: () => (socket.isClosed = true) }
  },
}))
vi.mock('./broadcast', () => ({ playVoicesTip: vi.fn<() => void>() }))
vi.mock(import('@/runtime/device/device'), async original => ({ ...(await original()), vibrate: vi.fn<() => void>() }))

const setup = { code: 1, data: { config: { basic: { host_url: 'chat.test' }, system: { gateway_port: 81 } } } }
const live = () => sockets.filter(socket => !socket.isClosed)
/**
 * Moves the clock and lets promises settle on the way, so seconds(0) is enough for an answer that
 * is already due.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
/**
 * Needs a live socket, and throws where there is none.
 */
const arrive = (frame: object) => live()[0]!.gateway.message(JSON.stringify(frame))

let phone: ReturnType<typeof silentPhone>

beforeEach(() => {
  vi.useFakeTimers()
  sockets.length = 0
  phone = silentPhone({ 'common.chat': setup })
  followSession(() => {})
})
// The token goes first, while the timers are still fake: its watcher closes the connection and
// clears a pending retry, which would otherwise reach into the next test.
afterEach(() => {
  removeStorage('token')
  vi.clearAllMocks()
  vi.useRealTimers()
})

/**
 * Storing the token already starts the connection; the login event then finds it on its way and
 * must not start another. The socket exists once the settings have been answered, and open()
 * reports it as connected.
 */
async function signIn(token = 'T1'): Promise<void> {
  setStorage('token', token)
  emitEvent('login', { islogin: true })
  await seconds(0)
  live()[0]?.gateway.open()
}

test.each([
  ['plain', {}, 'ws://chat.test:81/'],
  ['plain, whatever the kind of TLS', { ssl_type: 'reverse_proxy' }, 'ws://chat.test:81/'],
  ['plain, where the server writes its numbers as texts', { is_ssl: '0', ssl_type: 'reverse_proxy' }, 'ws://chat.test:81/'],
  ['with TLS on its own port', { is_ssl: 1, ssl_type: 'cert' }, 'wss://chat.test:81/'],
  ['with TLS behind the web server', { is_ssl: 1, ssl_type: 'reverse_proxy' }, 'wss://chat.test/websocket/'],
])('the gateway is reached %s', (_name, system, address) => {
  expect(gatewayAddress({ basic: { host_url: 'chat.test' }, system: { gateway_port: 81, ...system } })).toBe(address)
})

test("messages come to the account that is signed in, over one connection, and never to the one before", async () => {
  // Without a token the settings are loaded, but no socket is opened.
  void init()
  await seconds(1)
  expect(sockets).toEqual([])

  await signIn('a&b=1')
  expect(sockets).toHaveLength(1)
  // The token holds "&" and "=", which would split the query if it weren't encoded.
  expect(Object.fromEntries(sockets[0]!.url.searchParams)).toEqual({ identify: 'chat', token: 'a&b=1', session_id: '' })

  setStorage('chatSessionId', 'of the first account')
  arrive({ data: { type: 'chat_num', message: { chat_num: 7 } } })
  // Without the event, as some pages do it.
  setStorage('token', 'T2')
  // The old connection is gone as soon as the token changes, before the new settings arrive, so no
  // late message can reach the next account.
  expect(live()).toEqual([])
  expect(getStorage('chat_num')).toBe(0)
  await seconds(0)
  expect(sockets).toHaveLength(2)
  // The session id stored for the first account is not handed over with the second token.
  expect(live()[0]!.url.search).toBe('?identify=chat&token=T2&session_id=')

  removeStorage('token')
  await seconds(60)
  expect(live()).toEqual([])
  expect(sockets).toHaveLength(2)
})

test('coming back to the app twice in a moment leaves one connection', async () => {
  await signIn()
  // Each call closes what is there and takes a new turn. The first call's answer then finds its
  // turn outdated and opens nothing.
  void init()
  void init()
  await seconds(1)
  expect(live()).toHaveLength(1)
})

test('a gateway that was away is found again, also when it was away from the start', async () => {
  setStorage('token', 'T1')
  await seconds(0)
  live()[0]!.gateway.close()
  // Eleven failed rounds, each exactly 5 seconds after the last: the delay doesn't grow, and the
  // attempts don't run out.
  for (let attempt = 2; attempt <= 12; attempt++) {
    await seconds(5)
    expect(sockets).toHaveLength(attempt)
    live()[0]!.gateway.close()
  }
  expect(sendChatFrame({ type: 'message' })).toBe(false)
  await seconds(5)
  live()[0]!.gateway.open()
  expect(sendChatFrame({ type: 'message' })).toBe(true)
  // The time of one ping and half the silence limit: a connection that holds is not replaced by a
  // 14th.
  await seconds(20)
  expect(sockets).toHaveLength(13)
})

test('open conversations hear each time that the connection is back, and the gateway gets its session id again', async () => {
  const connected = vi.fn<() => void>()
  const stop = listen('chat_connected', connected)
  await signIn()
  arrive({ code: 1, type: 'init', msg_type: 'chat_one', data: { session_id: 's7' } })
  live()[0]!.gateway.close()
  await seconds(5)
  // The new socket exists but hasn't opened yet, so nothing is announced. Its address already
  // carries the session id, because it is built anew for each attempt.
  expect(connected).toHaveBeenCalledTimes(1)
  expect(live()[0]!.url.searchParams.get('session_id')).toBe('s7')
  live()[0]!.gateway.open()
  expect(connected).toHaveBeenCalledTimes(2)
  stop()
})

test('a phone that starts without network gets its messages later', async () => {
  // Without an answer there is no gateway address to try, so init itself has to ask again 5
  // seconds later.
  delete phone.replies['common.chat']
  setStorage('token', 'T1')
  await seconds(1)
  phone.replies['common.chat'] = setup
  await seconds(5)
  expect(live()).toHaveLength(1)
})

test('a connection holds while pings are answered, and is replaced when the gateway falls silent', async () => {
  await signIn()
  // Five answered pings take 100 seconds, well beyond the silence limit of 40, so it is the
  // answers that keep the connection.
  for (let ping = 1; ping <= 5; ping++) {
    await seconds(20)
    expect(live()[0]!.sent).toHaveLength(ping)
    arrive({ code: 1, type: 'pong' })
  }
  expect(sockets).toHaveLength(1)
  await seconds(90)
  expect(sockets.length).toBeGreaterThan(1)
  expect(live()).toHaveLength(1)
})

test('an unread counter sounds when it rises, and only then', async () => {
  await signIn()
  // Delivers one counter frame and returns the sounds it caused; each sound must come with one
  // vibration.
  const heard = (message: object) => {
    vi.mocked(playVoicesTip).mockClear()
    vi.mocked(vibrate).mockClear()
    arrive({ code: 1, data: { type: 'chat_num', message } })
    const sounds = vi.mocked(playVoicesTip).mock.calls.map(([address]) => address.split('/').at(-1))
    expect(vibrate).toHaveBeenCalledTimes(sounds.length)
    return sounds
  }
  expect(heard({ chat_num: 2 })).toEqual(['chat.mp3'])
  expect(heard({ chat_num: 2 })).toEqual([])
  // A fall is silent but remembered, so the next 2 is a rise from 1 and sounds again.
  expect(heard({ chat_num: 1 })).toEqual([])
  expect(heard({ chat_num: '2', baru_num: 1 })).toEqual(['chat.mp3', 'circle.mp3'])
  setStorage('isVoice', true)
  expect(heard({ chat_num: 5, baru_num: 1 })).toEqual([])
  removeStorage('isVoice')
  // The rise to 5 was noted while the sound was off, so it isn't made up for afterwards.
  expect(heard({ chat_num: 5, baru_num: 1 })).toEqual([])
  expect([getStorage('chat_num'), getStorage('baru_num')]).toEqual([5, 1])
})

test('frames reach the pages that wait for them; what is no frame disturbs nobody', async () => {
  await signIn()
  const told: unknown[] = []
  const stop = (['chat_one', 'chat_group', 'chat_list'] as const).map(name => listen(name, frame => told.push([name, frame.data?.type])))
  // This frame is told twice, once for its msg_type and once for the type of its data.
  arrive({ msg_type: 'chat_one', data: { type: 'chat_list' } })
  arrive({ msg_type: 'chat_group', data: null })
  // The first text is no JSON, the second is JSON but no record; neither may reach a page or
  // throw.
  live()[0]!.gateway.message('hello')
  live()[0]!.gateway.message('null')
  arrive({ data: { type: 'update_group', message: { list_id: 'g5' } } })
  expect(told).toEqual([['chat_one', 'chat_list'], ['chat_list', 'chat_list'], ['chat_group', undefined]])
  // The group update is sent back to the gateway with its list_id and told to no page.
  expect(live()[0]!.sent).toEqual([{ type: 'update_group', message: { list_id: 'g5' } }])
  for (const end of stop) end()
})
