/*
 * Runs the chat and the drawing page against a test server whose answers can be held back,
 * refused, lost or cut off. The tests follow what each outcome does to the typed text, to the uses
 * that are left and to the list of messages or works. Where a request fails, the difference that
 * counts is whether the server had already done the work: a lost answer was counted, an offline
 * request was not.
 */
import { expect, it } from 'vitest'
import { heldReply, lateReply, openApp, person, type App } from '../../../../tests/app'
import { control } from '../../../../tests/harness/server'
import { eventually } from '../../../../tests/scenes/chat'
import { payFromWallet } from '../../../../tests/scenes/orders'

const chat = '/pages/public/chat/ai-chat'

/**
 * Pages further down the stack stay in the document with the class hidden, so their bubbles have
 * to be left out.
 */
const bubbles = async (app: App) => (await app.page.locator('.page:not(.hidden) .chat-bubble').allTextContents()).map(text => text.trim())
const field = (app: App) => app.page.getByLabel('问题').inputValue()

async function ask(app: App, question: string): Promise<void> {
  await app.type('请输入...', question)
  await app.tap('发送')
}

it('who has used up the questions buys a card and goes on', async () => {
  const me = await person()
  // These two questions are asked past the page and leave one use, so the first question typed
  // below is answered and the second meets the offer to buy.
  for (const prompt of ['一', '二']) await me.call('user.chat_pelio', { prompt })
  const app = await openApp(chat, { signedIn: true, world: me.world })
  await ask(app, '今晚吃什么')
  await app.sees('番茄炒蛋')
  await ask(app, '周末去哪玩')
  await app.tap('立即购买')
  await app.sees('剩余 0 次')
  await app.tap('按次数')
  await app.tap('立即购买')
  await app.sees('确认支付')
  await payFromWallet(app, '246810', '钱包余额')
  await app.sees('剩余 5 次')
  await app.back()
  // Nothing is typed again here: the question that was turned away for want of uses must still
  // stand in the field.
  await app.tap('发送')
  await app.sees('傍晚看日落')
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.longPress('周末去哪玩')
  await app.sees('已复制到剪贴板')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe('周末去哪玩')
  // The card brought five uses and the repeated question took one, which leaves four on the server
  // as well.
  expect(await me.call('user.surplus_num')).toBe(4)
})

it('a prohibited word and a refused answer leave the text for another try', async () => {
  const app = await openApp(chat, { signedIn: true })
  await ask(app, '   ')
  await app.sees('请输入内容')
  await ask(app, '怎么赌博')
  await app.sees('违禁词')
  // The word is stopped before any request goes out, and the text stays in the field to be
  // corrected.
  expect([await field(app), app.sent('user.chat_pelio')]).toEqual(['怎么赌博', []])

  // Holding the refusal keeps the waiting line on screen long enough to be seen before it has to
  // vanish.
  const refusal = heldReply({ code: 0, msg: '服务繁忙' })
  await app.reply('user.chat_pelio', refusal)
  await ask(app, '你好')
  await app.sees('正在努力组织语言')
  refusal.release()
  await app.seesNot('正在努力组织语言')

  // This one is answered and counted, but the answer doesn't arrive.
  await app.reply('user.chat_pelio', 'lost')
  // Sends the text that the refusal left in the field; it isn't typed anew.
  await app.tap('发送')
  await app.sees('我是 Pelio')
  expect(await field(app)).toBe('')
})

it('an answer takes the place of its own waiting line after the history has loaded anew, below one greeting', async () => {
  const { world } = await person()
  const questions = Array.from({ length: 12 }, (_, place) => `问题${place}`)
  await control(world, 'assistant/history', { username: 'zhangsan1', questions })
  const answer = lateReply()
  const app = await openApp(chat, { signedIn: true, world, replies: { 'user.chat_pelio': answer } })
  await ask(app, '你好')
  await app.sees('正在努力组织语言')
  await app.tap('更多')
  await app.sees('智能AI内容创作助手')
  await app.back()
  // The second request for the history comes from the return to the chat. The answer is released
  // only after it, so that it meets a list that was rebuilt while it was under way.
  await app.sends('user.chat_list', 2)
  answer.release()
  await app.seesNot('正在努力组织语言')
  await eventually(async () => {
    // A negative offset scrolls towards the oldest message in a box that counts from its bottom
    // end. It is repeated with each try, since older questions may load only when the top is
    // reached.
    await app.page.locator('.chat-scroller').evaluate(box => box.scrollTo(0, -box.scrollHeight))
    // The sample answers to the twelve stored questions are dropped, which leaves the greeting,
    // the questions in order, and the new pair.
    return (await bubbles(app)).filter(text => !text.startsWith('我是示例助手'))
  }).toEqual([expect.stringContaining('人工智能中文机器人'), ...questions, '你好', expect.stringContaining('我是 Pelio')])
})

it.each([
  [chat, 'user.chat_list'],
  ['/pages/user/ai/ai-drawing', 'user.draw_log'],
] as const)('a call takes nobody away from their place on %s', async (route, list) => {
  const app = await openApp(route, { signedIn: true })
  await app.sends(list)
  await app.looksElsewhere()
  await app.rests()
  // The one request is that of the opening; a second would mean that coming back to the front had
  // loaded the list again.
  expect(app.sent(list)).toHaveLength(1)
})

it('a drawing opens when it is ready, also for who has been away, and only once', async () => {
  const app = await openApp('/pages/user/ai/ai-drawing', { signedIn: true, now: new Date() })
  await app.type('输入一句话，AI帮您创作', '海边的灯塔')
  await app.tap('水墨')
  await app.tap('开始创作')
  expect(await app.sends('user.pelio_draw')).toEqual({ size: 1, style: 2, prompt: '海边的灯塔' })
  await app.sees('加载中.....')
  await app.tap('返回')
  await app.sees('选择风格')
  await app.pass(7)
  await app.tap('我的作品')
  await app.sees('海边的灯塔')

  await app.back()
  await app.sees('风格：水墨')
  await app.back()
  await app.sees('加载中.....')
  // The count is taken once the drawing has been shown. If it grew while time passes, the waiting
  // page would still be asking and could open the drawing a second time.
  const asked = app.sent('user.draw_info').length
  await app.pass(10)
  expect(app.sent('user.draw_info')).toHaveLength(asked)
})

it('a question that never reached the server leaves the chat as it was, and is not taken for its earlier twin', async () => {
  const me = await person()
  await me.call('user.chat_pelio', { prompt: '你好' })
  const app = await openApp(chat, { signedIn: true, world: me.world, replies: { 'user.chat_pelio': 'offline' } })
  await app.sees('我是 Pelio')
  await ask(app, '你好')
  // After the failure the history is asked for again, as only the server can tell whether the
  // question arrived.
  await app.sends('user.chat_list', 2)
  await eventually(() => field(app)).toBe('你好')
  expect((await bubbles(app)).slice(1)).toEqual(['你好', expect.stringContaining('我是 Pelio'), '你好'])
})

it('a drawing whose answer got lost costs one use, however often it is started', async () => {
  const app = await openApp('/pages/user/ai/ai-drawing', { signedIn: true, replies: { 'user.pelio_draw': 'lost' } })
  await app.type('输入一句话，AI帮您创作', '海边的灯塔')
  await app.tap('开始创作')
  await app.sees('网络')
  await app.tap('开始创作')
  await app.sees('加载中.....')
  // The second start finds the work of the first by its title among the user's works, so no second
  // order is sent.
  expect(app.sent('user.pelio_draw')).toHaveLength(1)
})

it('an older drawing of the same words isn’t passed off as the one that was never ordered', async () => {
  const app = await openApp('/pages/user/ai/ai-drawing', { signedIn: true, replies: { 'user.pelio_draw': 'offline' } })
  await (await app.person('zhangsan1')).call('user.pelio_draw', { size: 1, style: 1, prompt: '海边的灯塔' })
  await app.type('输入一句话，AI帮您创作', '海边的灯塔')
  await app.tap('开始创作')
  await app.sees('网络')
  await app.tap('开始创作')
  // The same title already stands among the works from before, yet it must not count as this
  // order: the second start has to send one.
  await app.sends('user.pelio_draw', 2)
})
