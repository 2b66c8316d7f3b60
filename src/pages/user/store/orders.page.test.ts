/*
 * Drives the restaurant's order pages against a server whose replies can be held, lost, refused or
 * cut off, and checks both the screen and the calls that were sent. Orders come from
 * takeaway/paid, and what happens elsewhere goes through a separate login. The page doesn't learn
 * of either by itself here, so the tests follow them with pullDown, looksElsewhere or a change of
 * tab.
 */
import { expect, test } from 'vitest'
import { heldReply, type App } from '../../../../tests/app'
import { office, openOffice } from '../../../../tests/scenes/restaurant'

/** Orders of zhangsan1 that were accepted, and whose money he then asks back. */
async function regretted(app: App, count: number): Promise<void> {
  const [owner, guest] = await Promise.all([app.person('lisi2024'), app.person('zhangsan1')])
  // Each order has to be paid and accepted before its money is asked back, and both later calls
  // need the order_id that the first one returns.
  for (let made = 0; made < count; made++) {
    const { id: order_id } = await app.control<{ id: number }>('takeaway/paid', { username: 'zhangsan1' })
    await owner.call('take.order_receive', { shop_id: 9, order_id, handle_type: 'receive' })
    await guest.call('take.after_sale', { order_id, refuse_msg: '不想要了' })
  }
}

test('an order is accepted once, and the badge follows onto the next page', async () => {
  const app = await openOffice('index?id=9')
  for (const dispatch_type of ['store', 'selfetch']) await app.control('takeaway/paid', { username: 'zhangsan1', dispatch_type })
  await app.pullDown()
  await app.sees('2 待处理')
  await app.sees('张三 13800138000')
  // The held reply keeps the first acceptance unanswered while the second click of the double
  // click lands. A single sent call then shows that this click was dropped.
  const held = heldReply()
  await app.reply('take.order_receive', held)
  await app.find('确认接单').first().dblclick()
  await app.sends('take.order_receive')
  held.release()
  await app.sees('新订单 (1)')
  expect(app.sent('take.order_receive')).toHaveLength(1)
  await app.tap('订单中心')
  await app.arrives(office('takeawayOrder?id=9'))
  await app.sees('1 待处理')
})

test('an order that was accepted elsewhere no longer waits on the desk, and a half-typed cancelling of another one stays', async () => {
  const app = await openOffice('index?id=9')
  const { id: order_id } = await app.control<{ id: number }>('takeaway/paid', { username: 'zhangsan1' })
  await app.control('takeaway/paid', { username: 'zhangsan1' })
  await app.pullDown()
  await app.tap('取消订单')
  await app.type('输入退款金额', '3')
  // Accepted through another login, so the page hears of it from its next list. That list shrinks
  // from two orders to one, and the typed 3 must outlive the change.
  await (await app.person('lisi2024')).call('take.order_receive', { shop_id: 9, order_id, handle_type: 'receive' })
  await app.looksElsewhere()
  await app.sees('新订单 (1)')
  expect(await app.page.getByLabel('输入退款金额').inputValue()).toBe('3')
})

test('an order isn’t accepted twice when a call comes before the list shows it', async () => {
  const app = await openOffice('index?id=9')
  await app.control('takeaway/paid', { username: 'zhangsan1' })
  await app.pullDown()
  const list = heldReply()
  await app.reply('take.store_order', list)
  await app.tap('确认接单')
  // The first list came on opening and the second from pullDown, so the third is the one that
  // follows the acceptance.
  await app.sends('take.store_order', 3)
  // This reply is never released. The request that looksElsewhere causes therefore stays open, and
  // the desk has to empty without its answer.
  await app.reply('take.store_order', heldReply())
  await app.looksElsewhere()
  list.release()
  await app.sees('新订单 (0)')
})

test('the orders of a tab that failed don’t show the last tab’s cards, and are asked for again', async () => {
  const app = await openOffice('index?id=9', { livedIn: true })
  await app.sees('确认接单')
  // With the refund tab's list failing, the cards of the tab before must go: left standing, they
  // would offer the wrong orders under the new tab.
  await app.reply('take.store_order', 'offline')
  await app.tap('售后/退款')
  await app.seesNot('订单号')
  // Passing undefined lifts the scripted failure, so the next request gets the server's own
  // answer.
  await app.reply('take.store_order', undefined)
  await app.pullDown()
  await app.sees('同意退款')
  expect(await app.find('同意退款').count()).toBe(1)
})

test('a part of a refund needs its amount, which doesn’t stand there for the next order', async () => {
  const app = await openOffice('index?id=9')
  await regretted(app, 2)
  await app.tap('售后/退款')
  await app.tap('同意退款')
  await app.tap('部分退款')
  await app.tap('确认退款')
  await app.sees('请输入大于0的退款金额')
  await app.type('请输入退款金额', '5')
  // Going back closes the sheet with 5 still typed. The sheet of the other order must open with an
  // empty field, or that 5 could be refunded to the wrong order.
  await app.back()
  await app.find('同意退款').last().click()
  await app.tap('部分退款')
  expect(await app.page.getByPlaceholder('请输入退款金额').inputValue()).toBe('')
  expect(app.sent('take.after_sale_handle')).toEqual([])
})

test('after a granted refund the sheet begins with the whole amount again', async () => {
  // The scripted success changes nothing on the server, so the same order is still listed
  // afterwards and its sheet can be opened a second time.
  const app = await openOffice('index?id=9', { replies: { 'take.after_sale_handle': { code: 1, msg: '退款成功' } } })
  await regretted(app, 1)
  for (const target of ['售后/退款', '同意退款', '部分退款']) await app.tap(target)
  await app.type('请输入退款金额', '5')
  await app.tap('确认退款')
  await app.sends('take.store_order', 3)
  await app.tap('同意退款')
  await app.tap('确认退款')
  // An empty refund_money asks for the whole amount; a leftover '5' would show that the sheet had
  // kept its last choice.
  expect(await app.sends('take.after_sale_handle', 2)).toMatchObject({ refund_money: '' })
})

test('cancelling begins with the paid total each time, and keeps its reason', async () => {
  const app = await openOffice('index?id=9')
  await app.control('takeaway/paid', { username: 'zhangsan1' })
  await app.pullDown()
  await app.tap('取消订单')
  // Without a reason cancelProblem stops this tap, so nothing is sent until the last confirmation.
  await app.tap('确认取消订单')
  await app.sees('请简要描述订单取消原因')
  await app.type('请简要描述订单取消原因', '卖完了')
  await app.type('输入退款金额', '3')
  await app.tap('暂不取消')
  await app.tap('取消订单')
  await app.tap('确认取消订单')
  // The typed 3 was given up with 暂不取消 and the total of 36.00 is back, while the reason stayed.
  expect(await app.sends('take.order_receive')).toMatchObject({ handle_type: 'cancel', remark: '卖完了', refund_money: '36.00' })
  await app.sees('暂无订单~')
})

test('new orders don’t make it look as if an unanswered cancelling had been done', async () => {
  const app = await openOffice('index?id=9')
  const newOrder = () => app.control('takeaway/paid', { username: 'zhangsan1' })
  for (let made = 0; made < 10; made++) await newOrder()
  await app.pullDown()
  await app.sees('新订单 (10)')
  await app.find('取消订单').last().click()
  await app.type('请简要描述订单取消原因', '卖完了')
  await app.type('输入退款金额', '3')
  // The eleventh order arrives while the sheet is open, and the first attempt then fails. Neither
  // may close the sheet or reset its amount: the second tap has to send the same 3.
  await newOrder()
  await app.reply('take.order_receive', 'offline')
  await app.tap('确认取消订单')
  await app.reply('take.order_receive', undefined)
  await app.tap('确认取消订单')
  expect(await app.sends('take.order_receive', 2)).toMatchObject({ refund_money: '3' })
})

test('a cancelling that got no answer keeps its amount, and closes once the list shows that it was done', async () => {
  const app = await openOffice('index?id=9', { replies: { 'take.order_receive': 'offline' } })
  await app.control('takeaway/paid', { username: 'zhangsan1' })
  await app.pullDown()
  await app.tap('取消订单')
  await app.type('请简要描述订单取消原因', '卖完了')
  await app.type('输入退款金额', '3')
  await app.tap('确认取消订单')
  await app.sees('网络不给力')
  // Offline left the order as it was, but 'lost' means that the server cancels it and just the
  // answer is missing. The second attempt thus looks like a failure too, and it is the emptied
  // list that closes the sheet.
  await app.reply('take.order_receive', 'lost')
  await app.tap('确认取消订单')
  expect(await app.sends('take.order_receive', 2)).toMatchObject({ remark: '卖完了', refund_money: '3' })
  await app.sees('暂无订单~')
  await app.seesNot('请填写取消订单的原因')
})

test.each([
  ['refused', { code: 0, msg: '请稍后再试' }, '营业中'],
  ['done without an answer', 'lost', '关闭中'],
] as const)('the switch stands where the server has the shop: %s', async (_name, reply, state) => {
  const app = await openOffice('index?id=9', { replies: { 'take.open_status_set': reply } })
  await app.tap('营业状态')
  // The second shop_info is the one asked for after the tap. The switch has to follow that answer:
  // a refusal leaves the shop open, a lost answer finds it closed.
  await app.sends('take.shop_info', 2)
  await app.seesNot(state === '营业中' ? '关闭中' : '营业中')
  await app.sees(state)
})

test('a restaurant that was closed elsewhere isn’t opened by the tap that should close it', async () => {
  const app = await openOffice('index?id=9')
  await app.sees('营业中')
  await (await app.person('lisi2024')).call('take.open_status_set', { shop_id: 9 })
  // The tap lands while the page still shows 营业中 and the fresh state is on its way. The status
  // call names no target state, so sending it now would reopen the closed shop; no call may go
  // out.
  const shop = heldReply()
  await app.reply('take.shop_info', shop)
  await app.looksElsewhere()
  await app.tap('营业状态')
  shop.release()
  await app.rests()
  await app.sees('关闭中')
  expect(app.sent('take.open_status_set')).toEqual([])
})

test('another kind of order keeps the stage, and cancelled ones show what went back', async () => {
  const app = await openOffice('takeawayOrder?id=9', { livedIn: true })
  await app.tap('已取消')
  await app.sees('店家主动取消')
  await app.tap('自取订单')
  await app.sees('顾客申请取消')
  await app.sees('退款 ￥')
  // Changing the kind of order keeps type at cancel and starts again from page 1.
  expect(app.sent('take.store_order_all').at(-1)).toMatchObject({ type: 'cancel', order_type: 'selfetch', page: 1 })
})
