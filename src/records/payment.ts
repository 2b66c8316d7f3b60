import type { KnownRows, ServerNumber } from './reply'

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
  /** The shares that it is made up of, as texts. */
  pay_type_ratio?: string[]
  pay_coin_2?: PayCoin[]
  pay_coin_2_count?: ServerNumber
  info?: DeductionRow[]
}

export interface PayChoices {
  pay_type: KnownRows<PayEntry>
  is_vip?: ServerNumber | boolean
  pay_amount?: ServerNumber
}

export interface SoundNotice {
  id: ServerNumber
  mp3: string
}

/** What the server hands out for an outside provider. It can come empty along with a payment from a balance. */
export type Prepayment = { pay_info?: { pay_info: unknown } } | null

declare module './reply' {
  interface Replies {
    'money.orderPayTypeV5': PayChoices
    'take.order_pay_type_v2': PayChoices
    'user.order_pay_type': PayChoices
    'money.prepay_v5': Prepayment
    'user.chat_prepay': Prepayment
    'shops.prepay_v4': Prepayment
    'take.prepay_v2': Prepayment
    'wallet.recharge_pay_v2': Prepayment
    'wallet.recharge_pay_v2_act': Prepayment
    'v2.quota.quota_pay': Prepayment
    'wallet.scan_pay_notify': { num: ServerNumber; pay_coin: string } | null
    'wallet.scan_pay_notify2': SoundNotice | null
    'company.scan_pay_notify': SoundNotice | null
    /** The text of the code in a picture. */
    'wallet.recognition': string
  }
}
