import type { ShopContent } from '../../src/records/message.ts'
import { sumBy } from '../amounts.ts'
import type { SignedInCall } from '../answer.ts'
import { findShop } from '../nearby/shops.ts'
import { takeawayOf } from '../takeaway/state.ts'
import { defineState, type World } from '../world.ts'

export const shopTypes = { inStore: 1, takeaway: 2 } as const

interface View {
  userId: number
  type: number
  shopId: number
}

/** The latest first. zhangsan1 has been to a few. */
const viewsOf = defineState(() => ({
  views: [
    { userId: 7, type: shopTypes.inStore, shopId: 21 },
    { userId: 7, type: shopTypes.takeaway, shopId: 9 },
    { userId: 7, type: shopTypes.inStore, shopId: 22 },
    { userId: 7, type: shopTypes.takeaway, shopId: 11 },
    { userId: 7, type: shopTypes.inStore, shopId: 24 },
  ] as View[],
}))

/** Listens in on the key with which a shop's page opens, and adds nothing to its answer. */
export function noteView({ world, user }: SignedInCall, type: number, shopId: number): object {
  const state = viewsOf(world)
  const others = state.views.filter(view => view.userId !== user.id || view.type !== type || view.shopId !== shopId)
  state.views = [{ userId: user.id, type, shopId }, ...others]
  return {}
}

function inStoreFace(world: World, shopId: number) {
  const shop = findShop(world, shopId)
  return shop && { name: shop.name, logo: shop.logo, describe: shop.describe, one_consumption: shop.perHead }
}

/** A guest of a restaurant is taken to spend what two of its dishes cost. */
function takeawayFace(world: World, shopId: number) {
  const { restaurants, dishes } = takeawayOf(world)
  const shop = restaurants.find(({ id }) => id === shopId)
  const prices = dishes.filter(dish => dish.shopId === shopId).map(({ price }) => Number(price))
  const average = sumBy(prices, price => price / prices.length)
  return shop && { name: shop.name, logo: shop.logo, describe: shop.feature, one_consumption: (2 * average).toFixed() }
}

/** The shops whose pages the user has opened, as they stand now. */
export function viewedShops(world: World, userId: number): ShopContent[] {
  const views = viewsOf(world).views.filter(view => view.userId === userId)
  return views.flatMap(({ type, shopId }) => {
    const face = type === shopTypes.inStore ? inStoreFace(world, shopId) : takeawayFace(world, shopId)
    return face ? [{ id: shopId * 10 + type, shop_id: shopId, shop_type: type, ...face }] : []
  })
}
