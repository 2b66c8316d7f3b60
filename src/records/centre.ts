/*
 * Types what the person who runs a pickup point works with: the point itself, the orders that come
 * to it and the application to open one. The `Replies` entries tie these types to the `store.*`
 * requests, so a call's result is typed by its name.
 */
import type { OrderItem } from './order'
import type { GoesBackWhole, ServerNumber } from './reply'
import type { StoreInfo } from './store'

/** A pickup point as the person who runs it sees it. */
export interface ServiceCentre extends StoreInfo {
  /** Its open weekdays, Monday being 1: "1,3,5". */
  openweeks?: string
}

/**
 * The same shape serves the paged list and the single order.
 */
export interface CentreOrder {
  id: ServerNumber
  order_sn: string
  status_code?: string
  status_name: string
  pay_fee: ServerNumber
  /** As text. */
  paytime?: ServerNumber
  remark?: string
  province_name?: string
  city_name?: string
  area_name?: string
  address?: string
  /**
   * Delivery phone and date belong to each item, not to the order as a whole.
   */
  item: (OrderItem & { ext_arr?: { dispatch_phone?: string; dispatch_date?: string } })[]
}

/**
 * `store.shopInfo` gives null instead of this, so a reader must handle having no application.
 */
export interface CentreApplication extends GoesBackWhole {
  /** "0" under review, "-1" rejected, "1" approved. */
  status: ServerNumber
  status_msg?: string
  name: string
  phone: string
  realname: string
  openhours: string
  openweeks: string
  area?: string
  area_id?: ServerNumber
  province_name?: string
  city_name?: string
  area_name?: string
  address: string
  latitude?: ServerNumber
  longitude?: ServerNumber
  images: string[]
}

declare module './reply' {
  interface Replies {
    'store.list': ServiceCentre[]
    'store.info': ServiceCentre
    'store.order': { total_num?: ServerNumber; total_money?: ServerNumber; result: PagedList<CentreOrder> }
    'store.orderDetail': CentreOrder
    'store.orderSend': unknown
    /** The address of a sound. */
    'store.orderConfirm': unknown
    'store.shopInfo': CentreApplication | null
    'store.apply': unknown
  }
}
