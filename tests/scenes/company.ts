import type { OrderDetail } from '@/records/order'
import { allRights } from '../../sample-server/company/data/offices'
import type { Caller } from '../../sample-server/caller'
import type { AppOptions } from '../app'

export const company = '/pages/user/company'

/** lisi2024's phone, after a first visit to the back office. */
export const seller = {
  signedIn: 'lisi2024',
  storage: { USER_COMPANY: 4, user_auth: Object.fromEntries(allRights.map(right => [right, true])) },
} satisfies AppOptions

/** A flash sale of pans (goods 26) for 49 yuan. It runs unless the change says otherwise. */
export const panSale = (stock: number, change: object = {}) => ({
  title: '锅具秒杀',
  starttime: '2020/01/01  00:00',
  endtime: '2099/01/01  00:00',
  goods_ids: '26',
  goods_list: [{ sku_price: [{ id: 2600, price: '49', stock, status: 'up' }] }],
  rules: { limit_buy: '1' },
  ...change,
})

/** zhangsan1 buys and pays one piece of each spec, given as [goods id, spec id]. */
export async function buy(buyer: Caller, ...specs: [number | string, number | string][]) {
  const goods_list = specs.map(([goods_id, sku_price_id]) => ({ goods_id, sku_price_id, goods_num: 1 }))
  const order = (await buyer.call('order.createOrderV4', { goods_list, address_id: 1 })) as OrderDetail
  await buyer.call('money.prepay_v5', { order_sn: order.order_sn, payment: 'wallet', paypass: '246810' })
  return order
}
