import type { Portion, SetMealOffer, ShopContact, Stocked } from './nearby'
import type { OrderDetail, OrderItem } from './order'
import type { PayChoices } from './payment'
import type { CodeOrNone, KnownRows, ServerNumber } from './reply'

/** So many of one set meal, in the cart or on an order form. */
export interface MealLine extends SetMealOffer, Stocked {
  goods_id: ServerNumber
  goods_num: ServerNumber
  instructions_time_text: string
  /** When it can be given back. */
  retreat: string
}

export interface MealCartLine extends MealLine {
  /** Of the line itself: settling names this one, changing and deleting name `goods_id`. */
  id: ServerNumber
}

/** What `goods_num` of one set meal cost. */
export interface MealQuote extends MealLine {
  /** The shop's. */
  name: string
  total_par: ServerNumber
}

export interface MealGroup<Line = MealLine> {
  /** The shop's. */
  name: string
  goods_list: Line[]
}

export interface VoucherLine extends OrderItem {
  goods_num: ServerNumber
  goods_price: ServerNumber
  pay_price: ServerNumber
  /** 0: nobody has asked for a refund. */
  aftersale_status: ServerNumber
}

/** Addressed by its `order_sn`, and cancelled by its `id`. Its times are texts. */
export interface VoucherOrder extends OrderDetail {
  shop_name: string
  createtime: string
  validendtime: string
  pay_fee: ServerNumber
  item: VoucherLine[]
}

export interface VoucherOrderDetail extends VoucherOrder {
  /** The codes of its vouchers, with commas between them. */
  verify: CodeOrNone
  expiration_time: string
  shop_info?: ShopContact | null
  total_amount: ServerNumber
}

export interface ShopVoucher extends VoucherLine {
  order_sn: string
  /** "noget", "after_ing|noget", "nocomment", "commented" … */
  status_code: string
  verify: CodeOrNone
  expiretime: string
  goods_original_price: ServerNumber
  createtime: string
  paytime: string
  packagearr: Portion[]
  instructions_time_text: string
  validaction_time_text: string
  use_rules: string[]
  goods_info?: { notes?: string } | null
  shop_info?: ShopContact | null
}

declare module './reply' {
  interface Replies {
    'shops.care': unknown
    'shops.care_list': MealGroup<MealCartLine>[]
    'shops.care_add': unknown
    'shops.care_del': unknown
    'shops.care_pre': { total_par: ServerNumber; list: KnownRows<MealGroup> }
    'user.pre': { info: MealQuote }
    /** Both answer with the `order_sn` of the new order. */
    'user.customer_order': ServerNumber
    'shops.create_order': ServerNumber
    'shops.order_pay_type_v2': PayChoices
    'shops.shop_online_order': PagedList<VoucherOrder>
    'shops.detail': VoucherOrderDetail
    'order.cancel_order': unknown
    'shops.singledetail': ShopVoucher
    'shops.aftersale_reason': string[]
    'shops.aftersale': unknown
    'shops.comment': unknown
  }
}
