/*
 * Types the cart as the server sends it, its lines grouped by shop, and adds the cart's requests
 * to the shared `Replies`.
 */
import type { ServerNumber, TextOrNone } from './reply'

export interface CartLine {
  id: ServerNumber
  goods_id: ServerNumber
  goods_num: ServerNumber
  sku_price_id: ServerNumber
  /**
   * May be absent or null, so price and stock need a check before use.
   */
  sku_price?: { price: ServerNumber; stock: ServerNumber; goods_sku_text?: string | string[] } | null
  goods?: { id: ServerNumber; title: string; image: string }
  /** "invalid" can no longer be bought, "activity" is a promotion line. */
  cart_type?: string
  checked?: boolean
}

/** The lines of one shop. */
export interface CartGroup {
  store_id: ServerNumber
  store_name: TextOrNone
  cart_type?: string
  checked?: boolean
  cart: CartLine[]
}

/**
 * Here `goods_num` is a real number, so a `CartLine`'s count has to be converted first.
 */
export interface CartGoods {
  goods_id: ServerNumber
  goods_num: number
  sku_price_id: ServerNumber
  goods_price?: ServerNumber
}

declare module './reply' {
  interface Replies {
    'cart.index': { list: CartGroup[] }
    'shops.cartcount': ServerNumber | null
    'cart.add': unknown
    'cart.edit': unknown
  }
}
