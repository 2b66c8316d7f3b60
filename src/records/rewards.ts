import type { NumberOrNone, PagedList, ServerNumber } from './reply'

export interface LuckyBagPeriod {
  money: ServerNumber
  /** When its bags are released, as a text. */
  time: string
  /** 0 opens in `surplus_time` seconds, 1 takes reservations, 2 released. */
  status: ServerNumber
  surplus_time: number
  /** What a shop's customer must have spent, in yuan. */
  min_consumption?: ServerNumber
  /** The conversation in which the immediate bags are released. */
  group?: NumberOrNone
}

export interface LuckyBagInfo {
  immediately?: LuckyBagPeriod
  day?: LuckyBagPeriod
  week?: LuckyBagPeriod
  month?: LuckyBagPeriod
}

export interface LuckyBagItem {
  id: ServerNumber
  coin_info: { coin_icon: string }
  /** 0 not open yet, 1 open, 2 reserved, 3 drawn. */
  show_status: number
}

export interface LuckyBagDraw {
  /** 1 won, 0 reserved in vain, -1 not reserved. */
  status: number
  amount: string
  coin_info: { coin_icon: string; coin_name: string }
  receive_list: { id: ServerNumber; avatar: string; nickname: string; amount: string; receive_time: string }[]
}

interface Lot {
  id: ServerNumber
  img: string
  name: string
  lot_order_sn: string
  out_price: string
}

export interface AuctionItem extends Lot {
  pay_coin_name: string
  is_lock: number
  /** 1 on sale, 2 taken. */
  status: number
  is_start?: number
}

export interface AuctionSale {
  /** 0 before the sale opens. */
  status: number
  /** Seconds until it opens, or until it closes. */
  remain_time: number
  balance: string
  list: PagedList<AuctionItem>
}

export interface OwnedItem extends Lot {
  income: string
  /** -2 not generated yet, -1 may be sold in `sale_time` seconds, 0 may be sold, 1 on sale, 2 sold. */
  status_v3: number
  sale_time: number
  left_date: string
  right_date: string
}

export interface AuctionPool {
  account: string
  dayact: string
  totleact: string
  list: { iphone: string; memo: string; is_add: ServerNumber; price: string; createtime: string }[]
  last_page: ServerNumber
}

export interface AgentEarnings {
  /** 1 province, 2 city, 3 district. The national agent has neither level nor region. */
  agent_level?: ServerNumber
  agent_address?: string
  today_profit: string
  today_sale: ServerNumber
  total_profit: string
  total_sale: ServerNumber
}

export interface AgentGoods {
  image: string
  title: string
  price: string
  sale: ServerNumber
  profit?: ServerNumber
}

export interface AgentMerchant {
  shop_image: string
  shop_name: string
  /** 1 serves in its store, any other delivers. */
  shop_type: ServerNumber
  goods_list: AgentGoods[]
}

export interface Partner {
  id: ServerNumber
  image: string
  name: string
  describe: string
}

export interface PromotedMerchant {
  logo: string
  name: string
  /** 1 in-store, 2 takeaway. */
  type: ServerNumber
  order_count: ServerNumber
  today_profit: string
}

export interface GroundPromotion {
  today_profit: string
  order_count: ServerNumber
  total_profit: string
  total_shop_count: ServerNumber
  shop_list: PagedList<PromotedMerchant>
}

declare module './reply' {
  interface Replies {
    'wallet.lucky_bag_info': LuckyBagInfo | null
    'wallet.lucky_bag_list': LuckyBagItem[]
    'newadd.lucky_bag_info': LuckyBagInfo | null
    'newadd.lucky_bag_list': LuckyBagItem[]
    'wallet.lucky_bag_subscribe': unknown
    'wallet.lucky_bag_receive_log': LuckyBagDraw

    'user.sale_list': AuctionSale
    'user.reward_lock': unknown
    'user.purchase_lot_reward': unknown
    'user.beat_order': PagedList<OwnedItem>
    'user.purchase_lot_on': unknown
    'wallet.auction_point_pool_list': AuctionPool

    'addons.goods_agent_info': AgentEarnings
    'addons.agent_goods_list': { goods_count: ServerNumber; list: PagedList<AgentGoods> }
    'addons.national_agent_info': AgentEarnings
    /** Goods or merchants, by the `type` that was asked for. What the other kind has is empty. */
    'addons.national_agent_goods_list': { goods_count: ServerNumber; list: PagedList<AgentGoods & AgentMerchant> }

    'addons.partner_banner': { list: { image: string }[] }
    'addons.partner_hot': { list: Omit<Partner, 'name'>[]; agreement?: string }
    'addons.partners': PagedList<Partner>
    'addons.partner_detail': { partner: { content: string; out_link: string } }
    'newadd.promotion_store': GroundPromotion
  }
}
