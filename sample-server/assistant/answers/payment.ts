/*
 * Takes a card order to its payment: one answer gives the pay types for its price, the other
 * charges it. Both find the order by number and caller, so somebody else's order is refused as
 * nonexistent.
 */
import { ok, signedIn, type Answers } from '../../answer.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import { cardOrderOf, cardPaid } from '../card-orders.ts'

export const paymentAnswers: Answers = {
  'user.order_pay_type': signedIn(call => {
    const choices = payChoices(call, cardOrderOf(call.world, call.user.id, call.fields.text('order_sn')).price)
    // Spreading an empty or undefined label adds nothing, so such a type gets no ratio either.
    const pay_type = choices.pay_type.map(({ type, name, icon, pay_type: label }) => ({
      type,
      name,
      icon,
      ...(label && { pay_type: label, pay_type_ratio: [`${label} 100%`] }),
    }))
    return ok({ ...choices, pay_type })
  }),

  'user.chat_prepay': signedIn(call => {
    const order = cardOrderOf(call.world, call.user.id, call.fields.text('order_sn'))
    return charge(call, {
      amount: order.price,
      subject: `AI次卡 ${order.questions}次`,
      problem: () => (order.receipt ? '订单已支付' : ''),
      paid(receipt) {
        // Set before the event, so listeners receive an order that already counts as paid.
        order.receipt = receipt
        cardPaid.emit(call.world, order)
      },
    })
  }),
}
