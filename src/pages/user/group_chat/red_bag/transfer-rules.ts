import { $formatDecimal, compare } from '@/kavero/utils/decimal'
import type { ChatAssetData, ChatCoin } from '@/records/chat-money'
import { costIn, inCoin } from './amounts'

/** In what the composer of a conversation and the page of its own differ. */
export interface TransferRules {
  costOf(money: string, coin: ChatCoin): string
  longestNote: number
  /** The amount is typed on the app's own keypad. */
  hasKeypad: boolean
  /** What is cut to nothing becomes the least amount, like anything else below it. */
  raisesZero: boolean
  /** Coins, limits and payee load again on every show, and the payee is asked for without the conversation. */
  standsAlone: boolean
}

export const transferInConversation: TransferRules = { costOf: costIn, longestNote: 26, hasKeypad: true, raisesZero: true, standsAlone: false }

export const transferOnPage: TransferRules = {
  costOf: (money, coin) => $formatDecimal(inCoin(money, coin), 2),
  longestNote: 60,
  hasKeypad: false,
  raisesZero: false,
  standsAlone: true,
}

/** How requests and contents tell a group's transfer from one between two people. */
export const transferKind = (isGroup: boolean) => ({ is_group: Number(isGroup), type: isGroup ? 1 : 2 })

const unclearAmount = '请检查转账金额'

/** What a typed amount becomes when its field is left, and what the person is told about that. */
export function tidyAmount({ raisesZero }: TransferRules, typed: string, limits: ChatAssetData): { amount: string; toast: string } {
  if (!typed) return { amount: '', toast: '' }
  const { transfer_decimal_count = 2, one_transfer_min_money: least } = limits
  const amount = $formatDecimal(typed, Number(transfer_decimal_count))
  if (compare(amount, '=', 0) && !(raisesZero && compare(typed, '>', 0))) return { amount: raisesZero ? '' : amount, toast: unclearAmount }
  return compare(amount, '<', least) ? { amount: String(least), toast: `最小转账金额：${least}` } : { amount, toast: '' }
}

/** Empty when the pay keyboard may open. It stays shut while the limits are unknown. */
export function transferProblem(amount: string, coin: ChatCoin, { one_transfer_max_money: most }: ChatAssetData): string {
  if (compare(costIn(amount, coin), '>', coin.balance)) return '余额不足'
  if (compare(amount, '>', most)) return `可转账的最大金额为${most}`
  return compare(amount, '>', 0) && compare(amount, '<=', most) ? '' : unclearAmount
}
