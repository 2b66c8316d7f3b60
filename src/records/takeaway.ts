import type { ReviewToAnswer } from './local-shop'
import type { OrderDetail, OrderExtra, OrderItem } from './order'
import type { NumberOrNone, ServerNumber, TextOrNone } from './reply'

/** Brought to the door, or fetched at the shop. */
export type DispatchType = 'store' | 'selfetch'

export interface TakeCategory {
  id: ServerNumber
  icon: string
  name: string
}

interface TakeShopFacts {
  name: string
  logo: string
  grade: ServerNumber
  /** In minutes. */
  delivery_duration: ServerNumber
  /** Who delivers: 0 nobody, 1 the shop's own couriers, 2 the platform's riders. */
  store: ServerNumber
  /** These two hold for the shop's own couriers only. */
  min_expend: ServerNumber
  delivery_fee: ServerNumber
}

export interface TakeShopCard extends TakeShopFacts {
  id: ServerNumber
  distance: string
  describe: TextOrNone
  coupons_info: TextOrNone
  newcomer_info: TextOrNone
}

export interface TakeawayShop extends TakeShopFacts {
  coupons_arr: { enough: ServerNumber; amount: ServerNumber }[]
  newcomer: TextOrNone
  introduction: TextOrNone
  backimages: string[]
  poster: string[]
  images: string[]
  license: string[]
  open_status: ServerNumber
  is_free_delivery: ServerNumber
  free_delivery_start: ServerNumber
  /** In kilometres; 0 is no limit. */
  service_radius: ServerNumber
  openhours: string
  address: string
  phone: string
}

export interface DishFace {
  title: string
  subtitle: TextOrNone
  image: string
  price: ServerNumber
  original_price: ServerNumber
}

export interface TakeawayDish extends DishFace {
  id: ServerNumber
  sku_id: ServerNumber
  tips: TextOrNone
  cart_num: number
  /** Empty: no limit. 0 allows none. */
  max_buy_num: ServerNumber
  /** Anything but 0: the dish brings a dividend. */
  consume_refund_status: number
  consume_refund_money: string
  /** Both are several values joined by "+". */
  consume_refund_coin: string
  consume_release: string
}

export interface TakeMenuCategory {
  name: string
  icon: string
  goods: TakeawayDish[]
}

export interface TakeCartItem {
  goods_id: ServerNumber
  sku_price_id: ServerNumber
  goods_num: number
}

export interface TakeCart {
  cart_list: (TakeCartItem & { goods: DishFace })[]
  goods_money: ServerNumber
  origin_money: ServerNumber
  discount_money: ServerNumber
  pack_money: ServerNumber
  delivery_fee: ServerNumber
  min_expend: ServerNumber
}

export type TakeReview = ReviewToAnswer

export interface TakeReviewSummary {
  whole: ServerNumber
  flavor_level: ServerNumber
  pack_level?: ServerNumber
  /** Per cent of the guests who were pleased with their courier. */
  delivery?: ServerNumber
  environment_level?: ServerNumber
  service_level?: ServerNumber
  performance_level?: ServerNumber
  /** The score of the pickups, as it is written and for its stars. */
  selfetch_stars?: ServerNumber
  selfetch_star?: ServerNumber
}

export interface PickupTime {
  time: string
  ts: ServerNumber
}

export interface PickupDay {
  note: string
  times: PickupTime[]
}

/** What the order form reads of a line of the quote. */
export interface QuotedLine {
  goods_id?: ServerNumber
  goods_num?: ServerNumber
  goods_amount?: ServerNumber
  detail?: { image?: string; title?: string } | null
}

/** What the cart costs for one address and one way of getting it. */
export interface TakePreQuote {
  shop_info: { store: ServerNumber; selfetch: ServerNumber; name: string; logo: string; distance: string; address: string }
  time_select: PickupDay[]
  /** `QuotedLine`s. They are left unchecked, so that they go back to the server exactly as they came. */
  new_goods_list: unknown[]
  price_token: ServerNumber
  /** 1 the shop's own courier, 2 a rider. */
  third_delivery_type: ServerNumber
  total_fee: ServerNumber
  pack_fee: ServerNumber
  dispatch_amount: ServerNumber
  origin_dispatch_amount: ServerNumber
  free_delivery_start: ServerNumber
  coupon_fee: ServerNumber
  user_coupons?: { name: string; amount: ServerNumber }
  newcomer_money: ServerNumber
  discount_fee: ServerNumber
  /** In minutes. */
  expect_time_interval: NumberOrNone
}

export interface TakeOrderLine extends OrderItem {
  goods_num: ServerNumber
  /** Both for one portion. */
  goods_price: ServerNumber
  goods_original_price: ServerNumber
}

/** A takeaway order. Its times are texts. */
export interface TakeOrderRecord extends OrderDetail {
  consignee: string
  phone: string
  store_id: ServerNumber
  store?: Record<'name' | 'logo' | 'phone' | 'latitude' | 'longitude' | 'city_name' | 'area_name' | 'address', string>
  /** nopay, waitreceive, nopick, nosend, noget, nocomment, finish, cancel, refund_ing or refund_finish. */
  status_code: string
  status_name: string
  status_desc: string
  dispatch_type: string
  /** Of a delivery: 1 the shop's own courier, 2 a rider. */
  dispatch_types: ServerNumber
  delivery_order_code: string
  delivery_type_text: string
  /** `surplus_time`: the seconds that are left for paying. */
  ext_arr?: (OrderExtra & { surplus_time?: ServerNumber }) | null
  /** The shop's running number of the day, by which a pickup is called. */
  today_sort: ServerNumber
  pick_time: string
  expect_get_time_str: string
  remark: TextOrNone
  courier?: { name: string; phone: string }
  item: TakeOrderLine[]
  total_goods_num: ServerNumber
  pack_amount: ServerNumber
  origin_dispatch_amount: ServerNumber
  dispatch_amount: ServerNumber
  free_delivery_start: ServerNumber
  coupons_arr?: { name: string }
  coupon_fee: ServerNumber
  newcomer_fee: ServerNumber
  discount_fee: ServerNumber
  total_fee: ServerNumber
  refund_fee: ServerNumber
}

export interface RiderTrack extends Record<'lat' | 'lng' | 'from_lat' | 'from_lng' | 'to_lat' | 'to_lng', ServerNumber> {
  /** Below 5 the shop is still cooking; 3 heading to the shop, 5 heading to the guest, 10 over. */
  state: ServerNumber
  expect_time: string
  remain_distance: string
  delivery_msg: string
}

declare module './reply' {
  interface Replies {
    'take.shop_cate': { main_cate: TakeCategory[]; second_cate: TakeCategory[] }
    'take.selection_cate': { title: string; list: TakeCategory[] }
    'take.screen_condition': { screen: { id: ServerNumber; value: string }[]; sort: { type: string; value: string }[] }
    'take.shop_list': { list: PagedList<TakeShopCard> }
    'take.shop_detail': { shop: TakeawayShop; lucky_bag_status: number }
    'take.takeaway_goods': { list: TakeMenuCategory[] }
    'take.comment_list': { list: PagedList<TakeReview>; evaluate: TakeReviewSummary }
    'take.cart': TakeCart
    'take.cart_add': unknown
    'take.pre': TakePreQuote
    'take.createOrderV2': { id: ServerNumber; order_sn: string }
    'take.order': PagedList<TakeOrderRecord>
    'take.order_detail': TakeOrderRecord
    'take.order_action': { remark: string; createtime: string }[]
    'take.delivery_order_detail': RiderTrack
    'take.order_cancel': unknown
    'take.after_sale': unknown
    'take.order_shop': { shop: { name: string; logo: string } }
    'take.comment': unknown
  }
}
