import type { GoodsInfo, SkuPrice } from '@/records/goods'
import type { ServerNumber } from '@/records/reply'

/** The person has to choose: a colour, a size. */
export const hasSpecs = ({ is_sku }: GoodsInfo): boolean => Boolean(Number(is_sku))

/** The most pieces that a promotion sells in one purchase, 0 for any number. */
export const purchaseLimit = ({ activity_type, activity }: GoodsInfo): number =>
  activity_type === 'seckill' || activity_type === 'groupon' ? Number(activity?.rules?.limit_buy ?? 0) : 0

export const limitNotice = (limit: number): string => `本次活动最多购买${limit}件`

/** How somebody buys: alone, in a team, or with the neighbours. */
export type WayToBuy = 'alone' | 'groupon' | 'groupon_shequ'

/** The price that holds. A group-buy has one price for all specs, and only while it is the goods' promotion. */
export function priceOf(goods: GoodsInfo, way: WayToBuy = 'alone', spec?: SkuPrice): ServerNumber {
  const together = { alone: undefined, groupon: goods.groupon_price, groupon_shequ: goods.currentprice }[way]
  return (goods.activity_type === way && together) || (spec?.price ?? goods.price)
}

/** False for a price that the server doesn't name, which it may write as 0.00. One that is no plain number stays: "1,299.00". */
export const hasPrice = (price?: ServerNumber): boolean => Boolean(price) && Number(price) !== 0

/** Goods of this zone of the shop are only bought at once. */
export const isZoneWithoutCart = (subregion_id: unknown): boolean => Number(subregion_id) === 5
