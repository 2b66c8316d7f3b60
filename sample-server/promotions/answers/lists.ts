/*
 * Answers requests for lists of goods on offer, to members or for points. An answer starts from
 * the goods of the current world, filters them by activity, membership or a price in points, and
 * turns them into rows. All but the members' list then cut out the page that the fields ask for.
 */
import { ok, pageOf, type Answers, type Call } from '../../answer.ts'
import type { ActivityType } from '../../shop/data/activities.ts'
import { categories } from '../../shop/data/categories.ts'
import type { Goods } from '../../shop/data/goods.ts'
import { pointsPrices } from '../../shop/data/points-goods.ts'
import { activityOf, activityRecord, forMembers, goodsRow } from '../../shop/goods-records.ts'
import { shopOf } from '../../shop/state.ts'

/**
 * The status is worked out against the world's clock at each call, so goods come and go without
 * being changed. A `store_id` of 0 counts as no seller and lets the goods of all sellers through.
 */
function onOffer({ fields, world }: Call, type: ActivityType, status = 'ing'): Goods[] {
  const seller = fields.number('store_id')
  return shopOf(world).goods.filter(goods => {
    const activity = activityOf(goods)
    return activity?.type === type && activityRecord(activity, world.now()).status_code === status && (!seller || goods.companyId === seller)
  })
}

/** 0 stands for all first-level categories. */
const isIn = (goods: Goods, categoryId: number): boolean => !categoryId || String(goods.categoryId).startsWith(String(categoryId))

/**
 * One matching goods is enough to keep a category, so no tab leads to an empty list.
 */
const categoriesOf = (goods: Goods[]) => categories.filter(({ id }) => goods.some(one => isIn(one, id)))

export const listAnswers: Answers = {
  'goods.seckillList': call => {
    const goods = onOffer(call, 'seckill', call.fields.text('type') || 'ing')
    return ok(pageOf(goods.map(one => goodsRow(one, call.world)), call.fields))
  },

  'goods.grouponList': call => {
    // `filter` in `onOffer` made a new array, so sorting in place leaves the world's goods in
    // their own order.
    const goods = onOffer(call, 'groupon').sort((one, other) => other.sales - one.sales)
    return ok(pageOf(goods.map(one => goodsRow(one, call.world)), call.fields))
  },

  'goods.grouponShequList': call => {
    const goods = onOffer(call, 'groupon_shequ')
    // Made before `cate_id` narrows the goods; otherwise choosing one tab would make the others
    // vanish. A category needs at least one child here.
    const tabs = categoriesOf(goods).map(({ id, name, children }) => ({ id, name, description: children[0]!.name }))
    // A row with price 20 and currentprice 15 goes out with price 15 and original_price 20.
    // Without a currentprice both are 20.
    const rows = goods
      .filter(one => isIn(one, call.fields.number('cate_id')))
      .map(one => goodsRow(one, call.world))
      .map(row => ({ ...row, price: row.currentprice ?? row.price, original_price: row.price }))
    return ok({ cate_list: [{ id: 0, name: '全部', description: '今日在团' }, ...tabs], goods: pageOf(rows, call.fields) })
  },

  'goods.millList': ({ fields, world }) => {
    // `category_id` narrows `mill_list` alone; the categories and recommendations come from all of
    // these goods.
    const goods = shopOf(world).goods.filter(({ vip }) => vip)
    const rowOf = (one: Goods) => ({ ...goodsRow(one, world), is_give_mill: forMembers(one).is_give_mill })
    return ok({
      categorys: categoriesOf(goods).map(({ id, name }) => ({ id, name })),
      mill_list: goods.filter(one => isIn(one, fields.number('category_id'))).map(rowOf),
      recommend_list: goods
        .map(rowOf)
        .filter(({ is_give_mill }) => is_give_mill)
        .map(({ id, title, price, is_give_mill }) => ({ id, title, price_title: price, is_give_mill, banner: '/imgs/promotion/members.png' })),
    })
  },

  'goods.scoreList': ({ fields, world }) => {
    // This filter is what lets the price lookup below count on finding an entry.
    const goods = shopOf(world).goods.filter(({ id }) => id in pointsPrices)
    const rows = goods.map(one => {
      const { id, title, subtitle, image, sales } = goodsRow(one, world)
      return { id, title, subtitle, image, sales, price: pointsPrices[id]! }
    })
    return ok(pageOf(rows, fields))
  },
}
