/*
 * Drives the service page in a running app against a simulated server, for the template's own chat
 * and for the add-on's. The scenes in the loop must hold for both clients; the later ones cover
 * what only one of them does. A test opens the page, acts through visible labels, server controls
 * or pushed frames, and then checks the screen, the route or the frames that were sent.
 */
import { expect, it } from 'vitest'
import { openApp, pagedReply, type App, type AppOptions } from '../../../../tests/app'
import { control } from '../../../../tests/harness/server'
import { eventually } from '../../../../tests/scenes/chat'
import { otherPhone } from '../../../../tests/scenes/orders'

const route = '/pages/public/chat/index'
const configured = (data: object): AppOptions => ({ replies: { 'common.init': { code: 1, data } } })
/**
 * The add-on's chat is chosen by an init reply that lists `kefu`; the empty options leave the
 * server's usual reply, which gives the template chat.
 */
const clients = { template: {}, 'add-on': configured({ addons: ['kefu'] }) }

/**
 * Waits for the agent's greeting, so that a test doesn't type or push before the conversation has
 * begun. Tests in which no greeting comes have to open the app themselves. The options are spread
 * last and can replace the sign-in or the clock.
 */
async function openService(options: AppOptions = {}): Promise<App> {
  const app = await openApp(route, { signedIn: true, now: new Date(), ...options })
  await app.sees('我是客服小满')
  return app
}

/**
 * Pages lower in the stack stay in the document while hidden, so their bubbles are left out.
 */
const bubbles = (app: App) => app.page.locator('.page:not(.hidden) .chat-bubble').allTextContents()
const lines = (app: App) => app.control<number>('service/lines')
const field = (app: App) => app.page.getByLabel('输入消息').inputValue()

const push = (app: App, frame: object) => app.control('service/push', { frame })

async function write(app: App, text: string): Promise<void> {
  await app.type('输入消息', text)
  await app.tap('.send')
}

for (const [client, options] of Object.entries(clients)) {
  it(`${client}: the agent answers about an order whose card was sent with the way to a refund, and the card opens the order`, async () => {
    // Another phone orders and pays first. The app then opens in the same world, where the order
    // already waits to be offered as a card.
    const buyer = await otherPhone()
    const order = await buyer.order()
    await buyer.pay(order)
    const app = await openService({ ...options, world: buyer.world })
    await app.tap('更多')
    await app.tap('订单')
    await app.tap('.bottom-sheet .service-card')
    await app.sees(`订单 ${order.order_sn} 当前状态是“待发货”`)
    await app.tap('申请售后：手作粗陶马克杯 350ml')
    await app.arrives(`/pages/order/after-sale/refund?orderId=${order.id}&orderItemId=${order.itemId}`)
    await app.back()
    // After the reload the card has to come from the conversation's history, not from what the
    // page still held in memory.
    await app.reload()
    await app.tap('.chat-row .service-card')
    await app.arrives(`/pages/order/detail?id=${order.id}`)
  })

  it(`${client}: typed markup stays text, while emoji and pictures show`, async () => {
    const app = await openService(options)
    await write(app, '<b>1<2</b>[微笑]')
    await app.sees('<b>1<2</b>')
    await app.tap('更多')
    await app.choosePictures('图片')
    await app.sees('图片收到了')
    // A picture that failed to load has a natural width of 0, so this tells a shown picture from a
    // broken one. Two are expected: the emoji and the picture that was sent.
    const widths = () => app.page.locator('.mine .line img').evaluateAll(all => all.map(one => (one as HTMLImageElement).naturalWidth > 0))
    await eventually(widths).toEqual([true, true])
  })

  it(`${client}: a text stays in the field while the line is down, and the line ends with the page`, async () => {
    const app = await openService(options)
    // The gateway goes away before the line is dropped; otherwise the client could connect again
    // before the notice is checked.
    await app.control('gateway', { away: true })
    await app.control('service/lines', { drop: true })
    await app.sees(client === 'template' ? '连接中' : '网络链接已断开')
    await write(app, '什么时候发货')
    await app.sees('网络链接异常')
    // A refused text must not be lost: the same words are sent below with a second tap, without
    // typing them again.
    expect(await field(app)).toBe('什么时候发货')

    await app.control('gateway', { away: false })
    // Each poll lets more of the app's time pass, so that the pause before a retry runs out; for
    // the add-on that is three seconds at first. Exactly one line may be open afterwards.
    await eventually(() => app.pass(5).then(() => lines(app))).toBe(1)
    await app.sees('人工客服每天')
    await app.tap('.send')
    await app.sees('付款后 48 小时内发货')
    await app.tap('返回')
    // The line belongs to the page, so going back has to close it and not leave it retrying.
    await eventually(() => lines(app)).toBe(0)
  })

  it(`${client}: older messages come in their order`, async () => {
    const app = await openService({ ...options, livedIn: true })
    await eventually(async () => {
      // The offset is negative because this scroller starts at its bottom. Reaching the top asks
      // for older messages, and polling repeats that until the oldest stands first.
      await app.page.locator('.chat-scroller').evaluate(box => box.scrollTo(0, -box.scrollHeight))
      return (await bubbles(app)).slice(0, 3)
    }).toEqual(['你好，想问一下配送范围', expect.stringContaining('全国'), '可以开发票吗？'])
    // The exact count catches a record that is repeated or lost where two pages meet.
    expect(await bubbles(app)).toHaveLength(25)
  })
}

it('a suggested question is answered at once, and the title follows the agent', async () => {
  const app = await openService()
  await app.control('service/agent', { online: false })
  await app.sees('离线')
  // The agent is offline by now, so the answer can't depend on one being there.
  await app.tap('* 怎么申请退款？')
  await app.sees('款项会退回钱包')
})

it('points goods that were sent to the agent open at their price in points', async () => {
  const goods = { id: 7, title: '帆布袋', image: '', price: '300' }
  // The first entry has no goods, and the list has to cope with that. The second one's
  // `goods_type` must survive being sent and read back after the reload, or the address would lack
  // type=score.
  const viewed = [{ id: 1, goods_id: 6 }, { id: 2, goods_id: 7, goods_type: 'score', goods }]
  const app = await openService({ replies: { 'user.viewList': pagedReply(viewed) } })
  await app.tap('更多')
  await app.tap('商品')
  await app.tap('帆布袋')
  await app.reload()
  await app.tap('.chat-row .service-card')
  await app.arrives('/pages/goods/detail?id=7&type=score')
})

it('without an agent the add-on takes a message, and the chat opens when one comes', async () => {
  const { world } = await otherPhone()
  // The agent has to be offline before the app opens, which is why the world is made first.
  // `openService` would wait here for a greeting that doesn't come.
  await control(world, 'service/agent', { online: false })
  const app = await openApp(route, { world, signedIn: true, ...clients['add-on'] })
  await app.tap('确认留言')
  await app.sees('联系方式不能为空哦~')
  await app.type('请输入手机/QQ/微信号', '13800138000')
  // The contact isn't typed again after this reload, so the frame below also shows that the draft
  // was kept.
  await app.reload()
  await app.tap('确认留言')
  await app.sees('留言成功')
  await app.sendsFrame({ c: 'Message', a: 'leaveMessage', data: { name: '', contact: '13800138000', message: '' } })

  await app.control('service/agent', { online: true })
  // An agent's arrival is enough: the client asks for a session by itself and leaves the form.
  await app.sees('客服 小满 为您服务')
  await app.tap('关闭公告')
  await app.reload()
  // The greeting is awaited first, so that the missing announcement is looked for in a chat that
  // has loaded. It stays away because its text was stored when it was closed.
  await app.sees('我是客服小满')
  await app.seesNot('人工客服每天')
})

it('the add-on tells of its agent, hands the chat on, and lets no visitor write', async () => {
  const app = await openService(clients['add-on'])
  await push(app, { msgtype: 'csr_change_status', data: { csr: '1', csr_status: '1' } })
  await app.sees('客服繁忙~')
  // The next frames must not touch the notice: this one isn't from `admin`, and the status two
  // lines on belongs to agent 1, who has handed the chat over by then.
  await push(app, { msgtype: 'online', user_id: 1, modulename: 'index' })
  await push(app, { msgtype: 'transfer_done', data: { csr: 2, nickname: '小雪' } })
  await push(app, { msgtype: 'csr_change_status', data: { csr: 1, csr_status: 3 } })
  // With an agent serving, 302 brings only a hint and no form. Once the hint shows, the frames
  // before it have been handled too, so title and notice can be checked together.
  await push(app, { msgtype: 'user_initialize', code: 302 })
  await app.sees('当前客服暂时离开')
  expect(await app.screen()).toMatch(/客服 小雪 为您服务[^]*客服繁忙~/)
  await push(app, { msgtype: 'offline', user_id: 2 })
  await app.sees('客服离线~')
  // Status 3 empties the notice, and the announcement is seen again.
  await push(app, { msgtype: 'csr_change_status', data: { csr: 2, csr_status: 3 } })
  await app.sees('人工客服每天')

  const session = { id: 5, csr: 3, nickname: '小寒' }
  // The text '0' has to count as not being a visitor, although it is a truthy string.
  await push(app, { msgtype: 'user_initialize', code: 1, data: { session: { ...session, user_tourists: '0' } } })
  await write(app, '你好')
  await app.sendsFrame({ a: 'sendMessage', data: expect.objectContaining({ message: '你好' }) })
  await push(app, { msgtype: 'user_initialize', code: 1, data: { session: { ...session, user_tourists: 1 } } })
  await app.sees('客服 小寒 为您服务')
  await write(app, '在吗')
  await app.sees('为保护您的隐私请,请登录后发送消息~')
  await push(app, { msgtype: 'clear', msg: '您已在别处登录' })
  await app.sees('您已在别处登录')
  await app.sendsFrame({ c: 'Message', a: 'clear' })
  // The refused text must not have gone out at any time, nor waited in the queue for a later
  // frame.
  expect(JSON.stringify(app.sentFrames())).not.toContain('在吗')
})

it('the template chat works with a server that greets with nothing and gives its entries no ids', async () => {
  const app = await openApp('/pages/user/ai/ai-more', { signedIn: true })
  await app.page.routeWebSocket(/\?token=/, socket => {
    socket.onMessage(text => {
      if (String(text).includes('在吗')) socket.send(JSON.stringify({ code: 1, type: 'message', data: { type: 'text', msg: '在的' } }))
    })
  })
  await app.reload()
  await app.open(route)
  await app.sees('请输入您想咨询的问题~')
  await app.seesNot('连接中')
  await write(app, '在吗')
  await app.sees('在的')
})

it('a shop without either chat says so', async () => {
  // The init reply names neither the `kefu` add-on nor a chat type that the page knows.
  const app = await openApp(route, { signedIn: true, ...configured({ addons: ['other'], chat: { type: 'other' } }) })
  await app.sees('客服暂不可用')
})
