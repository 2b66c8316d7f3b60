/*
 * Visits to the takeaway pages, whose routes are built by takeaway(). Queries fill a cart or place
 * an order first; for orders of a certain age they also move the world's clock.
 */
import type { DispatchType } from '@/records/takeaway'
import type { App } from '../../app'
import { fillCart, newOrder, takeaway } from '../../scenes/takeaway'
import type { Visit, Visits } from '../visit'

/**
 * One number both picks the shop whose cart is filled and goes into the address, so the two cannot
 * differ: withCart('cate_id', 10) fills the cart at shop 10 and gives cate_id=10.
 */
const withCart = (name: string, shop: number) => async (app: App) => {
  await fillCart(await app.person('zhangsan1'), shop)
  return `${name}=${shop}`
}

/**
 * The clock moves after the order is placed, which is what ages it: with 90, the page opens on an
 * order some 90 seconds old.
 */
const order = (shop: number, way: DispatchType, secondsOld: number): Visit => ({
  async query(app) {
    const id = await newOrder(app, shop, way)
    await app.control('clock', { seconds: secondsOld })
    return `id=${id}`
  },
  // Only these visits share this phone, and with it the world whose clock they move.
  phone: { position: { latitude: 22.5405, longitude: 113.9405 } },
})

/**
 * Makes a whole visit to shop 10, not just an act. It takes one parameter, so map's index and
 * array are ignored.
 */
const tapping = (text: string): Visit => ({ query: withCart('cate_id', 10), act: app => app.tap(text) })

export const visits: Visits = {
  [takeaway('takeaway-type')]: { query: 'cate_id=11', act: app => app.tap('综合排序') },
  [takeaway('takeaway-detail')]: [
    { query: withCart('cate_id', 9) },
    { query: 'cate_id=16' },
    ...['购物车', '添加招牌双人餐', '评价', '商家'].map(tapping),
  ],
  [takeaway('merInfo')]: { query: `query=${encodeURIComponent('{"arr":["/imgs/restaurant/9/business.png","/imgs/restaurant/9/food.png"]}')}` },
  [takeaway('submit-order')]: [
    { query: withCart('s_id', 10) },
    { query: withCart('s_id', 15) },
    { query: withCart('s_id', 15), act: app => app.tap('自取时间') },
  ],
  [takeaway('order')]: { phone: { signedIn: true, livedIn: true } },
  [takeaway('order-detail')]: [
    { query: async app => `id=${await newOrder(app, 9, 'store', 'unpaid')}` },
    order(10, 'store', 90),
    order(14, 'store', 90),
    order(15, 'selfetch', 10),
    { ...order(11, 'store', 300), act: app => app.tap('商品已完成配送 >') },
  ],
  [takeaway('takeRate')]: order(10, 'store', 300),
}
