import type { App } from '../../app'
import { checkoutPage, otherPhone } from '../../orders'
import type { Visits } from '../visit'

const newOrder = async (app: App) => (await otherPhone(app.world)).order()
const checkout = (path: 'confirm' | 'confirm_cart') => ({
  query: checkoutPage(path, { goods_id: 25, sku_price_id: 9, goods_num: 1 }).split('?')[1],
})

export const visits: Visits = {
  '/pages/order/confirm': checkout('confirm'),
  '/pages/order/confirm_cart': checkout('confirm_cart'),
  '/pages/order/detail': { query: async app => `id=${(await newOrder(app)).itemId}` },
  '/pages/order/payment/method': { query: async app => `orderId=${(await newOrder(app)).id}` },
  '/pages/order/payment/result': { query: async app => `payState=fail&orderId=${(await newOrder(app)).id}` },
  '/pages/order/express/store-address': { query: 'goodsId=25&lat=22.54&lng=113.94' },
}
