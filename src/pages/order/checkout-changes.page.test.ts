/*
 * Changes something under an open checkout and looks at what the page shows and what it sends.
 * `order.pre_v4` brings the price, `goods.default_store` says whether pickup is possible, and
 * `order.createOrderV4` places the order. Held or replaced replies put the answers into the order
 * that each test needs, and the bodies of the requests show whether delivery, address and goods
 * were kept right.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../tests/app'
import { checkoutPage } from '../../../tests/scenes/orders'

/**
 * Four pieces at 10.00 make the 40.00 that the tests wait for.
 */
const mug = { goods_id: 25, sku_price_id: 9, goods_num: 4, goods_price: '10.00', shopId: 4, shopName: '暖屿生活馆' }
const apples = { goods_id: 1, sku_price_id: 100, goods_num: 1, goods_price: '29.90' }

test('whoever leaves while the price is on its way has ordered nothing', async () => {
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true })
  await app.sees('合计：40.00')
  const late = heldReply()
  await app.reply('order.pre_v4', late)
  await app.tap('优惠券')
  await app.tap('新人专享券')
  await app.tap('提交订单')
  await app.back()
  await app.arrives('/pages/index/index')
  // The wait is set up before the release, because a response that came earlier would be missed.
  const arrival = app.page.waitForResponse(/pre_v4/)
  late.release()
  await arrival
  await app.open('/pages/order/list?type=nopay')
  // Once the order list has sent its own request, an order placed by the late price would have had
  // time to go out too.
  await app.sends('order.index_v3')
  expect(app.sent('order.createOrderV4')).toEqual([])
})

test('a pickup that the stores refuse late gives way to the parcel, and to its price', async () => {
  const stores = heldReply()
  const app = await openApp(checkoutPage('confirm_cart', mug, apples), { signedIn: true, replies: { 'goods.default_store': stores } })
  await app.tap('门店自提')
  // The second price request leaves while the stores' answer is still held, so their refusal comes
  // after the switch to pickup. The third request must then carry `express` for both goods.
  await app.sends('order.pre_v4', 2)
  stores.release()
  await app.sees('生鲜商品需冷藏')
  await app.sees('张三13800138000')
  expect(await app.sends('order.pre_v4', 3)).toMatchObject({ goods_list: [{ dispatch_type: 'express' }, { dispatch_type: 'express' }] })
})

test('an address that is corrected or deleted on the way isn’t what the order still shows', async () => {
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true })
  await app.tap('张三')
  await app.tap('编辑张三的地址')
  // The phone number shows that the form has loaded its address; the new name is typed only after
  // that.
  await app.sees('13800138000')
  await app.type('收货人', '张小三')
  await app.tap('保存收货地址')
  await app.arrives('/pages/user/address/list')
  await app.back()
  await app.arrives(checkoutPage('confirm_cart', mug))
  await app.sees('张小三13800138000')

  await app.tap('张小三')
  await app.tap('编辑张小三的地址')
  await app.sees('13800138000')
  await app.tap('删除收货地址')
  await app.sees('张妈妈')
  await app.back()
  await app.sees('请选择收货地址')
  await app.tap('提交订单')
  // Another address is still in the list, but it doesn't take the deleted one's place by itself:
  // the order carries 0 until the buyer chooses.
  expect(await app.sends('order.createOrderV4')).toMatchObject({ address_id: 0 })
})

test('why an address can’t be served stands at the button until another one is taken, and is said at each attempt', async () => {
  const app = await openApp(checkoutPage('confirm', mug), { signedIn: true })
  await app.sees('合计：40.00')
  await app.reply('order.pre_v4', { code: 0, msg: '该地区暂不配送' })
  await app.tap('张三')
  await app.tap('莲花北村15栋302室')
  await app.sees('该地区暂不配送，点击重试')
  await app.tap('提交订单')
  // The list holds a single toast, so the refused price alone raised none and only the press on
  // the button did.
  expect(await app.page.evaluate(() => eyes.toasts)).toEqual(['该地区暂不配送'])
  expect(app.sent('order.createOrderV4')).toEqual([])
  await app.reply('order.pre_v4', undefined)
  await app.tap('张妈妈')
  await app.tap('张三')
  await app.seesNot('该地区暂不配送')
  await app.tap('提交订单')
  await app.arrives('/pages/order/payment/method')
})

test('whoever lives where nothing is sent can take another address at once', async () => {
  // Here the very first price is refused, so the page has to offer the change of address without
  // ever having had a total.
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true, replies: { 'order.pre_v4': { code: 0, msg: '该地区暂不配送' } } })
  await app.sees('该地区暂不配送')
  await app.reply('order.pre_v4', undefined)
  await app.tap('张三')
  await app.tap('莲花北村15栋302室')
  await app.sees('合计：40.00')
})

const noPickup = '生鲜商品不支持自提'
/**
 * An empty `all_goods` lets the goods be picked up; a text there is the reason for refusing, as in
 * `refused` below.
 */
const openStores = { all: { id: 5, name: '南山区店' }, selfetch: { id: 5, name: '南山区店' }, all_goods: '', selfetch_goods: '' }

test('goods bought at once aren’t fetched where the stores refuse them, also when they change their mind', async () => {
  const refused = { code: 1, data: { ...openStores, all_goods: noPickup } }
  const app = await openApp(checkoutPage('confirm', apples), { signedIn: true, replies: { 'goods.default_store': refused } })
  await app.tap('配送方式')
  await app.tap('到店/自提')
  await app.sees(noPickup)
  await app.reply('goods.default_store', { code: 1, data: openStores })
  await app.tap('确定')
  // The stores must have been asked again before the dialog is reopened, or the refusal set
  // further down could answer this request instead.
  await app.sends('goods.default_store', 2)
  await app.tap('配送方式')
  for (const target of ['到店/自提', '去开启', '同意并接受']) await app.tap(target)
  await app.reply('goods.default_store', refused)
  await app.tap('确定')
  await app.sees(noPickup)
  expect(await app.sends('order.pre_v4', 4)).toMatchObject({ goods_list: [{ dispatch_type: 'express' }] })
  // `sent` is indexed from 0 and `sends` counts from 1: the third price request was for pickup,
  // and the fourth went back to `express` after the refusal.
  expect(app.sent('order.pre_v4')[2]).toMatchObject({ goods_list: [{ dispatch_type: 'selfetch' }] })
  await app.tap('提交订单')
  expect(await app.sends('order.createOrderV4')).toMatchObject({ goods_list: [{ dispatch_type: 'express' }] })
})

test('priced goods go back as they came, with their nulls and empty lists', async () => {
  // The nulls and empty lists are what the test is about: a step that drops or fills them on the
  // way would change what is sent back.
  const current_sku_price = { id: 9, price: '10.00', stock: null, goods_sku_text: null, images: [] }
  const detail = { id: 25, title: '马克杯', subtitle: null, image: null, activity: [], collage: [], mill_info: {}, company: null, current_sku_price }
  const goods = { goods_id: 25, goods_num: 4, sku_price_id: 9, goods_image: null, dispatch_type: 'express', store_id: 0, detail }
  const priced = { new_goods_list: { express: [{ store_id: null, pay_price: '40.00', goods: [goods] }] }, total_fee: '40.00' }
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true, replies: { 'order.pre_v4': { code: 1, data: priced } } })
  await app.sees('合计：40.00')
  await app.tap('提交订单')
  const { split_goods_list } = await app.sends('order.createOrderV4')
  // The group comes back with `goods` renamed to `goods_list` and an empty remark added, without
  // its `pay_price`. The goods themselves are compared whole, and `toEqual` tells null from a
  // missing field.
  expect(split_goods_list).toEqual([{ store_id: null, remark: '', goods_list: [goods] }])
})
