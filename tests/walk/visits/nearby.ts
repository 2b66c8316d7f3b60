/*
 * Visits the city's shops, their set meals, the payment at a shop and the orders for vouchers.
 * Many pages are empty without a cart or an order, so their queries first make these through the
 * scenes for vouchers, as a guest with a balance, and then pass on the ids that come back. Places
 * are given as one fixed point.
 */
import type { App } from '../../app'
import { buyVouchers, fillCart, orderVouchers } from '../../scenes/vouchers'
import type { Visits } from '../visit'

const place = 'lat=22.54&lng=113.94'
/**
 * The same point as in `place`, once as the phone's position and once as what the app has stored;
 * all three should change together.
 */
const located = { signedIn: 'zhangsan1', position: { latitude: 22.54, longitude: 113.94 }, storage: { lat: 22.54, lng: 113.94 } }
/**
 * The page after a payment takes its content from storage, so it can be shown without paying.
 */
const paid = { num: '12.5', name: '李四(*四)', img: '/imgs/storefront/dumplings/21-logo.png', coin_name: '消费积分' }

async function guestOf(app: App) {
  // Comes first because `buyVouchers` pays from the wallet and would otherwise depend on what the
  // sample data leaves in it.
  await app.control('balances', { username: 'zhangsan1', VT: '500' })
  return app.person('zhangsan1')
}
/**
 * Gives the id of the order's first item, which `order-detail-two` wants, whereas `order-detail`
 * is opened with the `order_sn` of the whole order.
 */
const boughtVoucher = async (app: App) => `order_id=${(await buyVouchers(await guestOf(app), 2201)).item[0]!.id}`

/**
 * An array in a template is joined with commas, so two cart lines with ids 5 and 6 would give
 * `cart_ids=5,6`. The cart's own page gets just the number of lines; what counts there is that the
 * query has filled the cart.
 */
export const visits: Visits = {
  '/pages/user/nearby': { phone: located },
  '/pages/order/shop/store-address': [{ query: place }, { query: place, act: app => app.type('输入位置信息', '路').then(() => app.seesNot('重新定位')) }],
  '/pages/user/citys/city': { phone: located },
  '/pages/user/citys/shop_detail': { query: 'id=21' },
  '/pages/user/citys/payment': [
    { query: 'shop_hash=tovami-shop-21' },
    { query: 'shop_hash=tovami-shop-21', act: app => app.tap('消费积分') },
    { query: 'shop_hash=tovami-shop-21', act: app => app.tap('确认付款') },
  ],
  '/pages/user/citys/pay_sus': { phone: { signedIn: 'zhangsan1', storage: { pay_result: paid } } },
  '/pages/user/food/food': [{ query: `name=地方美味&id=1&cate_id=1&${place}` }, { query: `id=2&${place}`, act: app => app.tap('优惠套餐') }],
  '/pages/user/food/search': {
    // 折 is awaited so that the page is looked at with its results.
    async act(app) {
      await app.type('搜索商家', '茶')
      await app.tap('搜索')
      await app.sees('折')
    },
  },
  '/pages/user/food/merchants_store': { query: 'cate_id=21' },
  '/pages/user/food/set_meal': { query: 'product_id=2102&id=21' },
  '/pages/user/food/dishes': { query: 'id=21&name=菜品' },
  '/pages/user/food/rate': { query: 'cate_id=21' },
  '/pages/user/food/cart': { query: async app => `lines=${(await fillCart(await guestOf(app), 2101, 2102, 2301)).length}` },
  '/pages/user/food/order_ti': [
    { query: 'product_id=2102' },
    { query: async app => `type=cart&cart_ids=${await fillCart(await guestOf(app), 2101, 2301)}` },
  ],
  '/pages/order/mer-order/mer-order': {
    // Makes two orders, so that the list has a paid one beside an unpaid one. They must be made in
    // turn: both go through the same guest's cart, and `fillCart` answers with all of its lines.
    async query(app) {
      await boughtVoucher(app)
      return `unpaid=${await orderVouchers(await guestOf(app), 2101, 2102)}`
    },
  },
  '/pages/order/mer-order/order-detail': { query: async app => `id=${(await buyVouchers(await guestOf(app), 2101, 2102)).order_sn}` },
  '/pages/order/mer-order/order-detail-two': [{ query: boughtVoucher }, { query: boughtVoucher, act: app => app.tap('申请退款') }],
  '/pages/order/mer-order/mer-rate': { query: 'id=1&name=李记茶楼' },
}
