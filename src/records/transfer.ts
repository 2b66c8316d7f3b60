import type { ServerNumber } from './reply'
import type { CoinAccount } from './wallet'

export interface Payee {
  id: ServerNumber
  avatar: string
  username: string
  hide_mobile: string
}

export interface TransferInfo {
  /** Missing where the typed text names nobody. */
  user?: Payee
  account_id: ServerNumber
  balance: string
  /** The least that may be sent. */
  small_num: string
  coin_name: string
  shortname: string
  /** The fee in percent: inside the app, and to an outside address. */
  fee_ratio: string
  poundage: string
  info_coin_price: string
  fee_coin_price: string
  fee_coin_name: string
  fee_coin_shortname: string
  fee_balance: string
  self_mobile: string
  self_hide_mobile: string
}

export type ExchangeCoin = Pick<CoinAccount, 'id' | 'coin_name' | 'shortname' | 'balance'>

export interface ExchangeQuote {
  /** So many of the right coin for one of the left. */
  exchange_rate: string
  left: { balance: string; shortname: string }
  right: { balance: string; coin_price: string }
  fee_coin_price: string
  fee_coin_name: string
  fee_coin_shortname: string
  feebalance: string
  /** In percent. */
  exchange_fee: string
  exchange_fee_title: string
}

declare module './reply' {
  interface Replies {
    'wallet.transfer_info': TransferInfo
    'wallet.score_transfer_info': TransferInfo
    'wallet.transfer_in': unknown
    'wallet.transfer_out': unknown
    'wallet.score_transfer_in': unknown
    'wallet.wallet_info': { ex_left: ExchangeCoin; ex_right: ExchangeCoin; change: string }
    'wallet.wallet_list2': ExchangeCoin[]
    'wallet.wallet_list3': ExchangeCoin[]
    'wallet.change_finish': ExchangeQuote
    'wallet.change_finish_v2': ExchangeQuote
    'wallet.exchange': unknown
    'wallet.exchange_v2': unknown
  }
}
