/*
 * Turns shops, set meals and reviews as the server keeps them into the records the app reads.
 * `setMealRecord` formats prices, dates and rules, and `mealLine` takes its fields from there, so
 * an offer reads the same in both. Nothing here changes the state; ratings and distances are
 * worked out at each call.
 */
import Big from 'big.js'
import type { SetMeal as SetMealRecord, ShopContact, ShopReview, ShopSummary } from '../../src/records/nearby.ts'
import type { MealLine } from '../../src/records/voucher.ts'
import type { Fields } from '../answer.ts'
import { distanceText, type Point } from '../map/town.ts'
import { downtown } from '../orders/pickup-stores.ts'
import { avatarOf, faceOf, findUser } from '../people/users.ts'
import { dateText } from '../time.ts'
import type { World } from '../world.ts'
import { listPriceOf, scoresOf, type Review, type SetMeal, type Shop } from './shops.ts'

/** Who doesn't say where they are stands in the middle of the sample city. */
export function browsingPlace(fields: Fields): Point {
  // `||` passes over 0 as well as a missing number and tries the longer name. Unless both
  // coordinates are found the pair is dropped: a latitude alone also gives `downtown`.
  const longitude = fields.number('lng') || fields.number('longitude')
  const latitude = fields.number('lat') || fields.number('latitude')
  return longitude && latitude ? { longitude, latitude } : downtown
}

export const shopSummary = (world: World, shop: Shop, from: Point): ShopSummary => ({
  id: shop.id,
  name: shop.name,
  logo: shop.logo,
  grade: scoresOf(world, shop).whole,
  one_consumption: shop.perHead,
  describe: shop.describe,
  distance: distanceText(from, shop),
})

export const shopContact = ({ name, phone, isOpen, openhours, region, address }: Shop): ShopContact => ({
  name,
  phone,
  open_status: isOpen ? 1 : 0,
  openhours,
  address: region.area + address,
})

export function setMealRecord(meal: SetMeal): SetMealRecord {
  const { id, title, subtitle, image, price, stock } = meal
  const listPrice = listPriceOf(meal)
  const weekdays = meal.weekdays.join('至')
  const dividend = Big(price).times('0.05').toFixed(2)
  // `fracture` is the price in tenths of the list price: 39.90 against 50.00 gives 7.98, shown as
  // "8.0", and "10" when nothing is saved. Uncounted stock gives `is_stock` 0 with `stock` 0, so
  // that 0 means sold out only where `is_stock` is 1. The dividend, 5% of the price, is 2.00 for
  // 39.90; its amounts are left out for a meal without one.
  return {
    id,
    title,
    subtitle,
    image,
    imagesarr: [{ image }],
    price: Big(price).toFixed(2),
    original_price: listPrice,
    fracture: Big(listPrice).gt(price) ? Big(price).div(listPrice).times(10).toFixed(1) : '10',
    instructions_time_text: weekdays,
    usage_time: `${weekdays}，营业时间内可用`,
    validaction_time_text: `${dateText(meal.validFrom)} 至 ${dateText(meal.validUntil)}`,
    use_rules: Object.values(meal.rules).filter(Boolean),
    packagelist: meal.dishes.map(dish => ({ title: dish.title, share_num: dish.portions, price: dish.price })),
    is_stock: stock === null ? 0 : 1,
    stock: stock ?? 0,
    consume_refund_status: meal.hasDividend ? 1 : 0,
    ...(meal.hasDividend && { consume_refund_money: dividend, consume_refund_coin: `${dividend}消费积分`, consume_release: '1%' }),
  }
}

export const refundRule = '随时退 · 过期退'

export function mealLine(meal: SetMeal, count: number): MealLine {
  const { title, subtitle, image, price, original_price, instructions_time_text, is_stock, stock } = setMealRecord(meal)
  const offer = { title, subtitle, image, price, original_price, instructions_time_text, is_stock, stock }
  return { ...offer, goods_id: meal.id, goods_num: count, retreat: refundRule }
}

export function reviewRecord(world: World, { userId, isAnonymous, time, content, images }: Review): ShopReview {
  // A writer whose account isn't found is shown like an anonymous one.
  const writer = isAnonymous ? undefined : findUser(world, userId)
  return {
    user: [writer ? { avatar: faceOf(writer), username: writer.nickname } : { avatar: avatarOf('guest'), username: '匿名用户' }],
    createtime: dateText(time),
    content,
    images,
  }
}
