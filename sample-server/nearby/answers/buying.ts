/*
 * Handles the cart and the placing of orders for set meals. The voucher book holds one cart array
 * for all users; cartOf picks a user's lines and joins each with its meal. Previewing or ordering
 * from the cart goes through chosenLines, while buying a meal directly builds the same shape with
 * askedLine, so priceOf and placeOrder serve both ways.
 */
import { sumBy } from '../../amounts.ts'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import type { World } from '../../world.ts'
import { mealLine } from '../shop-records.ts'
import { findSetMeal, isForSale, readSetMeal, readShop } from '../shops.ts'
import { checkCount, groupByShop, placeOrder, priceOf, voucherBookOf } from '../vouchers.ts'

/** What is no longer sold doesn't show in a cart. */
const cartOf = (world: World, userId: number) =>
  voucherBookOf(world).cart.flatMap(line => {
    // Another user's line gives false and a meal that is gone gives nothing; both end as an empty
    // array, which flatMap drops.
    const meal = line.userId === userId && findSetMeal(world, line.mealId)
    return meal && isForSale(world, meal) ? { ...line, meal } : []
  })

const byShop = (world: World, lines: ReturnType<typeof cartOf>) =>
  groupByShop(lines).map(ofShop => ({
    name: readShop(world, ofShop[0]!.meal.shopId).name,
    goods_list: ofShop.map(({ id, meal, count }) => ({ ...mealLine(meal, count), id })),
  }))

function chosenLines({ fields, world, user }: SignedInCall) {
  const ids = new Set(fields.ids('cart_ids'))
  const lines = cartOf(world, user.id).filter(({ id }) => ids.has(id))
  // The Set counts a repeated id once. If 3, 4 and 4 are asked for and 4 is off sale, one line is
  // found for two ids and the whole request is refused, so nobody pays for less than they chose.
  if (!lines.length || lines.length < ids.size) throw new Refused('购物车中的商品已结算或已下架')
  return lines
}

function changeCount({ fields, world, user }: SignedInCall, step: 1 | -1) {
  // Works on the stored lines, not on cartOf: that returns copies, where a new count would be
  // lost, and leaves out meals no longer for sale.
  const { cart } = voucherBookOf(world)
  const meal = readSetMeal(world, fields.number('goods_id'))
  const line = cart.find(({ userId, mealId }) => userId === user.id && mealId === meal.id)
  // A missing line counts as 0, so a step up starts it at 1.
  const count = (line?.count ?? 0) + step
  // Fewer is always possible, even where that is still more than there is.
  if (step > 0 || count < 1) checkCount(meal, count)
  if (line) line.count = count
  else cart.push({ id: world.newId(), userId: user.id, mealId: meal.id, count })
  return ok(null, '添加成功')
}

const askedLine = ({ fields, world }: SignedInCall) => ({
  meal: readSetMeal(world, fields.number('goods_id')),
  count: fields.number('goods_num'),
})

export const buyingAnswers: Answers = {
  'shops.cartcount': ({ world, user }) => ok(user ? sumBy(cartOf(world, user.id), ({ count }) => count) : 0),
  'shops.care_list': signedIn(({ world, user }) => ok(byShop(world, cartOf(world, user.id)))),
  'shops.care': signedIn(call => changeCount(call, 1)),
  'shops.care_add': signedIn(call => changeCount(call, call.fields.number('is_add') ? 1 : -1)),

  'shops.care_del': signedIn(({ fields, world, user }) => {
    const book = voucherBookOf(world)
    const mealIds = fields.ids('goods_id')
    if (!mealIds.length) return refuse('请选择要删除的商品')
    // Deletes by meal id, whereas preview and ordering choose by line id. The array is replaced,
    // so it has to be assigned on the book itself.
    book.cart = book.cart.filter(({ userId, mealId }) => userId !== user.id || !mealIds.includes(mealId))
    return ok(null, '删除成功')
  }),

  'shops.care_pre': signedIn(call => {
    const lines = chosenLines(call)
    for (const { meal, count } of lines) checkCount(meal, count)
    return ok({ total_par: priceOf(lines), list: byShop(call.world, lines) })
  }),

  'shops.create_order': signedIn(call => {
    const lines = chosenLines(call)
    // The line ids go along as well, which a direct purchase has no need of.
    return ok(placeOrder(call.world, call.user.id, lines, lines.map(({ id }) => id)).sn, '下单成功')
  }),

  'user.pre': signedIn(call => {
    const { meal, count } = askedLine(call)
    return ok({ info: { ...mealLine(meal, count), name: readShop(call.world, meal.shopId).name, total_par: priceOf([{ meal, count }]) } })
  }),

  'user.customer_order': signedIn(call => ok(placeOrder(call.world, call.user.id, [askedLine(call)]).sn, '下单成功')),
}
