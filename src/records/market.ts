import type { Labels, ServerNumber } from './reply'

/** `timestamp` is the beginning of its period, in milliseconds. */
export type Candle = { timestamp: number; open: number; close: number; high: number; low: number; volume: number }

export interface PickableCoin {
  id: ServerNumber
  coin_name: string
}

export interface PoolStatistics {
  score_coin: PickableCoin[]
  coin: { coin_name: string; price?: ServerNumber; coin_price_change?: ServerNumber }
  pool: {
    ptb_coin_name: string
    ptb_amount?: ServerNumber
    day_destroy_amount?: ServerNumber
    day_cast_amount?: ServerNumber
    day_smash_amount?: ServerNumber
  }
  /** Of the last 24 hours. */
  trade: { max_price?: ServerNumber; min_price?: ServerNumber; trade_amount?: ServerNumber }
}

export interface PoolTrade {
  /** 0 destroyed, 1 minted, 2 smashed. */
  type: ServerNumber
  price: string
  pool_total_amount: string
  add_time: string
}

export interface MarketRow {
  coin_name: string
  coin_price_now: string
  /** In percent, over 24 hours. */
  coin_price_change: string
  in_coin: string
  out_coin: string
}

export interface PoolCoin {
  shortname: string
  coin_name: string
  icon: string
  balance: string
  coin_price: string
}

export interface PoolTradeData {
  /** 0: the pair may not be traded now. */
  trade_status: ServerNumber
  /** What is given, and what is received. */
  out_coin: PoolCoin
  in_coin: PoolCoin
  /** In percent. */
  fee_info: { buy_fee_ratio: string; sell_fee_ratio: string }
  /** The most that one mint may take. */
  max_ecological_points: string
  /** The percentage of the balance that one smash may give up. */
  max_bottom_pool_sales: string
}

export interface TradableCoin extends PickableCoin {
  shortname: string
}

interface OtcOrder {
  id: ServerNumber
  price: string
  /** Wanted, filled and still open. */
  buy_num: string
  deal_num: string
  last_num: string
}

export interface MarketOrder extends OtcOrder {
  avatar: string
  username: string
}

export interface OwnOtcOrder extends OtcOrder {
  /** 1 buys, any other sells. */
  type: ServerNumber
  coin_name: string
  order_no: string
  /** 0 open, 1 completed. */
  status: ServerNumber
  status_text: string
  amount: string
  addtime: ServerNumber
}

/** The answer about buying fills the first half, the one about selling into an order the second. */
export interface OtcTradeSettings {
  buy_coin_name: string
  buy_coin_icon: string
  buy_coin_price: string
  price_float: string
  buy_coin_price_min: string
  buy_coin_price_max: string
  buy_coin_money_min: string
  buy_coin_money_max: string
  pay_coin_name: string
  pay_balance: string

  sell_coin_name: string
  sell_coin_price: string
  last_num: string
  sell_max_num: string
  sell_balance: string
  /** A fraction, not a percentage. */
  otc_fee: string
  otc_fee_title: string
  fee_coin: string
  fee_coin_name: string
  fee_coin_price: string
  /** Seconds for which the offer stands. */
  otc_timeout: number
}

export interface OtcChart {
  /** `bili` is the change in percent. */
  info: { price_now: string; bili: string }
  datelist?: Labels
  createlist?: Candle[] | Record<string, Candle>
}

declare module './reply' {
  interface Replies {
    'wallet.pool_data_center': PoolStatistics
    /** `max_id` names the last finished candle: the running one comes again each time. */
    'wallet.trade_kline': { createlist: Candle[]; max_id: ServerNumber } | null
    'wallet.pool_trade_log': { data: PoolTrade[]; last_page: ServerNumber }
    'newadd.pool_coin_list': { score_coin: MarketRow[] }
    'newadd.pool_trade_data_v2': PoolTradeData
    'newadd.pool_buy_v2': unknown
    'newadd.pool_sell_v2': unknown
    'wallet.transaction_coin': TradableCoin[]
    'wallet.otc_order_list2': { list: MarketOrder[]; last_page: ServerNumber }
    'wallet.otc_kline': OtcChart
    'wallet.place_order_set2': OtcTradeSettings
    'wallet.place_order2': unknown
    'wallet.my_list': { list: OwnOtcOrder[]; last_page: ServerNumber }
    'wallet.cancel_order': unknown
  }
}
