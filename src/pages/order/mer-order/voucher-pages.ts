import type { VoucherLine, VoucherOrder } from '@/records/voucher'

/** The query calls the voucher's own id `order_id`. */
export const voucherPage = ({ id }: VoucherLine) => ({ path: '/pages/order/mer-order/order-detail-two', query: { order_id: id } })

/** An order of one voucher has no page but that voucher's. */
export const orderPage = ({ item, order_sn }: VoucherOrder) =>
  item.length === 1 ? voucherPage(item[0]!) : { path: '/pages/order/mer-order/order-detail', query: { id: order_sn } }

export const cashierPage = ({ order_sn }: VoucherOrder) => ({
  path: '/pages/order/payment/pay',
  query: { orderId: order_sn, payState: 'paying' },
})
