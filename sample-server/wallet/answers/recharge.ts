import { inCents, inYuan } from '../../amounts.ts'
import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import { defineState } from '../../world.ts'
import { charge, type Bill } from '../cashier.ts'
import { rechargeTiers } from '../data/recharges.ts'
import { credit } from '../ledger.ts'

interface Recharge {
  id: number
  userId: number
  tier: (typeof rechargeTiers)[number]
  withGift: boolean
  isPaid: boolean
}

const rechargesOf = defineState((): Recharge[] => [])

/** The recharges of the activity bring no gift. */
const order = (withGift: boolean) =>
  signedIn(({ fields, world, user }) => {
    const tier = rechargeTiers.find(({ id }) => id === fields.number('id'))
    if (!tier) return refuse('请选择充值金额')
    const recharge = { id: world.newId(), userId: user.id, tier, withGift, isPaid: false }
    rechargesOf(world).push(recharge)
    return ok({ id: recharge.id })
  })

const pay = signedIn(call => {
  const { fields, world, user } = call
  const recharge = rechargesOf(world).find(({ id, userId }) => id === fields.number('id') && userId === user.id)
  if (!recharge) return refuse('充值订单不存在')
  const payType = fields.text('type')
  if (!['wechat', 'alipay'].includes(payType)) return refuse('暂不支持该支付方式')
  const { tier, withGift } = recharge
  const add = (amount: string, note: string) => credit(world, { userId: user.id, coin: 'VT', amount, note, kind: 'recharge' })
  const bill: Bill = {
    amount: inYuan(inCents(tier.num)),
    subject: 'Tovami 钱包充值',
    problem: () => (recharge.isPaid ? '订单已支付' : ''),
    paid() {
      const isFirst = !rechargesOf(world).some(({ userId, isPaid }) => isPaid && userId === user.id)
      recharge.isPaid = true
      add(tier.num, '钱包充值')
      if (withGift) add(isFirst ? tier.first_gift : tier.givenum, '充值赠送')
    },
  }
  return charge(call, bill, payType)
})

export const rechargeAnswers: Answers = {
  'wallet.recharge_v2': order(true),
  'wallet.recharge_v2_act': order(false),
  'wallet.recharge_pay_v2': pay,
  'wallet.recharge_pay_v2_act': pay,
}
