/*
 * Answers the cart requests: listing by store, adding, and changing or deleting lines. Entries of
 * all users lie in one array, so each answer first narrows it to the signed-in user with `cartOf`.
 * Adding and editing check everything against stock before they write, so a refusal leaves the
 * cart as it was.
 */
import type { CartGroup, CartLine } from '../../../src/records/cart.ts'
import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import type { User } from '../../people/users.ts'
import type { World } from '../../world.ts'
import { activityOf, goodsPicture, specsOf, type Spec } from '../goods-records.ts'
import { shopOf, type CartEntry } from '../state.ts'

/**
 * The array is new but the entries are the stored ones, so setting `count` on them changes the
 * cart itself.
 */
const cartOf = (world: World, user: User): CartEntry[] => shopOf(world).cart.filter(({ userId }) => userId === user.id)

function findSpec(world: World, goodsId: number, specId: number): Spec | undefined {
  const goods = shopOf(world).goods.find(({ id }) => id === goodsId)
  return goods && specsOf(goods).find(({ id }) => id === specId)
}

function cartLine(world: World, { id, goodsId, specId, count }: CartEntry): CartLine {
  const goods = shopOf(world).goods.find(one => one.id === goodsId)
  const spec = findSpec(world, goodsId, specId)
  // A spec that is gone gives a null price; that or a stock of 0 marks the line `invalid`.
  return {
    id,
    goods_id: goodsId,
    goods_num: count,
    sku_price_id: specId,
    sku_price: spec ? { price: spec.price, stock: spec.stock, goods_sku_text: spec.goods_sku_text } : null,
    goods: { id: goodsId, title: goods?.title ?? '商品已下架', image: goods ? goodsPicture(goods) : '' },
    ...((!spec || spec.stock === 0) && { cart_type: 'invalid' }),
  }
}

function groupsOf(world: World, user: User): CartGroup[] {
  const lines = cartOf(world, user)
  const companyOf = (line: CartEntry) => shopOf(world).goods.find(({ id }) => id === line.goodsId)?.companyId
  // Groups follow the order of the companies, and those without lines are left out.
  return shopOf(world).companies
    .map(({ id, name }) => ({
      store_id: id,
      store_name: name,
      cart: lines.filter(line => companyOf(line) === id).map(line => cartLine(world, line)),
    }))
    .filter(({ cart }) => cart.length > 0)
}

export const cartAnswers: Answers = {
  'cart.index': signedIn(({ world, user }) => ok({ list: groupsOf(world, user) })),

  'cart.add': signedIn(({ fields, world, user }) => {
    const wanted = fields.records('goods_list').map(line => {
      const goodsId = line.number('goods_id')
      const specId = line.number('sku_price_id')
      // The count includes what lies in the cart: 2 there and 3 more make 5, which is what the
      // stock check and the write below use.
      const present = cartOf(world, user).find(one => one.goodsId === goodsId && one.specId === specId)
      return { goodsId, specId, present, count: line.number('goods_num') + (present?.count ?? 0) }
    })
    if (!wanted.length) return refuse('请选择商品')
    // Nothing enters the cart unless all of it can.
    for (const { goodsId, specId, count } of wanted) {
      const goods = shopOf(world).goods.find(({ id }) => id === goodsId)
      const spec = findSpec(world, goodsId, specId)
      if (!goods || !spec) return refuse('商品已下架')
      if (activityOf(goods)) return refuse('活动商品请直接购买')
      if (!Number.isInteger(count) || count < 1) return refuse('购买数量不正确')
      if (count > spec.stock) return refuse('库存不足')
    }
    for (const { goodsId, specId, present, count } of wanted) {
      // `count` is already the sum, so it replaces the old number.
      if (present) present.count = count
      else shopOf(world).cart.push({ id: world.newId(), userId: user.id, goodsId, specId, count })
    }
    return ok(null, '加入购物车成功')
  }),

  'cart.edit': signedIn(({ fields, world, user }) => {
    const ids = fields.ids('cart_list')
    // Ids of other users' lines drop out here.
    const lines = cartOf(world, user).filter(({ id }) => ids.includes(id))
    if (!lines.length) return refuse('请选择商品')
    if (fields.text('act') === 'delete') {
      shopOf(world).cart = shopOf(world).cart.filter(line => !lines.includes(line))
      return ok(null, '删除成功')
    }
    const count = fields.number('value')
    if (!Number.isInteger(count) || count < 1) return refuse('购买数量不正确')
    // A missing spec counts as stock 0, which refuses any count from 1 up. All lines are tested
    // before the first is changed.
    if (lines.some(line => count > (findSpec(world, line.goodsId, line.specId)?.stock ?? 0))) return refuse('库存不足')
    for (const line of lines) line.count = count
    return ok(null)
  }),
}
