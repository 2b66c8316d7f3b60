/*
 * Visits to the order pages, keyed by route: the walk makes a stop of each, resolves its query,
 * opens the page and then runs act. Queries that need an order place it from another phone in the
 * same world, before the page loads.
 */
import type { App } from '../../app'
import { checkoutPage, otherPhone } from '../../scenes/orders'
import type { Visits } from '../visit'

const newOrder = async (app: App) => (await otherPhone(app.world)).order()
/**
 * The walk puts the path in front itself, so only what follows the question mark in checkoutPage's
 * address is kept.
 */
const checkout = (path: 'confirm' | 'confirm_cart') => ({
  query: checkoutPage(path, { goods_id: 25, sku_price_id: 9, goods_num: 1 }).split('?')[1],
})
const position = { latitude: 22.54, longitude: 113.94 }

async function choosePickup(app: App): Promise<void> {
  await app.tap('配送方式')
  await app.tap('到店/自提')
}

/**
 * Pays before it returns, since the walk opens the detail page as soon as the query resolves.
 */
async function paidPickup(app: App): Promise<string> {
  const phone = await otherPhone(app.world)
  // Pickup is stated on the goods line, not for the order as a whole.
  const pickup = { dispatch_type: 'selfetch', store_id: 440305, dispatch_phone: '13800138000' }
  const order = await phone.order([{ goods_id: 25, sku_price_id: 9, goods_num: 1, ...pickup }])
  await phone.pay(order)
  return `id=${order.itemId}`
}

export const visits: Visits = {
  '/pages/order/confirm': [checkout('confirm'), { ...checkout('confirm'), phone: { position }, act: choosePickup }],
  '/pages/order/confirm_cart': [checkout('confirm_cart'), { ...checkout('confirm_cart'), act: app => app.tap('门店自提') }],
  '/pages/order/list': { query: async app => newOrder(app).then(() => 'type=all') },
  '/pages/order/detail': [{ query: async app => `id=${(await newOrder(app)).itemId}` }, { query: paidPickup }],
  '/pages/order/payment/method': { query: async app => `orderId=${(await newOrder(app)).id}` },
  '/pages/order/payment/result': { query: app => newOrder(app).then(({ id, itemId }) => `payState=fail&orderId=${id}&ids=${itemId}`) },
  '/pages/order/express/store-address': [
    { query: 'goodsId=25&storeId=440305' },
    { query: 'goodsId=25&lat=22.54&lng=113.94', act: app => app.tap('选择其他自提点') },
  ],
}
