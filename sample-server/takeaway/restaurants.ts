/*
 * Answers questions about one restaurant from the shared takeaway state: which shop is meant, what
 * it sells now, which promotions run and what a guest has in the cart. The visible menu is the
 * base for the rest, since both the dishes on sale and the cart are derived from it. Limits on
 * portions are checked separately, by a call that throws.
 */
import { Refused, type Fields, type SignedInCall } from '../answer.ts'
import type { Point } from '../map/town.ts'
import type { World } from '../world.ts'
import type { Dish, Portions, Promotion, Restaurant } from './model.ts'
import { takeawayOf } from './state.ts'

export const deliveryCodes = { none: 0, own: 1, rider: 2 } as const

export function restaurantOf(world: World, id: number): Restaurant {
  const shop = takeawayOf(world).restaurants.find(one => one.id === id)
  if (!shop) throw new Refused('店铺不存在')
  return shop
}

export const readRestaurant = ({ fields, world }: SignedInCall): Restaurant => restaurantOf(world, fields.number('shop_id'))

/**
 * Heavier entries come first; equal weights keep their stored order, because sort is stable.
 */
export const byWeight = (one: { weight: number }, other: { weight: number }): number => other.weight - one.weight

/** What guests can order. */
export function menuOf(world: World, shop: Restaurant): { name: string; dishes: Dish[] }[] {
  // Filtering makes new arrays before sorting, so the order in the state stays as it is. A hidden
  // section hides its dishes too, even those on sale.
  const { sections, dishes } = takeawayOf(world)
  return sections
    .filter(({ shopId, isShown }) => shopId === shop.id && isShown)
    .sort(byWeight)
    .map(({ id, name }) => ({ name, dishes: dishes.filter(dish => dish.sectionId === id && dish.isOnSale).sort(byWeight) }))
    .filter(section => section.dishes.length > 0)
}

export const dishesOnSale = (world: World, shop: Restaurant): Dish[] => menuOf(world, shop).flatMap(({ dishes }) => dishes)

export function runningPromotions(world: World, shop: Restaurant, type: Promotion['type']): Promotion[] {
  // Both ends of the term are included.
  const isRunning = ({ isEnded, from, until }: Promotion): boolean => !isEnded && from <= world.now() && world.now() <= until
  return takeawayOf(world).promotions.filter(one => one.shopId === shop.id && one.type === type && isRunning(one))
}

export function countsOf(world: World, userId: number): Map<number, number> {
  const { carts } = takeawayOf(world)
  // The first call stores an empty map, and callers get the stored map itself: what they write to
  // it changes the cart.
  if (!carts.has(userId)) carts.set(userId, new Map())
  return carts.get(userId)!
}

/** A dish that has left the menu has left the cart, too. */
export function cartOf(world: World, userId: number, shop: Restaurant): Portions[] {
  const counts = countsOf(world, userId)
  // Lines follow the menu, not the order of adding. Counts of hidden dishes stay in the map, so
  // such a dish comes back with its old count once it is on sale again.
  return dishesOnSale(world, shop).flatMap(dish => (counts.get(dish.id) ? { dish, count: counts.get(dish.id)! } : []))
}

export function checkAvailable({ dish, count }: Portions): void {
  if (count > (dish.most ?? 99)) throw new Refused('超出可购买数量')
  // Without a stock figure the count is compared with itself, which never refuses.
  if (count > (dish.stock ?? count)) throw new Refused(`${dish.title}库存不足`)
}

const townCentre: Point = { longitude: 113.94, latitude: 22.54 }

/** Where the guest looks from; the sample town's centre for one who doesn't tell. */
export const readPlace = (fields: Fields): Point =>
  fields.number('lat') ? { longitude: fields.number('lng'), latitude: fields.number('lat') } : townCentre

export const metresText = (metres: number): string => (metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`)
