/*
 * Lets staff list, edit and end a restaurant's two types of promotion: the named cash kind with
 * one or more tiers, and the newcomer kind with a single tier. Calls are read into terms, checked
 * and then written into the stored promotion, which couponRecord turns into the record sent back.
 * Whether a promotion is over is worked out from the clock at each call, so nothing has to run
 * when its time is up. Ending one only marks it, and it stays in the list.
 */
import type { TakeCouponRecord } from '../../../src/records/restaurant.ts'
import { inCents } from '../../amounts.ts'
import { ok, pageOf, type Answers, type Call, type Fields } from '../../answer.ts'
import { demand } from '../../company/offices.ts'
import { readPrice } from '../../company/terms.ts'
import { editedTime, readTime } from '../../shopkeepers/edited-time.ts'
import { readText } from '../../shopkeepers/own-shop.ts'
import type { Promotion, Restaurant } from '../../takeaway/model.ts'
import { takeawayOf } from '../../takeaway/state.ts'
import type { World } from '../../world.ts'
import { forStaff, ofShop, pick } from '../own-restaurant.ts'

const promotionsOf = (world: World, shop: Restaurant): Promotion[] => ofShop(takeawayOf(world).promotions, shop)
const readPromotion = (shop: Restaurant, { fields, world }: Call) => pick(promotionsOf(world, shop), fields.number('coupons_id'), '活动')
/**
 * Either the mark or the clock is enough. At the very moment of until it still runs.
 */
const isOver = (world: World, { isEnded, until }: Promotion): boolean => isEnded || until < world.now()

function statusOf(world: World, promotion: Promotion) {
  // Being over is asked first, so a promotion ended before its start shows -1 and not 0.
  if (isOver(world, promotion)) return { status: -1, status_txt: '已结束' }
  return promotion.from > world.now() ? { status: 0, status_txt: '未开始' } : { status: 1, status_txt: '进行中' }
}

function couponRecord(world: World, promotion: Promotion): TakeCouponRecord {
  const { id, name, tiers, dishIds } = promotion
  // Without dishIds the promotion holds for the whole menu and goods_ids_arr stays empty, so
  // is_fit is what tells the two cases apart.
  const dishes = takeawayOf(world).dishes.filter(dish => dishIds?.includes(dish.id))
  // The first tier is also spread onto the record itself as enough and amount, so tiers must never
  // be empty. readTerms sees to that.
  return {
    ...{ id, name, rules: tiers, ...tiers[0]! },
    ...statusOf(world, promotion),
    usetimestart: editedTime(promotion.from),
    usetimeend: editedTime(promotion.until),
    condition: tiers.map(({ enough, amount }) => `满${enough}减${amount}`).join('，'),
    is_fit: Number(dishIds !== undefined),
    goods_use: dishIds ? '部分商品可用' : '全部商品可用',
    goods_ids_arr: dishes.map(({ id, image, title, price }) => ({ id, image, title, price })),
    is_enough: Number(inCents(tiers[0]!.enough) > 0),
  }
}

function readTier(fields: Fields, hasThreshold = true) {
  // Going through Number drops idle zeros: '30.00' becomes '30', so that the condition reads
  // 满30减5.
  const yuan = (name: string, word: string): string => String(Number(readPrice(fields.text(name), word)))
  const tier = { enough: hasThreshold ? yuan('enough', '消费门槛') : '0', amount: yuan('amount', '优惠金额') }
  // 5 off from 30 passes, 30 off from 30 does not. Without a threshold enough is '0', which no
  // amount could stay below, so the check is skipped.
  demand(!hasThreshold || inCents(tier.amount) < inCents(tier.enough), '优惠金额须小于消费门槛')
  return tier
}

function readTerms(shop: Restaurant, { fields, world }: Call): Pick<Promotion, 'type' | 'name' | 'tiers' | 'dishIds'> {
  if (fields.text('type') === 'newcomer') return { type: 'newcomer', name: '', tiers: [readTier(fields, fields.number('is_enough') === 1)] }
  const tiers = fields.records('rules').map(rule => readTier(rule))
  const dishes = ofShop(takeawayOf(world).dishes, shop)
  // Undefined stands for the whole menu, an empty list for a choice that was never made. Each id
  // sent must be a dish of this shop.
  const dishIds = fields.number('is_fit') === 1 ? fields.ids('goods_ids').map(id => pick(dishes, id, '商品').id) : undefined
  demand(tiers.length, '请填写优惠条件')
  // This refuses only the empty list: undefined has no length and passes.
  demand(dishIds?.length !== 0, '请选择参加满减的商品')
  return { type: 'cash', name: readText(fields, 'name', '请输入活动名称'), tiers, dishIds }
}

const end = forStaff((shop, call) => {
  // The pick returns the stored promotion, so the mark stays. Ending it a second time changes
  // nothing.
  readPromotion(shop, call).isEnded = true
  return ok(null, '活动已结束')
})

export const promotionAnswers: Answers = {
  'take.coupons_list': forStaff((shop, { fields, world }) => {
    const promotions = promotionsOf(world, shop).filter(({ type }) => type === fields.text('type'))
    // The latest added come first, then the stable sort moves those that are over to the end
    // without mixing either group. Both work on the filtered copy.
    const sorted = promotions.reverse().sort((one, other) => Number(isOver(world, one)) - Number(isOver(world, other)))
    return ok({ list: pageOf(sorted.map(promotion => couponRecord(world, promotion)), fields) })
  }),

  'take.coupons_detail': forStaff((shop, call) => ok({ coupons: couponRecord(call.world, readPromotion(shop, call)) })),

  'take.coupons_edit': forStaff((shop, call) => {
    const { fields, world } = call
    const stored = fields.number('coupons_id') ? readPromotion(shop, call) : undefined
    const term = { from: readTime(fields, 'usetimestart', '请选择开始日期'), until: readTime(fields, 'usetimeend', '请选择结束日期') }
    const details = { ...readTerms(shop, call), ...term }
    // Without this, a later end date would bring back a promotion whose time had run out.
    demand(!stored || !isOver(world, stored), '活动已结束')
    demand(term.until > term.from, '结束时间须晚于开始时间')
    // Only the end must lie ahead. A start in the past is fine and means the promotion runs at
    // once.
    demand(term.until > world.now(), '结束时间已过')
    if (stored) Object.assign(stored, details)
    else takeawayOf(world).promotions.push({ ...details, id: world.newId(), shopId: shop.id, isEnded: false })
    return ok(null, stored ? '修改成功' : '添加成功')
  }),

  'take.coupons_del': end,
  'take.end_newcomer': end,
}
