/*
 * Builds the locations that the takeaway pages open, so that paths and query names are spelled in
 * one place.
 */
import type { ServerNumber } from '@/records/reply'
import type { TakeOrderRecord } from '@/records/takeaway'

export const orderList = '/pages/user/takeAway/order'
export const orderForm = '/pages/user/takeAway/submit-order'

/** The shop page calls its shop `cate_id`. */
export const shopPage = (cate_id: ServerNumber, more: object = {}) => ({
  path: '/pages/user/takeAway/takeaway-detail',
  query: { cate_id, ...more },
})

/**
 * The cashier takes the order number as `orderId` and the record's own id as `id`; swapping them
 * would name the wrong order.
 */
export const cashierOf = ({ order_sn, id, store_id }: Pick<TakeOrderRecord, 'order_sn' | 'id' | 'store_id'>) => ({
  path: '/pages/order/payment/payone',
  query: { orderId: order_sn, payState: 'paying', id, shop_id: store_id },
})

/**
 * Any way other than 'selfetch' leads to the delivery review.
 */
export const reviewPageOf = ({ id, dispatch_type }: TakeOrderRecord) => ({
  path: dispatch_type === 'selfetch' ? '/pages/user/takeAway/rate' : '/pages/user/takeAway/takeRate',
  query: { id },
})
