import { ok, signedIn, type Answers } from '../../answer.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import { announce } from '../../wallet/notices.ts'
import { billOf, orderOf, paymentProblem, payOrder } from '../orders.ts'

export const paymentAnswers: Answers = {
  // Here the coin is chosen for the whole entry, not for its row.
  'take.order_pay_type_v2': signedIn(call => {
    const choices = payChoices(call, orderOf(call.world, call.user.id, call.fields.text('id')).prices.total)
    const pay_type = choices.pay_type.map(entry => {
      const [row] = entry.info ?? []
      if (!row) return entry
      return { ...entry, icon: row.icon, pay_coin: row.shortname, pay_list: [], pay_coin_2: row.pay_coin, pay_coin_2_count: 1 }
    })
    return ok({ ...choices, pay_type })
  }),

  'take.prepay_v2': signedIn(call => {
    const order = orderOf(call.world, call.user.id, call.fields.text('order_sn'))
    return charge(call, {
      ...billOf(order),
      problem: () => paymentProblem(order),
      paid(receipt) {
        payOrder(call.world, order, receipt)
        if (order.shop.ownerId) announce(call.world, { userId: order.shop.ownerId, kind: 'order' })
      },
    })
  }),
}
