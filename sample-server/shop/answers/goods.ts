/*
 * Answers requests about goods: search, detail pages, favourites, promotions, comments and picture
 * recognition. Search runs from `findGoods`, which filters and orders, through `pageOf` to
 * `goodsRow`, so that rows are built only for the page that is sent. Opening a detail page while
 * signed in also records a view, whose order and kind the user's view list reads later. Comment
 * lists and their counts share `commentTypes`, so a tab's number fits its rows.
 */
import { inCents } from '../../amounts.ts'
import { ok, pageOf, refuse, signedIn, type Answers, type Fields } from '../../answer.ts'
import { avatarOf, type User } from '../../people/users.ts'
import { choose } from '../../pictures/paper.ts'
import type { World } from '../../world.ts'
import { commentsOf } from '../comments.ts'
import { activities, type ActivityType } from '../data/activities.ts'
import { allGoods } from '../data/categories.ts'
import type { Goods } from '../data/goods.ts'
import { pointsExtras, pointsPrices } from '../data/points-goods.ts'
import { zones } from '../data/zones.ts'
import { activityOf, activityRecord, goodsRecord, goodsRow, specsOf } from '../goods-records.ts'
import { shopOf } from '../state.ts'

/**
 * Compared by the first spec, in cents, so prices sort as numbers. Goods without any spec would
 * throw here.
 */
const priceInCents = (goods: Goods): number => inCents(specsOf(goods)[0]!.price)

const orders: Record<string, (one: Goods, other: Goods) => number> = {
  sales: (one, other) => other.sales - one.sales,
  price_asc: (one, other) => priceInCents(one) - priceInCents(other),
  price_desc: (one, other) => priceInCents(other) - priceInCents(one),
  new: (one, other) => other.id - one.id,
  // The order that the shop has set up itself.
  custom: (one, other) => one.id - other.id,
}

/** The recommended order takes one goods of each category in turn. */
function recommended(goods: Goods[]): Goods[] {
  // `place` counts the goods already seen in the same top category, which is the first digit of
  // the id; this holds while top ids have one digit. Goods A1 A2 B1 A3 B2 get places 0 1 0 2 1 and
  // come out as A1 B1 A2 B2 A3, because the sort is stable.
  const places = new Map<string, number>()
  const placed = goods.map(one => {
    const category = String(one.categoryId)[0]!
    const place = places.get(category) ?? 0
    places.set(category, place + 1)
    return { one, place }
  })
  return placed.sort((first, second) => first.place - second.place).map(({ one }) => one)
}

/** A category holds its own goods and those of all categories below it: the id of each starts with the id above it. */
const isBelow = (categoryId: number, above: string): boolean => String(categoryId).startsWith(above)

/**
 * Each word must occur somewhere in the text, in whatever order. Only the text is lowered here, so
 * words must come in lower case.
 */
function matchesWords(goods: Goods, words: string[]): boolean {
  const text = `${goods.title} ${goods.subtitle} ${goods.category}`.toLowerCase()
  return words.every(word => text.includes(word))
}

export function findGoods(world: World, fields: Fields): Goods[] {
  const category = fields.number('category_id')
  const zone = zones.find(({ id }) => id === fields.number('subregion_id'))
  const seller = fields.number('store_id')
  const ids = fields.ids('goods_ids')
  // Blank keywords leave only empty words, which match every text.
  const words = fields.text('keywords').toLowerCase().split(/\s+/)
  // Category 21 takes goods of 213 too. A filter with no value in the request lets all goods
  // through, and so does an unknown zone id. `filter` makes a new array, so sorting it below does
  // not reorder the shop's own goods.
  const found = shopOf(world).goods.filter(
    goods =>
      (!category || category === allGoods || isBelow(goods.categoryId, String(category))) &&
      (!zone || zone.has(goods)) &&
      (!seller || goods.companyId === seller) &&
      (!ids.length || ids.includes(goods.id)) &&
      matchesWords(goods, words),
  )
  // An order missing from the table means the recommended one.
  const order = orders[fields.text('order')]
  return order ? found.sort(order) : recommended(found)
}

const announced = (world: World, type: ActivityType) =>
  shopOf(world).goods
    .filter(goods => activityOf(goods)?.type === type && activityOf(goods)?.announced)
    .map(goods => goodsRow(goods, world))

const commentsOn = (world: World, fields: Fields) => commentsOf(world).filter(({ goodsId }) => goodsId === fields.number('goods_id'))

/**
 * The first entry must stay `all`, since an unknown type falls back to it.
 */
const commentTypes = [
  { code: 'all', name: '全部', matches: () => true },
  { code: 'good', name: '好评', matches: (level: number) => level >= 4 },
  { code: 'medium', name: '中评', matches: (level: number) => level === 3 },
  { code: 'bad', name: '差评', matches: (level: number) => level < 3 },
]

function noteView(world: World, user: User, goodsId: number, isForPoints: boolean): void {
  const { views, viewedForPoints } = shopOf(world)
  const view = `${user.id}-${goodsId}`
  // Adding a key that a set already holds keeps its old place, so it is deleted first to move it
  // to the end, as the latest view.
  views.delete(view)
  views.add(view)
  // Only the last visit decides the kind.
  if (isForPoints) viewedForPoints.add(view)
  else viewedForPoints.delete(view)
}

export const goodsAnswers: Answers = {
  'goods.lists': ({ fields, world }) => {
    const page = pageOf(findGoods(world, fields), fields)
    return ok({ ...page, data: page.data.map(goods => goodsRow(goods, world)) })
  },

  'goods.specialarea': ({ fields }) => {
    const zone = zones.find(({ name }) => name === fields.text('name'))
    return zone ? ok({ id: zone.id }) : refuse('专区暂未开放')
  },

  'goods.detail': ({ fields, world, user }) => {
    const goods = shopOf(world).goods.find(({ id }) => id === fields.number('id'))
    if (!goods) return refuse('商品已下架或不存在')
    if (user) noteView(world, user, goods.id, false)
    return ok(goodsRecord(goods, world, user))
  },

  // Points goods: the price is in points, and the value in yuan stands beside it. Each spec has its points and its money.
  'goods.scoreDetail': ({ fields, world, user }) => {
    const goods = shopOf(world).goods.find(({ id }) => id === fields.number('id'))
    // Undefined goods give undefined points, so the check below covers both missing goods and
    // goods without a points price.
    const points = goods && pointsPrices[goods.id]
    if (!points) return refuse('该商品已兑完或已下架')
    if (user) noteView(world, user, goods.id, true)
    const record = goodsRecord(goods, world, user)
    const terms = { score: points, price: pointsExtras[goods.id] ?? '0.00' }
    // Here `price` holds the points and the yuan price moves to `original_price`. `terms` is
    // spread last, so its price replaces that of every spec.
    return ok({ ...record, price: String(points), original_price: goods.price, sku_price: record.sku_price.map(spec => ({ ...spec, ...terms })) })
  },

  'goods.favorite': signedIn(({ fields, world, user }) => {
    const key = `${user.id}-${fields.number('goods_id')}`
    // `delete` tells whether the key was there, which lets one request switch both on and off.
    const removed = shopOf(world).favorites.delete(key)
    if (!removed) shopOf(world).favorites.add(key)
    return ok(!removed, removed ? '已取消收藏' : '收藏成功')
  }),

  'goods.activity': ({ fields, world }) => {
    const activity = activities.find(({ id }) => id === fields.number('activity_id'))
    if (!activity) return refuse('活动已结束')
    const goods = shopOf(world).goods
      .filter(({ id }) => id in activity.prices)
      .map(one => ({
        ...goodsRow(one, world),
        ...(fields.number('need_buyer') && { buyers: [1, 2, 3].map(n => ({ avatar: avatarOf(`buyer-${one.id + n}`) })) }),
      }))
    return ok({ ...activityRecord(activity, world.now()), goods: pageOf(goods, fields, 20) })
  },

  // Nobody here can look at pictures: each one stands for some kind of goods, always the same.
  'wallet.recognition': ({ fields, world }) => {
    const picture = fields.text('ImageBase64')
    if (!picture) return refuse('没有收到图片，请重试')
    // Each category name counts once, however many goods it has.
    const kinds = [...new Set(shopOf(world).goods.map(({ category }) => category))]
    return ok(choose(kinds, picture))
  },

  // Promotions that open a pop-up on the home tab.
  'goods.homeSeckillList': ({ world }) => ok(announced(world, 'seckill')),
  'goods.homeGrouponList': ({ world }) => ok(announced(world, 'groupon')),
  'goods.homeGrouponSheQuList': ({ world }) => ok(announced(world, 'groupon_shequ')),

  'goods.commentList': ({ fields, world }) => {
    const type = commentTypes.find(({ code }) => code === fields.text('type')) ?? commentTypes[0]!
    const rows = commentsOn(world, fields).filter(({ level }) => type.matches(level))
    return ok(pageOf(rows, fields))
  },
  'goods.commentType': ({ fields, world }) => {
    const all = commentsOn(world, fields)
    return ok(
      commentTypes.map(({ code, name, matches }) => ({ code, name, num: all.filter(({ level }) => matches(level)).length })),
    )
  },
}
