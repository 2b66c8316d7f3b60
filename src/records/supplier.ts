import type { PagedList, ServerNumber } from './reply'

export interface SupplyOrder {
  order_sn: string
  status_name: string
  item: {
    id: ServerNumber
    goods_title: string
    goods_image: string
    goods_num: ServerNumber
    goods_sku_text: string
    /** What the line brings the supplier. */
    on_price: ServerNumber
  }[]
}

export interface SupplyPage extends PagedList<SupplyOrder> {
  today?: Record<'profit' | 'order_num' | 'total_order_num' | 'total_profit', ServerNumber>
  /** The orders that pass the filters, and their sum. */
  total: ServerNumber
  on_price_total: ServerNumber
}

declare module './reply' {
  interface Replies {
    'store.supplyindex': SupplyPage
  }
}
