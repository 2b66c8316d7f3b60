/*
 * Plays a group's voice lesson with several phones at once and checks it at three places: the
 * sound that leaves a speaker, the state of the microphone tracks, and the rooms that the control
 * call reports. A host opens the group with a microphone, listeners join in the host's world, and
 * the taps of `startRoom` begin the lesson. Sound and tracks change some time after a tap, so
 * those readings are polled through `eventually`. `watchMicrophone` sees only what is opened after
 * it, so it has to be called before `startRoom`.
 */
import { expect, it } from 'vitest'
import { heldReply, lateReply, openApp, type App, type AppOptions } from '../app'
import { connected, eventually, groupPage, openChat } from '../scenes/chat'

/** zhangsan1 owns this group, and so may host. */
const group = groupPage(42)

/**
 * The options are spread last, so a test can take the microphone away again with `microphone:
 * undefined`.
 */
const openHost = (options: AppOptions = {}) => openChat(group, { microphone: true, ...options })
/**
 * `[[42, [8]]]` is a room in group 42 with user 8 listening, `[[42, []]]` a room that nobody
 * listens to, and `[]` no room at all.
 */
const rooms = (app: App) => app.control<[groupId: number, listeners: number[]][]>('voice/rooms')

/** Chromium offers calls over the loopback, all that a machine may have, only to pages that may use the microphone. */
const allowCalls = (app: App) => app.page.context().grantPermissions(['microphone'])

/**
 * The permission comes before the group is opened, because a listener who joins a running lesson
 * hears it without another tap. Returns once the group page has sent `imchat.get_sign`.
 */
async function join(host: App, signedIn: string): Promise<App> {
  const app = await openApp('/pages/index/chat', { world: host.world, signedIn })
  await Promise.all([allowCalls(app), connected(app, signedIn)])
  await app.sends('imchat.chatListV2')
  await app.open(group)
  await app.sends('imchat.get_sign')
  return app
}

async function startRoom(host: App): Promise<void> {
  await host.tap('更多')
  await host.tap('空中课堂')
  await host.tap('立即开启')
}

/** Measures what comes out of the phone's speaker. */
const hears = (app: App): Promise<boolean> =>
  app.page.evaluate(async () => {
    const speaker = document.querySelector('audio')
    // The meter below reads the stream itself, which goes on behind a muted or paused element, so
    // those cases must count as silence here.
    if (!speaker?.srcObject || speaker.muted || speaker.paused) return false
    const sound = new AudioContext()
    const meter = sound.createAnalyser()
    sound.createMediaStreamSource(speaker.srcObject as MediaStream).connect(meter)
    // By the sound's own clock, which a busy machine doesn't shorten.
    while (sound.currentTime < 0.3) await new Promise(resolve => setTimeout(resolve, 50))
    const wave = new Float32Array(meter.fftSize)
    meter.getFloatTimeDomainData(wave)
    // Polling calls `hears` again and again, and each call makes its own context, so they would
    // pile up if left open.
    await sound.close()
    // Samples lie between -1 and 1, and silence stays near 0. One peak above 0.05 is enough.
    return Math.max(...wave) > 0.05
  })

/**
 * Each phone is polled by itself and passes at its first expected reading. This doesn't prove that
 * the state lasts.
 */
const allHear = (listeners: App[], isHeard: boolean) => Promise.all(listeners.map(app => eventually(() => hears(app)).toBe(isHeard)))

/** From now on tells whether any microphone that the app has opened still picks up sound. */
async function watchMicrophone(app: App): Promise<() => Promise<string[]>> {
  // The array lives in the page and the handle points to it, so the returned function also sees
  // tracks that were added later. A reload would lose both.
  const tracks = await app.page.evaluateHandle(() => {
    const opened: MediaStreamTrack[] = []
    const open = navigator.mediaDevices.getUserMedia
    navigator.mediaDevices.getUserMedia = wish => open(wish).then(stream => (opened.push(...stream.getTracks()), stream))
    return opened
  })
  // A live but disabled track reads as "muted". An ended one stays "ended" even if it was disabled
  // before.
  return () => tracks.evaluate(all => all.map(({ readyState, enabled }) => (readyState === 'live' && !enabled ? 'muted' : readyState)))
}

it('two listeners hear the host, and no longer once the host mutes, ends, or closes the app', { timeout: 120_000 }, async () => {
  const host = await openHost()
  await allowCalls(host)
  const early = await join(host, 'lisi2024')
  await startRoom(host)
  await early.sees('正在收听')
  const late = await join(host, 'gaofei110')
  await allHear([early, late], true)

  await early.tap('关闭声音')
  // Turning the sound off concerns one phone only: the other listener must go on hearing the host.
  await Promise.all([allHear([early], false), allHear([late], true)])
  await early.tap('打开声音')
  await host.tap('关闭麦克风')
  await allHear([early, late], false)
  await host.tap('打开麦克风')
  await allHear([early, late], true)

  await host.tap('结束空中课堂')
  await host.tap('立即结束')
  await allHear([early, late], false)
  await early.seesNot('正在收听')

  await startRoom(host)
  await allHear([early, late], true)
  await host.page.close()
  await allHear([early, late], false)
  // Nobody has tapped the end this time. The room disappears after the clock that the phones share
  // has moved on by 31 seconds.
  await early.control('clock', { seconds: 31 })
  await late.seesNot('正在收听')
  expect(await rooms(early)).toEqual([])
})

it('a host is asked before leaving, and the microphone closes whatever the server says', async () => {
  const host = await openHost()
  const microphone = await watchMicrophone(host)
  await startRoom(host)
  await host.sees('正在讲课')
  await host.back()
  await host.tap('返回')
  await host.tap('取消')
  // The bar leaves the composer free above its highest panel.
  await host.tap('表情')
  await host.tap('.faces button')
  await host.tap('发送')
  await host.tap('更多')
  await host.tap('空中课堂')
  await host.sees('空中课堂进行中，请勿重复点击')

  // The answer is a refusal and is held back, so the test can look at the microphone both before
  // and after it.
  const check = heldReply({ code: 0, msg: '房间不存在' })
  await host.reply('imchat.destroy_room', check)
  await host.tap('群设置')
  await host.tap('立即结束')
  await host.arrives('/pages/user/group_chat/group/group_set')
  // The settings are open and the track is already silent while the answer is outstanding. The
  // refusal then still has to end it.
  await eventually(microphone).toEqual(['muted'])
  check.release()
  await eventually(microphone).toEqual(['ended'])

  // The step to the settings is used up.
  await host.back()
  // Takes the planted refusal away, so that this time the room really ends and the list becomes
  // empty.
  await host.reply('imchat.destroy_room', undefined)
  await startRoom(host)
  await host.tap('结束空中课堂')
  await host.tap('立即结束')
  await eventually(() => rooms(host)).toEqual([])
  await host.arrives(group)
})

it('a host who reloads comes back muted and keeps the room alive; leaving the page ends it', async () => {
  // `pass` needs a phone that was opened with `now`.
  const host = await openHost({ now: new Date() })
  await startRoom(host)
  await host.sees('正在讲课')
  await host.reload()
  await host.sees('已静音')
  await host.tap('关闭声音')
  // Turning the speaker off and on must not open the microphone, which the reload has left muted.
  await host.tap('打开声音')
  await host.sees('已静音')
  const beats = () => host.sentFrames().filter(frame => (frame as { type: string }).type === 'chat_room')
  const before = beats().length
  await host.pass(10)
  await eventually(() => beats().length).toBeGreaterThan(before)
  // `toEqual` also compares types: `room_id` goes out as a number, but `user_id` and `list_id` as
  // strings.
  const message = { room_id: 100042, user_id: expect.stringMatching(/^\d+$/), list_id: '42' }
  expect(beats().at(-1)).toEqual({ identify: 'chat', type: 'chat_room', message })

  await host.back()
  await host.arrives('/pages/index/chat')
  await eventually(() => rooms(host)).toEqual([])
})

it('a host who is on the air can mute before the server has confirmed the room', async () => {
  const host = await openHost()
  const microphone = await watchMicrophone(host)
  const [check, create] = [heldReply(), lateReply()]
  await host.reply('imchat.create_room', check)
  await startRoom(host)
  await host.sends('imchat.create_room')
  await host.tap('关闭麦克风')
  await host.sees('操作失败')
  // Planted while the first request is still held, so that it meets the second one, which goes out
  // after the release. Muting fails during the first and has to work during the second.
  await host.reply('imchat.create_room', create)
  check.release()
  await host.sends('imchat.create_room', 2)
  await host.tap('关闭麦克风')
  await eventually(microphone).toEqual(['muted'])
  create.release()
  await host.sees('已静音')
})

it.each<[string, AppOptions, string]>([
  ['without a microphone', { microphone: undefined }, '无法使用麦克风'],
  ['that the server refuses', { replies: { 'imchat.create_room': { code: 0 } } }, '空中课堂开启失败'],
])('a start %s is said to have failed, and leaves no bar and no heartbeat', async (_, options, text) => {
  const host = await openHost({ now: new Date(), ...options })
  await startRoom(host)
  await host.sees(text)
  await host.seesNot('连接中')
  await host.pass(25)
  // In the test above another beat comes within 10 seconds, so one left running would show in
  // these 25 as a second frame.
  expect(host.sentFrames().filter(frame => (frame as { type: string }).type === 'chat_room')).toHaveLength(1)
  expect(await rooms(host)).toEqual([])
})

it('whoever can’t hear a lesson on their phone is told so once, and again for the next lesson', async () => {
  const lisi = await openChat(group, { signedIn: 'lisi2024', before: app => app.page.addInitScript('delete window.RTCPeerConnection') })
  const host = await lisi.person('zhangsan1')
  const [room, notice] = [{ list_id: 42, room_id: 100042 }, '空中课堂暂不可用']
  await host.call('imchat.create_room', { ...room, type: 'create' })
  await lisi.sees(notice)
  await lisi.seesNot(notice)
  await lisi.looksElsewhere()
  expect(await lisi.screen()).not.toContain(notice)
  await host.call('imchat.destroy_room', { ...room, type: 'end' })
  // The next lesson has the same `room_id`, so that number alone can't decide whether the notice
  // was already shown.
  await host.call('imchat.create_room', { ...room, type: 'create' })
  await lisi.sees(notice)
})

it('a listener with the group open twice is in the room once, and leaves it with the page', async () => {
  const lisi = await openChat(group, { signedIn: 'lisi2024' })
  // The extra parameter makes this a different address, so the same group opens as a second page.
  await lisi.open(`${group}&again=1`)
  await lisi.sends('imchat.getChatDetails', 2)
  const host = await lisi.person('zhangsan1')
  await host.call('imchat.create_room', { list_id: 42, room_id: 100042, type: 'create' })
  await lisi.sees('正在收听')
  expect(await rooms(lisi)).toEqual([[42, [8]]])
  expect(await lisi.page.locator('audio').count()).toBe(1)

  await lisi.tap('返回')
  await lisi.arrives('/pages/index/chat')
  // The room stays, now without listeners, because the host hasn't ended it.
  await eventually(() => rooms(lisi)).toEqual([[42, []]])
  expect(await lisi.page.locator('audio').count()).toBe(0)
})
