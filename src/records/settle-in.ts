import type { GoesBackWhole, ServerNumber, TextOrNone } from './reply'

export interface SettleInRecord {
  /** 0 waits for its review, -1 refused, 1 approved. */
  status: ServerNumber
  /** The reviewer's words. */
  status_msg: string
}

export interface TradeCategory {
  id: ServerNumber
  name: string
}

/** The application that names opening hours. */
export interface StoreApplication extends SettleInRecord, GoesBackWhole {
  name: string
  describe: string
  phone: string
  realname: string
  openhours: string
  /** "1,3": Monday and Wednesday. */
  openweeks: string
  area?: string
  province_name: TextOrNone
  city_name: string
  area_name: string
  area_id: string
  address: string
  latitude: ServerNumber
  longitude: ServerNumber
  images: string[]
  license: string[]
  logo?: string | string[]
}

declare module './reply' {
  interface Replies {
    /** Nothing: the user has never applied for this kind of shop. */
    'shops.info': SettleInRecord | null
    'shops.shop_cart': (TradeCategory & { children: TradeCategory[] })[]
    'shops.apply': unknown
    'store.shopInfo2': StoreApplication | null
    'store.apply2': unknown
  }
}
