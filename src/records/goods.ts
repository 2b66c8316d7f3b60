import type { NumberOrNone, PagedList, ServerNumber, TextOrNone } from './reply'

/** Promotion kinds; empty for goods without one. */
export type ActivityType = '' | 'seckill' | 'groupon' | 'groupon_shequ'

/** One choice of a goods. Goods with a single choice have exactly one entry. */
export interface SkuPrice {
  id: ServerNumber
  goods_id: ServerNumber
  price: ServerNumber
  stock: ServerNumber
  /** The choices that make it up, one of each group: "11,21". Empty for goods with a single spec. */
  goods_sku_ids?: string
  goods_sku_text?: string | string[]
  /** Points goods: the price in points. */
  score?: ServerNumber
}

/** One question of a goods with several specs, such as its colour, with the answers to choose from. */
export interface SkuGroup {
  id: ServerNumber
  name: string
  children: { id: ServerNumber; name: string }[]
}

export interface MediaSlide {
  type?: 'image' | 'video'
  image: string
  /** Address of a video slide's film; `image` is its cover. */
  video?: string
}

export type ActivityStatus = 'waiting' | 'ing' | 'end'

export interface GoodsActivity {
  type: ActivityType
  status_code: ActivityStatus
  /** Both in Unix seconds. */
  starttime?: ServerNumber
  endtime?: ServerNumber
  rules: {
    /** People per team. */
    team_num: ServerNumber
    /** "1": may be bought alone. */
    is_alone: string
    /** "1": the running teams are shown. */
    team_card: string
    /** Most pieces per purchase, 0 for any number. */
    limit_buy: ServerNumber
  }
  /** The article with the rules, 0 or empty for none. */
  richtext_id: NumberOrNone
  richtext_title: TextOrNone
}

/** Where a promotion stands, and how long until it starts or ends. */
export interface ActivityRules {
  status?: ActivityStatus
  countDownTime?: { h: string; m: string; s: string }
}

/** A step of the price ladder: the more neighbours join, the lower the price. */
export interface LadderStep {
  /** Participants from which the step counts. */
  title: ServerNumber
  /** Price at this step. */
  content: ServerNumber
  /** How far the way to this step is, 0 to 100. */
  precess: ServerNumber
  /** 1: reached. */
  status: ServerNumber
}

export interface GoodsCoupon {
  id: ServerNumber
  name: string
  /** Taken off an order of at least `enough`. */
  amount: ServerNumber
  enough: ServerNumber
  usetime?: { start: ServerNumber; end: ServerNumber }
  /** The person's own copy, and its state: "no_use", "used", "expired" or "no_can_use". */
  user_coupons_id?: NumberOrNone
  status_code?: string
}

/** A promise of the seller. */
export interface GoodsService {
  id: ServerNumber
  name: string
  description?: string
}

/** A discount that orders with this goods get, such as "满减" and "满99元减10元". */
export interface GoodsDiscount {
  title: string
  content: string
}

export interface GoodsComment {
  id: ServerNumber
  user?: { avatar: string; nickname: string }
  /** Stars, 1 to 5. */
  level: ServerNumber
  createtime: ServerNumber
  content: string
  images?: string[]
}

/** A group-buy team that waits for members. */
export interface GrouponTeam {
  id: ServerNumber
  leader: { user_avatar: string; user_nickname: string }
  num: ServerNumber
  current_num: ServerNumber
  /** Unix seconds. */
  expiretime?: ServerNumber
}

export interface GoodsCompany {
  id?: NumberOrNone
  name?: string
  logo?: string
  logistics_grade?: ServerNumber
  goods_count?: ServerNumber
}

/** A goods as lists and the detail page get it; lists send fewer fields. Amounts are decimal text. */
export interface GoodsInfo {
  id: ServerNumber
  title: string
  subtitle?: string
  image: string
  images?: string[]
  images_v2?: MediaSlide[]
  /** HTML description, or pictures in its place when `shop_type` is 1. */
  content?: string
  contentimages?: string[]
  shop_type?: ServerNumber
  params?: { title: string; content: string }[]
  price: ServerNumber
  original_price?: NumberOrNone
  groupon_price?: NumberOrNone
  currentprice?: NumberOrNone
  sales?: ServerNumber
  stock?: ServerNumber
  is_sku?: boolean | ServerNumber
  sku_price?: SkuPrice[]
  /** The detail page's record of a goods with several specs. */
  sku?: SkuGroup[]
  activity_type?: ActivityType
  activity?: GoodsActivity
  activity_discounts_tags?: string[]
  activity_discounts?: GoodsDiscount[]
  coupons?: GoodsCoupon[]
  service?: GoodsService[]
  /** "1": the community group-buy block is shown. */
  is_group?: ServerNumber
  collage?: LadderStep[]
  itamcount?: ServerNumber
  itamorder?: { avatar: string }[]
  difference_count?: ServerNumber
  is_vip_goods?: ServerNumber
  is_give_mill?: ServerNumber
  mill_info?: { release_bili: ServerNumber; giving_money: ServerNumber }
  consume_refund_status?: ServerNumber
  consume_refund_money?: ServerNumber
  consume_refund_coin?: ServerNumber
  consume_release?: ServerNumber
  company?: GoodsCompany
  pay_type?: string
  /** Hours within which the goods are dispatched. */
  dispatch_time_type?: NumberOrNone
  favorite?: unknown
  is_hot?: ServerNumber
  /** Lists: 1 draws the cart icon. */
  cart_status?: ServerNumber
  /** Flash sales: share sold, 0 to 100. */
  percent?: ServerNumber
  buyers?: { avatar: string }[]
  current_sku_price?: SkuPrice
}

export interface CommentType {
  code: string
  name: string
  /** Comments of this type. */
  num: ServerNumber
}

export interface ActivityOffer {
  status_code: ActivityStatus
  /** Unix seconds. */
  endtime: ServerNumber
  goods: PagedList<GoodsInfo>
}

/** A favourite, or a goods that the user has looked at. */
export interface CollectedGoods {
  id: ServerNumber
  goods_id: ServerNumber
  /** Missing once it is no longer sold. */
  goods?: GoodsInfo
  /** "score": it was looked at as points goods. */
  goods_type?: ServerNumber
}

declare module './reply' {
  interface Replies {
    'goods.lists': PagedList<GoodsInfo>
    'goods.detail': GoodsInfo
    'goods.scoreDetail': GoodsInfo
    'goods.activity': ActivityOffer
    'goods.homeGrouponSheQuList': GoodsInfo[]
    'goods.homeSeckillList': GoodsInfo[]
    'goods.homeGrouponList': GoodsInfo[]
    'goods.grouponItem': PagedList<GrouponTeam>
    'goods.commentList': PagedList<GoodsComment> & { total: number }
    'goods.commentType': CommentType[]
    'goods.specialarea': { id: ServerNumber }
    'user.favoriteList': PagedList<CollectedGoods> & { total: number }
    'user.viewList': PagedList<CollectedGoods> & { total: number }
    'user.viewDelete': unknown
    'coupons.list': GoodsCoupon[]
    'goods.favorite': unknown
    'coupons.get': { id: ServerNumber } | null
  }
}
