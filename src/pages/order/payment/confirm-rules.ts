import { compare } from '@/kavero/utils/decimal'
import type { PayChoices, PayEntry } from '@/records/payment'
import { isSet } from '@/records/reply'
import { coinOfEntry, coinOfRow, type ChosenCoins } from './coins'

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

  if (isSet(choices.is_vip)) return short.length ? `${short[0]!.coin.name}余额不足` : ''
  // A single row of VT has to cover the entry's whole amount, and goes by the entry's label.
  const only = rows.length === 1 && !pay_coin ? rows[0]!.coin : undefined
  if (only?.shortname === 'VT' && compare(only.balance, '<', entry?.amount)) return `${entry?.pay_type || only.name}不足，请充值`
  return short.map(({ coin }) => `${coin.name}的余额不足，请充值`).join('\n')
}

const noChoice: Decision = { step: 'refuse', notice: '请选择支付方式' }

/** The rules of the storefront's cashier. */
export function decidePayment(choice: CashierChoice): Decision {
  const { payType } = choice
  if (!payType) return noChoice
  if (!['wallet', 'xfpay', 'jmpay'].includes(payType)) return { step: 'pay', money_payment: directChannel(payType) }
  const notice = payType === 'wallet' ? findShortage(choice) : ''
  return notice ? { step: 'refuse', notice } : { step: 'password', money_payment: balanceChannel(choice.choices) }
}

/** The name of the first balance that an entry lacks: a deduction's, its own share's, or its own against the whole amount. */
function lackingBalance({ choices, chosenCoins }: CashierChoice, entry: PayEntry, place: number): string | undefined {
  if (entry.info?.length) {
    const rows = entry.info.map((row, rowPlace) => ({ row, coin: coinOfRow(chosenCoins, place, row, rowPlace) }))
    return rows.find(({ row, coin }) => compare(coin.balance, '<', row.pay_amount))?.coin.name
  }
  if (entry.pay_list?.length && entry.balance && entry.pay_amount) {
    const coin = coinOfEntry(chosenCoins, entry, place)
    return compare(coin.balance, '<', entry.pay_amount) ? coin.name : undefined
  }
  return entry.balance !== '' && compare(entry.balance, '<', choices.pay_amount) ? entry.name : undefined
}

/** The rules of the shops' cashiers. They differ in the sub-channel that a payment without a password names. */
function checkPaymentBalances(choice: CashierChoice, channel: string): Decision {
  const { payType, choices } = choice
  if (!payType) return noChoice
  if (!['wallet', 'sign_pay'].includes(payType)) return { step: 'pay', money_payment: channel }
  const [lacking] = choices.pay_type.flatMap((entry, place) => (entry.type === payType ? (lackingBalance(choice, entry, place) ?? []) : []))
  if (lacking !== undefined) return { step: 'refuse', notice: `${lacking}余额不足` }
  return { step: 'password', money_payment: balanceChannel(choices) }
}

export const decideNearbyShopPayment = (choice: CashierChoice): Decision => checkPaymentBalances(choice, directChannel(choice.payType))

export const decideTakeawayPayment = (choice: CashierChoice): Decision => checkPaymentBalances(choice, choice.payType)

/** The AI cashier knows no balances: whether one is enough is the server's to say. */
export function decideAssistantPayment({ payType }: CashierChoice): Decision {
  if (!payType) return noChoice
  return { step: ['wallet', 'xfpay'].includes(payType) ? 'password' : 'pay', money_payment: '' }
}

export const isOnOffer = ({ pay_type }: PayChoices, payType: string): boolean =>
  pay_type.some(({ type, pay_list }) => type === payType || pay_list?.some(({ type2 }) => type2 === payType))
