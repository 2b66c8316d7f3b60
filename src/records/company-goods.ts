import type { Named } from './company'
import type { GoesBackWhole, KnownRows, ServerNumber } from './reply'

export interface CategoryNode extends Named {
  image?: string
  children?: CategoryNode[]
}

/** A first-level category of a shop's own, with its second-level ones. */
export interface ShopCategory extends Named {
  child: Named[]
}

export interface ManagedGoods {
  id: ServerNumber
  image: string
  title: string
  stock: ServerNumber
  sales: ServerNumber
  price: ServerNumber
  is_sku: ServerNumber
  /** 0 under review, 2 rejected. */
  verify_status?: ServerNumber
  forrejection?: string
}

export interface SpecValue extends GoesBackWhole {
  /** 0 while the server hasn't stored it. */
  id: ServerNumber
  /** Its number within the editor. */
  temp_id: number
  name: string
  /** Only the first group has pictures, and the two marks that travel with them. */
  image?: string
  show?: boolean
  sImg?: { url: string }[]
}

export interface SpecGroup {
  id: ServerNumber
  temp_id: number
  name: string
  children: SpecValue[]
}

/** A combination of spec values with its terms. */
export interface PriceRow extends GoesBackWhole {
  id: ServerNumber
  image?: string
  name?: string
  /** The values: a list in the spec editor, joined by commas in a stored goods. */
  goods_sku_text: string | string[]
  price: ServerNumber
  /** The supply price: what the platform pays the seller. */
  in_price: ServerNumber
  stock: ServerNumber
}

export interface GoodsParameter extends GoesBackWhole {
  title: string
  content: string
}

export interface StoredGoods extends GoesBackWhole {
  id: ServerNumber
  image: string
  images: string[]
  title: string
  price: string
  original_price: string
  stock: ServerNumber
  is_sku: ServerNumber
  dispatch_time_type: ServerNumber
  dispatch_ids: ServerNumber
  category_ids: ServerNumber
  company_region_business_id: ServerNumber
  params: GoodsParameter[]
  contentimages: string[]
  sku: unknown[]
  sku_price: PriceRow[]
}

export interface GoodsPublishForm {
  images: string[]
  title: string
  in_price: ServerNumber
  price: string
  original_price: string
  /** One template, in spite of the name. */
  dispatch_ids: ServerNumber
  /** A third-level category of the platform. */
  category_ids: ServerNumber
  /** A second-level category of the shop. */
  company_region_business_id: ServerNumber
  /** Sent within 1: 24 hours, 2: 48 hours. */
  dispatch_time_type: ServerNumber
  dispatch_type: 'express'
  order_type: 'goods'
  is_sku: number
  stock: ServerNumber
  company_id: ServerNumber
  /** 0 for a new goods. */
  id: ServerNumber
  contentimages: string[]
  listData: SpecGroup[]
  priceData: PriceRow[]
  params: GoodsParameter[]
}

declare module './reply' {
  interface Replies {
    'company.category_list': { list: ShopCategory[] }
    'company.category_details': Named & { weigh: ServerNumber; pid: ServerNumber; pid_name: string }
    'company.region_category': unknown
    /** Empty: it stays, because it has second-level categories. */
    'company.category_del': unknown

    'company.shop_goods2': { status_list: { val: string; count: ServerNumber }[]; goods_list: PagedList<ManagedGoods> }
    'company.shop_goods': PagedList<ManagedGoods> & { total: ServerNumber }
    'company.detail': StoredGoods
    'company.goods_save_kucun': unknown
    'company.goods_down': unknown
    'company.goods_del': unknown

    'company.goods_cate': CategoryNode[]
    'company.goods': unknown
    'company.goods_sku': KnownRows<PriceRow>
    'company.goods_edit_detail_sku': { listData: KnownRows<SpecGroup>; priceData: KnownRows<PriceRow> }
  }
}
