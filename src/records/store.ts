import type { CodeOrNone, NumberOrNone, ServerNumber } from './reply'

/** A pickup point, or the store that delivers an order. */
export interface StoreInfo {
  id: NumberOrNone
  name: string
  images?: string
  /** The picture in lists. */
  image_first?: string
  province_name?: string
  city_name?: string
  area_name?: string
  address?: string
  latitude?: NumberOrNone
  longitude?: NumberOrNone
  phone?: string
  openhours?: string
  /** How far it is, as text. */
  distance_text?: ServerNumber
}

/** Who fetches an order. The server keeps one for each user. */
export interface PickupPerson {
  id: NumberOrNone
  consignee: string
  phone: CodeOrNone
  is_default: ServerNumber
}

declare module './reply' {
  interface Replies {
    'goods.self_fetch_list': PagedList<StoreInfo>
    'goods.my_self_fetch': StoreInfo | null
    'user.detDistance': { distance: ServerNumber }
    'order.mendefaults': PickupPerson | null
    'order.menedit': unknown
  }
}
