/*
 * Decides what a red packet costs and whether it may be paid. The form's state comes in as a
 * draft, and a set of rules, one for the composer and one for the page of its own, says how the
 * cost is cut and which checks run for each kind. The cost is worked out first, and the checks
 * then judge the draft together with it. The two warnings stand apart from that path: they give
 * the text to show beside a field, or an empty string.
 */
import { $cut, $mul, compare } from '@/kavero/utils/decimal'
import type { ChatAssetData, ChatCoin, PickedMember } from '@/records/chat-money'
import { costIn, inCoin } from './amounts'

export const bagTypes = { oneToOne: 0, lucky: 1, normal: 2, exclusive: 3 } as const
export type BagType = (typeof bagTypes)[keyof typeof bagTypes]

export const groupKinds: { type: BagType; text: string; amountLabel: string }[] = [
  { type: bagTypes.lucky, text: '拼手气红包', amountLabel: '总金额' },
  { type: bagTypes.normal, text: '普通红包', amountLabel: '单个金额' },
  { type: bagTypes.exclusive, text: '专属红包', amountLabel: '金额' },
]

export interface PacketDraft {
  bag_type: BagType
  /** In money: of each share of a normal packet, else of the whole. */
  amount: string
  count: string
  receiver?: PickedMember
  coin: ChatCoin
  limits: ChatAssetData
}

/** A toast, the dialog about the balance, or a warning that the form shows already. */
export type Stop = { toast: string } | 'balance' | 'warned'
/**
 * False lets the draft pass. Every check of a list gets the same cost, so none works it out anew.
 */
type Check = (draft: PacketDraft, cost: string) => Stop | false
type Limit = keyof ChatAssetData

/** In what the composer of a conversation and the page of its own differ. */
export interface PacketRules {
  greeting: string
  longestGreeting: number
  oneToOneLabel: string
  costOf(money: string, coin: ChatCoin): string
  /** Above it, the single amount of a normal packet gets a warning. */
  singleLimit: Limit
  countLimits: Partial<Record<BagType, Limit>>
  /** In their order. */
  checks: Record<BagType, Check[]>
}

const isCovered: Check = ({ coin }, cost) => compare(cost, '>', coin.balance) && 'balance'
const hasCount: Check = ({ count }) => !compare(count, '>', 0) && { toast: '请输入红包个数' }
const hasReceiver: Check = ({ receiver }) => !receiver && { toast: '请选择收款人' }
/**
 * Gives no toast, because countWarning already shows the text for this limit under the lucky kind.
 */
const isFewEnough: Check = ({ count, limits }) => compare(count, '>', limits.rand_packet_one_max_count) && 'warned'
const isSingleWithin: Check = ({ amount, limits: { normal_packet_one_max_money: most } }) =>
  compare(amount, '>', most) && { toast: `单个红包最大金额为${most}` }
/**
 * Compares the cost in the coin, not the typed money: 300 at a price of 3 costs 100 and passes a
 * limit of 200.
 */
const costsAtMost =
  (limit: Limit, words = '最大金额为'): Check =>
  ({ limits }, cost) =>
    compare(cost, '>', limits[limit]) && { toast: words + limits[limit] }

export const packetInConversation: PacketRules = {
  greeting: '恭喜发财，大吉大利',
  longestGreeting: 26,
  oneToOneLabel: '红包金额',
  costOf: costIn,
  singleLimit: 'normal_packet_one_max_money',
  countLimits: { [bagTypes.lucky]: 'rand_packet_one_max_count', [bagTypes.normal]: 'normal_packet_one_max_count' },
  checks: {
    [bagTypes.oneToOne]: [isCovered, costsAtMost('packet_one_max_money')],
    [bagTypes.lucky]: [isFewEnough, isCovered, hasCount, costsAtMost('rand_packet_one_max_money')],
    [bagTypes.normal]: [isCovered, hasCount, isSingleWithin],
    [bagTypes.exclusive]: [hasReceiver, isCovered, costsAtMost('packet_one_max_money')],
  },
}

export const packetOnPage: PacketRules = {
  greeting: '恭喜发财,大吉大利',
  longestGreeting: 60,
  oneToOneLabel: '单个金额',
  // Two decimals for each coin, VQC too: 2 at a price of 3 gives 0.66 here and 0.6666 in the
  // conversation. Without an amount above zero nothing is divided.
  costOf: (money, coin) => (compare(money, '>', 0) ? $cut(inCoin(money, coin), 2) : '0.00'),
  singleLimit: 'packet_one_max_money',
  countLimits: {},
  checks: {
    [bagTypes.oneToOne]: [isCovered, costsAtMost('rand_packet_one_max_money')],
    [bagTypes.lucky]: [isCovered, hasCount, costsAtMost('rand_packet_one_max_money')],
    [bagTypes.normal]: [isCovered, hasCount, costsAtMost('rand_packet_one_max_money', '单个红包最大金额为')],
    [bagTypes.exclusive]: [hasReceiver, isCovered, costsAtMost('rand_packet_one_max_money')],
  },
}

export const isShared = (type: BagType): boolean => type === bagTypes.lucky || type === bagTypes.normal

/**
 * A normal packet is multiplied before the division, so the cut happens once, on the whole: three
 * shares of 0.5 are converted as 1.5.
 */
export const packetCost = (rules: PacketRules, { bag_type, amount, count, coin }: PacketDraft): string =>
  rules.costOf(bag_type === bagTypes.normal ? $mul(amount, count) : amount, coin)

/** What keeps the pay keyboard shut. */
export function packetStop(rules: PacketRules, draft: PacketDraft): Stop | undefined {
  const cost = packetCost(rules, draft)
  // Comes before the kind's own checks, so a normal packet without a count also ends here: its
  // product isn't above zero.
  if (!compare(cost, '>', 0)) return { toast: '请输入金额' }
  // The order of the list decides which reason is told when several checks fail, so moving a check
  // changes what the person sees.
  return rules.checks[draft.bag_type].map(check => check(draft, cost)).find(stop => stop !== false)
}

/**
 * The group's size goes before the kind's limit. A kind that countLimits leaves out has just the
 * first test.
 */
export function countWarning({ countLimits }: PacketRules, { bag_type, count, limits }: PacketDraft, memberCount?: string | number): string {
  if (compare(count, '>', memberCount)) return '红包个数不可超过当前群聊人数'
  const limit = countLimits[bag_type]
  return limit && compare(count, '>', limits[limit]) ? `红包个数不可超过${limits[limit]}个` : ''
}

/**
 * Looks at the money typed for one share, before count and price come in.
 */
export const singleWarning = ({ singleLimit }: PacketRules, { bag_type, amount, limits }: PacketDraft): string =>
  bag_type === bagTypes.normal && compare(amount, '>', limits[singleLimit]) ? `单个红包金额不可超过${limits[singleLimit]}` : ''
