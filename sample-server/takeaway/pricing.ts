/*
 * Works out what a wish costs. All sums run in whole cents and turn into yuan only in the returned
 * record, so no fractions build up on the way. The goods are summed first, then the best cash
 * promotion is taken off, then the newcomer's one from what remains, and packing and delivery are
 * added last.
 */
import { inCents, inYuan, sumBy } from '../amounts.ts'
import { distance, type Point } from '../map/town.ts'
import type { World } from '../world.ts'
import type { Portions, Prices, Promotion, Wish } from './model.ts'
import { runningPromotions } from './restaurants.ts'
import { takeawayOf } from './state.ts'

/** In cents. */
export const sumOf = (lines: Portions[], of: 'price' | 'originalPrice' | 'packFee'): number =>
  sumBy(lines, ({ dish, count }) => inCents(dish[of]) * count)

/** An address that was typed has no position: it counts as some streets away from the restaurant. */
export function destinationOf({ address, shop }: Pick<Wish, 'address' | 'shop'>): Point {
  // A latitude that is missing, empty, zero or not a number is falsy after Number, and each of
  // these takes the fallback point.
  if (!Number(address?.latitude)) return { longitude: shop.longitude + 0.006, latitude: shop.latitude + 0.004 }
  return { longitude: Number(address!.longitude), latitude: Number(address!.latitude) }
}

/** In cents. A rider takes 3 yuan for 3 km, half a yuan for each further one, and never more than 15. */
function deliveryFee(wish: Wish): number {
  if (wish.way === 'selfetch' || wish.shop.delivery === 'none') return 0
  if (wish.shop.delivery === 'own') return inCents(wish.shop.deliveryFee)
  // A kilometre that has begun counts in full: 4200 m become 5, which costs 300 + 2 * 50 = 400
  // cents. The cap is reached at 27 km.
  const kilometres = Math.ceil(distance(wish.shop, destinationOf(wish)) / 1000)
  return Math.min(300 + Math.max(kilometres - 3, 0) * 50, 1500)
}

function bestReduction(promotions: Promotion[], lines: Portions[]): { name: string; cents: number } | undefined {
  // Each tier that is reached becomes a candidate, and only the largest one is used; promotions
  // never add up. One with dishIds counts just those dishes, and its amount is cut to what they
  // cost. With no tier reached the result is undefined.
  const reached = promotions.flatMap(({ name, tiers, dishIds }) => {
    const counted = sumOf(dishIds ? lines.filter(({ dish }) => dishIds.includes(dish.id)) : lines, 'price')
    return tiers.filter(({ enough }) => counted >= inCents(enough)).map(({ amount }) => ({ name, cents: Math.min(inCents(amount), counted) }))
  })
  return reached.sort((one, other) => other.cents - one.cents)[0]
}

/**
 * An unpaid order already ends newcomer status, a cancelled one does not. Shops are compared by
 * identity, so orders must hold the very object from the state.
 */
const isNewcomer = (world: World, { userId, shop }: Wish): boolean =>
  !takeawayOf(world).orders.some(order => order.userId === userId && order.shop === shop && order.stage !== 'cancel')

export function priceOf(world: World, wish: Wish): Prices {
  const { shop, lines } = wish
  const [goods, pack, fullDelivery] = [sumOf(lines, 'price'), sumOf(lines, 'packFee'), deliveryFee(wish)]
  // The threshold is held against the goods before any reduction, and only for shops that deliver
  // themselves.
  const isFree = shop.delivery === 'own' && shop.freeFrom !== undefined && goods >= inCents(shop.freeFrom)
  const delivery = isFree ? 0 : fullDelivery
  const reduction = bestReduction(runningPromotions(world, shop, 'cash'), lines)
  const reduced = goods - (reduction?.cents ?? 0)
  const welcome = isNewcomer(world, wish) ? bestReduction(runningPromotions(world, shop, 'newcomer'), lines) : undefined
  // A cent is always left to pay.
  const newcomer = Math.max(Math.min(welcome?.cents ?? 0, reduced - 1), 0)
  // Goods of 3000 cents, a reduction of 500, a welcome of 300 and a waived fee of 300 give saved =
  // 3000 - 2500 + 300 + 300 - 0 = 1100.
  return {
    goods: inYuan(goods),
    pack: inYuan(pack),
    fullDelivery: inYuan(fullDelivery),
    delivery: inYuan(delivery),
    reduction: reduction && { name: reduction.name, amount: inYuan(reduction.cents) },
    newcomer: inYuan(newcomer),
    saved: inYuan(goods - reduced + newcomer + fullDelivery - delivery),
    total: inYuan(Math.max(reduced - newcomer + pack + delivery, 1)),
  }
}
