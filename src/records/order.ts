import type { DeliveryMode } from './checkout'
import type { ActivityType, LadderStep } from './goods'
import type { NumberOrNone, ServerNumber } from './reply'
import type { StoreInfo } from './store'

/** One goods of an order. */
export interface OrderItem {
  id: ServerNumber
  goods_id: ServerNumber
  goods_title: string
  goods_image: string
  goods_num?: ServerNumber
  goods_sku_text?: string
  goods_price?: ServerNumber
  status_name?: string
  refund_msg?: string
  /** Codes of the buttons that the server allows, in their order. */
  btns?: string[]
  dispatch_type?: DeliveryMode
  /** Who fetches it. */
  consignee?: string
  phone?: string
}

/** What a row shows of an ordered goods. */
export type OrderGoodsRow = Pick<OrderItem, 'goods_title' | 'goods_image' | 'goods_num' | 'goods_sku_text' | 'goods_price' | 'status_name'>

export interface OrderExtra {
  /** Unix seconds until which the order waits for its payment. */
  expired_time?: ServerNumber
  groupon_id?: ServerNumber
  /** "groupon": bought as a member of a team. */
  buy_type?: string
}

/** An order of the storefront. Amounts are in yuan, times in Unix seconds. */
export interface OrderDetail {
  id: ServerNumber
  order_sn: string
  /** Above 0: paid. */
  status: ServerNumber
  status_code?: string
  status_desc?: string
  btns?: string[]
  item?: OrderItem[]
  consignee?: string
  phone?: string
  province_name?: string
  city_name?: string
  area_name?: string
  address?: string
  /** A typed address stands here, whole. */
  abroad_address?: string
  is_abroad?: ServerNumber
  goods_amount?: ServerNumber
  dispatch_amount?: ServerNumber
  discount_fee?: ServerNumber
  /** Points used. */
  score_fee?: NumberOrNone
  total_fee?: ServerNumber
  pay_type?: string
  createtime?: ServerNumber
  paytime?: ServerNumber
  activity_type?: ActivityType
  collage?: LadderStep[]
  ext_arr?: OrderExtra | null
  /** 1: brings the activation of a points package. 2: brings an advertising device. */
  is_mill_order?: ServerNumber
}

/** A code that the buyer shows at the pickup point. */
export interface PickupCode {
  code: string
  status_code: string
  status_name: string
}

/** One goods of an order with everything about its delivery. */
export interface ItemDetail extends OrderItem {
  status_code?: string
  verify?: PickupCode[]
  store?: StoreInfo | null
  /** `autosend_content` is a JSON list of names and values where the type is "params". */
  ext_arr?: { autosend_type?: string; autosend_content?: string; dispatch_date?: string }
  order?: { city_name?: string; area_name?: string; address?: string }
}

/** A goods in the order list. What the company sends and every parcel is a card of its own, with its own amounts. */
export interface ListedItem extends OrderItem {
  status_code?: string
  order_sn?: string
  status?: ServerNumber
  discount_fee?: ServerNumber
  dispatch_fee?: ServerNumber
  pay_price?: ServerNumber
}

/** The goods of an order that reach the buyer the same way. */
export interface ListedGroup {
  data: ListedItem[]
  store_name?: string
  store_id?: ServerNumber
  status_name?: string
  status?: ServerNumber
  discount_fee?: ServerNumber
  pay_price?: ServerNumber
}

export interface ListedOrder {
  id: ServerNumber
  ext_arr?: OrderExtra | null
  item: Partial<Record<'selfetch' | 'company' | 'selfetchsecond' | 'express', ListedGroup>>
}

declare module './reply' {
  interface Replies {
    'order.index_v3': PagedList<ListedOrder>
    'order.detail': OrderDetail
    'order.detail_v2': OrderDetail
    'order.detail_v3': OrderDetail
    'order.itemDetail': ItemDetail
    'order.confirm': unknown
    'order.cancel': unknown
    'order.deleteOrder': unknown
    'order.comment': unknown
  }
}
