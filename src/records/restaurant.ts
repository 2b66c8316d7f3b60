import type { GoesBackWhole, NumberOrNone, ServerNumber, TextOrNone } from './reply'
import type { TakeOrderLine, TakeOrderRecord } from './takeaway'

/** What a restaurant's owner can change about it, beside its pictures. */
export interface TakeShopSettings {
  realname: string
  phone: string
  openhours: TextOrNone
  /** "省-市-区" */
  ssq: string
  address: string
  latitude: ServerNumber
  longitude: ServerNumber
  area_id: string
  introduction: string
  describes: string
  /** 1: guests may fetch their orders. */
  selfetch: ServerNumber
  /** 1 its own couriers, 2 the platform's riders. */
  store: ServerNumber
  service_radius: string
  delivery_duration: string
  min_expend: string
  delivery_fee: string
  is_free_delivery: ServerNumber
  free_delivery_start: string
}

export interface TakeShopRecord extends TakeShopSettings, GoesBackWhole {
  name: string
  grade: ServerNumber
  /** 1: open. */
  open_status: ServerNumber
  /** Empty: it has none. */
  logo: string
  backimages_arr: string[]
  poster_arr: string[]
}

/** An order as its restaurant sees it. `status`: -3 cancelled by the shop, -1 at the guest's wish; 1 among the refunds: undecided. */
export interface StoreOrderRow extends TakeOrderRecord {
  item: (TakeOrderLine & { goods_amount: ServerNumber })[]
  courier?: { name: string; phone: string; delivery_msg: string; distance: string; expect_time: ServerNumber }
  /** With a rider: 0 or 1 none yet, 3 one has taken it, 5 on the way. */
  delivery_status: ServerNumber
  /** With the shop's own courier: 0 waiting, 1 on the way. */
  dispatch_status: ServerNumber
  latitude: ServerNumber
  longitude: ServerNumber
  expect_get_time: string
  discount_text: TextOrNone
  expect_profit: ServerNumber
  income: ServerNumber
  /** When it was paid, in Unix seconds. */
  paytime_wait?: NumberOrNone
  receive_time: string
  dispatch_time: string
  dispatch_finish_time: string
  cancel_time: string
  refund_time: string
  refund_msg: TextOrNone
}

export type DeskTab = 'waitReceive' | 'nopick' | 'nosend' | 'aftersale'
export type OrderStage = 'trading' | 'cancel' | 'finish'
export type OrderCounts = Record<'new_order' | 'wait_pick_count' | 'sending_order' | 'total_wait_order', ServerNumber>

export interface Settlement {
  order_sn: string
  /** 0: not settled yet. */
  check_status: ServerNumber
  send_time: string
  cost_amount: ServerNumber
}

export interface PromotedGoods {
  id: ServerNumber
  image: string
  title: string
  price: ServerNumber
}

export interface TakeGoodsRow extends PromotedGoods {
  sales: ServerNumber
  /** 0: it never runs out. */
  stock_status: ServerNumber
  stock: ServerNumber
  /** "down": off the menu. */
  status: string
}

export interface TakeMenu {
  status_list: { name: string; count: ServerNumber; val: string }[]
  goods: { id: ServerNumber; name: string; icon: string; goods: TakeGoodsRow[] }[]
}

export interface TakeCategoryRow extends GoesBackWhole {
  id: ServerNumber
  name: string
  icon: string
  /** The higher, the further up. */
  sort: string
  is_show: ServerNumber
  /** 1: it can be neither renamed nor deleted. */
  is_save: ServerNumber
}

export interface TakeGoodsDetail extends GoesBackWhole {
  sku_id: ServerNumber
  title: string
  keyword: string
  category_ids: NumberOrNone
  company: string
  is_stock?: ServerNumber
  stock_status: ServerNumber
  stock: string
  unit: string
  price: string
  original_price: string
  in_price: string
  pack_fee: string
  min_num: string
  is_limit_max: ServerNumber
  max_num: string
  image: string
  weigh: string
}

export interface TakeCouponRecord extends GoesBackWhole {
  id: ServerNumber
  name: string
  /** 1 running, -1 ended. */
  status: ServerNumber
  status_txt: string
  usetimestart: string
  usetimeend: string
  /** Of a full reduction. `is_fit` 0: for all goods. */
  rules: { enough: string; amount: string }[]
  condition: string
  is_fit: ServerNumber
  goods_use: string
  goods_ids_arr: PromotedGoods[]
  /** Of a newcomers' offer. `is_enough` 0: without a threshold. */
  amount: string
  is_enough: ServerNumber
  enough: string
}

/** A full reduction that waits while its goods are picked. */
export type UnsavedReduction = Pick<TakeCouponRecord, 'name' | 'usetimestart' | 'usetimeend' | 'rules'>

export interface CourierRow {
  id: ServerNumber
  name: string
  phone: string
}

/** What ties a member to a shop. */
export interface Franchise {
  status: ServerNumber
  status_txt: string
  participation_fee: ServerNumber
  profited_amount: ServerNumber
  expect_profited_amount: ServerNumber
  create_time: string
}

declare module './reply' {
  interface Replies {
    'take.shop_info': { shop: TakeShopRecord }
    /** Opens a closed shop, and closes an open one. */
    'take.open_status_set': unknown
    'take.shop_info_set': unknown
    'take.shop_image': unknown
    'take.index': {
      order?: { order_money: ServerNumber; order_count: ServerNumber }
      shop?: { region_name: string; bind_mobile: string }
    } | null
    'take.store_order': PagedList<StoreOrderRow> & { order_count: OrderCounts }
    'take.store_order_all': PagedList<StoreOrderRow>
    'take.order_receive': unknown
    'take.after_sale_handle': unknown
    'take.order_delivery': unknown
    'take.order_delivery_finish': unknown
    'take.order_statistic': PagedList<StoreOrderRow> & Record<'finish_count' | 'cancel_count' | 'total_count', ServerNumber>
    'take.reconciliation_center': { total: ServerNumber; list: PagedList<Settlement> }
    'take.comment_reply': unknown
    'take.shop_goods': TakeMenu
    /** Takes a dish off the menu, or puts it back. */
    'take.goods_down': unknown
    'take.goods_detail': { goods: TakeGoodsDetail }
    'take.goods': unknown
    'take.category_list': { list: TakeCategoryRow[] }
    'take.goods_category': unknown
    'take.category_del': unknown
    'take.coupons_list': { list: PagedList<TakeCouponRecord> }
    'take.coupons_detail': { coupons: TakeCouponRecord }
    'take.coupons_edit': unknown
    'take.coupons_del': unknown
    'take.end_newcomer': unknown
    'take.shop_courier_list': { list: CourierRow[] }
    'take.courier_detail': { name: string; phone: string }
    'take.courier_add': unknown
    'take.courier_del': unknown
    'take.store_user_list': PagedList<{ id: ServerNumber; avatar: string; nickname: string; mobile: string }>
    'take.store_user_info': { mobile: string }
    'take.store_user_add': unknown
    'take.store_user_edit': unknown
    'take.store_user_del': unknown
    'take.join_user': PagedList<Franchise & { avatar: string; nickname: string; username: string; mobile: string }>
    'take.join_shop': PagedList<Franchise & { store_name: string; store_logo: string; address: string }>
  }
}
