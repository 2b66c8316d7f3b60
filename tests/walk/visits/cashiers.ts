/*
 * Gives the cashier pages an order to be paid: each query first makes one for zhangsan1 and then
 * names it in the address.
 */
import type { App } from '../../app'
import type { Visits } from '../visit'

const unpaid = (app: App, domain: string) => app.control<{ id: number; sn: string }>(`${domain}/unpaid`, { username: 'zhangsan1' })

/**
 * `orderId` isn't the same thing everywhere: `payone` takes the order's `sn` under that name and
 * its number as `id`.
 */
export const visits: Visits = {
  '/pages/order/payment/pay': {
    async query(app) {
      const me = await app.person('zhangsan1')
      return `orderId=${await me.call('user.customer_order', { goods_id: 2201, goods_num: 1 })}`
    },
  },
  '/pages/order/payment/payone': { query: app => unpaid(app, 'takeaway').then(({ id, sn }) => `orderId=${sn}&id=${id}&shop_id=9`) },
  '/pages/order/payment/chat_method': { query: app => unpaid(app, 'assistant').then(({ sn }) => `order_sn=${sn}`) },
}
