/*
 * Follows an order from the form through the cashier to its detail page, refund and review. Much
 * of it is about timing: quotes that come late, fail or change between what the guest saw and what
 * is ordered. Replies are replaced while the app runs, and `lateReply` holds one back until
 * `release` is called. What counts in the end is the order that the server has, read through
 * `ordersOf`, or the requests that the page sent.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp, type App } from '../../../../tests/app'
import { newOrder, openOrderForm, takeaway } from '../../../../tests/scenes/takeaway'

const cashier = '/pages/order/payment/payone'
/**
 * Asks the server as the same user, beside the page, so it shows what was really ordered.
 */
const ordersOf = async (app: App) => (await (await app.person('zhangsan1')).call('take.order', { type: 'all' })).data

test('the order waits for the quote of the way that shows; a late one of the other way is dropped', async () => {
  const app = await openOrderForm(10)
  await app.sees('36.80')
  // Each held reply is put in place before the tap that asks for it. The wait for the second
  // `take.pre` makes sure that the pickup's request has taken its own reply before the other one
  // replaces it.
  const [pickup, delivery] = [lateReply(), lateReply()]
  await app.reply('take.pre', pickup)
  await app.tap('到店自取')
  await app.sends('take.pre', 2)
  await app.sees('正在计价')
  await app.reply('take.pre', delivery)
  await app.tap('外卖配送')
  // Pressed while the delivery's quote is still open, so the order has to wait for it.
  await app.tap('.submit')
  delivery.release()
  // The older quote arrives last. If it were taken over, the form would hold the price of a pickup
  // under the chosen delivery.
  pickup.release()
  await app.arrives(cashier)
  expect(await ordersOf(app)).toMatchObject([{ dispatch_type: 'store', total_fee: '36.80' }])
})

test('a refused quote is asked for again, and its other price is shown before anything is ordered', async () => {
  const app = await openOrderForm(10)
  await app.sees('36.80')
  await app.reply('take.pre', { code: 0, msg: '系统繁忙' })
  await app.tap('到店自取')
  await app.sees('系统繁忙')
  await app.reply('take.pre', undefined)
  await app.tap('.submit')
  // The new quote is 33.80 where 36.80 stood, so the first press shows the change, and it takes a
  // second one to order.
  await app.sees('价格已更新')
  expect(app.sent('take.createOrderV2')).toEqual([])
  await app.tap('.submit')
  await app.arrives(cashier)
  expect(await ordersOf(app)).toMatchObject([{ dispatch_type: 'selfetch', total_fee: '33.80' }])
})

test('why an address can’t be served stays in sight, and what is fetched shows no delivery fee', async () => {
  const app = await openOrderForm(10)
  await app.sees('配送费用')
  await app.reply('take.pre', { code: 0, msg: '该地区暂不配送' })
  await app.tap('.getting .van-cell')
  await app.tap('莲花北村15栋302室')
  await app.arrives(`${takeaway('submit-order')}?s_id=10`)
  await expect.poll(() => app.screen()).toContain('该地区暂不配送')
  // The quote names a delivery fee of 3.00 although the meal is fetched. `billOfQuote` leaves the
  // delivery out for that way, so the fee must not show.
  const quote = { shop_info: { selfetch: 1, store: 2 }, new_goods_list: [], total_fee: '9.00', dispatch_amount: '3.00' }
  await app.reply('take.pre', { code: 1, data: quote })
  await app.tap('到店自取')
  await app.seesNot('该地区暂不配送')
  await app.seesNot('配送费用')
})

test('whoever lives out of reach can still fetch the meal, and sees then which ways there are', async () => {
  const app = await openOrderForm(10, { replies: { 'take.pre': { code: 0, msg: '超出配送范围' } } })
  // No quote has come yet to say which ways there are, so both are on offer.
  await app.sees('外卖配送 到店自取')
  // With `store` 0 and `selfetch` 1, `offeredWays` leaves the pickup alone.
  await app.reply('take.pre', { code: 1, data: { shop_info: { store: 0, selfetch: 1 }, new_goods_list: [], total_fee: '9.00' } })
  await app.tap('到店自取')
  expect(await app.sends('take.pre', 2)).toMatchObject({ dispatch_type: 'selfetch' })
  await app.seesNot('超出配送范围')
  await app.seesNot('外卖配送')
})

test('a refused first quote is asked for again by the button, and its lines go back exactly as they came', async () => {
  const app = await openOrderForm(10, { replies: { 'take.pre': { code: 0, msg: '系统繁忙' } } })
  await app.sees('系统繁忙')
  // The odd values are the point: a count as text, a number for a title, nulls, and a line without
  // detail. Any tidying of the list on the way back to the server would fail the comparison.
  const new_goods_list = [{ goods_num: '2', activity: null, detail: { title: 1664, image: null } }, { goods_num: 1 }]
  await app.reply('take.pre', { code: 1, data: { shop_info: { store: 2 }, new_goods_list, price_token: 'abc', total_fee: '9.00' } })
  await app.tap('.submit')
  expect((await app.sends('take.createOrderV2')).goods_list).toEqual(new_goods_list)
})

test('whoever presses for a delivery orders no pickup, when the quote says that nobody delivers', async () => {
  const first = lateReply()
  const app = await openOrderForm(15, { replies: { 'take.pre': first } })
  await app.sends('take.pre')
  await app.tap('.submit')
  first.release()
  await app.sees('已优惠')
  // The press must have run to its end, or the empty list below would prove nothing.
  await expect.poll(() => app.page.locator('.submit.van-button--loading').count()).toBe(0)
  expect(app.sent('take.createOrderV2')).toEqual([])
})

test('an order whose answer is lost is found, and not made again', async () => {
  // With 'lost' the server makes the order, but its answer doesn't reach the page. Sending it
  // again would make a second order.
  const app = await openOrderForm(10, { replies: { 'take.createOrderV2': 'lost' } })
  await app.tap('.submit')
  await app.arrives(cashier)
  const [order] = await ordersOf(app)
  // The cashier was opened with the number of the order that the server really holds.
  expect(app.route()).toContain(`orderId=${order!.order_sn}`)
  expect(app.sent('take.createOrderV2')).toHaveLength(1)
})

test('who comes back from the cashier without paying finds the meal priced anew', async () => {
  const quote = (total_fee: string) => ({ code: 1, data: { shop_info: { store: 2 }, new_goods_list: [], total_fee } })
  const replies = { 'take.pre': quote('36.80'), 'take.createOrderV2': { code: 1, data: { id: 3, order_sn: 'S3' } } }
  const app = await openOrderForm(10, { replies })
  await app.sees('36.80')
  await app.tap('.submit')
  await app.arrives(cashier)
  // Set while the cashier is open, so the return to the form is what fetches the new price.
  await app.reply('take.pre', quote('41.00'))
  await app.back()
  await app.sees('41.00')
  // One quote for the opening and one for the return.
  expect(app.sent('take.pre')).toHaveLength(2)
})

test('a restaurant that only delivers offers no pickup to whoever comes back from the cashier, where the cart has gone', async () => {
  const app = await openOrderForm(13)
  await app.tap('.submit')
  await app.arrives(cashier)
  await app.back()
  await app.sees('购物车是空的')
  await app.seesNot('到店自取')
})

test('who leaves the cashier for the shop doesn’t meet the form of that order on the way back', async () => {
  const app = await openApp(takeaway('takeAway'), { signedIn: true })
  await app.tap('咔滋炸鸡汉堡')
  await app.tap('添加香酥炸鸡')
  await app.tap('去结算')
  await app.tap('.submit')
  await app.arrives(cashier)
  await app.tap('返回')
  await app.tap('退出')
  await app.arrives(takeaway('takeaway-detail'))
  // A single step back from the shop must reach the home. Had the form or the cashier stayed in
  // the history, it would end there instead.
  await app.pressBack(1)
  await app.arrives(takeaway('takeAway'))
})

/**
 * Orders at the given shop and opens the detail page when the order is `secondsOld`. The stage of
 * an order follows from its age: at 15 seconds the rider of shop 10 is on the way, at 5 seconds
 * shop 14 is still preparing the meal.
 */
async function openOrder(shop: number, secondsOld: number): Promise<App> {
  const app = await openApp(takeaway('order'), { signedIn: true, now: new Date() })
  await app.sees('暂无该订单记录')
  const id = await newOrder(app, shop, 'store')
  // The clock moves before the page opens, so its first read already finds the later stage.
  await app.skip(secondsOld)
  await app.open(takeaway(`order-detail?id=${id}`))
  return app
}

test('nobody asks for the rider of a page that was left, also when the order arrives after that', async () => {
  const app = await openOrder(10, 15)
  await app.sees('骑手目前距离商家')
  const late = lateReply()
  await app.tap('咔滋炸鸡汉堡')
  await app.sees('点单')
  // Holds back the read that the return to the page starts. The page is left again before it is
  // answered.
  await app.reply('take.order_detail', late)
  await app.back()
  await app.sends('take.order_detail', 2)
  await app.tap('咔滋炸鸡汉堡')
  await app.sees('点单')
  const asked = app.sent('take.delivery_order_detail').length
  // The order arrives when its page is no longer in front. It still has a rider, and would start
  // the questions again if the page didn't mind that.
  late.release()
  await app.tap('商家')
  // Long enough for a repeated question to show up in the count.
  await app.pass(20)
  await app.sees('营业时间')
  expect(app.sent('take.delivery_order_detail')).toHaveLength(asked)
})

test('the end of the ride reads the order once, also when the order lags behind', async () => {
  const app = await openOrder(10, 15)
  await app.sees('骑手目前距离商家')
  // The rider has arrived, while `take.order_detail` still gives the order as under way.
  await app.reply('take.delivery_order_detail', { code: 1, data: { state: 10, delivery_msg: '已送达' } })
  await app.tap('刷新骑手位置')
  await app.sees('已送达')
  const asked = app.sent('take.delivery_order_detail').length
  await app.pass(2)
  await app.sends('take.delivery_order_detail', asked + 1)
  await app.pass(15)
  await app.sees('已送达')
  // The order is read on opening and once at the end of the ride. As it lags behind, one more
  // question about the rider follows, and the same answer must not start a third read.
  expect([app.sent('take.order_detail').length, app.sent('take.delivery_order_detail').length]).toEqual([2, asked + 1])
})

test('a refund needs a reason, asks for the whole amount, and waits under its own tab', async () => {
  const app = await openOrder(14, 5)
  await app.sees('商家已接单，正在备货中请耐心等待')
  await app.tap('申请退款')
  // Pressed with no reason chosen, so nothing may be sent yet.
  await app.tap('.bottom-sheet .van-button--primary')
  expect(app.sent('take.after_sale')).toEqual([])
  await app.tap('.bottom-sheet .chip')
  await app.tap('.bottom-sheet .van-button--primary')
  await app.sees('等待商家退款中')
  expect(app.sent('take.after_sale')).toMatchObject([{ refund_money: '24.00' }])
  await app.tap('返回')
  await app.tap('退款和售后')
  // `listNote` gives this text under the `aftersale` tab alone.
  await app.sees('待确认退款')
})

test('a review is checked in its order; "不满意" is a choice, and a removed photo stays out', async () => {
  const app = await openApp(takeaway('takeRate?id=1'), { signedIn: true, replies: { 'take.comment': { code: 1 } } })
  await app.tap('发布')
  await app.sees('请填写评价内容')
  await app.type('.van-field textarea', '有点凉了')
  await app.tap('发布')
  await app.sees('请对外卖小哥评价')
  // This choice is sent as 0, so the check has to tell 0 from no choice at all.
  await app.tap('不满意')
  await app.choosePictures('上传图片', 2)
  await app.tap('删除图片1')
  await app.tap('发布')
  // Two pictures less the removed one leave one. The five stars were not tapped: they are what the
  // form starts with.
  expect(await app.sends('take.comment')).toMatchObject({ id: '1', delivery: 0, star_level: 5, images: [expect.stringMatching(/^http/)] })
})

test('no pickup is ordered for a time that the guest hasn’t seen', async () => {
  const quoteFor = (note: string, time: string, ts: number) => ({
    code: 1,
    data: { shop_info: { selfetch: 1 }, new_goods_list: [], total_fee: '9.00', time_select: [{ note, times: [{ time, ts }] }] },
  })
  // Each order is refused for its time, so the test can follow which time every press sends.
  const replies = { 'take.pre': quoteFor('今天', '21:30', 1), 'take.createOrderV2': { code: 0, msg: '请重新选择自取时间' } }
  const app = await openApp(takeaway('submit-order?s_id=10&types=1'), { signedIn: true, replies })
  await app.sees('今天 21:30')
  await app.reply('take.pre', quoteFor('今天', '22:00', 2))
  await app.tap('.submit')
  // The refusal makes the form ask for a new quote, which brings 22:00 into sight for the next
  // press.
  await app.sees('请重新选择自取时间')
  await app.sees('今天 22:00')

  await app.reply('take.pre', 'offline')
  await app.tap('.submit')
  // The third quote follows the second refusal and fails, so the form is left without a fresh list
  // of times.
  await app.sends('take.pre', 3)
  // The next reply may be put in place just when this press is over, or it could still serve the
  // press that should meet the failure.
  await app.page.locator('.van-button--loading').waitFor({ state: 'detached' })
  await app.reply('take.pre', quoteFor('明天', '09:00', 3))
  await app.tap('.submit')
  await app.sees('自取时间已更新')
  await app.sees('明天 09:00')
  // The third press found 09:00 in place of the time on screen and stopped there, so 3 was not
  // sent.
  expect(app.sent('take.createOrderV2').map(({ expect_get_time }) => expect_get_time)).toEqual([1, 2])
})

test('the meal goes to the address that is tapped after a reload of the address book', async () => {
  const app = await openOrderForm(10)
  await app.sees('张三 13800138000')
  const [home] = await (await app.person('zhangsan1')).call('address.list')
  // The second address exists in this reply alone; its id of 77 tells it apart from the default
  // one.
  await app.reply('address.list', { code: 1, data: [home, { ...home, id: 77, consignee: '王五', is_default: 0 }] })
  await app.tap('广东省深圳市南山区科技园2栋')
  await app.arrives('/pages/user/address/list')
  // The reload clears what the pages kept in memory, so the tap below has to find its way back to
  // the form without it.
  await app.reload()
  await app.tap('王五')
  await app.arrives(takeaway('submit-order'))
  await app.sees('王五')
  // The first quote was for the default address; the second must be asked for the one that was
  // tapped, as the fee can depend on it.
  expect(await app.sends('take.pre', 2)).toMatchObject({ address_id: 77 })
})
