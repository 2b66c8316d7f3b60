import type { ServerNumber } from './reply'

/** A coin that the user may pay with. */
export interface PayCoin {
  shortname: string
  coin_name?: string
  coin_icon?: string
  balance?: ServerNumber
}

/** A balance, and what a payment takes from it. */
interface Balance {
  name: string
  icon?: string
  shortname?: string
  balance?: ServerNumber
  pay_amount?: ServerNumber
  amount?: ServerNumber
}

/** What a payment takes from one of the user's balances. */
export interface DeductionRow extends Balance {
  /** The coins to choose from. With one there is nothing to choose. */
  pay_coin?: PayCoin[]
  pay_list?: unknown
}

/** One way to pay an order, as the server offers it. */
export interface PayEntry extends Balance {
  /** The pay type: "wallet", "alipay", "wechat_2" … */
  type: string
  /** What the entry's coin is called. */
  pay_type?: string
  pay_coin?: string
  /** Ways to pay what the balance leaves over. Also an empty list means that the balance is shown. */
  pay_list?: { type2: string; name: string; icon?: string }[] | null
  pay_coin_2?: PayCoin[]
  pay_coin_2_count?: ServerNumber
  info?: DeductionRow[]
}

export interface PayChoices {
  pay_type: PayEntry[]
  is_vip?: ServerNumber | boolean
  pay_amount?: ServerNumber
}
