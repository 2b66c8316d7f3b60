import type { NumberOrNone, ServerNumber } from './reply'

export interface SellerOrderItem {
  id: ServerNumber
  /** In the words of the order centre's tabs: "nosend", "noget" … */
  status_code: string
  status_name: string
  goods_image: string
  goods_title: string
  goods_sku_text: string
  goods_num: ServerNumber
  goods_price: ServerNumber
  discount_fee: ServerNumber
  pay_price: ServerNumber
}

/** An order as far as it concerns one company. */
export interface SellerOrder {
  id: ServerNumber
  order_sn: string
  status_code: string
  status_name: string
  consignee: string
  phone: string
  province_name: string
  city_name: string
  area_name: string
  address: string
  createtime: string
  /** The seller may still look the address up. */
  show_address?: boolean | NumberOrNone
  store_id: ServerNumber
  item: SellerOrderItem[]
}

export interface OrderCounts {
  no_pay: ServerNumber
  no_send: ServerNumber
  no_get: ServerNumber
  after_sale: ServerNumber
}

export interface Carrier {
  name: string
  code: string
}

declare module './reply' {
  interface Replies {
    'company.order_count': OrderCounts
    'company.shop_order': PagedList<SellerOrder>
    'company.detail_v2': SellerOrder
    'company.order_address': { consignee: string; phone: string; address: string }
    'company.express_list': Carrier[]
    'company.delivery_item': unknown
  }
}
