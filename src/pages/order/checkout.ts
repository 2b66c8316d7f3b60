import { $sub, compare } from '@/kavero/utils/decimal'
import type {
  CheckoutCoupon,
  CheckoutLine,
  CreatedOrder,
  DefaultStores,
  DeliveryGroup,
  DeliveryGroups,
  DeliveryMode,
  GoodsDelivery,
  GroupEntry,
  OrderPricing,
  PickupGroup,
  PricedGoods,
} from '@/records/checkout'
import type { GoodsInfo } from '@/records/goods'
import type { ServerNumber } from '@/records/reply'

/** What a checkout decides for each goods of a group. */
export type DeliveryRule = (group: DeliveryGroup, goods: PricedGoods) => GoodsDelivery

export const groupsOf = (groups: DeliveryGroups) => Object.entries(groups) as [DeliveryGroup, DeliveryGroups[DeliveryGroup] & {}][]

const known = (delivery: GoodsDelivery): GoodsDelivery =>
  Object.fromEntries(Object.entries(delivery).filter(([, value]) => value !== undefined))

/**
 * Gives all goods, as they were priced, and the lines that they came from, their way to the buyer. Lines are known by their goods
 * alone. What isn't decided here goes back to the server as it came.
 */
export function assignDelivery(groups: DeliveryGroups, lines: CheckoutLine[], ruleFor: DeliveryRule) {
  const changes = new Map<string, Partial<CheckoutLine>>()
  const assigned = groupsOf(groups).map(([name, entries]) => [
    name,
    entries.map(entry => ({
      ...entry,
      goods: entry.goods.map(goods => {
        const delivery = ruleFor(name, goods)
        changes.set(String(goods.goods_id), { ...delivery, goods_price: entry.pay_price })
        return { ...goods, ...known(delivery) }
      }),
    })),
  ])
  return {
    groups: Object.fromEntries(assigned) as DeliveryGroups,
    lines: lines.map(line => ({ ...line, ...changes.get(String(line.goods_id)) })),
  }
}

/** Why a group can't be fetched, as the stores say. */
export type PickupRefusals = Partial<Pick<DefaultStores, 'all_goods' | 'selfetch_goods'>>

/** The two tabs of the cart's checkout. */
export type CartWay = 'express' | 'selfetch'

/** The cart's rule: the person decides for the whole group that can travel or be fetched. */
export const cartDelivery =
  (way: CartWay, stores: Record<PickupGroup, ServerNumber>, refusals?: PickupRefusals): DeliveryRule =>
  group => {
    if (group === 'selfetch') return refusals?.selfetch_goods ? {} : { dispatch_type: 'selfetch', store_id: stores.selfetch }
    if (group === 'all') return way === 'selfetch' ? { dispatch_type: 'selfetch', store_id: stores.all } : { dispatch_type: 'express' }
    // A change of address can take the pickup away from goods that had it.
    return { dispatch_type: undefined, store_id: undefined }
  }

/** One part for each seller, with the same remark. */
export const splitGoods = (groups: DeliveryGroups, remark: string) =>
  groupsOf(groups).flatMap(([, entries]) => entries.map(({ store_id, goods }) => ({ store_id, remark, goods_list: goods })))

export const goodsIdsOf = (entries: GroupEntry[] = []): ServerNumber[] => entries.flatMap(({ goods }) => goods.map(one => one.goods_id))

type Pieces = { goods_id?: ServerNumber; goods_num?: ServerNumber }[]

const pieces = (lines: Pieces = []): string =>
  String(lines.map(({ goods_id, goods_num }) => `${goods_id}x${Number(goods_num)}`).sort())

/** The order has these goods in these numbers, at this price, and still stands. */
export const isOrderOf = ({ item, total_fee, status }: CreatedOrder, lines: Pieces, total: ServerNumber): boolean =>
  pieces(item) === pieces(lines) && compare(total_fee, '=', total) && Number(status) >= 0

/** What the buyer has chosen of a line. Its price is the server's word, and an express parcel needs no saying. */
export const termsOf = ({ goods_price: _price, dispatch_type = 'express', ...line }: CheckoutLine) => [line, dispatch_type]

/** The goods that stands for the whole order where only one can: the first of the last group. */
export const leadingGoods = (groups: DeliveryGroups): GoodsInfo | undefined =>
  groupsOf(groups).findLast(([, entries]) => entries.length)?.[1][0]?.goods[0]?.detail

/** The ways that a goods can take. Servers that don't name them tell by the group. */
export function offeredModes(group: DeliveryGroup, { detail }: PricedGoods): DeliveryMode[] {
  const named = detail.dispatch_type?.split(',').filter(Boolean) as DeliveryMode[] | undefined
  if (named?.length) return named
  return { all: ['express', 'selfetch'], selfetch: ['selfetch'], express: ['express'] }[group] as DeliveryMode[]
}

const withoutCoupons = ['groupon', 'seckill', 'groupon_shequ']

export function hasCoupons(coupons: CheckoutCoupon[], { activity_type }: OrderPricing, orderType?: string): boolean {
  if (!coupons.length) return false
  if (!activity_type?.length) return true
  return orderType !== 'score' && !withoutCoupons.some(type => activity_type.includes(type))
}

/** What sending costs in the end. */
export function deliveryFee({ dispatch_amount = 0, dispatch_discount_money = 0 }: OrderPricing): string {
  const fee = $sub(dispatch_amount, dispatch_discount_money)
  return compare(fee, '>', 0) ? fee : '0.00'
}
