/*
 * Builds the takeaway state a world starts with. Restaurants come first, since menus and reviews
 * are derived from them; promotions come from the same written data. Carts and orders start empty
 * and are filled by later calls, which share these same collections.
 */
import { cast } from '../people/data/cast.ts'
import { day, hour } from '../time.ts'
import { defineState } from '../world.ts'
import { menus, subtitles } from './data/menus.ts'
import { promotionsFrom, restaurantFrom, reviewTexts, specials, written } from './data/restaurants.ts'
import type { Dish, Promotion, Restaurant, Review, Section, TakeawayOrder } from './model.ts'

/** Sections and dishes are numbered through from their restaurant's id: 901, 902 … */
function readMenu(shopId: number): { sections: Section[]; dishes: Dish[] } {
  const sections: Section[] = []
  const dishes: Dish[] = []
  for (const [name, byDrawing] of Object.entries(menus[shopId]!)) {
    // Numbers start at 1 within each restaurant, and a section and a dish can carry the same one.
    // More than 99 dishes would run into the ids of the next restaurant.
    const sectionId = shopId * 100 + sections.length + 1
    sections.push({ id: sectionId, shopId, name, weight: 0, isShown: true })
    for (const [drawing, list] of Object.entries(byDrawing)) {
      // Each dish is written as title, price and, if it was dearer, its former price, split at
      // spaces, so a title must not contain one. "Tea 8 10" gives 8.00, formerly 10.00; without a
      // third part both prices are equal.
      for (const [title = '', price = '', former = price] of list.split(', ').map(dish => dish.split(' '))) {
        const id = shopId * 100 + dishes.length + 1
        const face = { title, subtitle: subtitles[drawing] ?? '', image: `/imgs/goods/${drawing}/${id}.png`, tips: '' }
        const prices = { price: Number(price).toFixed(2), originalPrice: Number(former).toFixed(2) }
        // Sales are made up from the id, so they stay the same in every world: 901 * 37 = 33337,
        // and modulo 300 that leaves 37.
        const selling = { packFee: Number(price) < 10 ? '0.00' : '1.00', weight: 0, isOnSale: true, least: 1, sales: (id * 37) % 300 }
        // The specials are spread last, so they can override any of the fields before them.
        dishes.push({ id, shopId, sectionId, ...face, ...prices, ...selling, ...specials[title] })
      }
    }
  }
  return { sections, dishes }
}

function pastReviews(shop: Restaurant, now: number): Review[] {
  // Not every restaurant is liked as well as the next.
  const texts = reviewTexts.filter(([stars]) => stars >= 3.5 + (shop.id % 3) / 2)
  // Between 12 and 20 reviews: shop 10 gets 12, shop 14 gets 12 + 4 * 2 = 20. The id shifts the
  // start, so neighbouring shops don't open with the same text and writer.
  return Array.from({ length: 12 + (shop.id % 5) * 2 }, (_, place) => {
    const [stars, content, reply = ''] = texts[(shop.id + place) % texts.length]!
    // A shop without delivery has pickups only; one that offers both gets every fourth review from
    // a pickup.
    const isPickup = shop.delivery === 'none' || (shop.offersPickup && place % 4 === 3)
    const own = isPickup ? { service: 5, environment: stars, performance: stars } : { star: stars }
    return {
      id: shop.id * 100 + place,
      shopId: shop.id,
      userId: cast[(shop.id + place) % cast.length]!.id,
      way: isPickup ? 'selfetch' : 'store',
      levels: { flavor: stars, pack: 5, ...own },
      likesCourier: isPickup ? undefined : stars >= 4,
      content,
      images: place % 3 ? [] : shop.photos.slice(place % 2),
      isAnonymous: place === 4,
      time: now - (place + 1) * 31 * hour,
      reply,
    }
  })
}

export const takeawayOf = defineState(world => {
  const restaurants = written.map(restaurantFrom)
  const allMenus = restaurants.map(({ id }) => readMenu(id))
  // All promotions share this one term, which is spread over them last.
  const term = { from: world.now() - 90 * day, until: world.now() + 365 * day, isEnded: false }
  return {
    restaurants,
    sections: allMenus.flatMap(({ sections }) => sections),
    dishes: allMenus.flatMap(({ dishes }) => dishes),
    promotions: written.flatMap(promotionsFrom).map((promotion): Promotion => ({ ...promotion, ...term })),
    reviews: restaurants.flatMap(shop => pastReviews(shop, world.now())),
    /** By the user's id: how many portions, by the dish's id. */
    carts: new Map<number, Map<number, number>>(),
    orders: [] as TakeawayOrder[],
  }
})
