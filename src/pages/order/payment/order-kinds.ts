import { OrderPayment } from '@/kavero/pay'
import type { Payment } from '@/kavero/pay/attempt'
import { ShopOrderPayment } from '@/kavero/pay/top_up3'
import { TakeawayPayment } from '@/kavero/pay/top_up4'
import { $http } from '@/kavero/request'
import type { OrderDetail } from '@/records/order'
import type { ApiReply, ServerNumber } from '@/records/reply'
import type { RouterTarget } from '@/router/resolve'
import type { Query } from '@/runtime/stack/address'
import { directChannel } from './confirm-rules'

/** What a result page reads of an order, of whichever kind. */
export type ResultOrder = Partial<OrderDetail> & {
  /** The takeaway shop. */
  store_id?: ServerNumber
}

/** Where the result page of one kind of order finds it, and how it is paid again. */
export interface OrderKind {
  load(query: Query): Promise<ApiReply<ResultOrder>>
  /** Asks whether the order is paid by now. */
  check(query: Query, loadingText?: string): Promise<ApiReply<ResultOrder>>
  orderPage(query: Query): RouterTarget
  cashier(order: ResultOrder, query: Query): RouterTarget
  /** Pay types for which only the cashier can ask for the password. */
  passwordTypes: string[]
  pay(order: ResultOrder, query: Query): Payment
  /** The page that its orders are made on, where that one stays open beneath the cashier. */
  form?: string
  /** Its orders may bring an advertising device. */
  givesDevices?: boolean
}

/** What an order brings beside its goods. */
export function giftNotice(order: ResultOrder | undefined, { givesDevices }: OrderKind): { text: string; link: string } | undefined {
  const gift = Number(order?.is_mill_order)
  if (gift === 1) return { text: '本产品赠送一台激活燃料包资格，可以前去激活', link: '【马上激活】' }
  return gift === 2 && givesDevices ? { text: '本产品赠送一台广告设备，前去查看', link: '【立即查看】' } : undefined
}

const shopOrders: RouterTarget = '/pages/order/mer-order/mer-order'

export const storefrontOrder: OrderKind = {
  load: ({ ids, orderId }) => $http('order.detail_v3', { id: ids, order_id: orderId }),
  check: ({ ids }, loadingText) => $http('order.detail_v2', { id: ids }, loadingText),
  orderPage: ({ ids }) => ({ path: '/pages/order/detail', query: { id: ids } }),
  cashier: (_order, { orderId }) => ({ path: '/pages/order/payment/method', query: { orderId } }),
  passwordTypes: ['wallet', 'xfpay', 'jmpay'],
  pay: (order, { type }) => new OrderPayment(type, order, '', directChannel(type)),
  givesDevices: true,
}

export const nearbyShopOrder: OrderKind = {
  load: ({ orderId }) => $http('shops.detail', { id: orderId }),
  check: ({ orderId }, loadingText) => $http('shops.detail', { id: orderId }, loadingText),
  orderPage: ({ orderId, source }) =>
    source === 'cart' ? shopOrders : { path: '/pages/order/mer-order/order-detail', query: { id: orderId } },
  cashier: (_order, { orderId, source }) => ({ path: '/pages/order/payment/pay', query: { orderId, source } }),
  passwordTypes: ['wallet', 'sign_pay'],
  pay: (order, { type, source }) => new ShopOrderPayment(type, order, '', directChannel(type), false, source),
  form: '/pages/user/food/order_ti',
}

export const takeawayOrder: OrderKind = {
  load: ({ orderId }) => $http('take.order_detail', { order_id: orderId }),
  check: ({ orderId }, loadingText) => $http('take.order_detail', { order_id: orderId }, loadingText),
  orderPage: ({ orderId, source }) =>
    source === 'cart' ? shopOrders : { path: '/pages/user/takeAway/order-detail', query: { id: orderId } },
  cashier: ({ order_sn, store_id }, { orderId, source }) => ({
    path: '/pages/order/payment/payone',
    query: { orderId: order_sn, id: orderId, shop_id: store_id, source },
  }),
  passwordTypes: ['wallet', 'sign_pay'],
  pay: (order, { type, source }) => new TakeawayPayment(type, order, '', type, false, source),
  form: '/pages/user/takeAway/submit-order',
}
