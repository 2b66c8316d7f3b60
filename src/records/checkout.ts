import type { GoodsInfo } from './goods'
import type { GoesBackWhole, NumberOrNone, ServerNumber, TextOrNone } from './reply'
import type { StoreInfo } from './store'

/** By parcel, fetched by the buyer, brought by the seller, or sent over the net. */
export type DeliveryMode = 'express' | 'selfetch' | 'store' | 'autosend'

/** How one goods reaches its buyer. */
export interface GoodsDelivery {
  dispatch_type?: DeliveryMode
  /** The pickup point. */
  store_id?: ServerNumber
  /** When the buyer comes or is at home, as text. */
  dispatch_date?: string
  /** Where the buyer can be reached then. */
  dispatch_phone?: string
}

/** A line on its way to the checkout, from the cart or bought at once. */
export interface CheckoutLine extends GoodsDelivery {
  goods_id: ServerNumber
  sku_price_id: ServerNumber
  goods_price: ServerNumber
  goods_num: ServerNumber
  shopId?: ServerNumber
  shopName?: string
}

/** A goods as a pricing shows it. The order hands it back. */
export interface PricedGoods extends GoodsDelivery, GoesBackWhole {
  goods_id: ServerNumber
  goods_num: ServerNumber
  sku_price_id?: ServerNumber
  /** With `dispatch_type`, the modes that the goods allows, divided by commas. */
  detail: GoodsInfo & { dispatch_type?: string }
}

/** What one seller sends. */
export interface GroupEntry {
  store_id: ServerNumber | null
  pay_price: ServerNumber
  goods: PricedGoods[]
}

/** "all" can travel or be fetched, "selfetch" is fetched, "express" is sent. */
export type DeliveryGroup = 'all' | 'selfetch' | 'express'
export type PickupGroup = Exclude<DeliveryGroup, 'express'>
export type DeliveryGroups = Partial<Record<DeliveryGroup, GroupEntry[]>>

export interface ActivityDiscount {
  activity_id: ServerNumber
  activity_type: string
  activity_title: string
  activity_discount_money: ServerNumber
}

/** What an order would cost. Amounts are in yuan. */
export interface OrderPricing {
  new_goods_list: DeliveryGroups
  all_goods_ids: unknown
  selfetch_ids: unknown
  activity_type?: string | string[]
  need_address?: ServerNumber
  goods_amount?: ServerNumber
  score_amount?: ServerNumber
  activity_discount_money?: ServerNumber
  activity_discount_infos?: ActivityDiscount[]
  dispatch_amount?: ServerNumber
  dispatch_discount_money?: ServerNumber
  pay_info?: { pay_type?: string }
  total_fee?: ServerNumber
}

/** The pickup points that the server proposes for the groups "all" and "selfetch". */
export interface DefaultStores {
  all: StoreInfo
  selfetch: StoreInfo
  /** Why the group can't be fetched, empty when it can. */
  all_goods: TextOrNone
  selfetch_goods: TextOrNone
}

export interface CheckoutCoupon {
  user_coupons_id: ServerNumber
  name?: string
  amount?: NumberOrNone
  enough?: NumberOrNone
  usetime?: { start: ServerNumber; end: ServerNumber }
}

export interface CreatedOrder {
  id: ServerNumber
  /** Above 0: nothing is left to pay. */
  status: ServerNumber
  item?: { id: ServerNumber; goods_id?: ServerNumber; goods_num?: ServerNumber }[]
  total_fee?: ServerNumber
}

declare module './reply' {
  interface Replies {
    'order.pre_v4': OrderPricing
    'order.coupons': CheckoutCoupon[]
    'order.createOrderV4': CreatedOrder
    /** Nothing: the server proposes no pickup point. */
    'goods.default_store': DefaultStores | null
  }
}
