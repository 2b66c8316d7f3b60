/*
 * Types the replies about income: points packages and their releases, the bonus pool, dividends,
 * quotas and advertising. Lists come with a `last_page`, but the place of the rows and of that
 * number differs between replies, so one pager can't read them all unchanged. Some amounts are
 * text and others a ServerNumber, which matters as soon as they are added or compared.
 */
import type { CodeOrNone, Labels, ServerNumber } from './reply'

/** A points package, which the server calls a mill. */
export interface MillOrder {
  id: ServerNumber
  /** 0 idle, 1 running, 2 finished. */
  status: number
  mill_info: { name: string; icon_main: string }
  /** Its worth, and what its activation costs. */
  giving_money: string
  /**
   * Text, like the other amounts of a package. Convert before calculating, because `+` would turn
   * "10" and "5" into "105".
   */
  need_release_num: string
  last_release_num: string
  active_coin_name: string
  active_coin_shortname: string
  active_coin_balance: string
  /** HTML. */
  tips: string
  /**
   * A plain number, as is `endtime`, while the logs below have a ServerNumber or text for their
   * times.
   */
  active_time: number
  endtime: number
}

export interface MillSummary {
  profit_coin_name: string
  today_income: ServerNumber
  income_total: ServerNumber
  /** In consumption points. */
  today_income_ptg: ServerNumber
  /** The bonus pool. */
  found_info?: { num: string }
  /** In gold points. */
  today_income_jin: string
  income_total_jin: string
  /**
   * Can be missing, so test it before reading `surplus` or `get`.
   */
  mill_ad_profit?: { surplus: string; get: string }
  /**
   * Comes in the same reply as the totals, so loading a further page of packages brings the totals
   * again.
   */
  my_mill_list: MillOrder[]
  last_page: ServerNumber
}

export interface ReleaseLog {
  balance_info?: { balance_keyong: string }
  pool_info?: { coin_name: string; pool_release_balance_title: string; pool_fund_balance_title: string; reward_balance_title: string }
  types?: Labels
  log_list: { memo: string; ex_uid_title: CodeOrNone; money: string; create_time: ServerNumber }[]
  last_page: ServerNumber
}

export interface BonusPool {
  /** This week's, and last week's. */
  fund_info?: { num: string; total_num: string }
  log_list: { username: string; level_name: string; money: string; create_time: ServerNumber }[]
  last_page: ServerNumber
}

export interface BoughtMill {
  mill_info: { title: string; icon_main: string; price_title: string }
  addtime: ServerNumber
}

export interface CoinDividend {
  coin: string
  coin_name: string
  release_num: string
  /** These four in yuan. */
  release_val: string
  today_coin_release_val: string
  acc_release_val: string
  acc_day_release_val: string
}

export interface DividendSummary {
  releases_total: ServerNumber
  today_release_val: ServerNumber
  surplus_total: ServerNumber
  out_quota: ServerNumber
  list: CoinDividend[]
  last_page: ServerNumber
}

export interface DividendLog {
  coin_data: { coin_icon: string; coin_name: string }
  released_val: string
  surplus_val: string
  /**
   * The rows are one level deeper, in `list.data`, while `last_page` stays beside `list`.
   */
  list: { data: { memo: string; createtime: string; num: string; coin_val: string }[] }
  last_page: ServerNumber
}

export interface QuotaLog {
  /** Of the wallet, and of holdings. */
  quota: ServerNumber
  quota_max: ServerNumber
  /**
   * Here `last_page` sits inside `list`, next to the rows, unlike in `DividendLog`.
   */
  list: { data: { memo: string; num: string; create_time: string }[]; last_page: ServerNumber }
}

export interface AdSummary {
  profit: string
  total_profit: string
  invite_profit: string
  team_profit: string
  /** HTML. */
  tips: string
}

export interface AdIncome {
  memo: string
  money: string
  status_txt: string
  create_time: string
}

declare module './reply' {
  interface Replies {
    'wallet.vq_index': MillSummary
    'wallet.active_mill': unknown
    'wallet.release_log': ReleaseLog
    'wallet.fund_log': BonusPool
    'wallet.vq_mill_list': { list: BoughtMill[]; last_page: ServerNumber }
    'imchat.consume_refund_list': DividendSummary
    'imchat.consume_refund_log': DividendLog
    'wallet.user_limit_quota': QuotaLog
    'addons.advert_info': AdSummary
    'addons.urge_video_view': unknown
    'addons.advert_profit_log': { list: { data: AdIncome[] }; last_page: ServerNumber }
    'addons.advert_agreement': { agreement: string } | null
  }
}
