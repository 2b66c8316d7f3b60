/*
 * Checks what the app does when a save went out and no answer came back, so that neither orders
 * nor records are made twice or given up in silence. The usual path is to break the answer with
 * 'lost', 'offline' or a held reply, restore the server, and save again from the same form, a new
 * one or a second window. The app then has to find the earlier result, ask the person, or go
 * ahead. What it did is read from the recorded calls and from the server's own lists.
 */
import { describe, expect, test } from 'vitest'
import { heldReply, lateReply, openApp, type App, type Reply } from '../app'
import { checkoutPage, otherPhone } from '../scenes/orders'
import { office, openOffice, owner } from '../scenes/restaurant'
import { fillCart, openOrderForm, takeaway } from '../scenes/takeaway'

/**
 * Resolves at once when no button is loading, so it is only meaningful after a save has begun.
 */
const isIdle = (app: App) => app.page.locator('.van-button--loading').waitFor({ state: 'detached' })

describe('an order without an answer', () => {
  const mug = { goods_id: 25, sku_price_id: 9, goods_num: 4, goods_price: '10.00' }
  const cashier = '/pages/order/payment/method'

  async function order(app: App, goods = mug): Promise<void> {
    // Counted before the page opens: if one such call was made earlier, this checkout has to wait
    // for the second and can't mistake the old one for its own.
    const priced = app.sent('goods.default_store').length
    await app.open(checkoutPage('confirm_cart', goods))
    await app.sends('goods.default_store', priced + 1)
    // Works for one to nine pieces at 10.00 each: 4 pieces give 40.00.
    await app.sees(`合计：${goods.goods_num}0.00`)
    await app.tap('提交订单')
  }

  /** The order is made, nobody could tell so, and the checkout has been closed. */
  async function loseOrder() {
    const phone = await otherPhone()
    const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world })
    await app.sees('暂无该订单记录')
    // The server makes the order but its answer never arrives, and with the details offline as
    // well the app has no means of finding out.
    await app.reply('order.createOrderV4', 'lost')
    await app.reply('order.detail', 'offline')
    await order(app)
    await app.sees('订单是否已提交尚未确认')
    await app.back()
    await app.arrives('/pages/order/list')
    // Both calls work again from here on, so what the tests see next comes from what the app
    // remembers and not from a broken network.
    await app.reply('order.createOrderV4', undefined)
    await app.reply('order.detail', undefined)
    // Asked through the other phone, so the replies that were changed for the app can't colour the
    // result.
    const orders = async () => (await phone.call<{ data: { id: number }[] }>('order.index_v3', { type: 'all' })).data.data
    return { app, phone, orders, lost: (await orders())[0]! }
  }

  test.each(['the same', 'a second'])('isn’t made again by a new checkout in %s window', async window => {
    const { app, orders, lost } = await loseOrder()
    const again = window === 'a second' ? await app.secondWindow('/pages/order/list') : app
    await again.sees('订单列表')
    await order(again)
    await again.arrives(cashier)
    // The cashier must open for the order made earlier. The number of orders then stays at 1.
    expect(again.route()).toContain(`orderId=${lost.id}`)
    expect(await orders()).toHaveLength(1)
  })

  // The lost order was for 4 pieces and the new one is for 2, so the app has to ask. Viewing the
  // old one leaves 1 order, going on makes 2.
  test.each([['查看订单', 1], ['继续下单', 2]])('isn’t passed off as one for another number of pieces: %s', async (answer, count) => {
    const { app, orders } = await loseOrder()
    await order(app, { ...mug, goods_num: 2 })
    await app.tap(answer)
    await app.arrives(cashier)
    expect(await orders()).toHaveLength(count)
  })

  test.each(['paid', 'cancelled'])('doesn’t stand in the way once it is %s', async fate => {
    const { app, phone, orders, lost } = await loseOrder()
    const { data } = await phone.call<Parameters<typeof phone.pay>[0]>('order.detail', lost)
    // Checks that the payment or cancellation was accepted, otherwise the test would go on with an
    // order that is still open.
    expect((await (fate === 'paid' ? phone.pay(data) : phone.call('order.cancel', lost))).code).toBe(1)
    await order(app)
    await app.arrives(cashier)
    // An order that is paid or cancelled no longer counts as the one being placed, so the same
    // cart makes a second.
    expect(await orders()).toHaveLength(2)
  })

  test('holds up nobody else who signs in on that phone', async () => {
    const { app } = await loseOrder()
    const lisi = await app.person('lisi2024')
    const session = { token: lisi.token, userInfo: await lisi.call('user.info') }
    // The new user is written straight into storage. Signing out first might clear what the phone
    // remembers, and then the test would prove nothing.
    await app.page.evaluate(values => Object.entries(values).forEach(([key, value]) => localStorage.setItem(key, JSON.stringify(value))), session)
    await app.reload()
    await app.sees('订单列表')
    // With the order list out of reach the app couldn't look anything up for the new user. The
    // order still has to go out, as the second call after zhangsan1's.
    await app.reply('order.index_v3', 'offline')
    await order(app)
    await app.sends('order.createOrderV4', 2)
  })

  test('isn’t sent by a second window while it is still on its way', async () => {
    const slow = heldReply()
    const app = await openOrderForm(10, { replies: { 'take.createOrderV2': slow } })
    await app.tap('.submit')
    await app.sends('take.createOrderV2')
    const second = await app.secondWindow(takeaway('submit-order?s_id=10'))
    await second.tap('.submit')
    await second.sees('仍在处理中')
    // The second window must not send anything while the first still waits for its answer.
    expect(second.sent('take.createOrderV2')).toEqual([])
  })

  test('on its way in a sleeping window holds up no other, which finds it', async () => {
    const late = lateReply()
    const app = await openOrderForm(10, { replies: { 'take.createOrderV2': late } })
    const second = await app.secondWindow(takeaway('submit-order?s_id=10'))
    // The second form is ready before the first is sent, so it can't have learnt of the order
    // while loading.
    await second.sends('take.pre')
    await app.tap('.submit')
    await app.sends('take.createOrderV2')
    const wake = await app.fallAsleep()
    // Presses for as long as the button is there and reports where the window stands. Repeated
    // each second, this goes on until the second window stops waiting for the sleeping one and
    // finds its order.
    async function press(): Promise<string> {
      if (await second.find('.submit').isVisible()) await second.tap('.submit')
      return second.route()
    }
    await expect.poll(press, { interval: 1000, timeout: 20_000 }).toContain('/pages/order/payment/payone')
    await wake()
    late.release()
    await app.arrives('/pages/order/payment/payone')
    // One call from the first window and none from the second: the late answer must not lead to
    // another order either.
    expect([app.sent('take.createOrderV2').length, second.sent('take.createOrderV2')]).toEqual([1, []])
  })

  test('bars no other window while the person is asked about it', async () => {
    const { app } = await loseOrder()
    await order(app, { ...mug, goods_num: 2 })
    await app.sees('查看订单')
    // The question stays open in the first window while the second one orders. An app that kept
    // its lock during the question would block here.
    const second = await app.secondWindow('/pages/order/list')
    await order(second, { ...mug, goods_num: 3 })
    await second.tap('继续下单')
    await second.arrives(cashier)
  })

  test('is still remembered when another window’s order goes through', async () => {
    const { app, orders } = await loseOrder()
    const second = await app.secondWindow('/pages/order/list')
    // Both windows get as far as the question before either is answered, so both know only the
    // first lost order.
    for (const [window, goods_num] of [[app, 2], [second, 3]] as const) {
      await order(window, { ...mug, goods_num })
      await window.sees('查看订单')
    }
    await app.reply('order.createOrderV4', 'lost')
    await app.reply('order.detail', 'offline')
    await app.tap('继续下单')
    await app.sees('订单是否已提交尚未确认')
    await second.tap('继续下单')
    // Having agreed to go on, the second window is asked again, now because of the order that the
    // first window has just lost.
    await second.sees('查看订单')
    await second.tap('继续下单')
    await second.arrives(cashier)
    // The three are the original order of 4 pieces, the lost one of 2 and the one of 3 that went
    // through.
    expect(await orders()).toHaveLength(3)
  })

  /** A guest without orders, whose first one never reached the server. */
  async function pressAgain(noOrders: Reply): Promise<App> {
    const app = await openOrderForm(10, { replies: { 'take.createOrderV2': 'offline', 'take.order': noOrders } })
    await app.tap('.submit')
    await app.sees('网络不给力')
    await app.reply('take.createOrderV2', undefined)
    await app.tap('.submit')
    return app
  }

  test.each([
    { code: 0, msg: '暂无订单' },
    { code: 1, data: null },
    { code: 1, data: [] },
  ])('neither locks a guest out nor goes again unasked when the list comes as %j', async noOrders => {
    const app = await pressAgain(noOrders)
    await app.sees('再次提交可能会重复')
    // The one call is the first, failed try. The second press led to the question and sent
    // nothing.
    expect(app.sent('take.createOrderV2')).toHaveLength(1)
    // A refusal says nothing about the first one.
    await app.reply('take.createOrderV2', { code: 0, msg: '系统繁忙' })
    await app.tap('仍要提交')
    await app.sees('系统繁忙')
    await app.reply('take.createOrderV2', undefined)
    // After the refusal the first order is as uncertain as before, so this press has to bring the
    // question back.
    await app.tap('.submit')
    await app.tap('仍要提交')
    await app.arrives('/pages/order/payment/payone')
  })

  test('waits for its own restaurant’s form, and holds up no other', async () => {
    const app = await openOrderForm(10, { replies: { 'take.createOrderV2': 'lost', 'take.order': 'offline' } })
    await app.tap('.submit')
    await app.sees('订单是否已提交尚未确认')
    await app.reply('take.createOrderV2', undefined)
    const guest = await app.person('zhangsan1')
    for (const shop of [14, 10]) await fillCart(guest, shop)
    await app.open(takeaway('submit-order?s_id=14'))
    // The first form made one such call already, so the second shows that the form of restaurant
    // 14 is ready.
    await app.sends('take.pre', 2)
    await app.tap('.submit')
    await app.arrives('/pages/order/payment/payone')

    await app.reply('take.order', undefined)
    await app.open(takeaway('submit-order?s_id=10'))
    await app.tap('.submit')
    await app.tap('查看订单')
    await app.arrives('/pages/order/payment/payone')
    // One call for each restaurant: returning to 10 led to the order found there and not to a new
    // one.
    expect(app.sent('take.createOrderV2').map(({ shop_id }) => shop_id)).toEqual(['10', '14'])
  })
})

describe('a new record without an answer', () => {
  const editor = 'instantDetail?id=9'
  // The amount is the 7 that `fillIn` types, so offers differ from one another only in their `id`.
  const offer = (id: number) => ({ id, amount: '7', status: 1 })
  // Each argument is one page of the list. With `pages([], [offer(1)])` page 1 is empty, page 2
  // holds the offer and `last_page` is 2.
  const pages = (...rows: object[][]): Reply => ({ page }) => ({
    code: 1,
    data: { list: { current_page: page, last_page: rows.length, data: rows[Number(page) - 1] } },
  })

  async function fillIn(app: App): Promise<void> {
    await app.type('.van-field input', '7')
    // Each date picker has to be confirmed before the next one is opened, so the order of these
    // taps matters.
    for (const target of ['请选择开始日期', '确认', '请选择结束日期', '确认']) await app.tap(target)
  }

  /** Leaves the form with a save whose answer didn't come. From then on the server takes the offer. */
  async function loseOffer(listed: Reply): Promise<App> {
    // `listed` is the list as it stood before the save. The app compares it with a later one to
    // tell a new offer from an old one.
    const app = await openOffice(editor, { replies: { 'take.coupons_edit': 'offline', 'take.coupons_list': listed }, now: new Date() })
    await fillIn(app)
    await app.tap('保存并发布')
    await app.sends('take.coupons_edit')
    // The save must have been given up before its reply is changed, so that the next press counts
    // as a new try.
    await isIdle(app)
    await app.reply('take.coupons_edit', { code: 1, msg: '已发布' })
    return app
  }

  test.each([
    ['first', pages([offer(1)])],
    ['second', pages([], [offer(1)])],
  ])('isn’t mistaken for an older one like it on the list’s %s page', async (_, listed) => {
    const app = await loseOffer(listed)
    // Offer 1 was there before the save, on whichever page, so it can't be the result of it. The
    // app has to send again.
    await app.reply('take.coupons_list', pages([offer(1)]))
    await app.tap('保存并发布')
    await app.sees('已发布')
  })

  test('is found on a later page of its list, also after a reload', async () => {
    const app = await loseOffer(pages([offer(1)]))
    // Offer 2 wasn't listed before the save, so it is taken as its result, though it stands on the
    // second page.
    await app.reply('take.coupons_list', pages([offer(1)], [offer(2)]))
    await app.reload()
    await app.tap('保存并发布')
    await app.sees('添加成功')
    // Still the single call from before the reload: 添加成功 came from finding the offer, not from
    // saving again.
    expect(app.sent('take.coupons_edit')).toHaveLength(1)
  })

  // Each case gives the list before the save and the one after it. If either can't be read, there
  // is nothing to compare, and the app has to ask.
  test.each<[string, Reply, Reply]>([
    ['couldn’t be read before', 'offline', pages([offer(1)])],
    ['came as nothing before', { code: 1, data: null }, pages([offer(1)])],
    ['comes as nothing now', pages([]), { code: 1, data: null }],
    ['is refused now', pages([]), { code: 0, msg: '没有权限' }],
  ])('is left to the person when its list %s', async (_, before, after) => {
    const app = await loseOffer(before)
    await app.reply('take.coupons_list', after)
    await app.tap('保存并发布')
    await app.sees('尚未确认')
    expect(app.sent('take.coupons_edit')).toHaveLength(1)
    await app.tap('仍要提交')
    await app.sees('已发布')
  })

  test('doesn’t count for what was typed since', async () => {
    const app = await loseOffer(pages([]))
    await app.reply('take.coupons_list', pages([offer(2)]))
    // Changes the form after the save. The offer in the list answers the earlier input, so it may
    // not be reported as the success of this one.
    await app.tap('有门槛')
    await app.tap('保存并发布')
    await app.sees('上次提交已成功')
    await app.tap('暂不提交')
    await isIdle(app)
    // Declining leaves the person in the editor with the changed form, and nothing more was sent.
    expect([app.route(), app.sent('take.coupons_edit').length]).toEqual([office(editor), 1])
  })

  test('isn’t made again by a form that is opened anew', async () => {
    const { world, call } = await owner()
    // The couriers are counted on the server, where the record was made although the first window
    // was told of a network failure.
    const couriers = async () => (await call('take.shop_courier_list', { shop_id: 9 })).list.length
    const before = await couriers()
    const add = async (app: App) => {
      await app.type('姓名', '王五')
      await app.type('手机号', '13912340000')
      await app.tap('.page-foot .van-button--primary')
    }
    const app = await openOffice('courierDetail?s_id=9', { world, replies: { 'take.courier_add': 'lost' } })
    await add(app)
    await app.sees('网络不给力')
    const second = await app.secondWindow(office('courierDetail?s_id=9'))
    await add(second)
    await second.sees('添加成功')
    // The second window reports success without a call of its own, and the list has grown by one.
    expect([second.sent('take.courier_add'), await couriers()]).toEqual([[], before + 1])
  })
})
