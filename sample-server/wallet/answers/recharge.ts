import { inYuan } from '../../amounts.ts'
import { ok, refuse, signedIn, type Answer } from '../../answer.ts'
import { defineState } from '../../world.ts'
import { rechargeTiers } from '../data/recharges.ts'
import { addMoney, prepay } from '../payments.ts'

interface Recharge {
  id: number
  userId: number
  tier: (typeof rechargeTiers)[number]
  withGift: boolean
  isPaid: boolean
}

const rechargesOf = defineState((): Recharge[] => [])

/** The recharges of the activity bring no gift. */
const order = (withGift: boolean): Answer =>
  signedIn(({ fields, world, user }) => {
    const tier = rechargeTiers.find(({ id }) => id === fields.number('id'))
    if (!tier) return refuse('请选择充值金额')
    const recharge = { id: world.newId(), userId: user.id, tier, withGift, isPaid: false }
    rechargesOf(world).push(recharge)
    return ok({ id: recharge.id })
  })

const pay: Answer = signedIn(({ fields, world, user }) => {
  const recharge = rechargesOf(world).find(({ id, userId }) => id === fields.number('id') && userId === user.id)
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
      const isFirst = !rechargesOf(world).some(({ userId, isPaid }) => isPaid && userId === user.id)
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
