import type { DispatchType } from '../../src/records/takeaway.ts'
import type { Point } from '../map/town.ts'
import type { Address } from '../people/data/addresses.ts'
import type { Receipt } from '../wallet/cashier.ts'

// Amounts are yuan as decimal text, times are Unix seconds.

export interface Courier {
  id: number
  name: string
  phone: string
}

export interface Restaurant extends Point {
  id: number
  /** With an owner, its orders wait for that person. The others run by themselves. */
  ownerId?: number
  name: string
  feature: string
  introduction: string
  categoryIds: number[]
  logo: string
  backgrounds: string[]
  posters: string[]
  photos: string[]
  licences: string[]
  phone: string
  /** Until its owner names them: the owner, and the district around its position. */
  contact?: string
  region?: { text: string; code: string }
  /** Street and number. */
  address: string
  hours: string
  isOpen: boolean
  offersPickup: boolean
  delivery: 'none' | 'own' | 'rider'
  /** In kilometres; 0 is no limit. */
  radius: number
  minutes: number
  /** These three hold for its own couriers; riders are paid by distance. */
  minimum: string
  deliveryFee: string
  freeFrom?: string
  couriers: Courier[]
  hasLuckyBags: boolean
}

/** A category of one restaurant's menu. */
export interface Section {
  id: number
  shopId: number
  name: string
  /** The higher, the further up; the same for dishes. */
  weight: number
  isShown: boolean
  /** The platform's own: it can be neither renamed nor deleted. */
  isLocked?: boolean
}

export interface Dish {
  id: number
  shopId: number
  sectionId: number
  title: string
  subtitle: string
  image: string
  tips: string
  price: string
  originalPrice: string
  packFee: string
  /** These two are for its restaurant's eyes only. */
  cost?: string
  unit?: string
  weight: number
  isOnSale: boolean
  /** Portions of one order, at least and at most. */
  least: number
  most?: number
  /** Missing: it never runs out. */
  stock?: number
  sales: number
  dividend?: { money: string; coins: string; release: string; shares: { coin: 'VT' | 'VQC'; yuan: number }[] }
}

export interface Promotion {
  id: number
  shopId: number
  type: 'cash' | 'newcomer'
  name: string
  /** A newcomers' reduction has one. */
  tiers: { enough: string; amount: string }[]
  /** Missing: all dishes count. */
  dishIds?: number[]
  from: number
  until: number
  isEnded: boolean
}

export interface Portions {
  dish: Dish
  count: number
}

/** What a guest asks for. */
export interface Wish {
  userId: number
  shop: Restaurant
  lines: Portions[]
  way: DispatchType
  address?: Address
}

export interface Prices {
  goods: string
  pack: string
  /** The delivery before and after its reduction. */
  fullDelivery: string
  delivery: string
  reduction?: { name: string; amount: string }
  newcomer: string
  saved: string
  total: string
}

export type Stage = 'nopay' | 'waitreceive' | 'nopick' | 'nosend' | 'noget' | 'nocomment' | 'finish' | 'cancel' | 'refund_finish'

/** Dishes and address are copies: what is edited later changes no order. */
export interface TakeawayOrder extends Wish {
  id: number
  sn: string
  /** Who brings it; "none" for a pickup. */
  delivery: Restaurant['delivery']
  prices: Prices
  remark: string
  receiver: { consignee: string; phone: string }
  pickupAt?: number
  /** The restaurant's running number of the day, from the payment on. */
  number?: number
  stage: Stage
  times: { placed: number } & Partial<Record<'paid' | 'accepted' | 'riderFound' | 'sent' | 'done' | 'cancelled', number>>
  receipt?: Receipt
  /** The restaurant's courier, or the rider. */
  courier?: Courier
  /** The latest one. While it waits, the order stands still in its stage. */
  refundRequest?: { reason: string; time: number; outcome: 'waiting' | 'granted' | 'declined' }
  cancellation?: { by: 'guest' | 'shop' | 'clock'; reason: string }
  log: { remark: string; time: number }[]
}

export type Level = 'star' | 'flavor' | 'pack' | 'service' | 'environment' | 'performance'

export interface Review {
  id: number
  shopId: number
  userId: number
  orderId?: number
  way: DispatchType
  /** From 0.5 to 5. */
  levels: Partial<Record<Level, number>>
  likesCourier?: boolean
  content: string
  images: string[]
  isAnonymous: boolean
  time: number
  reply: string
}
