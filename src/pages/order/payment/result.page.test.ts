/*
 * Follows the page that tells how a payment ended: how long it asks, what it says without an
 * answer, how an order is paid again and where the way back leads. Most tests of the asking hold
 * the page's clock still and move it by hand, so that the number of questions depends on the test
 * alone. Replies are swapped midway to let the order's state change while the page is open.
 */
import { expect, test } from 'vitest'
import type { ApiKey } from '@/kavero/request/catalogue'
import { heldReply, openApp, type App, type Reply } from '../../../../tests/app'
import { otherPhone } from '../../../../tests/scenes/orders'
import { openOrderForm } from '../../../../tests/scenes/takeaway'
import { tapPassword } from '../../../../tests/scenes/wallet'

/**
 * The offset makes this the same instant on machines in any time zone; the clock is then held one
 * minute later.
 */
const now = '2026-03-02T10:00:00+08:00'
/** Only the test lets time go by. */
const stopClock = (app: App) => app.page.clock.pauseAt(new Date(Date.parse(now) + 60_000))

/**
 * Status 1 stands for a paid order, 0 for an unpaid one.
 */
const answer = (status: number) => ({ code: 1, data: { id: 7, order_sn: 'S7', status } })

async function openPaying(check: Reply): Promise<App> {
  const replies = { 'order.detail_v2': check }
  // The clock is stopped through before, or the page could ask in real time while the test is
  // still getting ready.
  const app = await openApp('/pages/order/payment/result?payState=paying&ids=71', { signedIn: true, replies, now, before: stopClock })
  await app.sees('查询中...')
  return app
}

test('an answer that comes after the page has given up still counts', async () => {
  const app = await openPaying(answer(0))
  await app.page.clock.runFor(900)
  // One unpaid answer has to arrive before the replies are held back: with no answer at all the
  // page would call the result unconfirmed, not failed.
  await app.sends('order.detail_v2')
  const late = heldReply(answer(1))
  await app.reply('order.detail_v2', late)
  // Together with the 900 this makes 4.1 seconds, after which the page has given up.
  await app.page.clock.runFor(3200)
  await app.sees('支付失败')
  // The fourth question is out and still unanswered, so releasing it is what turns the failure
  // into a success.
  await app.sends('order.detail_v2', 4)
  late.release()
  await app.sees('支付成功')
})

test.each([['支付成功', 1], ['支付失败', 0]])('without any answer a payment doesn’t count as failed, and the page asks until it knows: %s', async (outcome, status) => {
  const app = await openPaying('offline')
  await app.page.clock.runFor(4100)
  await app.sees('支付结果尚未确认')
  await app.page.clock.runFor(20_000)
  await app.sees('支付结果尚未确认')
  // Fewer than ten questions in 24.1 seconds: the page goes on asking, but with pauses.
  expect(app.sent('order.detail_v2').length).toBeLessThan(10)
  await app.reply('order.detail_v2', answer(status))
  await app.page.clock.runFor(5000)
  await app.seesNot('支付结果尚未确认')
  // An unpaid answer isn't a failure at once, so the page gets the full 4.1 seconds again before
  // the outcome is read.
  await app.page.clock.runFor(4100)
  await app.sees(outcome)
})

test('whoever has paid in the meantime doesn’t pay twice, and the page goes on asking after a look elsewhere', async () => {
  // A second device in the same world, which can pay the order behind the page's back.
  const phone = await otherPhone()
  const order = await phone.order()
  const query = `orderId=${order.id}&ids=${order.itemId}&type=alipay`
  // Also an answer that is slow must not tell of a payment made after its question.
  const replies = { 'order.detail_v2': { code: 1, data: order } }
  const app = await openApp(`/pages/order/payment/result?payState=paying&${query}`, { signedIn: true, world: phone.world, now, replies, before: stopClock })
  await app.sees('查询中...')
  await app.page.clock.runFor(1700)
  await app.sends('order.detail_v2', 2)
  // Whoever leaves for a moment finds the page still asking.
  await app.tap('查看订单')
  await app.arrives('/pages/order/detail')
  await app.sees('等待买家付款')
  const asked = app.sent('order.detail_v2').length
  await app.page.clock.runFor(5000)
  // Five seconds beneath another page add no question.
  expect(app.sent('order.detail_v2')).toHaveLength(asked)
  await app.back()
  await app.sees('查询中...')
  await app.page.clock.runFor(3000)
  await app.sees('支付失败')
  // Coming back starts the asking again, with two more questions at least.
  await app.sends('order.detail_v2', asked + 2)
  await phone.pay(order)
  // Lifts the fixed unpaid answer, so that the next question learns of the payment just made.
  await app.reply('order.detail_v2', undefined)
  await app.tap('重新支付')
  await app.sees('支付成功')
  // Paying again asks about the order first and, finding it paid, starts no payment.
  expect(app.sent('money.prepay_v5')).toEqual([])
})

test('after a provider’s success, paying again takes a yes to the warning', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  const query = `payState=paying&orderId=${order.id}&ids=${order.itemId}&type=alipay`
  const app = await openApp(`/pages/order/payment/result?${query}`, { signedIn: true, world: phone.world, now: new Date() })
  await app.sees('查询中...')
  await app.pass(5)
  await app.tap('重新支付')
  await app.sees('上一笔付款可能仍在处理中')
  await app.tap('再等等')
  await app.seesNot('上一笔付款')
  // Declining the warning must send nothing; only the second round below goes on to the provider.
  expect(app.sent('money.prepay_v5')).toEqual([])
  await app.tap('重新支付')
  await app.tap('再次支付')
  await app.sees('手机上此时会打开支付宝')
})

/**
 * The id and order_sn differ so that a mix-up shows, and store_id has to return as the shop_id of
 * the takeaway cashier.
 */
const unpaid = { code: 1, data: { id: 3, order_sn: 'S3', status: 0, store_id: 5 } }
const result = (page: string, query: string) => `/pages/order/payment/${page}?payState=fail&${query}`

// Each row gives the request that finds the order, its result page and query, the fields asked
// with, and the cashier. The takeaway one is asked for by id, 3, but its cashier takes S3 from the
// loaded order.
test.each<[string, ApiKey, string, string, object, string]>([
  ['a nearby shop', 'shops.detail', 'result_new', 'orderId=S3&source=', { id: 'S3' }, '/pages/order/payment/pay?orderId=S3&source='],
  ['a takeaway shop', 'take.order_detail', 'result_one', 'orderId=3&source=', { order_id: '3' }, '/pages/order/payment/payone?orderId=S3&id=3&shop_id=5&source='],
])('an order of %s is asked for and paid as its own kind', async (_name, key, page, query, fields, cashier) => {
  const app = await openApp(result(page, `${query}&type=wechat`), { signedIn: true, replies: { [key]: unpaid } })
  // Wechat needs no password, so the result page starts the payment itself.
  await app.tap('重新支付')
  await app.sends(page === 'result_new' ? 'shops.prepay_v4' : 'take.prepay_v2')
  expect(app.sent(key).at(-1)).toEqual(fields)
  // Neither shop's order may be looked up as a storefront order.
  expect(app.sent('order.detail_v2')).toEqual([])
  // A password can only be typed at the cashier.
  await app.open(result(page, `${query}&type=wallet`))
  await app.tap('重新支付')
  await app.arrives(cashier)
})

test('a bought place in a team leads to the team', async () => {
  // A groupon_id of 0 names no team, so the page offers the list of teams; 12 leads to that team's
  // own page.
  const order = (groupon_id: number) => ({
    code: 1,
    data: { id: 7, order_sn: 'S7', status: 1, total_fee: '59.90', activity_type: 'groupon', ext_arr: { buy_type: 'groupon', groupon_id } },
  })
  const app = await openApp('/pages/order/payment/result?payState=success&orderId=7&ids=71', { signedIn: true, replies: { 'order.detail_v3': order(0) } })
  await app.sees('我的拼团')
  await app.reply('order.detail_v3', order(12))
  await app.open('/pages/order/payment/result?payState=success&orderId=7&ids=72')
  await app.tap('拼团详情')
  await app.arrives('/pages/activity/groupon/detail?id=12')
})

// The forms are opened by functions, so each app starts inside its own test and not while the
// table is built.
test.each<[string, () => Promise<App>, string, string]>([
  ['meal', () => openOrderForm(10), '.submit', '消费积分'],
  ['voucher', () => openApp('/pages/user/food/order_ti?product_id=2201', { signedIn: true }), '.total-foot .van-button', '余额支付'],
])('once a %s is paid, no way back leads to the form that would order it again', async (_, openForm, submit, wallet) => {
  const app = await openForm()
  const form = app.route()
  await app.tap(submit)
  await app.sees('支付剩余时间')
  // Before the payment, going back does lead to the form, and going forward returns to the
  // cashier.
  await app.back()
  await app.arrives(form)
  await app.page.evaluate(() => history.forward())
  await app.tap(wallet)
  await app.tap('确认支付')
  await app.tap('继续支付')
  await tapPassword(app)
  await app.sees('支付成功')
  // After it, one step back passes over both the cashier and the form.
  await app.back()
  await app.arrives('/pages/index/index')
  await app.page.evaluate(() => history.forward())
  await app.sees('支付成功')
  // The way home has to survive a reload, which wipes whatever the page kept in memory.
  await app.reload()
  await app.tap('返回')
  await app.arrives('/pages/index/index')
})

// Made anew without a touch, an entry is skipped by the phone's back button, which then leaves the app. A test's own "back" skips none.
test('a payment’s result that is loaded again leaves the browser’s history as it was', async () => {
  const app = await openApp('/pages/order/payment/result?payState=success&orderId=7&ids=71', { signedIn: true, replies: { 'order.detail_v2': answer(1) } })
  await app.tap('查看订单')
  await app.arrives('/pages/order/detail')
  await app.back()
  await app.reload()
  await app.sees('支付成功')
  // A new history entry made during the reload would have cut off what lies ahead, and going
  // forward would lead nowhere.
  await app.page.evaluate(() => history.forward())
  await app.arrives('/pages/order/detail')
})
