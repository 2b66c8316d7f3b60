/*
 * Plays whole conversations through the chat page and checks that messages survive reloads, lost
 * answers and an absent gateway without being doubled, reordered or dropped. Where a test has two
 * phones, the second joins the `world` of the first, so that both talk in the same conversation.
 * Faults are set up with `control` and `reply`; afterwards the bubbles on screen are compared with
 * the calls that `sent` has recorded. The scrolling tests measure positions instead, since the
 * reader's place has to hold while rows are added above or below it.
 */
import { expect, test } from 'vitest'
import { heldReply, person, type App } from '../app'
import { arrive, bubbles, connected, eventually, groupPage, openChat, say, sendPictures, speak, withLisi, withZhangsan, write } from '../scenes/chat'

const slow = 90_000

/**
 * A text that isn't drawn has no box, so this throws for a message that lies too far away to be
 * rendered.
 */
const topOf = async (app: App, text: string): Promise<number> => (await app.find(text).boundingBox())!.y
const scrollBy = (app: App, top: number) => app.page.locator('.chat-scroller').evaluate((box, by) => box.scrollBy({ top: by }), top)
/**
 * Positions in the scroller run backwards: 0 is the newest message and anything further up is
 * negative. After scrolling by -600 from the end this gives 600.
 */
const fromEnd = (app: App) => app.page.locator('.chat-scroller').evaluate(box => Math.abs(box.scrollTop))
/**
 * The second callback can only run once the frame of the first has been laid out, so scroll
 * handlers and the redraw they cause have had their turn.
 */
const nextFrames = (app: App) => app.page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))))
const numbered = (word: string, count: number): string[] => Array.from({ length: count }, (_, place) => `${word}${place + 1}`)

test('text, picture and voice arrive on the other phone in order and once, also when the gateway goes away', { timeout: slow }, async () => {
  const mine = await openChat(withLisi, { microphone: true, now: new Date() })
  const theirs = await openChat(withZhangsan, { world: mine.world, signedIn: 'lisi2024' })
  await write(mine, '一')
  await theirs.sees('一')

  // From here on nothing reaches the phones through the gateway, while ordinary calls still go
  // through.
  await mine.control('gateway', { away: true })
  await sendPictures(mine)
  // The picture needs its place in the conversation before the recording starts, otherwise the
  // order checked at the end would be a matter of luck.
  await eventually(() => bubbles(mine)).toHaveLength(2)
  await speak(mine, 2)
  // One upload is for the picture and one for the voice. Both must be under way before the other
  // side answers, as 二 is expected after them.
  await mine.sends('imchat.Preload', 2)
  await write(theirs, '二')
  await theirs.sends('imchat.textMsgV2')
  await mine.control('gateway', { away: false })
  await mine.pass(15)
  await connected(mine, 'lisi2024')
  await mine.sees('二')
  await write(mine, '三')

  // Both phones must show the same five bubbles. A message that came by the gateway and again from
  // the history would make the list longer and fail here.
  for (const phone of [mine, theirs]) await eventually(() => bubbles(phone)).toEqual(['一', '图片', '语音', '二', '三'])
  await theirs.tap('.voice')
  await theirs.sends('imchat.voice_read')
  await eventually(() => theirs.find('.unheard').count()).toBe(0)
})

test('what a phone was sending when it was reloaded arrives once, and its picture still shows', { timeout: slow }, async () => {
  // The first text gets no answer for now, so the picture and the second text are still unfinished
  // when the page is reloaded.
  const mine = await openChat(withLisi, { now: new Date(), replies: { 'imchat.textMsgV2': heldReply() } })
  const theirs = await openChat(withZhangsan, { world: mine.world, signedIn: 'lisi2024' })
  await write(mine, '先到')
  await sendPictures(mine)
  await eventually(() => bubbles(mine)).toEqual(['先到', '图片'])
  await write(mine, '后到')
  // The override has to go before the reload, so that the repeated call gets the server's own
  // answer.
  await mine.reply('imchat.textMsgV2', undefined)
  await mine.reload()
  await arrive(mine, ['先到', 'image', '后到'])

  for (const phone of [mine, theirs]) {
    await eventually(() => bubbles(phone)).toEqual(['先到', '图片', '后到'])
    await phone.find('.picture.shown').waitFor()
  }
  // The call repeated after the reload must equal the first in each field. A fresh `uuid` would
  // turn the same words into a second message.
  const [first, again] = mine.sent('imchat.textMsgV2')
  expect(again).toEqual(first)
})

test('a message whose answer was lost is found in the history instead of being sent twice', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.textMsgV2': 'lost' } })
  // Without the gateway the message can't come back as a push, which leaves the history as the way
  // to learn that it arrived.
  await app.control('gateway', { away: true })
  await write(app, '到了吗')
  await app.sends('imchat.textMsgV2')
  await eventually(() => app.find('.sending, .failed').count()).toBe(0)
  expect(app.sent('imchat.textMsgV2')).toHaveLength(1)
  expect(await bubbles(app)).toEqual(['到了吗'])
})

test('messages written without a network are marked, and one tap sends them in their order', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.textMsgV2': 'offline' } })
  await write(app, '甲')
  await write(app, '乙')
  await eventually(() => app.find('.failed').count()).toBe(2)
  await app.reply('imchat.textMsgV2', undefined)
  // Two messages carry the mark, but it is tapped once: that tap has to set both going.
  await app.tap('未发送，点击重发')
  const lisi = await app.person('lisi2024')
  const heard = async () => (await lisi.call('imchat.messageListChat_V2', { list_id: 31 })).list.map(({ msg }) => msg.content)
  // The history lists the newest message first, so 甲 before 乙 reads as 乙, 甲 here.
  await eventually(heard).toEqual(['乙', '甲'])
  await eventually(() => app.find('.sending, .failed').count()).toBe(0)
})

test('a refused picture stays out of the upload queue, and gets through with the second try', async () => {
  const app = await openChat(groupPage(41))
  await app.sees('幸福里邻居群(12)')
  await app.control('chat/group', { list_id: 41, settings: { isMuted: true } })
  await sendPictures(app)
  await app.find('.failed').waitFor()
  // The list may never have been stored, which counts as empty. A picture left in it would be
  // uploaded although the group refused its message.
  expect((await app.stored('uploadList')) ?? []).toEqual([])
  expect(app.sent('imchat.sample')).toEqual([])

  await app.control('chat/group', { list_id: 41, settings: { isMuted: false } })
  await app.tap('未发送，点击重发')
  const { uuid } = await app.sends('imchat.Preload')
  const fields = { list_id: '41', content_type: 'image', content: '', voice_time: 0, type: 1, uuid }
  // The refused try and the second one carry the same `uuid`, and so does the upload, which ties
  // the file to its message.
  expect(app.sent('imchat.textMsgV2')).toEqual([fields, fields])
})

test('2,000 messages open at their end and scroll back to the first without moving the reader', { timeout: slow }, async () => {
  // The world is made before the page opens, so that the 2,000 messages already exist when the
  // group is entered.
  const me = await person()
  const app = await openChat('/pages/index/chat', { world: me.world })
  await app.control('chat/history', { list_id: 41, count: 2000 })
  await app.tap('幸福里邻居群')
  await eventually(() => app.find('.entry').count()).toBe(50)
  expect(await fromEnd(app)).toBe(0)

  const jumps = await app.page.locator('.chat-scroller').evaluate(async box => {
    const frame = () => new Promise(done => requestAnimationFrame(() => setTimeout(done)))
    const rows = box.getElementsByClassName('entry')
    const moves: number[] = []
    while (rows.length < 2000) {
      // `rows` is live, so `rows[0]` becomes another element as soon as older messages are added.
      // The element itself is kept to measure the same message before and after.
      const [count, first] = [rows.length, rows[0]!.querySelector('.chat-row')!]
      // This lies beyond the oldest row, and the browser stops at the limit. Arriving there makes
      // the page fetch older messages.
      box.scrollTop = -box.scrollHeight
      const before = first.getBoundingClientRect().top
      while (rows.length === count) await frame()
      await frame()
      moves.push(Math.abs(first.getBoundingClientRect().top - before))
    }
    return moves
  })
  // Less than 2 pixels leaves room for rounding, but not for a row that jumps.
  expect(Math.max(...jumps)).toBeLessThan(2)
  await scrollBy(app, -10_000)
  await app.sees('（第1条）')

  // Only what is near is drawn, and gets a tick box.
  await app.longPress('早呀，今天天气真好（第1条）')
  await app.tap('多选')
  await app.find('.tick').first().waitFor()
  expect(await app.find('.tick').count()).toBeLessThan(150)
  // Far more than the height of the list, so this ends at the newest message, whose row must get
  // its tick box on being drawn again.
  await scrollBy(app, 1_000_000)
  await app.find('.entry').last().locator('.tick').waitFor()
})

test('who reads near the end sees each new message, and who reads further up is not moved', async () => {
  const app = await openChat(groupPage(41))
  await say(app, 'lisi2024', 41, numbered('旧', 60))
  await app.sees('旧60')
  // 600 pixels up still counts as near the end, so the next message pulls the view down to 0. The
  // 1500 further below does not.
  await scrollBy(app, -600)
  await nextFrames(app)
  await say(app, 'lisi2024', 41, ['近'])
  await app.sees('近')
  await eventually(() => fromEnd(app)).toBe(0)

  await scrollBy(app, -1500)
  await nextFrames(app)
  const before = await topOf(app, '旧30')
  await say(app, 'lisi2024', 41, numbered('新', 100))
  await app.sees('新100')
  await nextFrames(app)
  expect(Math.abs((await topOf(app, '旧30')) - before)).toBeLessThan(2)
  // 60 old messages and 近 make 61 bubbles, so the slice starts with the first of the new ones.
  expect((await bubbles(app)).slice(61)).toEqual(numbered('新', 100))
  // 161 messages have come in by now, yet the remarks were asked for once and not per message.
  expect(app.sent('imchat.get_user_remarks')).toHaveLength(1)
})

test('after a long absence of the gateway nothing is missing between the old messages and the new', async () => {
  const app = await openChat(withLisi, { now: new Date() })
  // One message is on screen before the gap, so the test can tell whether the missed ones are
  // joined on behind it.
  await say(app, 'lisi2024', 31, ['之前'])
  await app.sees('之前')
  await app.control('gateway', { away: true })
  await say(app, 'lisi2024', 31, numbered('漏', 45))
  await app.control('gateway', { away: false })
  await app.pass(15)
  await eventually(() => bubbles(app)).toEqual(['之前', ...numbered('漏', 45)])
})
