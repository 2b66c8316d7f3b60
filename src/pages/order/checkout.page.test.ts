/*
 * Walks the checkout page from the buyer's choices to the order.createOrderV4 request, and checks
 * both what the screen says and what the request carries. Choices of address, coupon, pickup point
 * and time lead to new order.pre_v4 pricing, and the tests read those requests back to see which
 * choice was priced. Replies can be held, lost or replaced, so that answers arrive late or a page
 * reloads in the middle of a choice. The cart's checkout and the purchase of goods at once are
 * both covered, as they offer pickup in different ways.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../tests/app'
import { checkoutPage } from '../../../tests/scenes/orders'

const mug = { goods_id: 25, sku_price_id: 9, goods_num: 4, goods_price: '10.00', shopId: 4, shopName: '暖屿生活馆' }
const apples = { goods_id: 1, sku_price_id: 100, goods_num: 1, goods_price: '29.90' }
const cartPage = checkoutPage('confirm_cart', mug)

test('an order is created once, however often the button is tapped, and going back doesn’t lead to it again', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.tap('结算')
  await app.sees('张三13800138000')
  await app.type('留言', '轻拿轻放')
  const creation = heldReply()
  await app.reply('order.createOrderV4', creation)
  await app.tap('提交订单')
  await app.sends('order.createOrderV4')
  // The creation is still held here, so this second click falls into the time when the first has
  // no answer. A scripted click reaches the element even where something covers it, which a
  // Playwright click would wait out.
  await app.page.getByText('提交订单').evaluate(button => (button as HTMLElement).click())
  creation.release()
  await app.arrives('/pages/order/payment/method')
  // Matching against an array also checks its length, so a second request would fail here.
  expect(app.sent('order.createOrderV4')).toMatchObject([
    { from: 'cart', address_id: 1, coupons_id: 0, goods_list: [{ goods_id: 25, dispatch_type: 'express' }], split_goods_list: [{ store_id: 4, remark: '轻拿轻放' }] },
  ])
  await app.back()
  await app.sees('购物车竟然是空的~')
})

test('the price belongs to the latest choice, whatever arrives last', async () => {
  const app = await openApp(cartPage, { signedIn: true })
  await app.sees('合计：40.00')
  // The mark of the outdated answer is 77.00, a sum that neither choice of coupon leads to.
  const late = heldReply({ code: 1, data: { new_goods_list: {}, total_fee: '77.00' } })
  await app.reply('order.pre_v4', late)
  await app.tap('优惠券')
  await app.tap('新人专享券')
  // The request with the coupon must be out before the normal reply returns, or the held one would
  // not belong to it.
  await app.sends('order.pre_v4', 2)
  await app.reply('order.pre_v4', undefined)
  await app.tap('优惠券')
  await app.tap('不使用优惠券')
  await app.sends('goods.default_store', 2)
  // The wait has to start before the release, or the response could pass unnoticed.
  const arrival = app.page.waitForResponse(/pre_v4/)
  late.release()
  await arrival
  await app.tap('优惠券')
  await app.sees('选择优惠券')
  expect(await app.screen()).toContain('40.00')
  // First no coupon, then coupon 61, then none again: the held answer belonged to the middle
  // request.
  expect(app.sent('order.pre_v4').map(({ coupons_id }) => coupons_id)).toEqual([0, 61, 0])
})

test('goods that can’t be fetched stay with the parcel service', async () => {
  const app = await openApp(checkoutPage('confirm_cart', mug, apples), { signedIn: true })
  await app.sees('手作粗陶马克杯')
  await app.tap('门店自提')
  await app.sees('生鲜商品需冷藏')
  expect(await app.page.getByRole('tab', { name: '物流快递' }).getAttribute('aria-selected')).toBe('true')
  await app.tap('提交订单')
  // One refusal keeps the whole group on the parcel service, so the mug goes by express along with
  // the apples.
  expect(await app.sends('order.createOrderV4')).toMatchObject({ goods_list: [{ dispatch_type: 'express' }, { dispatch_type: 'express' }] })
})

test('goods are fetched by a known person at the chosen point', async () => {
  const position = { latitude: 22.54, longitude: 113.94 }
  const app = await openApp(cartPage, { signedIn: true, position })
  await app.sends('goods.default_store')
  await app.tap('门店自提')
  await app.sees('提货人：暂无')
  await app.tap('提交订单')
  await app.sees('暂无提货人信息')

  await app.tap('编辑')
  await app.type('请填写收货人姓名', '王小明')
  // Ten digits, one short of a mobile number, to bring up the notice; the full eleven follow.
  await app.type('请填写收货人手机号', '1380013800')
  await app.tap('保存并使用')
  await app.sees('请检查您的手机号码')
  await app.type('请填写收货人手机号', '13800138000')
  await app.tap('保存并使用')
  await app.sees('提货人：王小明 13800138000')

  await app.tap('切换')
  await app.tap('选择其他自提点')
  await app.sees('距您')
  await app.tap('切换位置')
  await app.tap('广东省')
  await app.tap('深圳市')
  await app.tap('福田区')
  await app.sees('没有更多了')
  await app.tap('确认')
  await app.sees('自提点：Tovami 自提点（福田区店）')
  await app.tap('提交订单')
  // The pickup point has to stand in both lists, since assignDelivery writes it to the flat lines
  // and to the priced groups that splitGoods passes on.
  expect(await app.sends('order.createOrderV4')).toMatchObject({
    goods_list: [{ dispatch_type: 'selfetch', store_id: 440304 }],
    split_goods_list: [{ goods_list: [{ dispatch_type: 'selfetch', store_id: 440304 }] }],
  })
  await app.arrives('/pages/order/payment/method')
})

test('an address chosen for one order doesn’t change another that is open', async () => {
  const app = await openApp(cartPage, { signedIn: true })
  await app.sees('张三13800138000')
  await app.open(checkoutPage('confirm', apples))
  await app.sees('烟台红富士苹果')
  await app.tap('张三')
  await app.tap('莲花北村15栋302室')
  await app.sees('张妈妈13700137000')
  await app.back()
  await app.sees('手作粗陶马克杯')
  await app.sees('张三13800138000')
  // Address 1 priced the cart and then the apples, and address 2 the apples again. Going back to
  // the cart asks for no new price, so its own address stood untouched.
  expect(app.sent('order.pre_v4').map(({ address_id }) => address_id)).toEqual([1, 1, 2])
})

test('goods bought at once are fetched at a time and under a number that the buyer chooses', async () => {
  const position = { latitude: 22.54, longitude: 113.94 }
  // The day titles count from the current date, so the clock is fixed: on 1 June, tomorrow reads
  // 6月2日.
  const app = await openApp(checkoutPage('confirm', apples), { signedIn: true, position, now: '2025-06-01T10:20:00+08:00' })
  await app.tap('配送方式')
  await app.tap('到店/自提')
  await app.tap('到店时间')
  await app.tap('明天 6月2日')
  await app.tap('14:00-15:00')
  await app.tap('保存并使用')
  await app.tap('确定')
  // missingPart asks for the agreement last, so this notice also shows that the store and the
  // phone number were already in order.
  await app.sees('请先同意《到店自提服务协议》')
  await app.tap('同意并接受')
  await app.tap('确定')
  await app.sees('合计：29.90')
  await app.tap('提交订单')
  // Day and hour travel as one text parted by a space, the form that findVisit splits again.
  expect(await app.sends('order.createOrderV4')).toMatchObject({
    from: 'goods',
    goods_list: [{ dispatch_type: 'selfetch', store_id: 440305, dispatch_date: '2025-06-02 14:00-15:00', dispatch_phone: '13800138000' }],
  })
  await app.arrives('/pages/order/payment/method')
})

test('whoever doesn’t tell where they are fetches at the store that the server proposes', async () => {
  const app = await openApp(checkoutPage('confirm', apples), { signedIn: true })
  await app.tap('配送方式')
  await app.tap('到店/自提')
  await app.tap('去开启')
  await app.sees('南山区店')
  // No position was given when the app was opened, so there is no distance to show, unlike at the
  // pickup point chosen with one.
  await app.seesNot('距您')
  await app.tap('同意并接受')
  await app.tap('确定')
  await app.sees('合计：29.90')
  await app.tap('提交订单')
  expect(await app.sends('order.createOrderV4')).toMatchObject({ goods_list: [{ dispatch_type: 'selfetch', store_id: 440305 }] })
})

test('the pickup point that is chosen after a reload of its page is the order’s', async () => {
  // A default person to collect the goods is supplied, because the order would otherwise stop at
  // 暂无提货人信息.
  const app = await openApp(cartPage, { signedIn: true, replies: { 'order.mendefaults': { code: 1, data: { id: 1, consignee: '王小明' } } } })
  await app.sends('goods.default_store')
  for (const target of ['门店自提', '切换']) await app.tap(target)
  await app.arrives('/pages/order/express/store-address')
  await app.reply('goods.my_self_fetch', { code: 1, data: { id: 440304, name: '福田区店' } })
  await app.reload()
  await app.tap('福田区店')
  await app.sees('自提点：Tovami 自提点（福田区店）')
  await app.tap('提交订单')
  expect(await app.sends('order.createOrderV4')).toMatchObject({ goods_list: [{ dispatch_type: 'selfetch', store_id: 440304 }] })
})

test('the goods go to the address that is tapped after a reload of the address book', async () => {
  const app = await openApp(cartPage, { signedIn: true })
  await app.tap('张三')
  await app.arrives('/pages/user/address/list')
  // A reload discards what the scripts held in memory, so the tapped address has to find its
  // checkout without it.
  await app.reload()
  await app.tap('莲花北村15栋302室')
  await app.sees('张妈妈13700137000')
})

test('a coupon outlasts a reload, but isn’t sent once it is used up', async () => {
  const app = await openApp(cartPage, { signedIn: true })
  for (const target of ['优惠券', '新人专享券']) await app.tap(target)
  await app.sees('合计：35.00')
  await app.reply('order.coupons', 'lost')
  await app.reload()
  await app.sees('合计：40.00')
  // While the coupons can't be loaded, the price shown is the one without the coupon, and the
  // order is stopped instead of sent at 40.00.
  await app.tap('提交订单')
  await app.sees('优惠券加载失败')
  await app.reply('order.coupons', undefined)
  // With the coupons back, this tap prices again and goes from 40.00 to 35.00. As the sum has
  // changed, the buyer gets to see it before anything is ordered.
  await app.tap('提交订单')
  await app.sees('价格已更新')
  await app.sees('合计：35.00')
  const before = app.sent('order.pre_v4').length
  // An empty list stands for the coupon being used up; before is taken first, so that only later
  // pricing requests are looked at.
  await app.reply('order.coupons', { code: 1, data: [] })
  await app.reload()
  await app.sees('合计：40.00')
  await app.tap('提交订单')
  expect(await app.sends('order.createOrderV4')).toMatchObject({ coupons_id: 0 })
  // Exactly one pricing request follows the reload, and it already leaves the spent coupon out.
  expect(app.sent('order.pre_v4').slice(before)).toEqual([expect.objectContaining({ coupons_id: 0 })])
})
