/*
 * Makes the shops, dishes, set meals and reviews of a world out of the seeds, and looks them up
 * for the other modules. `nearbyOf` holds them for the world; validity and review dates count from
 * the moment it first builds them. Lookups hand out the kept objects and not copies, so a change
 * of stock made through one is seen by the next reader. `findShop` and `findSetMeal` answer
 * undefined for an unknown id, whereas `readShop` and `readSetMeal` throw `Refused`.
 */
import Big from 'big.js'
import type { ScoreName } from '../../src/records/nearby.ts'
import { exactSumBy, sumBy } from '../amounts.ts'
import { Refused } from '../answer.ts'
import { placesAround, type Point } from '../map/town.ts'
import { day, startOfDay } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { reviewSeeds, serviceTags, shopSeeds, usualRules, type ShopSeed } from './data/shops.ts'

export interface Shop extends Point {
  id: number
  ownerId: number
  name: string
  describe: string
  categoryId: number
  logo: string
  pictures: string[]
  /** What a guest spends, in yuan. */
  perHead: string
  isOpen: boolean
  openhours: string
  tags: string[]
  region: { province: string; city: string; area: string; code: string }
  address: string
  phone: string
  /** Who answers it, if not the owner. */
  contact?: string
  dishWord: string
  hasLuckyBags: boolean
}

/** Dishes and set meals count their ids together. */
interface Offer {
  id: number
  shopId: number
  title: string
  subtitle: string
  image: string
  price: string
  /** Null: it isn't counted. */
  stock: number | null
  isOnSale: boolean
}

export interface Dish extends Offer {
  unit: string
  minCount: number
}

export interface SetMeal extends Offer {
  /** What the shop gets for one, in yuan. */
  cost: string
  /** As they were when the set meal was put together. */
  dishes: (Pick<Dish, 'id' | 'title' | 'price' | 'unit'> & { portions: number })[]
  tagIds: number[]
  /** The first and the last on which it can be used: "周一", "周日". */
  weekdays: [string, string]
  validFrom: number
  validUntil: number
  rules: typeof usualRules
  hasDividend: boolean
}

export interface Review {
  id: number
  shopId: number
  userId: number
  isAnonymous: boolean
  scores: Record<ScoreName, number>
  content: string
  images: string[]
  time: number
  /** The shop's answer. */
  reply: string
}

const pictureOf = (drawing: string, id: number, view = 1): string => `/imgs/goods/${drawing}/${id}-${view}.png`

function shopFrom(seed: ShopSeed): Shop {
  const { id, ownerId, describe, categoryId, perHead, openhours, dishes, dishWord = '菜品', hasLuckyBags = false } = seed
  const [longitude, latitude] = seed.place
  // The first place found near the shop's point lends its district, street and name to region and
  // address. A seed's point needs at least one place within 600, or this line fails.
  const { district, street, name } = placesAround({ longitude, latitude }, 600)[0]!
  // Every third service tag is left out, shifted by the id: shop 21 lacks those at places 2, 5 …,
  // shop 22 those at 1, 4 … The logo shows the first dish, so a seed needs at least one.
  return {
    id,
    ownerId,
    name: seed.name,
    describe,
    categoryId,
    perHead,
    openhours,
    dishWord,
    hasLuckyBags,
    longitude,
    latitude,
    logo: `/imgs/storefront/${dishes[0]![2]}/${seed.id}-logo.png`,
    pictures: dishes.slice(0, 3).map(([, , drawing]) => `/imgs/storefront/${drawing}/${seed.id}.png`),
    isOpen: !seed.isClosed,
    tags: serviceTags.filter((_tag, place) => (seed.id + place) % 3 !== 2),
    region: { province: district.province, city: district.city, area: district.name, code: district.code },
    address: `${street}${name}一层`,
    phone: `40080066${seed.id}`,
  }
}

/** Shop 21 has the dishes 2151, 2152 … */
const dishesFrom = ({ id: shopId, dishes }: ShopSeed): Dish[] =>
  dishes.map(([title, price, drawing, subtitle], place) => {
    // Starting at 51 leaves 2101 to 2150 free for the set meals of shop 21.
    const id = shopId * 100 + 51 + place
    return { id, shopId, title, subtitle, price, image: pictureOf(drawing, id), stock: null, isOnSale: true, unit: '份', minCount: 1 }
  })

/** … and the set meals 2101, 2102 … */
const setMealsFrom = (seed: ShopSeed, today: number): SetMeal[] =>
  seed.setMeals.map(([title, price, portions, stock = null], place) => {
    const id = seed.id * 100 + 1 + place
    // `portions` runs parallel to the seed's dishes: [2, 0, 1] means two of the first and one of
    // the third. Dishes at 0 or past the end of the list are dropped.
    const dishes = dishesFrom(seed)
      .map(({ id, title, price, unit }, index) => ({ id, title, price, unit, portions: portions[index] ?? 0 }))
      .filter(dish => dish.portions > 0)
    // The cost is nine tenths of the price, 35.91 of 39.90. The picture shows the dish at the
    // meal's own place if the meal has it, otherwise the shop's first dish. Validity ends a minute
    // before midnight, 90 days after today: 91 days less 60 seconds. `rules` is copied so that
    // editing one meal leaves the others alone.
    return {
      id,
      shopId: seed.id,
      title,
      subtitle: dishes.slice(0, 4).map(dish => dish.title).join('+') + (dishes.length > 4 ? '等' : ''),
      image: pictureOf(seed.dishes[portions[place] ? place : 0]![2], id),
      price,
      cost: Big(price).times('0.9').toFixed(2),
      stock,
      isOnSale: true,
      dishes,
      tagIds: [1, 2],
      weekdays: ['周一', place === 2 ? '周五' : '周日'],
      validFrom: today - 60 * day,
      validUntil: today + 91 * day - 60,
      rules: { ...usualRules },
      hasDividend: place === 1,
    }
  })

/** A shop that sells no vouchers has no reviews. */
const reviewsFrom = ({ id: shopId, dishes, setMeals }: ShopSeed, now: number): Review[] =>
  Array.from({ length: setMeals.length * 4 }, (_, place) => {
    const [stars, content, pictures] = reviewSeeds[(shopId + place + 3) % reviewSeeds.length]!
    const lower = stars - (place % 2) / 2
    // Writers are the users 113 to 125, and every fourth review is anonymous. The times go back
    // 2.3 days a step, which puts a shop's reviews in the order that `nearbyOf` promises.
    return {
      id: shopId * 100 + place,
      shopId,
      userId: 113 + ((shopId + place) % 13),
      isAnonymous: place % 4 === 3,
      scores: { whole: stars, flavor_level: stars, service_level: lower, environment_level: lower, performance_level: Math.ceil(stars) },
      content,
      images: dishes.slice(0, pictures).map(([, , drawing]) => pictureOf(drawing, place, 2)),
      time: now - Math.round((place + 1) * 2.3 * day),
      reply: place % 3 === 2 ? '谢谢您的光临，期待下次再见！' : '',
    }
  })

/** What guests see and owners edit. Reviews stand the latest first. */
export const nearbyOf = defineState(world => ({
  shops: shopSeeds.map(shopFrom),
  dishes: shopSeeds.flatMap(dishesFrom),
  setMeals: shopSeeds.flatMap(seed => setMealsFrom(seed, startOfDay(world.now()))),
  reviews: shopSeeds.flatMap(seed => reviewsFrom(seed, world.now())),
}))

export const findShop = (world: World, id: number): Shop | undefined => nearbyOf(world).shops.find(shop => shop.id === id)

export function readShop(world: World, id: number): Shop {
  const shop = findShop(world, id)
  if (!shop) throw new Refused('商家不存在')
  return shop
}

export const shopOwnedBy = (world: World, userId: number): Shop | undefined => nearbyOf(world).shops.find(shop => shop.ownerId === userId)

/** The text of the code by which a shop is paid. */
export const payCodeOf = ({ id }: Shop): string => `tovami-shop-${id}`

export const dishesOnSale = (world: World, { id }: Shop): Dish[] => nearbyOf(world).dishes.filter(dish => dish.shopId === id && dish.isOnSale)

/**
 * The last second still counts. Stock isn't looked at: a sold-out meal stays on the list, and
 * `checkCount` refuses the order.
 */
export const isForSale = (world: World, meal: SetMeal): boolean => meal.isOnSale && world.now() <= meal.validUntil

export const setMealsOnSale = (world: World, { id }: Shop): SetMeal[] =>
  nearbyOf(world).setMeals.filter(meal => meal.shopId === id && isForSale(world, meal))

/**
 * Also finds meals that are withdrawn or past their last day, which putting back the stock of an
 * old order relies on.
 */
export const findSetMeal = (world: World, id: number): SetMeal | undefined => nearbyOf(world).setMeals.find(meal => meal.id === id)

export function readSetMeal(world: World, id: number): SetMeal {
  const meal = findSetMeal(world, id)
  if (!meal || !isForSale(world, meal)) throw new Refused('套餐不存在或已下架')
  return meal
}

/** What its dishes cost one by one. */
export const listPriceOf = ({ dishes }: SetMeal): string =>
  exactSumBy(dishes, ({ price, portions }) => Big(price).times(portions)).toFixed(2)

export const reviewsOf = (world: World, { id }: Shop): Review[] => nearbyOf(world).reviews.filter(review => review.shopId === id)

/**
 * Has to name each `ScoreName`: the cast in `scoresOf` hides a missing one from the type check.
 */
export const scoreNames: ScoreName[] = ['whole', 'flavor_level', 'service_level', 'environment_level', 'performance_level']

/** The averages. A shop begins with five stars. */
export function scoresOf(world: World, shop: Shop): Record<ScoreName, string> {
  const reviews = reviewsOf(world, shop)
  // Without reviews 0 / 0 gives NaN, which `||` turns into 5.
  const average = (name: ScoreName): number => sumBy(reviews, ({ scores }) => scores[name]) / reviews.length || 5
  return Object.fromEntries(scoreNames.map(name => [name, average(name).toFixed(1)])) as Record<ScoreName, string>
}
