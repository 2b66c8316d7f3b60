import { ok, signedIn, type Answers } from '../../answer.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import { deadlineOf, orderOf, paymentProblem } from '../orders.ts'

export const paymentAnswers: Answers = {
  'take.order_detail': signedIn(({ fields, world, user }) => {
    const order = orderOf(world, user.id, fields.text('order_id'))
    return ok({
      id: order.id,
      order_sn: order.sn,
      store_id: order.shopId,
      status: order.receipt ? 1 : 0,
      total_fee: order.total,
      ext_arr: { expired_time: deadlineOf(order) },
    })
  }),

  // Here the coin is chosen for the whole entry, not for its row.
  'take.order_pay_type_v2': signedIn(call => {
    const choices = payChoices(call, orderOf(call.world, call.user.id, call.fields.text('id')).total)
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
      amount: order.total,
      subject: `外卖订单 ${order.sn}`,
      problem: () => paymentProblem(call.world, order),
      paid: receipt => (order.receipt = receipt),
    })
  }),
}
