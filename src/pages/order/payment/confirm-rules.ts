import { compare } from '@/kavero/utils/decimal'
import type { PayChoices } from '@/records/payment'
import { isOn } from '@/records/reply'
import { coinOfRow, type ChosenCoins } from './coins'

/** What stands on a cashier when the person presses "确认支付". */
export interface CashierChoice {
  payType: string
  choices: PayChoices
  chosenCoins: ChosenCoins
  pay_coin: string
}

/** What happens then: the person hears why not, gives the trading password first, or pays at once. */
export type Decision =
  | { step: 'refuse'; notice: string }
  | { step: 'password' | 'pay'; money_payment: string }

/**
 * What a payment from a balance names beside its type. An entry that shows its balance and has nothing to choose beneath
 * names the coin, and the last such entry counts; without one it is the first way to pay the rest.
 */
function balanceChannel({ pay_type }: PayChoices): string {
  const last = pay_type.findLast(({ pay_list }) => pay_list?.length === 0)
  return (last ? last.pay_coin : pay_type[0]?.pay_list?.[0]?.type2) ?? ''
}

/** The sub-channel that a payment without a password names. */
export const directChannel = (payType: string): string => (['wechat_2', 'alipay_2'].includes(payType) ? payType : '')

/** Names the coins that the wallet lacks; empty when it may pay. */
function findShortage({ choices, chosenCoins, pay_coin }: CashierChoice): string {
  const place = choices.pay_type.findIndex(({ type }) => type === 'wallet')
  const entry = choices.pay_type[place]
  const rows = (entry?.info ?? []).map((row, rowPlace) => ({ ...row, coin: coinOfRow(chosenCoins, place, row, rowPlace) }))
  const short = rows.filter(({ coin, pay_amount }) => compare(coin.balance, '<', pay_amount))

  if (isOn(choices.is_vip)) return short.length ? `${short[0]!.coin.name}余额不足` : ''
  if (rows.length > 1) return short.map(({ coin }) => `${coin.name}的余额不足，请充值`).join('\n')
  // A single row stops only its own coin: the server makes up for others from elsewhere.
  const [row] = rows
  const isStopped = row && !pay_coin && row.coin.shortname === 'VT' && compare(row.coin.balance, '<', entry?.amount)
  return isStopped ? `${entry?.pay_type || row.coin.name}不足，请充值` : ''
}

/** The rules of the storefront's cashier. */
export function decidePayment(choice: CashierChoice): Decision {
  const { payType } = choice
  if (!payType) return { step: 'refuse', notice: '请选择支付方式' }
  if (!['wallet', 'xfpay', 'jmpay'].includes(payType)) return { step: 'pay', money_payment: directChannel(payType) }
  const notice = payType === 'wallet' ? findShortage(choice) : ''
  return notice ? { step: 'refuse', notice } : { step: 'password', money_payment: balanceChannel(choice.choices) }
}
