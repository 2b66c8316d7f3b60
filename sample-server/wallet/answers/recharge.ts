/*
 * Lets the caller fill up the wallet by two roads. Online, an order is made first and then paid
 * through the cashier, which settles it once the provider's money arrives. Offline, the order
 * carries a voucher state that goes from 'due' to 'given', and it settles a minute after the
 * payment screenshot is handed in.
 */
import { inCents, inYuan } from '../../amounts.ts'
import { ok, refuse, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { minute } from '../../time.ts'
import { charge, type Bill } from '../cashier.ts'
import { platformAccounts, rechargeReminder, rechargeTiers } from '../data/recharges.ts'
import { hasRecharged, orderRecharge, rechargesOf, settleRecharge, type Recharge } from '../recharges.ts'
import { checkTradingPassword } from '../trading-password.ts'

const priceOf = ({ tier }: Recharge): string => inYuan(inCents(tier.num))
/**
 * Pads the id to twelve digits: 42 becomes CZ000000000042. The voucher request is matched against
 * this same text.
 */
const numberOf = ({ id }: Recharge): string => `CZ${String(id).padStart(12, '0')}`

const offer = signedIn(({ world, user }) =>
  ok({
    recharge_money: rechargeTiers,
    is_first: Number(!hasRecharged(world, user.id)),
    reminder: rechargeReminder,
    pay_type: { wechat: '微信', alipay: '支付宝', bank: '银行卡', wallet: '扫码支付' },
  }),
)

/** The recharges of the activity bring no gift. */
const order = (withGift: boolean) => signedIn(call => ok({ id: orderRecharge(call, 'id', { withGift }).id }))

const pay = signedIn(call => {
  const { fields, world, user } = call
  // Orders with a voucher belong to the offline road and can't be paid here. Another user's order
  // is answered like one that doesn't exist.
  const recharge = rechargesOf(world).find(({ id, userId, voucher }) => id === fields.number('id') && userId === user.id && !voucher)
  if (!recharge) return refuse('充值订单不存在')
  const payType = fields.text('type')
  // The cashier would also accept 'wallet', and then the wallet would pay for its own recharge.
  if (!['wechat', 'alipay'].includes(payType)) return refuse('暂不支持该支付方式')
  // `problem` reads isPaid at the time of asking. Money that arrives for a recharge already paid
  // is therefore credited as VT by the cashier and doesn't settle it again.
  const bill: Bill = {
    amount: priceOf(recharge),
    subject: 'Tovami 钱包充值',
    problem: () => (recharge.isPaid ? '订单已支付' : ''),
    paid: () => settleRecharge(world, recharge),
  }
  return charge(call, bill, payType)
})

/** On the offline road, `amount` names the tier. */
const offlineRecharges = ({ fields, world, user }: SignedInCall): Recharge[] =>
  rechargesOf(world).filter(({ userId, tier, voucher }) => voucher && userId === user.id && tier.id === fields.number('amount'))

export const rechargeAnswers: Answers = {
  'wallet.recharge_data2': offer,
  'wallet.recharge_data2_act': offer,
  'wallet.recharge_v2': order(true),
  'wallet.recharge_v2_act': order(false),
  'wallet.recharge_pay_v2': pay,
  'wallet.recharge_pay_v2_act': pay,

  'wallet.within_info': signedIn(call => {
    // An order still waiting for its voucher is used again, so reopening the page doesn't pile up
    // orders.
    const waiting = offlineRecharges(call).find(({ voucher }) => voucher === 'due')
    const recharge = waiting ?? orderRecharge(call, 'amount', { withGift: true, voucher: 'due' })
    return ok({ order_no: numberOf(recharge), amount: priceOf(recharge), pay_info: { wechat: [], ...platformAccounts } })
  }),

  'wallet.within_voucher': signedIn(call => {
    const { fields, world, user } = call
    // offlineRecharges filters by the tier in `amount`, so this request must carry that field as
    // well as the order number.
    const recharge = offlineRecharges(call).find(one => numberOf(one) === fields.text('order_no'))
    if (!recharge) return refuse('充值订单不存在')
    if (recharge.voucher === 'given') return refuse('凭证已提交，请勿重复提交')
    if (!Object.values(platformAccounts).some(({ id }) => id === fields.number('bank_id'))) return refuse('收款账户不存在')
    if (fields.list('path').length !== 1) return refuse('请上传付款截图')
    checkTradingPassword(user, fields.text('pay_pass'))
    // Set after all the checks, so a refused attempt leaves the order 'due' and open to another
    // try. Once 'given', a second voucher is refused and no second settlement gets scheduled.
    recharge.voucher = 'given'
    world.after(minute, () => settleRecharge(world, recharge))
    return ok(null, '提交成功，审核通过后到账')
  }),
}
