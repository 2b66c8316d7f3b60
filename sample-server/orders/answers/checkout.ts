/*
 * Answers what a checkout asks for: prices, usable coupons, pickup points, the region table, the
 * pickup person and finally the order itself. The price preview, the coupon list and createOrder
 * all interpret the request through readPurchase, so they agree on the goods. A string from
 * readPurchase or createOrder is the reason for a refusal, any other result is turned into the
 * answer. The pickup person is kept in the order book, where createOrder looks for it, so it has
 * to be saved before an order that relies on it.
 */
import { ok, pageOf, refuse, signedIn, type Answers, type Fields } from '../../answer.ts'
import { districts } from '../../map/data/regions.ts'
import { distanceText, type Point } from '../../map/town.ts'
import { addressBookOf } from '../../people/addresses.ts'
import { couponRecord } from '../../shop/coupons.ts'
import { coupons } from '../../shop/data/coupons.ts'
import { shopOf } from '../../shop/state.ts'
import { orderRecord } from '../order-records.ts'
import { createOrder, orderBookOf, personOf } from '../orders.ts'
import { findStore, nearestStore, searchStores, storeRecord } from '../pickup-stores.ts'
import { priceOrder, readPurchase, usableCoupons } from '../pricing.ts'

const pointOf = (fields: Fields, latitude: string, longitude: string): Point => ({
  latitude: fields.number(latitude),
  longitude: fields.number(longitude),
})

/** The whole division as one table: provinces with their cities, cities with their districts. */
function areaTable() {
  // A Map keeps the order of insertion, so provinces and cities come out in the order in which the
  // districts first mention them.
  const provinces = new Map<string, Map<string, { name: string }[]>>()
  for (const { province, city, name } of districts) {
    const cities = provinces.get(province) ?? new Map<string, { name: string }[]>()
    provinces.set(province, cities)
    cities.set(city, [...(cities.get(city) ?? []), { name }])
  }
  return [...provinces].map(([name, cities]) => ({
    name,
    city: [...cities].map(([cityName, area]) => ({ name: cityName, area })),
  }))
}

/** Chilled food waits in a fridge of its own. */
function pickupProblem(companies: Set<number | undefined>): string {
  // Only a mix with company 1 is a problem: the sets {1} and {2, 3} pass, {1, 2} gets the message.
  return companies.has(1) && companies.size > 1 ? '生鲜商品需冷藏，不能与其他商品一起自提' : ''
}

export const checkoutAnswers: Answers = {
  'order.pre_v4': signedIn(({ fields, world, user }) => {
    const purchase = readPurchase(fields, world, user)
    return typeof purchase === 'string' ? refuse(purchase) : ok(priceOrder(purchase, world))
  }),

  'order.coupons': signedIn(({ fields, world, user }) => {
    const purchase = readPurchase(fields, world, user)
    // This isn't a refusal: a purchase that can't be read, or one paid in points, simply has no
    // coupons to choose from.
    if (typeof purchase === 'string' || purchase.isForPoints) return ok([])
    // The id of the user's own coupon travels beside the record of its kind. It is written after
    // the spread so that the record can't replace it.
    return ok(
      usableCoupons(purchase.lines, world, user).map(({ id, couponId }) => ({
        ...couponRecord(coupons.find(coupon => coupon.id === couponId)!, world),
        user_coupons_id: id,
      })),
    )
  }),

  'order.createOrderV4': signedIn(({ fields, world, user }) => {
    const order = createOrder(fields, world, user)
    return typeof order === 'string' ? refuse(order) : ok(orderRecord(order, world.now()))
  }),

  'goods.default_store': signedIn(({ fields, world, user }) => {
    const position = pointOf(fields, 'latitude', 'longitude')
    const address = addressBookOf(world).find(({ id, userId }) => id === fields.number('address_id') && userId === user.id)
    const home = { latitude: Number(address?.latitude), longitude: Number(address?.longitude) }
    // The phone's position wins. A latitude of 0 counts as no position, and then the chosen
    // address is used. Without an address home.latitude is NaN, which is falsy, so the position is
    // taken after all.
    const nearest = nearestStore(position.latitude || !home.latitude ? position : home)
    // A store that the request names is kept if it exists. The nearest one only fills the gap,
    // separately for each of the two fields.
    const store = (field: string) => storeRecord(findStore(fields.number(field)) ?? nearest)
    // Goods that aren't found add undefined to the set, which pickupProblem counts as one more
    // company.
    const companies = new Set(fields.ids('goods_ids').map(goodsId => shopOf(world).goods.find(({ id }) => id === goodsId)?.companyId))
    return ok({ all: store('store_id'), selfetch: store('store_id2'), all_goods: pickupProblem(companies), selfetch_goods: '' })
  }),

  'goods.my_self_fetch': ({ fields }) => {
    const store = findStore(fields.number('store_id'))
    return store ? ok(storeRecord(store)) : refuse('自提点不存在')
  },

  'goods.self_fetch_list': signedIn(({ fields }) => {
    // Parts of the region that are left blank are dropped, so they don't reach the search as
    // conditions.
    const region = fields.list('address').map(String).filter(Boolean)
    const page = pageOf(searchStores(pointOf(fields, 'lat', 'lng'), fields.text('store_name'), region), fields)
    return ok({ ...page, data: page.data.map(storeRecord) })
  }),

  'user.detDistance': ({ fields }) => {
    const store = findStore(fields.number('id'))
    return store ? ok({ distance: distanceText(pointOf(fields, 'lat', 'lng'), store) }) : refuse('门店不存在')
  },

  'goods.address_json': signedIn(() => ok({ area_json: areaTable() })),

  'order.mendefaults': signedIn(({ world, user }) => ok(personOf(world, user) ?? null)),

  'order.menedit': signedIn(({ fields, world, user }) => {
    const consignee = fields.text('consignee')
    const phone = fields.text('phone')
    if (!consignee) return refuse('请填写收货人姓名')
    // Eleven digits, the first of them a 1.
    if (!/^1\d{10}$/.test(phone)) return refuse('手机号码不正确')
    // A user has one pickup person at most: a second save changes the existing entry, because
    // personOf would only ever find the first.
    const person = personOf(world, user)
    if (person) Object.assign(person, { consignee, phone })
    else orderBookOf(world).pickupPeople.push({ id: world.newId(), userId: user.id, consignee, phone, is_default: 1 })
    return ok(null, '保存成功')
  }),
}
