/*
 * Answers what a visitor asks while looking around: categories, cities, lists of shops, and one
 * shop's page with its dishes, set meals and reviews. The lists start from shopsAround, which
 * sorts and filters the world's shops; the handlers turn what is left into records and cut a page
 * from them. Handlers about a single shop are mostly wrapped in withShop, which looks it up by the
 * request's id first. The position from browsingPlace feeds the sorting, the distances and the
 * city shown.
 */
import { ok, pageOf, type Answers, type Call, type Claims } from '../../answer.ts'
import { districts } from '../../map/data/regions.ts'
import { distance, distanceText, districtAt } from '../../map/town.ts'
import { compareNames, initialOf } from '../../people/initial.ts'
import { categories, groupOf } from '../data/categories.ts'
import { browsingPlace, reviewRecord, setMealRecord, shopContact, shopSummary } from '../shop-records.ts'
import { dishesOnSale, findShop, nearbyOf, readSetMeal, readShop, reviewsOf, scoresOf, setMealsOnSale, type Dish, type Shop } from '../shops.ts'

const takeawayTiles = { 美食外卖: 'noodles', 奶茶咖啡: 'tea', 甜品蛋糕: 'cake', 夜宵烧烤: 'skewers' }
/**
 * Matched by exact name against the child categories. A name that fits none is dropped without
 * notice, and the tiles follow the order of the categories, not of this list.
 */
const popularKinds = ['粤菜', '火锅', '咖啡', '健身房']
const popularCities = ['深圳市', '广州市', '北京市', '上海市', '杭州市', '成都市']

/**
 * Districts of a municipality are listed under 市辖区, which is no city's name, so the province
 * stands in: 北京市 with 市辖区 becomes 北京市.
 */
const cityName = ({ province, city }: { province: string; city: string }): string => (city === '市辖区' ? province : city)
const cityRecord = (name: string) => ({ name, initial: initialOf(name) })

/** The shops of the nearest city that has any, the nearest first. */
function shopsAround({ fields, world }: Call): Shop[] {
  const from = browsingPlace(fields)
  // toSorted makes a copy, so the shared list of shops keeps its own order.
  const shops = nearbyOf(world).shops.toSorted((one, other) => distance(from, one) - distance(from, other))
  // A 0 switches the category or range filter off, and an empty search text is part of any name.
  // The range is in kilometres: 3 lets shops up to 3000 metres through. Category 1 finds shops
  // filed under 11 to 14 by way of groupOf, while 12 finds that kind alone.
  const [category, kilometres, words] = [fields.number('cate_id'), fields.number('range'), fields.text('search')]
  const namesOf = (shop: Shop): string[] => [shop, ...setMealsOnSale(world, shop), ...dishesOnSale(world, shop)].map(nameOf)
  // The nearest shop of all sets the city, before the other filters run. A category that this city
  // lacks therefore gives an empty list, not shops from the next city.
  return shops
    .filter(shop => shop.region.city === shops[0]!.region.city)
    .filter(shop => !category || shop.categoryId === category || groupOf(shop.categoryId)?.id === category)
    .filter(shop => !kilometres || distance(from, shop) <= kilometres * 1000)
    .filter(shop => namesOf(shop).some(name => name.includes(words)))
}

/**
 * Shops carry a name, set meals and dishes a title.
 */
const nameOf = (thing: { name: string } | { title: string }): string => ('name' in thing ? thing.name : thing.title)

const dishRecord = ({ title, subtitle, image, price }: Dish) => ({ title, subtitle, image, price })

/**
 * Turns a handler that wants a shop into one that needs only the call. The lookup happens on each
 * request, before the handler runs.
 */
const withShop =
  <Result>(answer: (shop: Shop, call: Call) => Result) =>
  (call: Call): Result =>
    answer(readShop(call.world, call.fields.number('id')), call)

export const browsingAnswers: Answers = {
  'user.shopCate': () =>
    ok({
      take_out_food: Object.entries(takeawayTiles).map(([name, drawing]) => ({ name, icon: `/imgs/category/${drawing}.png` })),
      slide: [...categories, ...categories.flatMap(({ children }) => children).filter(({ name }) => popularKinds.includes(name))],
      preferred: categories,
    }),
  'user.applynear_shop': () => ok(categories),
  'user.selection_cate': ({ fields }) => ok(categories.find(({ id }) => id === fields.number('id'))?.children ?? []),
  'user.disju': () => ok([{ id: 0, value: '全城' }, ...[1, 3, 5].map(id => ({ id, value: `${id}km` }))]),
  'user.indexLocation': () => ok(null),

  'user.catylist': ({ fields }) => {
    // A city comes up once for each of its districts, so the Set removes the repeats. The result
    // is a new array, which the sort below may reorder without touching districts.
    const names = [...new Set(districts.map(cityName))].filter(name => !name.includes('直辖') && name !== '县')
    return ok({
      hot: popularCities.map(cityRecord),
      indexLocation: fields.number('lat') ? cityRecord(cityName(districtAt(browsingPlace(fields)))) : null,
      sortData: names.sort(compareNames).map(cityRecord),
    })
  },

  'user.nearByShop': call => {
    const { fields, world } = call
    // Here package is the first set meal on sale, or null; the search answer below gives a list
    // under the same key.
    const rows = shopsAround(call).map(shop => ({
      ...shopSummary(world, shop, browsingPlace(fields)),
      package: setMealsOnSale(world, shop).map(setMealRecord)[0] ?? null,
    }))
    return ok({ store_list: pageOf(rows, fields, 8) })
  },

  'user.nearByShopsearch': call => {
    const { fields, world } = call
    const rows = shopsAround(call).map(shop => ({
      ...shopSummary(world, shop, browsingPlace(fields)),
      address: shopContact(shop).address,
      package: setMealsOnSale(world, shop).map(setMealRecord),
    }))
    return ok({ store_list: pageOf(rows, fields) })
  },

  'user.community': withShop(shop => {
    const { describe, pictures, longitude, latitude } = shop
    return ok({ ...shopContact(shop), describe, images: pictures, longitude, latitude })
  }),

  'shops.shopdankname': withShop(shop => ok(shop.dishWord)),

  'user.online_info': withShop((shop, { fields, world }) => {
    const pictures = shop.pictures.map(image => ({ image }))
    // Where keys meet, the later one wins, so the fields written out here stand over those of
    // shopSummary and shopContact.
    return ok({
      shop_info: {
        ...shopSummary(world, shop, browsingPlace(fields)),
        ...shopContact(shop),
        area_name: shop.region.area,
        service_tag: shop.tags,
        longitude: shop.longitude,
        latitude: shop.latitude,
        imagesarr: pictures,
        backimagesarr: pictures,
      },
      single_product: { data: dishesOnSale(world, shop).slice(0, 6).map(dishRecord) },
      Package: setMealsOnSale(world, shop).map(setMealRecord),
      evaluate: reviewsOf(world, shop).slice(0, 5).map(review => reviewRecord(world, review)),
      content: scoresOf(world, shop),
      lucky_bag_status: shop.hasLuckyBags ? 1 : 0,
    })
  }),

  'user.product_list': withShop((shop, { fields, world }) => {
    // A match becomes 1 or 0 so that the sort can subtract. With meals 5, 6, 7 and 6 asked for,
    // the order is 6, 5, 7: the sort is stable and leaves the others as they were.
    const isAsked = ({ id }: { id: number }): number => Number(id === fields.number('product_id'))
    const meals = setMealsOnSale(world, shop).sort((one, other) => isAsked(other) - isAsked(one))
    return ok({ list: meals.map(({ id, title }) => ({ id, title })) })
  }),
  'user.product_info': ({ fields, world }) => ok({ list: setMealRecord(readSetMeal(world, fields.number('id'))) }),
  'user.single_product_list': withShop((shop, { fields, world }) => ok({ list: pageOf(dishesOnSale(world, shop).map(dishRecord), fields) })),

  'shops.evaluate_info': withShop((shop, { fields, world }) => {
    // Only the reviews are paged; the scores come from the shop itself, whichever page is asked
    // for.
    const reviews = reviewsOf(world, shop).map(review => reviewRecord(world, review))
    return ok({ evaluate: pageOf(reviews, fields), info: scoresOf(world, shop) })
  }),
}

/** The same key tells how far a pickup point is; those come with a `type`. */
export const browsingClaims: Claims = {
  'user.detDistance': ({ fields, world }) => {
    // With a type, or an id that no shop has, the result is undefined instead of an answer.
    const shop = fields.has('type') ? undefined : findShop(world, fields.number('id'))
    return shop && ok({ distance: distanceText(browsingPlace(fields), shop) })
  },
}
