/*
 * Takes a guest from cart to order. The cart is kept as counts per dish, which cart_add sets, and
 * readWish joins them with the shop, address and way of delivery into a wish. The preview prices
 * that wish and sends a token for it. Creating the order reads the wish again and goes on only if
 * the token still matches, so the guest pays what the preview showed.
 */
import type { PickupDay } from '../../../src/records/takeaway.ts'
import { inCents, inYuan } from '../../amounts.ts'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { distance } from '../../map/town.ts'
import { personOf } from '../../orders/orders.ts'
import { addressBookOf } from '../../people/addresses.ts'
import { hash } from '../../pictures/paper.ts'
import { clockText, day, hour, minute, startOfDay } from '../../time.ts'
import type { World } from '../../world.ts'
import type { Wish } from '../model.ts'
import { placeOrder } from '../orders.ts'
import { destinationOf, priceOf, sumOf } from '../pricing.ts'
import { cartOf, checkAvailable, countsOf, deliveryCodes, dishesOnSale, metresText, readPlace, readRestaurant } from '../restaurants.ts'

function readWish(call: SignedInCall): Wish {
  const { fields, world, user } = call
  const shop = readRestaurant(call)
  const lines = cartOf(world, user.id, shop)
  // Thrown, not returned, so that it ends the preview and the order alike from inside this helper.
  if (lines.length === 0) throw new Refused('购物车是空的，请先选择商品')
  // An address of another user counts as not found. The wish is still made without one, so a
  // preview works before an address is chosen.
  const address = addressBookOf(world).find(({ id, userId }) => id === fields.number('address_id') && userId === user.id)
  return { userId: user.id, shop, lines, address, way: fields.text('dispatch_type') === 'selfetch' ? 'selfetch' : 'store' }
}

/** Changes with everything that the guest has agreed to. */
function tokenOf(world: World, wish: Wish): string {
  // Price and discount needn't be listed here, as the result of priceOf goes into the hash too.
  const portions = wish.lines.map(({ dish, count }) => [dish.id, count])
  return hash(JSON.stringify([portions, wish.way, wish.address?.id, priceOf(world, wish)])).toString(16)
}

/** Every half hour from nine to ten at night, once the kitchen has had its time. */
function pickupDays(now: number): PickupDay[] {
  return ['今天', '明天']
    .map((note, days) => {
      // Place 0 is 9:00 and place 26 is 13 hours later, 22:00, which makes 27 slots.
      const slots = Array.from({ length: 27 }, (_, place) => startOfDay(now) + days * day + 9 * hour + place * 30 * minute)
      // At 20:50 the earliest allowed time is 21:05, so the first slot is 21:30. After 21:45 today
      // has none left and is dropped below.
      const times = slots.filter(ts => ts >= now + 15 * minute).map(ts => ({ ts, time: clockText(ts) }))
      return { note, times }
    })
    .filter(({ times }) => times.length > 0)
}

/**
 * Gives the first reason against delivery, or an empty text. The address is checked before the
 * distance, which needs it.
 */
function deliveryProblem(wish: Wish): string {
  const { shop, address, lines } = wish
  if (shop.delivery === 'none') return '该店铺仅支持到店自取'
  if (!address) return '请选择收货地址'
  // The radius is in kilometres and the distance in metres. A radius of 0 sets no limit.
  if (shop.radius > 0 && distance(shop, destinationOf(wish)) > shop.radius * 1000) return '该地址超出商家配送范围'
  // Only shops with their own delivery insist on the minimum. Compared in cents, a minimum of 20
  // needs dishes worth 2000, without packing or delivery fees.
  return shop.delivery === 'own' && sumOf(lines, 'price') < inCents(shop.minimum) ? `满${shop.minimum}元起送` : ''
}

function pickupProblem({ fields, world }: SignedInCall, { shop }: Wish): string {
  if (!shop.offersPickup) return '该店铺不支持到店自取'
  // Catches a slot that has passed while the guest was still deciding.
  return fields.number('expect_get_time') < world.now() ? '请重新选择自取时间' : ''
}

export const orderingAnswers: Answers = {
  'take.cart': signedIn(call => {
    const shop = readRestaurant(call)
    const lines = cartOf(call.world, call.user.id, shop)
    const prices = priceOf(call.world, { userId: call.user.id, shop, lines, way: 'store' })
    return ok({
      cart_list: lines.map(({ dish: { id, image, title, subtitle, price, originalPrice }, count }) => ({
        goods_id: id,
        sku_price_id: id,
        goods_num: count,
        goods: { image, title, subtitle, price, original_price: originalPrice },
      })),
      goods_money: prices.goods,
      origin_money: inYuan(sumOf(lines, 'originalPrice')),
      discount_money: inYuan(sumOf(lines, 'originalPrice') - sumOf(lines, 'price')),
      pack_money: prices.pack,
      delivery_fee: prices.delivery,
      min_expend: shop.minimum,
    })
  }),

  'take.cart_add': signedIn(call => {
    const shop = readRestaurant(call)
    if (!shop.isOpen) return refuse('门店已打烊')
    const [line] = call.fields.records('goods_list')
    // Looked up among this shop's dishes on sale, so a dish of another shop is refused as well.
    const dish = dishesOnSale(call.world, shop).find(({ id }) => id === line?.number('goods_id'))
    if (!line || !dish) return refuse('商品已下架')
    const count = line.number('goods_num')
    // Zero is allowed, as it takes the dish out of the cart.
    if (!Number.isInteger(count) || count < 0) return refuse('数量不正确')
    const counts = countsOf(call.world, call.user.id)
    // The count sent is the new total, not an addition. With a least of 3, going from 0 to 1 gives
    // 3, and going from 3 to 2 gives 0.
    const isMore = count > (counts.get(dish.id) ?? 0)
    if (isMore) checkAvailable({ dish, count })
    // Below the minimum purchase there is only the minimum, or nothing.
    counts.set(dish.id, count >= dish.least ? count : isMore ? dish.least : 0)
    return ok(null, isMore ? '已加入购物车' : '已更新购物车')
  }),

  'take.pre': signedIn(call => {
    const { fields, world } = call
    const wish = readWish(call)
    const { name, logo, address, delivery, offersPickup, freeFrom = '0', minutes } = wish.shop
    const prices = priceOf(world, wish)
    const away = metresText(distance(readPlace(fields), wish.shop))
    return ok({
      shop_info: { name, logo, address, store: deliveryCodes[delivery], selfetch: Number(offersPickup), distance: away },
      time_select: pickupDays(world.now()),
      new_goods_list: wish.lines.map(({ dish, count }) => ({
        goods_id: dish.id,
        sku_price_id: dish.id,
        goods_num: count,
        goods_amount: inYuan(inCents(dish.price) * count),
        detail: { image: dish.image, title: dish.title },
      })),
      price_token: tokenOf(world, wish),
      third_delivery_type: deliveryCodes[delivery],
      total_fee: prices.total,
      pack_fee: prices.pack,
      dispatch_amount: prices.delivery,
      origin_dispatch_amount: prices.fullDelivery,
      free_delivery_start: freeFrom,
      coupon_fee: prices.reduction?.amount ?? '0.00',
      user_coupons: prices.reduction,
      newcomer_money: prices.newcomer,
      discount_fee: prices.saved,
      expect_time_interval: minutes,
    })
  }),

  'take.createOrderV2': signedIn(call => {
    const { fields, world, user } = call
    const wish = readWish(call)
    if (!wish.shop.isOpen) return refuse('门店已打烊')
    const problem = wish.way === 'store' ? deliveryProblem(wish) : pickupProblem(call, wish)
    if (problem) return refuse(problem)
    // Has to be worked out from the current cart and prices, since either may have changed after
    // the preview.
    if (fields.text('price_token') !== tokenOf(world, wish)) return refuse('商品或价格已变化，请重新确认')
    wish.lines.forEach(checkAvailable)
    // Cloned below, so that the order shares no object with the user's record.
    const details = { remark: fields.text('remark'), pickupAt: fields.number('expect_get_time'), receiver: personOf(world, user) }
    const { id, sn } = placeOrder(world, wish, structuredClone(details))
    // Runs only once the order is placed, so a failure before this keeps the cart. Dishes of other
    // shops stay in it.
    for (const { dish } of wish.lines) countsOf(world, user.id).delete(dish.id)
    return ok({ id, order_sn: sn }, '下单成功')
  }),
}
