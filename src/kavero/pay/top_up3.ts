import type { ServerNumber } from '@/records/reply'
import type { PayableOrder } from '.'
import { startPayment } from './attempt'

/** Creating one pays for an order of a shop nearby. */
export class ShopOrderPayment {
  constructor(
    payment: string,
    order: PayableOrder,
    paypass = '',
    money_payment = '',
    is_vip: ServerNumber | boolean = false,
    source = '',
    pay_coin = '',
    score_pay_coin = '',
    ended?: () => void,
  ) {
    const { order_sn } = order
    const fields = { order_sn, payment, paypass, money_payment, is_vip, source, pay_coin, score_pay_coin }
    startPayment('shops.prepay_v4', fields, {
      payTypes: [payment, money_payment],
      payResult(payState, page) {
        page.goOnTo({ path: '/pages/order/payment/result_new', query: { payState, orderId: order_sn, type: payment, source } })
      },
      ended,
    })
  }
}
