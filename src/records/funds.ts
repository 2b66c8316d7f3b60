import type { ServerNumber, TextOrNone } from './reply'

export interface WithdrawMethod {
  /** The user's receiving account of this method. */
  id?: ServerNumber
  /** "bank", "alipay" or "wechat". */
  val: string
  /** Its label. */
  type: string
}

/** The figures of a withdrawal page. Coin accounts and share money name some of them differently. */
export interface WithdrawInfo {
  /** Of the receiving account for the method that was asked about; missing or 0 while none is bound. */
  id?: ServerNumber
  account?: string
  name?: string
  type_name?: string
  balance?: ServerNumber
  coin_name?: string
  /** In percent; the transfer-out calls it `fee_ratio`. */
  fee?: ServerNumber
  fee_ratio?: ServerNumber
  fee_coin_name: string
  fee_coin_price: string
  /** What the user holds of the fee coin; share money calls it `vqcnum`. */
  fee_coin_balance?: ServerNumber
  vqcnum?: ServerNumber
  /** The least amount; the transfer-out calls it `min_num`. */
  min_without?: ServerNumber
  min_num?: ServerNumber
  note?: string
  tips?: string
  /** 0: a shop's income. */
  account_id?: ServerNumber
  /** 1: the income may also be moved into the coin's account. */
  transfer_status?: ServerNumber
  paypass_status?: ServerNumber
  /** The coin that a transfer-out goes to. */
  out_coin_name?: string
  icon?: string
}

export interface IncomeTransferInfo {
  left_coin_name: string
  right_coin_name: string
  shop_income: string
  fee_ratio?: ServerNumber
  fee_coin?: string
}

export interface WithdrawLogRow {
  id: ServerNumber
  note: string
  addtime: string
  num: string
  /** 0 while it waits. */
  status: ServerNumber
  status_txt: string
}

export interface ReceivingAccount {
  id: ServerNumber
  bind_status: ServerNumber
  bank_name: string
  truename: string
  account: string
  /** The picture of its QR code. */
  code_path: string
}

export interface ReceivingDetails {
  real_name: string
  bank_account: string
  bank_name: string
  bank_id: ServerNumber
  bank_branch: string
  bank_address: string
  code_path: string
}

export interface Bank {
  id: ServerNumber
  name: string
}

export interface RechargeTier {
  id: ServerNumber
  num: string
  first_gift: ServerNumber
  givenum: ServerNumber
}

export interface RechargeData {
  recharge_money: RechargeTier[]
  is_first: ServerNumber
  reminder: TextOrNone
  /** Its keys are the channels that the server accepts. */
  pay_type?: object
}

/** A receiving account of the platform. */
export interface OfflinePayee {
  id: ServerNumber
  pay_name: string
  real_name: string
  bank_account: string
  code_path?: string
  bank_name?: string
}

export interface OfflinePayOrder {
  order_no: string
  amount: string
  /** By channel; an empty list where the platform has no account. */
  pay_info: Record<string, OfflinePayee | never[]>
}

export interface SalaryPool {
  id: ServerNumber
  pool_name: string
  logo: string
  describe: string
}

export interface PoolQuotaInfo {
  pool_name: string
  current_pool_id?: ServerNumber
  available_amount: string
  total_amount: string
  earned_amount: string
}

export interface QuotaLogEntry {
  note: string
  status_text: string
  amount: string
  create_time: string
}

export interface QuotaTier {
  id: ServerNumber
  /** The price in yuan, and the quota that it buys. */
  quota: ServerNumber
  react_num: string
}

export interface StockRightRequest {
  id: ServerNumber
  create_time: string
  /** 0 waiting, 1 dispatched. */
  status: ServerNumber
  status_text: string
  amount: string
  send_info?: { delivery_name: string }
  delivery_no: string
}

declare module './reply' {
  interface Replies {
    'money.walletRule': { methods: string[] }
    'wallet.withdraw_bank_list': { list: WithdrawMethod[] }
    'wallet.withdraw_bank_list2': { list: WithdrawMethod[] }
    'wallet.withdraw_data': WithdrawInfo
    'wallet.withdraw_data2': WithdrawInfo
    'wallet.share_money_transfer_info': WithdrawInfo
    'money.withdraw_v2': unknown
    'money.act_withdraw': unknown
    'money.withdraws2': unknown
    'wallet.share_money_transfer': unknown
    'money.withdrawLog2': PagedList<WithdrawLogRow>
    'company.shop_income_transfer_data': IncomeTransferInfo
    'company.shop_income_transfer_data_v2': IncomeTransferInfo
    'company.shop_income_transfer': unknown
    'company.shop_income_transfer_v2': unknown

    /** The places of `list` have a meaning (bank card, Alipay, WeChat), so it is read by them, gaps and all. */
    'wallet.payment': {
      type_list: { name: string; type: ServerNumber }[]
      list?: Record<number, ReceivingAccount | null> | (ReceivingAccount | null)[]
    }
    'wallet.unbind': unknown
    /** By their initial. */
    'wallet.card': Record<string, Bank[]>
    'wallet.bank_detail': ReceivingDetails
    'wallet.bank_add': unknown
    'wallet.imgs': unknown

    'wallet.recharge_data2': RechargeData
    'wallet.recharge_data2_act': RechargeData
    'wallet.recharge_v2': { id: ServerNumber }
    'wallet.recharge_v2_act': { id: ServerNumber }
    'wallet.within_info': OfflinePayOrder
    'wallet.within_voucher': unknown

    'user.salary_list': { list: SalaryPool[] } | null
    'user.user_credit_info': PoolQuotaInfo
    'user.user_dividend_info': PoolQuotaInfo
    'user.user_quota_log': PagedList<QuotaLogEntry> | null
    'v2.quota.quota_list': { pool_name: string; credit_limit: string; recharge_money: QuotaTier[]; pay_type?: object }

    'wallet.stock_data': { min: string; balance: string }
    'wallet.stock_right_out': unknown
    'wallet.stock_right_list': PagedList<StockRightRequest>
  }
}
