import { $cut, $round, compare } from '@/kavero/utils/decimal'
import { feeOf, mostBesideFee, percentOf } from '@/kavero/utils/fees'
import type { TransferInfo } from '@/records/transfer'

/** Coins to another user, coins to an address outside the app, or the shop's points to another user. */
export type TransferKind = 'inApp' | 'outside' | 'points'

export interface TransferDraft {
  /** Whatever names the payee, or the outside address. */
  payee: string
  amount: string
  code: string
}

interface Correction {
  amount: string
  /** Empty where all was well. */
  notice: string
}

const shortestAddress = 16
const belowMinimum = '账户资金低于最小转账金额'

const percentFor = (kind: TransferKind, info: TransferInfo): string => (kind === 'outside' ? info.poundage : info.fee_ratio)
const paysOwnFee = ({ shortname }: TransferInfo): boolean => shortname === 'VQC'
const hasTooLittle = ({ balance, small_num }: TransferInfo): boolean => compare(balance, '<', small_num)

/** The fee of "全部" is cut instead of rounded, so that the balance covers it. */
export function transferFee(kind: TransferKind, amount: string, info: TransferInfo, isAll = false): string {
  const percent = percentFor(kind, info)
  const coinPrice = kind === 'points' ? 1 : info.info_coin_price
  const fee = paysOwnFee(info) ? percentOf(amount, percent) : feeOf(amount, { percent, coinPrice, feeCoinPrice: info.fee_coin_price })
  return isAll && kind !== 'points' ? $cut(fee, 4) : $round(fee, 4)
}

/** Inside the app the first finding counts. Elsewhere the tests run in turn, and the last notice is the one that stays in sight. */
export function correctAmount(kind: TransferKind, typed: string, info: TransferInfo): Correction {
  if (kind === 'inApp' && hasTooLittle(info)) return { amount: '0', notice: belowMinimum }
  let result = { amount: typed, notice: hasTooLittle(info) ? belowMinimum : '' }
  if (compare(result.amount, '>', info.balance)) result = { amount: info.balance, notice: '余额不足' }
  if (compare(result.amount, '<', info.small_num)) result = { amount: info.small_num, notice: '转出数量过低' }
  return result
}

export function wholeAmount(kind: TransferKind, typed: string, info: TransferInfo): Correction {
  const notice = hasTooLittle(info) ? belowMinimum : ''
  if (kind !== 'points' && paysOwnFee(info)) return { amount: mostBesideFee(info.balance, percentFor(kind, info)), notice }
  return { amount: notice ? typed : info.balance, notice }
}

export function transferProblem(kind: TransferKind, { payee, amount, code }: TransferDraft): string {
  if (!payee) return kind === 'outside' ? '请输入第三方钱包地址' : '请输入对方UID或手机号'
  if (kind === 'outside' && payee.length < shortestAddress) return '请输入正确的钱包地址'
  if (!compare(amount, '>', 0)) return '请输入转账数量'
  return kind === 'points' && !code ? '请输入验证码' : ''
}
