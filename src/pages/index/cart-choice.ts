import type { CartGroup, CartLine } from '@/records/cart'
import type { CheckoutLine } from '@/records/checkout'

/** A mark on the group holds for all its lines. */
const typeOf = (group: CartGroup, line: CartLine): string | undefined => line.cart_type ?? group.cart_type

export const isInvalid = (group: CartGroup, line: CartLine): boolean => typeOf(group, line) === 'invalid'

export function toggleGroup(group: CartGroup): void {
  group.checked = !group.checked
  for (const line of group.cart) line.checked = group.checked
}

export function toggleLine(group: CartGroup, line: CartLine): void {
  line.checked = !line.checked
  group.checked = group.cart.every(one => one.checked)
}

interface Choice {
  /** What goes to the checkout; empty when nothing can. */
  goodsList: CheckoutLine[]
  notice: string
}

/** What the checkout gets of the chosen lines, and what the person should know about the rest. */
export function chooseForCheckout(groups: CartGroup[]): Choice {
  const lines = groups.flatMap(group => group.cart.map(line => ({ group, line })))
  const buyable = lines.filter(({ group, line }) => line.checked && !isInvalid(group, line))
  if (buyable.length > 1 && buyable.some(({ group, line }) => typeOf(group, line) === 'activity')) {
    return { goodsList: [], notice: '活动商品只能单独购买' }
  }
  return {
    goodsList: buyable.map(({ group, line }) => ({
      goods_id: line.goods_id,
      sku_price_id: line.sku_price_id,
      goods_price: line.sku_price?.price ?? 0,
      goods_num: line.goods_num,
      shopId: group.store_id,
      shopName: group.store_name,
    })),
    notice: lines.some(({ group, line }) => isInvalid(group, line)) ? '商品已失效' : '',
  }
}
