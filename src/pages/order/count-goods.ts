import type { OrderItem } from '@/records/order'

/** How many pieces an order has. What isn't a number counts nothing. */
export const countGoods = (items: Pick<OrderItem, 'goods_num'>[]): number =>
  items.reduce((sum, { goods_num }) => sum + (Number(goods_num) || 0), 0)
