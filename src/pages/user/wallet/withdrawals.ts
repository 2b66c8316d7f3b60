import { ecologyMarket, tradingZone, walletHome } from '@/composables/useShortage'
import { $cut, $round, $sub, compare } from '@/kavero/utils/decimal'
import { feeOf, mostBesideFee, percentOf } from '@/kavero/utils/fees'
import type { WithdrawInfo, WithdrawMethod } from '@/records/funds'
import type { KeyFor, ServerNumber } from '@/records/reply'
import type { Query, Target } from '@/runtime/stack/address'

/** What the person has chosen and typed. */
interface Entry {
  type: string
  amount: string
}

type Order = Entry & { bank_id: ServerNumber }

/** How one of the withdrawal pages differs from the others. */
export interface Withdrawal {
  verb: '提现' | '转出'
  /** Missing: the money has one fixed target. */
  methodsKey?: KeyFor<{ list: WithdrawMethod[] }>
  infoKey: 'wallet.withdraw_data' | 'wallet.withdraw_data2' | 'wallet.share_money_transfer_info'
  infoFields(payee: Omit<Order, 'amount'>, query: Query): object
  /** What its record calls the fee in percent, the least amount, and the words under "提现说明". */
  names: { rate: 'fee' | 'fee_ratio'; least: 'min_without' | 'min_num'; explanation?: 'note' | 'tips' }
  submitKey: 'money.withdraw_v2' | 'money.act_withdraw' | 'money.withdraws2' | 'wallet.share_money_transfer'
  submitFields(order: Order, info: WithdrawInfo, query: Query): object
  /** Share money tests the balance, the minimum and the trading password; a coin account tests the mobile number. */
  isShareMoney?: boolean
  /** The fee may be of the withdrawn coin, and must then fit the balance as well. */
  leavesRoomForFee?: boolean
  /** Where "查看记录" leads. Nothing: the withdrawal ends without a dialog. */
  records(info: WithdrawInfo): string | Target | undefined
}

const accountPage = ({ account_id }: WithdrawInfo): Target => ({ path: '/pages/wallet/jifen/consume', query: { id: account_id ?? '' } })

export const withdrawalLog = '/pages/user/wallet/withdraw-log'

export const coinWithdrawal: Withdrawal = {
  verb: '提现',
  methodsKey: 'wallet.withdraw_bank_list',
  infoKey: 'wallet.withdraw_data',
  infoFields: (payee, { id, coin_id }) => ({ ...payee, account_id: id, coin_id }),
  names: { rate: 'fee', least: 'min_without', explanation: 'note' },
  submitKey: 'money.withdraw_v2',
  submitFields: (order, { account_id }, { coin_id }) => ({ ...order, account_id, coin_id }),
  leavesRoomForFee: true,
  // A shop's income, account 0, has no page of its own.
  records: info => (Number(info.account_id) ? accountPage(info) : undefined),
}

export const ecologyWithdrawal: Withdrawal = {
  verb: '提现',
  methodsKey: 'wallet.withdraw_bank_list',
  infoKey: 'wallet.withdraw_data',
  infoFields: (payee, { sid }) => ({ ...payee, account_id: sid }),
  names: { rate: 'fee', least: 'min_without', explanation: 'note' },
  submitKey: 'money.act_withdraw',
  submitFields: order => order,
  records: accountPage,
}

export const shareWithdrawal: Withdrawal = {
  verb: '提现',
  methodsKey: 'wallet.withdraw_bank_list2',
  infoKey: 'wallet.withdraw_data2',
  infoFields: payee => payee,
  names: { rate: 'fee', least: 'min_without', explanation: 'tips' },
  submitKey: 'money.withdraws2',
  submitFields: order => order,
  isShareMoney: true,
  records: () => withdrawalLog,
}

export const shareTransfer: Withdrawal = {
  verb: '转出',
  infoKey: 'wallet.share_money_transfer_info',
  infoFields: () => ({}),
  names: { rate: 'fee_ratio', least: 'min_num' },
  submitKey: 'wallet.share_money_transfer',
  submitFields: ({ amount }) => ({ num: amount }),
  isShareMoney: true,
  records: () => walletHome,
}

/** What stands on the page until the server's figures are here. */
export const noFigures: WithdrawInfo = { fee_coin_name: '', fee_coin_price: '' }

export const feeMarket = ({ isShareMoney }: Withdrawal): string => (isShareMoney ? tradingZone : ecologyMarket)

export const rateOf = ({ names }: Withdrawal, info: WithdrawInfo): ServerNumber => info[names.rate] ?? 0
export const leastOf = ({ names }: Withdrawal, info: WithdrawInfo): ServerNumber => info[names.least] ?? 0

const paysOwnFee = ({ leavesRoomForFee }: Withdrawal, info: WithdrawInfo): boolean =>
  Boolean(leavesRoomForFee) && info.fee_coin_name === info.coin_name

/** In the fee coin. */
export function feeFor(kind: Withdrawal, info: WithdrawInfo, amount: string): string {
  if (!amount) return '0.00'
  const percent = rateOf(kind, info)
  if (paysOwnFee(kind, info)) return percentOf(amount, percent)
  return $round(feeOf(amount, { percent, feeCoinPrice: info.fee_coin_price }), kind.leavesRoomForFee ? 8 : 4)
}

/** What a typed amount becomes. */
export function capped(kind: Withdrawal, info: WithdrawInfo, amount: string): string {
  const balance = info.balance ?? 0
  const cap = $cut($sub(balance, percentOf(balance, rateOf(kind, info))), 4)
  return paysOwnFee(kind, info) && compare(amount, '>', cap) ? cap : amount
}

/** What "全部" fills in. */
export function everything(kind: Withdrawal, info: WithdrawInfo): string {
  const balance = info.balance ?? 0
  const percent = rateOf(kind, info)
  if (kind.leavesRoomForFee && info.fee_coin_name === '消费积分') return $round(mostBesideFee(balance, percent), 2)
  return paysOwnFee(kind, info) ? mostBesideFee(balance, percent, 2) : String(balance)
}

export type Obstacle = 'balance' | 'method' | 'amount' | 'minimum' | 'mobile' | 'fee'

/** The first thing that stands between the form and the keyboard. */
export function obstacleOf(kind: Withdrawal, info: WithdrawInfo, { type, amount }: Entry, hasMobile: boolean): Obstacle | undefined {
  const { isShareMoney, methodsKey } = kind
  // The text "0.00" counts as a balance.
  if (isShareMoney && !info.balance) return 'balance'
  if (methodsKey && !type) return 'method'
  if (!compare(amount, '>', 0)) return 'amount'
  if (isShareMoney && compare(amount, '<', leastOf(kind, info))) return 'minimum'
  if (!isShareMoney && !hasMobile) return 'mobile'
  return compare(isShareMoney ? info.vqcnum : info.fee_coin_balance, '<', feeFor(kind, info, amount)) ? 'fee' : undefined
}
