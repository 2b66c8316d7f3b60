/*
 * Lets a shop manage its dishes and set meals, which lie in two lists of the nearby state but
 * share one set of answers. isSetMeal tells the kinds apart, and readGoods finds an item among the
 * shop's own. Requests are read and checked in full before the state changes, so a refusal leaves
 * the goods as they were. Goods are edited in place, and must be off sale before they can be
 * deleted.
 */
import Big from 'big.js'
import type { UsageTexts } from '../../../src/records/local-shop.ts'
import { sumBy } from '../../amounts.ts'
import { ok, pageOf, refuse, Refused, type Answers, type Call, type Fields } from '../../answer.ts'
import { usualRules } from '../../nearby/data/shops.ts'
import { listPriceOf, nearbyOf, type Dish, type SetMeal, type Shop } from '../../nearby/shops.ts'
import type { World } from '../../world.ts'
import { editedTime, readTime } from '../edited-time.ts'
import { forOwner, readPictures, readText, readYuan } from '../own-shop.ts'
import { isKept, salesOf } from '../sales.ts'

/**
 * Equals the id that user.goods_type gives to set meals: place 1 in its list, plus 1.
 */
const setMealKind = 2
/**
 * Ids follow from the position, 1 to 5. Set meals store these ids, so a new order of the titles
 * would change the tags of saved meals.
 */
const mealTags = ['免预约', '随时退', '过期退', '可叠加', '节假日通用'].map((title, place) => ({ id: place + 1, title }))

const isSetMeal = (goods: Dish | SetMeal): goods is SetMeal => 'dishes' in goods

/**
 * The array is new but the objects in it are those of the state, so a change to a found item is a
 * change to the shop's goods.
 */
function goodsOf(world: World, shop: Shop): (Dish | SetMeal)[] {
  const { dishes, setMeals } = nearbyOf(world)
  return [...dishes, ...setMeals].filter(({ shopId }) => shopId === shop.id)
}

/**
 * The last parameter is the name of the field that holds the id, as the requests differ in it. An
 * item of another shop is refused as if it did not exist.
 */
function readGoods(shop: Shop, { fields, world }: Call, name: string): Dish | SetMeal {
  const goods = goodsOf(world, shop).find(({ id }) => id === fields.number(name))
  if (!goods) throw new Refused('商品不存在')
  return goods
}

/**
 * Title, price and unit come from the set meal's own lines, so they stay as they were when the
 * meal was saved. Just the picture is looked up, and a dish that is gone gets the picture of the
 * meal.
 */
function packedDishes(world: World, meal: SetMeal) {
  const pictureOf = (dishId: number): string => nearbyOf(world).dishes.find(({ id }) => id === dishId)?.image ?? meal.image
  return meal.dishes.map(({ id, title, price, unit, portions }) => ({
    id,
    title,
    image: pictureOf(id),
    price: Big(price).toFixed(2),
    company: unit,
    num: portions,
  }))
}

function goodsRow(world: World, shop: Shop, goods: Dish | SetMeal) {
  const { id, title, subtitle, image, price, stock } = goods
  // A null stock means that no stock is kept: is_stock 0 and an empty text. A stock of 0 is
  // different and gives is_stock 1 and "0".
  const row = { id, title, subtitle, image, price: Big(price).toFixed(2), is_stock: stock === null ? 0 : 1, stock: String(stock ?? '') }
  if (!isSetMeal(goods)) return { ...row, company: goods.unit, packagelist: [] }
  // Sales add up the counts of the vouchers, not the vouchers: two kept ones with counts 1 and 3
  // give 4.
  const sold = salesOf(world, shop, voucher => voucher.meal.id === id && isKept(voucher)).flatMap(({ vouchers }) => vouchers)
  const sales = sumBy(sold, ({ count }) => count)
  return { ...row, company: '份', original_price: listPriceOf(goods), sales, packagelist: packedDishes(world, goods) }
}

/**
 * A dish gets the same fields as a set meal, with the usual rules and blanks where it has no value
 * of its own.
 */
function goodsDetail(world: World, shop: Shop, goods: Dish | SetMeal) {
  const meal = isSetMeal(goods) ? goods : undefined
  return {
    ...goodsRow(world, shop, goods),
    ...(meal?.rules ?? usualRules),
    imagesarr: [{ image: goods.image }],
    min_num: isSetMeal(goods) ? '' : String(goods.minCount),
    in_price: meal?.cost ?? '',
    service_tag: meal?.tagIds ?? [],
    acti_op: meal?.weekdays[0] ?? '',
    ent_op: meal?.weekdays[1] ?? '',
    validactiontime: meal ? editedTime(meal.validFrom) : '',
    validendtime: meal ? editedTime(meal.validUntil) : '',
  }
}

/**
 * Stock is kept only when is_stock is 1, and then as a whole number from 0 up: 7.9 becomes 7 and
 * -3 becomes 0. Of the pictures the first is used.
 */
const readBasics = (fields: Fields) => ({
  title: readText(fields, 'title', '请填写商品名称'),
  subtitle: fields.text('subtitle'),
  image: readPictures(fields, 'images', '请上传商品图片')[0]!,
  price: readYuan(fields, 'price', '商品价格不正确'),
  stock: fields.number('is_stock') === 1 ? Math.max(Math.floor(fields.number('stock')), 0) : null,
})

/**
 * The smallest order is a whole number of at least 1, so 0 becomes 1 and 2.5 becomes 2.
 */
const readDish = (fields: Fields) => ({
  ...readBasics(fields),
  unit: fields.text('company') || '份',
  minCount: Math.max(Math.floor(fields.number('minnum')), 1),
})

/** A dish that has been deleted since can stay in the set meal that has it. */
function readPortions({ fields, world }: Call, shop: Shop, before: SetMeal['dishes']): SetMeal['dishes'] {
  // Current dishes come before the meal's old lines, and find takes the first match. A dish that
  // still exists thus brings its present title and price, and a deleted one keeps those of the old
  // line.
  const known = [...nearbyOf(world).dishes.filter(({ shopId }) => shopId === shop.id), ...before]
  const portions = fields.records('package').map(line => {
    const dish = known.find(({ id }) => id === line.number('id'))
    if (!dish || !Number.isInteger(line.number('num')) || line.number('num') < 1) throw new Refused('套餐内的商品不正确')
    return { id: dish.id, title: dish.title, price: dish.price, unit: dish.unit, portions: line.number('num') }
  })
  if (!portions.length) throw new Refused('请添加套餐内的商品')
  return portions
}

/**
 * before holds the lines of the meal that is being edited; a new meal has none, so it can name
 * just the dishes that the shop has now.
 */
function readSetMeal(call: Call, shop: Shop, before: SetMeal['dishes'] = []) {
  const { fields, world } = call
  const meal = {
    ...readBasics(fields),
    cost: readYuan(fields, 'in_price', '套餐成本不正确'),
    dishes: readPortions(call, shop, before),
    tagIds: fields.ids('service_tag'),
    weekdays: [fields.text('acti_op'), fields.text('ent_op')] as [string, string],
    validFrom: readTime(fields, 'validactiontime'),
    validUntil: readTime(fields, 'validendtime'),
    rules: Object.fromEntries(Object.keys(usualRules).map(name => [name, fields.text(name)])) as Record<keyof UsageTexts, string>,
  }
  // readYuan lets 0 through, which is fine for a dish but not for a set meal.
  if (Big(meal.price).eq(0)) throw new Refused('套餐售价须大于0')
  // A cost equal to the price is allowed.
  if (Big(meal.cost).gt(meal.price)) throw new Refused('套餐成本不能高于售价')
  // The end must lie after the start and after the present: with start 100, now 250 and end 200,
  // the later bound is 250 and the meal is refused.
  if (meal.validUntil <= Math.max(meal.validFrom, world.now())) throw new Refused('有效期的结束时间须晚于现在')
  return meal
}

export const goodsAnswers: Answers = {
  'user.goods_type': forOwner(({ dishWord }) =>
    ok({ list: [dishWord, '套餐'].map((word, place) => ({ id: place + 1, title: `${word}管理`, type: word })) }),
  ),

  'user.service_tag': forOwner(() => ok(mealTags)),

  'user.goods_list': forOwner((shop, { fields, world }) => {
    const rows = goodsOf(world, shop)
      .filter(goods => isSetMeal(goods) === (fields.number('goods_type') === setMealKind))
      .filter(({ isOnSale }) => isOnSale === (fields.text('status') !== 'down'))
      .map(goods => goodsRow(world, shop, goods))
    return ok({ list: pageOf(rows, fields) })
  }),

  'shops.goodsdetails': forOwner((shop, call) => ok(goodsDetail(call.world, shop, readGoods(shop, call, 'id')))),

  'user.addgoods': forOwner((shop, call) => {
    const { fields, world } = call
    if (fields.number('id')) {
      const goods = readGoods(shop, call, 'id')
      // The right side is read first, so a refusal leaves the item untouched. Its id, shop and
      // on-sale state are not among the values read and survive. The stored kind decides which
      // form is read, not goods_type.
      Object.assign(goods, isSetMeal(goods) ? readSetMeal(call, shop, goods.dishes) : readDish(fields))
      return ok(null, '修改成功')
    }
    const { dishes, setMeals } = nearbyOf(world)
    // Ids are shared by dishes and set meals, because readGoods searches both by id. The new one
    // lies above the highest in use and above newId: 50 and 70 give 71.
    const offer = { id: Math.max(...[...dishes, ...setMeals].map(({ id }) => id), world.newId()) + 1, shopId: shop.id, isOnSale: true }
    if (fields.number('goods_type') === setMealKind) setMeals.unshift({ ...offer, ...readSetMeal(call, shop), hasDividend: false })
    else dishes.unshift({ ...offer, ...readDish(fields) })
    return ok(null, '添加成功')
  }),

  'user.goods_down': forOwner((shop, call) => {
    const goods = readGoods(shop, call, 'goods_id')
    goods.isOnSale = !goods.isOnSale
    return ok(null, goods.isOnSale ? '上架成功' : '下架成功')
  }),

  'user.goods_del': forOwner((shop, call) => {
    const goods = readGoods(shop, call, 'goods_id')
    // Being off sale is a condition for deletion, so goods_down has to come first.
    if (goods.isOnSale) return refuse('请先下架该商品')
    const offers = nearbyOf(call.world)
    // Both lists are filtered by identity, and the one without the item keeps its content. Set
    // meals that contain a deleted dish still have their own line for it.
    offers.dishes = offers.dishes.filter(dish => dish !== goods)
    offers.setMeals = offers.setMeals.filter(meal => meal !== goods)
    return ok(null, '删除成功')
  }),
}
