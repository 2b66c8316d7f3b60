/*
 * Gives the types of the commission replies: a team with its members, distribution orders,
 * rewards, rankings and blind box orders. Small records are nested into larger ones and end in the
 * `Replies` map of './reply', which ties the name of a call to its answer. None of this exists at
 * run time, so a reply that differs from its type goes unnoticed here.
 */
import type { GoodsInfo } from './goods'
import type { ServerNumber } from './reply'

/** What the head of a team and its members have in common. */
export interface TeamStanding {
  /** 0 to 5. */
  fund_level: ServerNumber
  /** 0 to 6. */
  level: ServerNumber
  /** 0 to 3. */
  management_level: ServerNumber
  teamnum: ServerNumber
  teamnum_active: ServerNumber
  team_order_num: ServerNumber
}

export interface TeamMember extends TeamStanding {
  uid: ServerNumber
  img: string
  username: string
  /**
   * Arrives in either of two forms, so a strict comparison with `true` misses the other one.
   */
  is_active: boolean | ServerNumber
  order_user_sum: ServerNumber
  order_sum: ServerNumber
  user_storage_amount: ServerNumber
  team_storage_amount: ServerNumber
}

/**
 * Not the `Person` of contacts.ts, which has `photo` and `name` instead; this one stays private to
 * the module.
 */
interface Person {
  avatar: string
  nickname: string
}

interface CommissionLine {
  id: ServerNumber
  order_item: { goods_image: string; goods_title: string; goods_num: ServerNumber; goods_sku_text: string }
  amount: ServerNumber
  commission_order_status_text: string
  reward?: { commission: ServerNumber }
}

interface DistributionOrder {
  id: ServerNumber
  order: { order_sn: string; status_name: string; createtime: ServerNumber }
  buyer: Person
  /**
   * An order can hold several lines, each with its own amount, so no single line stands for the
   * order.
   */
  commission_order: CommissionLine[]
}

interface Reward {
  id: ServerNumber
  buyer: Person
  createtime: ServerNumber
  /** 0 waits, 1 is booked, below 0 was taken back. */
  status: ServerNumber
  commission: ServerNumber
}

export interface Ranking {
  /** Missing once the account is gone. */
  user?: Person
  createtime: ServerNumber
  total_income: ServerNumber
}

interface BlindBoxOrder {
  avatar: string
  mobile: string
  /**
   * Text here, while a reward or a ranking has a ServerNumber under the same name.
   */
  createtime: string
  name: string
  num: ServerNumber
  price: ServerNumber
}

declare module './reply' {
  interface Replies {
    'commission.team': { user_info: TeamStanding & { storage_amount: ServerNumber }; list: TeamMember[]; last_page: ServerNumber }
    'commission.orderLog': PagedList<DistributionOrder> & { amount: ServerNumber }
    'commission.rewardLog': PagedList<Reward> & { amount: ServerNumber }
    'commission.ranking': PagedList<Ranking>
    'commission.ranking_invite': PagedList<Ranking>
    'commission.goods': PagedList<GoodsInfo & { commission: ServerNumber }>
    'commission.share': PagedList<{ id: ServerNumber; user: Person; type_text: string; createtime: ServerNumber }>
    /** What an applicant is asked. */
    'commission.form': { fields: { name: string }[] }
    'commission.apply': unknown
    'user.user_share_beat_order': PagedList<BlindBoxOrder>
  }
}
