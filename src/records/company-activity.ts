import type { GoesBackWhole, ServerNumber } from './reply'

export type CompanyActivityType = 'seckill' | 'groupon' | 'full_reduce'

export interface ReductionTier extends GoesBackWhole {
  full: string
  discount: string
}

/** Each kind has its own members. */
export interface CompanyActivityRules extends GoesBackWhole {
  limit_buy?: ServerNumber
  /** In minutes, both. */
  order_auto_close?: ServerNumber
  activity_auto_close?: ServerNumber
  team_num?: ServerNumber
  /** In hours. */
  valid_time?: ServerNumber
  type?: string
  discounts?: ReductionTier[]
}

/** A spec with its price and quantity in the activity. */
export interface ActivitySpec extends GoesBackWhole {
  id: ServerNumber
  price: ServerNumber
  stock: ServerNumber
  /** "up": it takes part. */
  status?: string
  sku_img?: string
  /** Its values, joined by commas. */
  sku_name?: string
  in_price: ServerNumber
}

export interface ActivityGoods extends GoesBackWhole {
  id: ServerNumber
  is_sku: ServerNumber
  image: string
  title: string
  price: ServerNumber
  sku_price: ActivitySpec[]
}

export interface ActivityForm {
  store_id: ServerNumber
  title: string
  type: CompanyActivityType
  starttime: string
  endtime: string
  /** Joined by commas. */
  goods_ids: string
  /** An empty record until goods are loaded. */
  goods_list: ActivityGoods[] | Record<string, never>
  rules: CompanyActivityRules
  /** 0 for a new activity. */
  id: ServerNumber
}

interface ActivityHead {
  id: ServerNumber
  title: string
  /** "waiting", "ing" or "end". */
  status_code: string
  starttime_text: string
  endtime_text: string
  rules?: CompanyActivityRules
}

export interface ActivityRow extends ActivityHead {
  activity_goods_sku_price: { goods: { image: string; title: string; price: ServerNumber }; price: ServerNumber; sales: ServerNumber }[]
}

declare module './reply' {
  interface Replies {
    'company.activity_list': { count: { ing: ServerNumber; end: ServerNumber }; list: PagedList<ActivityRow> }
    'company.activity_detail': ActivityHead & { goods_ids: string; goods_list?: unknown }
    'company.activity_goods': KnownRows<ActivityGoods>
    'company.seckill_add': unknown
    'company.seckill_edit': unknown
    'company.groupon_add': unknown
    'company.groupon_edit': unknown
    'company.full_reduce_add': unknown
    'company.full_reduce_edit': unknown
  }
}
