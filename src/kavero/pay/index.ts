import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { showToast } from '@/runtime/screen/feedback'
import { Payment } from './attempt'

/** What a payment reads of an order. Empty where the order is named by its number alone. */
export interface PayableOrder {
  id?: ServerNumber
  order_sn?: string
  item?: { id: ServerNumber }[]
}

/** Creating one pays for an order of the storefront, or of the AI assistants (`from` "AI"). */
export class OrderPayment extends Payment {
  constructor(
    payment: string,
    order: PayableOrder,
    paypass = '',
    money_payment = '',
    is_vip: ServerNumber | boolean = false,
    from: 'AI' | '' = '',
    order_sn = '',
    pay_coin = '',
    score_pay_coin = '',
  ) {
    const isForAssistant = from === 'AI'
    const fields = { payment, paypass, money_payment, is_vip, pay_coin, score_pay_coin, order_sn: order_sn || order.order_sn }
    super(isForAssistant ? 'user.chat_prepay' : 'money.prepay_v5', fields, {
      payTypes: [payment, money_payment],
      isCheckedAfterwards: !isForAssistant,
      payResult(payState) {
        if (isForAssistant) return payState === 'fail' ? showToast('支付失败') : router.back()
        const query = { payState, orderId: order.id, ids: order.item?.[0]?.id, type: payment }
        return router.replace({ path: '/pages/order/payment/result', query })
      },
    })
  }
}
