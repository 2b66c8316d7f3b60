import type { ShopScores, Stocked } from './nearby'
import type { CodeOrNone, GoesBackWhole, KnownRows, ServerNumber, TextOrNone } from './reply'

/** The in-store shop of the signed-in user. */
export interface StoreInfo extends GoesBackWhole {
  id: ServerNumber
  name: string
  grade: ServerNumber
  /** 1: open. */
  open_status: ServerNumber
  /** Today's income and orders. */
  orderprice: ServerNumber
  ordercount: ServerNumber
  /** The names of its category and of the one above. */
  regionarr: string[]
  /** The mobile of the manager's account. */
  phone_text: string
  openhours: TextOrNone
  realname: TextOrNone
  phone: CodeOrNone
  one_consumption: string
  province_name: string
  city_name: string
  area_name: string
  area_id: string
  address: string
  latitude: ServerNumber
  longitude: ServerNumber
  /** Their titles. */
  service_tag: string[]
  logo: string
  backimages: string[]
}

export interface ServiceTag {
  id: number
  title: string
}

/** A voucher that a guest shows at the counter. */
export interface ShownVoucher {
  goods_title: string
  goods_image: string
  pay_price: ServerNumber
  num: ServerNumber
}

export interface SoldVoucher {
  id: ServerNumber
  goods_title: string
  status_name: string
  pay_price: ServerNumber
  goods_num: ServerNumber
  /** "agree_to_refund": the guest waits for their money. */
  btns: string[]
  /** 2: used at the counter. */
  dispatch_status: ServerNumber
  confirm_time: string
  createtime: string
}

export type ShopOrderType = 'noget' | 'aftersale' | 'used' | 'all'

export interface SettledVoucher {
  goods_title: string
  pay_price: ServerNumber
  /** The shop's part. */
  cost_money: ServerNumber
  confirm_time: string
}

/** Those that end in `_num` are money, the others count orders. */
export type StatementTotals = Partial<Record<'be_settled_num' | 'be_settled' | 'settled_num' | 'settled', ServerNumber>>

export interface ReviewToAnswer {
  id: ServerNumber
  /** 0: the guest's name may show. */
  is_anonymous: ServerNumber
  /** The first one has written it. */
  user: { avatar: string; nickname: string; nickname_hide: TextOrNone }[]
  createtime: string
  content: string
  images: string[]
  reply_content: TextOrNone
}

/** The first kind are the dishes, any other the set meals. */
export interface GoodsKind {
  id: number
  title: string
  /** What one of them is called. */
  type: string
}

/** A dish in a set meal. */
export interface PackedDish extends GoesBackWhole {
  id?: ServerNumber
  image?: string
  title: string
  price: ServerNumber
  /** Its unit. */
  company: string
  /** Portions. */
  num: ServerNumber
}

export interface LocalGoodsRow extends Stocked, Omit<PackedDish, 'num'> {
  id: ServerNumber
  original_price?: ServerNumber
  sales?: ServerNumber
  packagelist?: PackedDish[]
}

export interface UsageTexts {
  reminder: string
  private: string
  canteen: string
  reminders: string
  merchant_services: string
  parking_space: string
}

/** When a set meal can be used. */
export interface UsageTimes {
  /** The first and the last weekday: "周一". */
  acti_op: string
  ent_op: string
  /** "2026/03/08  09:05" */
  validactiontime: string
  validendtime: string
}

/** Of a dish or a set meal. What the other kind has is empty. */
export interface LocalGoodsDetail extends UsageTexts, UsageTimes, GoesBackWhole {
  id: ServerNumber
  title: string
  subtitle: string
  price: string
  is_stock: ServerNumber
  stock: string
  imagesarr: { image: string }[]
  company: string
  min_num: string
  in_price: string
  packagelist: PackedDish[]
  service_tag: ServerNumber[]
}

interface LocalGoodsBasics {
  /** Empty or 0 for a new one. */
  id: ServerNumber
  title: string
  subtitle: string
  price: string
  is_stock: 0 | 1
  stock: string
  images: string[]
}

export interface DishForm extends LocalGoodsBasics {
  goods_type: 1
  company: string
  minnum: ServerNumber
}

export interface SetMealForm extends LocalGoodsBasics, UsageTexts, UsageTimes {
  goods_type: 2
  package: PackedDish[]
  /** What the shop gets for one. */
  in_price: string
  service_tag: number[]
}

export type LocalGoodsForm = DishForm | SetMealForm

declare module './reply' {
  interface Replies {
    'user.store_info': StoreInfo
    'shops.apply_save': unknown
    'shops.shopservice_tag': KnownRows<ServiceTag>
    'shops.confirm_code': ShownVoucher[] | null
    /** The address of a sound. */
    'shops.confirm': string | null
    'shops.shop_orderlist': { info: Record<ShopOrderType, ServerNumber>; list: PagedList<{ order_sn: string; item: SoldVoucher[] }> }
    'shops.refund': unknown
    'shops.reconciliation_center': { info: StatementTotals; list: PagedList<{ order_sn: string; item: SettledVoucher[] }> }
    'shops.shop_comment': { info: ShopScores; list: PagedList<ReviewToAnswer> }
    'shops.reply': unknown
    'user.goods_type': { list: GoodsKind[] }
    'user.goods_list': { list: PagedList<LocalGoodsRow> & { total: ServerNumber } }
    /** Takes goods off sale, or puts them back. */
    'user.goods_down': unknown
    'user.goods_del': unknown
    'user.service_tag': ServiceTag[]
    'shops.goodsdetails': LocalGoodsDetail
    'user.addgoods': unknown
  }
}
