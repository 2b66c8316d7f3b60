/*
 * Hands the payment it extends a shop order's fields, the ways to pay and what to do with the
 * outcome, all in one constructor call. The order number serves twice, in the prepayment and as
 * the result page's `orderId`, next to `source`.
 */
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import type { PayableOrder } from '.'
import { Payment } from './attempt'

/** Creating one pays for an order of a shop nearby. */
export class ShopOrderPayment extends Payment {
  constructor(
    payment: string,
    order: PayableOrder,
    paypass = '',
    money_payment = '',
    is_vip: ServerNumber | boolean = false,
    source = '',
    pay_coin = '',
    score_pay_coin = '',
  ) {
    const { order_sn } = order
    const fields = { order_sn, payment, paypass, money_payment, is_vip, source, pay_coin, score_pay_coin }
    super('shops.prepay_v4', fields, {
      payTypes: [payment, money_payment],
      isCheckedAfterwards: true,
      payResult: payState =>
        router.replace({ path: '/pages/order/payment/result_new', query: { payState, orderId: order_sn, type: payment, source } }),
    })
  }
}
