import Big from 'big.js'
import type { PayChoices } from '../../src/records/payment.ts'
import { ok, refuse, Refused, type Call, type SignedInCall } from '../answer.ts'
import type { World } from '../world.ts'
import { coinNamed, coinsFor, moneyCoins, readCoin } from './coins.ts'
import type { Coin, CoinName } from './data/coins.ts'
import { balanceOf, credit, debit } from './ledger.ts'
import { paymentsOf, type Provider } from './payments.ts'
import { checkTradingPassword } from './trading-password.ts'

/** How something was paid. Keep it with the order: a refund needs it. */
export interface Receipt {
  userId: number
  /** As the cashier has named it: "wallet", "wechat", "alipay_2" … */
  payType: string
  /** In yuan. */
  amount: string
  /** What has left the wallet; missing when an outside provider was paid. */
  taken?: { coin: CoinName; amount: string }
  /** In yuan. */
  refunded: string
}

/** An order of any kind, as the cashier sees it. */
export interface Bill {
  /** In yuan. */
  amount: string
  /** What the person reads in the provider's app and in the account's records. */
  subject: string
  /** Why it can't be paid (any more), or nothing. Asked again when a provider's money arrives. */
  problem(): string
  /** The money is there: do what it was paid for. */
  paid(receipt: Receipt): void
}

const providerOf = (payType: string): Provider | undefined =>
  (['wechat', 'alipay'] as const).find(provider => payType === provider || payType === `${provider}_2`)

/** Cashiers name the coin of the deduction row, or that of the whole entry. */
const chosenCoin = ({ fields, world }: Call): Coin => readCoin(world, fields.text('score_pay_coin') || fields.text('pay_coin') || 'VT')

const payIcon = (name: string): string => `/imgs/wallet/${name}_type.png`

/** The answer to every key that asks how an amount in yuan can be paid. */
export function payChoices(call: SignedInCall, amount: string): PayChoices {
  const { world, user } = call
  const coin = chosenCoin(call)
  const balance = ({ shortname }: Coin): string => balanceOf(world, user.id, shortname)
  const taken = { shortname: coin.shortname, balance: balance(coin), pay_amount: coinsFor(coin, amount) }
  const offered = moneyCoins(world).map(one => ({ shortname: one.shortname, coin_name: one.name, coin_icon: one.icon, balance: balance(one) }))
  return {
    is_vip: 0,
    pay_amount: amount,
    pay_type: [
      {
        ...taken,
        type: 'wallet',
        name: '钱包余额',
        icon: payIcon('bank'),
        amount: taken.pay_amount,
        pay_type: coin.name,
        pay_coin: coin.shortname,
        info: [{ ...taken, name: coin.name, icon: coin.icon, amount: taken.pay_amount, pay_coin: offered }],
      },
      { type: 'alipay', name: '支付宝', icon: payIcon('ali') },
      { type: 'wechat', name: '微信支付', icon: payIcon('wx') },
    ],
  }
}

function payFromWallet(world: World, userId: number, bill: Pick<Bill, 'amount' | 'subject'>, name: CoinName = 'VT'): Receipt {
  const taken = { coin: name, amount: coinsFor(coinNamed(world, name), bill.amount) }
  debit(world, { ...taken, userId, note: bill.subject, kind: 'payment' })
  return { userId, payType: 'wallet', amount: bill.amount, taken, refunded: '0' }
}

/** The answer to every prepay key: order information for an outside provider, or a payment from the wallet. */
export function charge(call: SignedInCall, bill: Bill, payType = call.fields.text('payment')) {
  const { fields, world, user } = call
  if (bill.problem()) return refuse(bill.problem())
  const { amount, subject } = bill
  const provider = providerOf(payType)
  if (provider) {
    const paid = (): void => {
      // Meanwhile the order was closed, or paid in another way: the money must not be lost.
      if (bill.problem()) credit(world, { userId: user.id, coin: 'VT', amount, note: `退回：${subject}`, kind: 'refund' })
      else bill.paid({ userId: user.id, payType, amount, refunded: '0' })
    }
    return ok({ pay_info: { pay_info: paymentsOf(world).open(provider, { amount, subject, paid }) } })
  }
  if (payType !== 'wallet') return refuse('暂不支持该支付方式')
  checkTradingPassword(user, fields.text('paypass'))
  bill.paid(payFromWallet(world, user.id, bill, chosenCoin(call).shortname))
  return ok({ pay_info: { pay_info: '' } }, '支付成功')
}

/**
 * Gives back an amount in yuan, or all that is left, and never more than was paid. Coins return as the coins that were taken,
 * whatever their price is now. An outside provider has no account here, so its money returns to the wallet.
 */
export function refund(world: World, receipt: Receipt, note: string, yuan = Big(receipt.amount).minus(receipt.refunded).toFixed(2)): void {
  const refunded = Big(receipt.refunded).plus(yuan)
  if (refunded.gt(receipt.amount)) throw new Refused('退款金额超过实付金额')
  if (Big(yuan).eq(0)) return
  const { coin, amount } = receipt.taken ?? { coin: 'VT', amount: receipt.amount }
  const { decimals } = coinNamed(world, coin)
  const shareOf = (part: Big.BigSource): Big => Big(amount).times(part).div(receipt.amount).round(decimals)
  const share = shareOf(refunded).minus(shareOf(receipt.refunded)).toFixed(decimals)
  credit(world, { userId: receipt.userId, coin, amount: share, note, kind: 'refund' })
  receipt.refunded = refunded.toFixed(2)
}

/** For seeds: the receipt of a payment of the past. The wallet was filled up for it, so that no seed depends on what others spend. */
export function pastReceipt(world: World, userId: number, bill: Pick<Bill, 'amount' | 'subject'>, payType = 'wallet'): Receipt {
  if (payType !== 'wallet') return { userId, payType, amount: bill.amount, refunded: '0' }
  credit(world, { userId, coin: 'VT', amount: bill.amount, note: '钱包充值', kind: 'recharge' })
  return payFromWallet(world, userId, bill)
}
