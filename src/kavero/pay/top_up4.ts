/*
 * Prepares a payment for a takeaway order: the fields for the server, the ways to pay and the page
 * that shows the outcome.
 */
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import type { PayableOrder } from '.'
import { Payment } from './attempt'

/** Creating one pays for a takeaway order. */
export class TakeawayPayment extends Payment {
  constructor(
    payment: string,
    order: PayableOrder,
    paypass = '',
    money_payment = '',
    is_vip: ServerNumber | boolean = false,
    source = '',
    pay_coin = '',
  ) {
    const fields = { order_sn: order.order_sn, payment, paypass, money_payment, is_vip, source, pay_coin, score_pay_coin: '' }
    super('take.prepay_v2', fields, {
      payTypes: [payment, money_payment],
      isCheckedAfterwards: true,
      // The server knows the order by `order_sn`, but this page gets its `id`; the two aren't
      // interchangeable.
      payResult: payState =>
        router.replace({ path: '/pages/order/payment/result_one', query: { payState, orderId: order.id, type: payment, source } }),
    })
  }
}
