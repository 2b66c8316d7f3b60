/*
 * Lets a restaurant's staff list and change its dishes and the sections they stand in. Each answer
 * gets the shop from forStaff and picks from lists narrowed to that shop, so the ids it is sent
 * are looked up only there. The objects picked are the stored ones, and changes are written
 * straight into them. Reading and checking come first, so a refused call leaves the menu as it
 * was.
 */
import { inCents } from '../../amounts.ts'
import { ok, type Answers, type Call } from '../../answer.ts'
import { demand } from '../../company/offices.ts'
import { readCount, readPrice } from '../../company/terms.ts'
import { readPictures, readText, readYuan } from '../../shopkeepers/own-shop.ts'
import type { Dish, Restaurant, Section } from '../../takeaway/model.ts'
import { byWeight } from '../../takeaway/restaurants.ts'
import { takeawayOf } from '../../takeaway/state.ts'
import type { World } from '../../world.ts'
import { forStaff, ofShop, pick, takeOut } from '../own-restaurant.ts'

/**
 * The shelves overlap: a dish on sale with stock 0 counts under both onSale and soldOut, so the
 * counts can add up to more than the number of dishes. An undefined stock means it is not counted,
 * and such a dish never sells out.
 */
const shelves = [
  { val: 'onSale', name: '出售中', holds: (dish: Dish) => dish.isOnSale },
  { val: 'soldOut', name: '已售罄', holds: (dish: Dish) => dish.isOnSale && dish.stock === 0 },
  { val: 'down', name: '已下架', holds: (dish: Dish) => !dish.isOnSale },
]

/** Beyond the ids of the written menus, which lie in the same range as the world's own. */
const newMenuId = (world: World): number => 100_000 + world.newId()

const sectionsOf = (world: World, shop: Restaurant): Section[] => ofShop(takeawayOf(world).sections, shop).sort(byWeight)
const dishesOf = (world: World, shop: Restaurant): Dish[] => ofShop(takeawayOf(world).dishes, shop).sort(byWeight)
const readDish = (shop: Restaurant, { fields, world }: Call, name = 'goods_id') => pick(dishesOf(world, shop), fields.number(name), '商品')

function dishRow({ id, title, image, price, sales, stock, isOnSale }: Dish) {
  // Stock 0 gives stock_status 1 and '0', while uncounted stock gives stock_status 0 and an empty
  // text.
  return { id, title, image, price, sales, stock_status: Number(stock !== undefined), stock: `${stock ?? ''}`, status: isOnSale ? 'up' : 'down' }
}

/**
 * Adding and editing share this reader, so an edit must send the whole form again. What it leaves
 * out, such as sales, shopId and isOnSale, is not touched by an edit.
 */
function readDetails(shop: Restaurant, { fields, world }: Call) {
  // The section must be one of this shop's own, only the first picture is used, and an empty
  // min_num counts as 1.
  const details = {
    title: readText(fields, 'title', '请填写名称'),
    subtitle: fields.text('keyword'),
    sectionId: pick(sectionsOf(world, shop), fields.number('category_ids'), '分类').id,
    image: readPictures(fields, 'image', '请上传图片')[0]!,
    unit: fields.text('unit'),
    price: readPrice(fields.text('price'), '正确的价格'),
    originalPrice: readYuan(fields, 'original_price', '原价不正确'),
    cost: readYuan(fields, 'in_price', '成本价不正确'),
    packFee: readYuan(fields, 'pack_fee', '打包费不正确'),
    weight: fields.number('weigh'),
    least: readCount(fields.text('min_num') || '1', '最小购买数量', 1),
    stock: fields.number('stock_status') === 1 ? readCount(fields.text('stock'), '库存数量') : undefined,
  }
  // The limit is read after details because the smallest purchase is its lower bound: nobody could
  // order a dish with at least 3 and at most 2.
  const most = fields.number('is_limit_max') === 1 ? readCount(fields.text('max_num'), '限购份数', details.least) : undefined
  // An original price below the price is raised to it: price 18 with original 15 stores 18, while
  // original 22 stays. The comparison is in cents because the prices are texts, and '9' would sort
  // after '10'.
  return { ...details, most, originalPrice: inCents(details.originalPrice) < inCents(details.price) ? details.price : details.originalPrice }
}

export const menuAnswers: Answers = {
  'take.shop_goods': forStaff((shop, { fields, world }) => {
    const dishes = dishesOf(world, shop)
    // An unknown or missing status falls back to the first shelf, the dishes on sale.
    const listed = dishes.filter((shelves.find(({ val }) => val === fields.text('status')) ?? shelves[0]!).holds)
    const rowsOf = (id: number) => listed.filter(({ sectionId }) => sectionId === id).map(dishRow)
    // The counts cover the shop's whole menu, the rows only the chosen shelf. A section without a
    // matching dish still appears, with an empty list.
    return ok({
      status_list: shelves.map(({ val, name, holds }) => ({ val, name, count: dishes.filter(holds).length })),
      goods: sectionsOf(world, shop).map(({ id, name }) => ({ id, name, icon: '', goods: rowsOf(id) })),
    })
  }),

  'take.goods_down': forStaff((shop, call) => {
    const dish = readDish(shop, call)
    // This is a switch, not a setting: sending the same call twice puts the dish back where it
    // was.
    dish.isOnSale = !dish.isOnSale
    return ok(null, dish.isOnSale ? '已上架' : '已下架')
  }),

  'take.goods_detail': forStaff((shop, call) => {
    const dish = readDish(shop, call)
    // A dish without a cost of its own shows its price there.
    const prices = { original_price: dish.originalPrice, in_price: dish.cost ?? dish.price, pack_fee: dish.packFee }
    const limits = { min_num: `${dish.least}`, is_limit_max: Number(dish.most !== undefined), max_num: `${dish.most ?? ''}` }
    const words = { keyword: dish.subtitle, company: '份', unit: dish.unit ?? '份' }
    const place = { sku_id: dish.id, category_ids: dish.sectionId, weigh: `${dish.weight}` }
    return ok({ goods: { ...dishRow(dish), ...prices, ...limits, ...words, ...place } })
  }),

  'take.goods': forStaff((shop, call) => {
    // An id of 0 means a new dish. Any other id must belong to this shop.
    const stored = call.fields.number('id') ? readDish(shop, call, 'id') : undefined
    const details = readDetails(shop, call)
    // The stored dish is left out by identity, so an edit can keep its title.
    demand(!dishesOf(call.world, shop).some(other => other !== stored && other.title === details.title), '已有同名商品')
    // Object.assign copies undefined values too, which is how switching off the stock count or the
    // limit clears the old number. A new dish goes on sale at once.
    if (stored) Object.assign(stored, details)
    else takeawayOf(call.world).dishes.push({ ...details, id: newMenuId(call.world), shopId: shop.id, tips: '', isOnSale: true, sales: 0 })
    return ok(null, stored ? '修改成功' : '添加成功')
  }),

  'take.category_list': forStaff((shop, { world }) => {
    const list = sectionsOf(world, shop).map(({ id, name, weight, isShown, isLocked }) => {
      return { id, name, icon: '', sort: `${weight}`, is_show: Number(isShown), is_save: isLocked ? 1 : 0 }
    })
    return ok({ list })
  }),

  'take.goods_category': forStaff((shop, { fields, world }) => {
    const sections = sectionsOf(world, shop)
    const stored = fields.number('id') ? pick(sections, fields.number('id'), '分类') : undefined
    // A locked section keeps its name whatever is sent, but its sort and visibility can still
    // change.
    const name = stored?.isLocked ? stored.name : readText(fields, 'name', '请填写分类名称')
    demand(name.length <= 7, '分类的名称不超过7个汉字')
    demand(!sections.some(other => other !== stored && other.name === name), '已有同名分类')
    const details = { name, weight: fields.number('sort'), isShown: fields.number('is_show') === 1 }
    if (stored) Object.assign(stored, details)
    else takeawayOf(world).sections.push({ ...details, id: newMenuId(world), shopId: shop.id })
    return ok(null, '保存成功')
  }),

  'take.category_del': forStaff((shop, { fields, world }) => {
    const section = pick(sectionsOf(world, shop), fields.number('id'), '分类')
    demand(!section.isLocked, '该分类不能删除')
    // Dishes hold only their section's id. If the section went first, they would drop out of the
    // rows in take.shop_goods, which are built section by section.
    demand(!dishesOf(world, shop).some(({ sectionId }) => sectionId === section.id), '该分类下还有商品，请先移到其他分类')
    takeOut(takeawayOf(world).sections, section)
    return ok(null, '删除成功')
  }),
}
