import type { ServerNumber } from '@/records/reply'
import type { PayableOrder } from '.'
import { startPayment } from './attempt'

/** Creating one pays for a takeaway order. */
export class TakeawayPayment {
  constructor(
    payment: string,
    order: PayableOrder,
    paypass = '',
    money_payment = '',
    is_vip: ServerNumber | boolean = false,
    source = '',
    pay_coin = '',
    ended?: () => void,
  ) {
    const fields = { order_sn: order.order_sn, payment, paypass, money_payment, is_vip, source, pay_coin, score_pay_coin: '' }
    startPayment('take.prepay_v2', fields, {
      payTypes: [payment, money_payment],
      payResult(payState, page) {
        page.goOnTo({ path: '/pages/order/payment/result_one', query: { payState, orderId: order.id, type: payment, source } })
      },
      ended,
    })
  }
}
