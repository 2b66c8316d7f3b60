import { $sub, compare } from '@/kavero/utils/decimal'
import type { TakeawayDish, TakeawayShop, TakeCart } from '@/records/takeaway'

/** Only such a shop has a minimum order, and a fee that is known before the address. */
export const hasOwnCouriers = ({ store }: Pick<TakeawayShop, 'store'>): boolean => Number(store) === 1

/** What is missing to the minimum order; nothing when it is reached. */
export function shortfallOf(shop: Pick<TakeawayShop, 'store'>, cart: Pick<TakeCart, 'min_expend' | 'goods_money'>): string | undefined {
  return hasOwnCouriers(shop) && compare(cart.min_expend, '>', cart.goods_money) ? $sub(cart.min_expend, cart.goods_money) : undefined
}

export const mayAddOne = ({ max_buy_num, cart_num }: Pick<TakeawayDish, 'max_buy_num' | 'cart_num'>): boolean =>
  (max_buy_num ?? '') === '' || Number(max_buy_num) > cart_num
