import type { CodeOrNone, Labels, ServerNumber, TextOrNone } from './reply'

/** One account of the user in one coin. */
export interface CoinAccount {
  /** Of the account, not of the coin. */
  id: ServerNumber
  coin_name: string
  shortname: string
  coin_icon: string
  /** "2": a coin that shops take. */
  coin_type: string
  balance: string
  /** The price of one coin and the worth of the balance, both in yuan. */
  coin_price_real: string
  dollar: string
}

export interface WalletSummary {
  sum: string
  /** The account of the coin that the summary is about. */
  id: ServerNumber
  coin_name: string
  profit_balance: string
  store_income: string
}

export interface DisplayedCoin {
  id: ServerNumber
  coin_icon: string
  coin_name: string
  coin_price_now: string
  /** 1 shown in the wallet, 0 hidden. */
  status: ServerNumber
}

export interface WalletInfo {
  coin_id: ServerNumber
  coin_name: string
  shortname: string
  balance: string
  /** In yuan. */
  to_ptb: string
  /** 1 has a shop's income, 2 a holding quota. */
  shop_coin_type: ServerNumber
  profit_balance: string
  out_max_amount: string
  token_max_amount: string
  withdraw: ServerNumber
  switch_internal: ServerNumber
  send_outside: ServerNumber
  stock_right_out: ServerNumber
}

export interface AccountInfo {
  wallet_info: WalletInfo
  profit: { today_profit: string; total_profit: string; store_profit: string }
  store_get: { balance: string; total_get: string }
}

export interface AccountRecord {
  note: string
  /** With its sign. */
  num: string
  /** 0 waits for its review, 1 succeeded, 2 failed, -1 refused. */
  status: ServerNumber
  status_text: string
  review_note: TextOrNone
  poundage: string
  out_address: CodeOrNone
  addtime: string
}

export interface AccountRecords {
  list: AccountRecord[]
  last_page: ServerNumber
  /** The labels of the filters, by their value. */
  category?: Labels
}

export interface PointsLogRow {
  id: ServerNumber
  memo: string
  createtime: ServerNumber
  /** With its sign. */
  wallet: string
}

declare module './reply' {
  interface Replies {
    'wallet.asset_index': { list: CoinAccount[]; wallert: WalletSummary; last_page: ServerNumber }
    'newadd.shop_coin_list': DisplayedCoin[]
    'newadd.coin_show': unknown
    'wallet.account_info': AccountInfo
    'wallet.transfer_record': AccountRecords
    'take.shop_income_log': AccountRecords
    'money.walletLog': PagedList<PointsLogRow>
  }
}
