/*
 * Tops up the wallet in two steps. The first stores an unpaid recharge for the chosen tier and
 * returns its id; the second finds it again and hands prepay a callback that books the money.
 * Whether a gift is due is fixed in the first step, which is why both kinds of recharge can share
 * one pay answer.
 */
import { ok, refuse, signedIn, type Answer } from '../answer.ts'
import { rechargeTiers } from '../data/recharges.ts'
import { inYuan } from '../goods-records.ts'
import { addMoney, prepay } from '../payments.ts'

/** The recharges of the activity bring no gift. */
const order = (withGift: boolean): Answer =>
  signedIn(({ fields, world, user }) => {
    const tier = rechargeTiers.find(({ id }) => id === fields.number('id'))
    if (!tier) return refuse('请选择充值金额')
    const recharge = { id: world.newId(), userId: user.id, tier, withGift, isPaid: false }
    world.recharges.push(recharge)
    return ok({ id: recharge.id })
  })

const pay: Answer = signedIn(({ fields, world, user }) => {
  // The owner is part of the search, so nobody can pay or probe the recharge of another user.
  const recharge = world.recharges.find(({ id, userId }) => id === fields.number('id') && userId === user.id)
  if (!recharge) return refuse('充值订单不存在')
  if (recharge.isPaid) return refuse('订单已支付')
  const payment = fields.text('type')
  if (!['wechat', 'alipay'].includes(payment)) return refuse('暂不支持该支付方式')
  const { tier, withGift } = recharge
  return prepay({
    world,
    user,
    payment,
    amount: inYuan(Number(tier.num) * 100),
    subject: 'Tovami 钱包充值',
    paid() {
      // This must run before isPaid is set, or the recharge would find itself and no one would get
      // first_gift. Paid recharges without a gift count as well: after one of those, the next
      // recharge brings givenum.
      const isFirst = !world.recharges.some(({ userId, isPaid }) => isPaid && userId === user.id)
      recharge.isPaid = true
      addMoney(user, tier.num)
      if (withGift) addMoney(user, isFirst ? tier.first_gift : tier.givenum)
    },
  })
})

export const rechargeAnswers = {
  'wallet.recharge_v2': order(true),
  'wallet.recharge_v2_act': order(false),
  'wallet.recharge_pay_v2': pay,
  'wallet.recharge_pay_v2_act': pay,
}
