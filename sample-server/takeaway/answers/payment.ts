import { ok, signedIn, type Answers } from '../../answer.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import { announce } from '../../wallet/notices.ts'
import { billOf, orderOf, paymentProblem, payOrder } from '../orders.ts'

export const paymentAnswers: Answers = {
  // Here the coin is chosen for the whole entry. A row beside it would read as a second deduction.
  'take.order_pay_type_v2': signedIn(call => {
    const choices = payChoices(call, orderOf(call.world, call.user.id, call.fields.text('id')).prices.total)
    const pay_type = choices.pay_type.map(({ info, ...entry }) => {
      const [row] = info ?? []
      if (!row) return entry
      return { ...entry, name: row.name, icon: row.icon, pay_list: [], pay_coin_2: row.pay_coin, pay_coin_2_count: 1 }
    })
    // The balance has to cover this, so it is an amount of the same coin.
    return ok({ ...choices, pay_amount: pay_type[0]!.pay_amount, pay_type })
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
