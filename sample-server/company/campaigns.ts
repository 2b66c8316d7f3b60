/*
 * Reads, stores and switches a seller's activities: flash sales, group purchases and full
 * reductions. saveCampaign checks the typed fields through readCampaign, keeps the campaign in the
 * world's list and has showInShop hang it on its goods. Timers for start and end run showInShop
 * again, which goes by the clock and the campaign's present fields, so a timer from an earlier
 * save merely repeats what already holds. Goods that are in another activity, even one that has
 * not begun, are refused.
 */
import type { CompanyActivityRules, CompanyActivityType } from '../../src/records/company-activity.ts'
import { inCents } from '../amounts.ts'
import { Fields } from '../answer.ts'
import type { Activity, Offer } from '../shop/data/activities.ts'
import type { Goods } from '../shop/data/goods.ts'
import { activityOf, piecesLeft, variantsOf } from '../shop/goods-records.ts'
import { chinaOffset, hour, minute } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { ownGoods } from './listings.ts'
import { demand, type Office } from './offices.ts'
import { readCount, readPrice } from './terms.ts'

/** A seller's activity. The shop knows of it through the goods that it hangs on. */
export interface Campaign {
  id: number
  office: Office
  type: CompanyActivityType
  title: string
  /**
   * Start and end are in seconds. The start belongs to the campaign, the end does not: at that
   * very second the status is 'end'.
   */
  start: number
  end: number
  rules: CompanyActivityRules
  goods: Goods[]
  /** By spec id. A full reduction has none. */
  offers: Record<number, Offer>
}

export const campaignsOf = defineState((): Campaign[] => [])

export function statusOf(world: World, { start, end }: Campaign) {
  if (world.now() >= end) return 'end'
  return world.now() < start ? 'waiting' : 'ing'
}

/**
 * Variants that take no part have no entry and drop out, so the list can be shorter than that of
 * the variants, or empty.
 */
export const offersFor = ({ offers }: Campaign, goods: Goods): Offer[] => variantsOf(goods).flatMap(({ id }) => offers[id] ?? [])

/**
 * Prices are texts, so they are compared in cents; as texts "100" would come before "49". Without
 * an offer the usual price of the goods stands.
 */
export const lowestPrice = (campaign: Campaign, goods: Goods): string =>
  offersFor(campaign, goods).sort((one, other) => inCents(one.price) - inCents(other.price))[0]?.price ?? goods.price

export const openCampaignOf = (world: World, goods: Goods): Campaign | undefined =>
  campaignsOf(world).find(campaign => campaign.goods.includes(goods) && statusOf(world, campaign) !== 'end')

/**
 * Turns the seller's texts into the numbers that the shop works with. A time of zero, or one that
 * this type lacks, ends up undefined: order_auto_close "5" gives five minutes, "0" gives
 * undefined. The offers are handed on as the same object, not as a copy.
 */
function asActivity(campaign: Campaign, type: Activity['type']): Activity {
  const { id, title, start, end, rules, goods, offers } = campaign
  return {
    id,
    type,
    title,
    day: 0,
    period: { start, end },
    teamSize: Number(rules.team_num ?? 0),
    teamTime: Number(rules.valid_time) * hour || undefined,
    limit: Number(rules.limit_buy),
    timeToPay: Number(rules.order_auto_close) * minute || undefined,
    rulesId: type === 'groupon' ? 10 : 0,
    prices: Object.fromEntries(goods.map(one => [one.id, lowestPrice(campaign, one)])),
    offers,
  }
}

/**
 * The ids are compared so that an activity or reduction from elsewhere stays on the goods.
 */
function takeOff({ id, goods }: Campaign): void {
  for (const one of goods) {
    if (one.activity?.id === id) one.activity = undefined
    if (one.reduction?.id === id) one.reduction = undefined
  }
}

/** Makes its goods show what holds now. */
function showInShop(world: World, campaign: Campaign): void {
  const { id, type, rules, goods } = campaign
  const status = statusOf(world, campaign)
  takeOff(campaign)
  // A sale or group purchase shows from the moment it is saved, even before its start, while a
  // reduction hangs on the goods only as long as it runs. An ended campaign meets neither
  // condition, so after takeOff nothing is left.
  if (type !== 'full_reduce' && status !== 'end') {
    const activity = asActivity(campaign, type)
    for (const one of goods) one.activity = activity
  } else if (status === 'ing') {
    // Tiers go to the shop from the lowest amount to the highest; toSorted leaves the seller's own
    // order in the rules untouched.
    const reduction = { id, tiers: rules.discounts!.toSorted((one, other) => inCents(one.full) - inCents(other.full)) }
    for (const one of goods) one.reduction = reduction
  }
}

/** "2026/03/08  09:05" or "2026-03-08 09:05:00", as a clock in China shows it. */
function readTime(text: string, name: string): number {
  // Takes the groups of digits in order, whatever stands between them. Without a fifth number
  // there are no minutes, and the time counts as not chosen.
  const [year, month, day, hours, minutes, seconds = 0] = text.match(/\d+/g)?.map(Number) ?? []
  demand(minutes !== undefined, `请选择${name}`)
  // Date.UTC reads the clock as if it hung in UTC, with months from 0, and gives milliseconds.
  // Dividing makes seconds, and taking off China's eight hours gives the true moment: 09:05 there
  // is 01:05 UTC.
  return Date.UTC(year!, month! - 1, day, hours, minutes, seconds) / 1000 - chinaOffset
}

function readRules(type: CompanyActivityType, rules: Fields): CompanyActivityRules {
  const optional = (name: string): string => String(readCount(rules.text(name) || '0', '正确的活动规则'))
  const common = { limit_buy: optional('limit_buy'), order_auto_close: optional('order_auto_close') }
  if (type === 'seckill') return { ...common, activity_auto_close: optional('activity_auto_close') }
  if (type === 'groupon') {
    const team_num = String(readCount(rules.text('team_num'), '成团人数', 2))
    return { ...common, team_num, valid_time: String(readCount(rules.text('valid_time'), '组团有效时间', 1)) }
  }
  const amount = (tier: Fields, name: string): string => String(Number(readPrice(tier.text(name), '完整的优惠条件')))
  const discounts = rules.records('discounts').map(tier => ({ full: amount(tier, 'full'), discount: amount(tier, 'discount') }))
  demand(discounts.length, '请添加优惠条件')
  demand(discounts.every(({ full, discount }) => inCents(discount) < inCents(full)), '优惠金额须小于消费金额')
  return { type: 'money', discounts }
}

/** The quantity that a seller types is what is still to be sold. */
function readOffers(fields: Fields, goods: Goods[], earlier: Campaign['offers']): Campaign['offers'] {
  // Rows of all goods go into one list, since they are matched by variant id below. Only those
  // switched to "up" take part.
  const rows = fields.records('goods_list').flatMap(one => one.records('sku_price')).filter(row => row.text('status') === 'up')
  const entries = goods.flatMap(one => {
    const name = `“${one.title.split(' ')[0]}”的`
    const own = variantsOf(one).flatMap(variant => {
      const row = rows.find(other => other.number('id') === variant.id)
      if (!row) return []
      const price = readPrice(row.text('price'), `${name}活动价`)
      const count = readCount(row.text('stock'), `${name}可卖量`)
      demand(count <= piecesLeft(one, variant), `${name}可卖量不能超过库存${piecesLeft(one, variant)}`)
      // stock holds sold and unsold pieces together: with 3 sold and 5 typed it becomes 8. A new
      // offer starts with 0 sold.
      const sold = earlier[variant.id]?.sold ?? 0
      return [[variant.id, { price, stock: sold + count, sold }] as const]
    })
    demand(own.length, `请设置${name}活动价和可卖量`)
    return own
  })
  return Object.fromEntries(entries)
}

function readCampaign(world: World, office: Office, type: CompanyActivityType, fields: Fields, stored?: Campaign) {
  const title = fields.text('title')
  demand(title, '请输入活动名称')
  const start = readTime(fields.text('starttime'), '开始时间')
  const end = readTime(fields.text('endtime'), '结束时间')
  demand(end > start, '结束时间须晚于开始时间')
  demand(end > world.now(), '结束时间须晚于当前时间')
  const rules = readRules(type, new Fields(Object(fields.value('rules'))))
  const goods = fields.ids('goods_ids').map(id => ownGoods(world, office, id))
  demand(goods.length, '请添加活动商品')
  // Goods that the campaign already holds are skipped, because the activity on them is this very
  // one.
  const taken = goods.find(one => !stored?.goods.includes(one) && (activityOf(one) || openCampaignOf(world, one)))
  demand(!taken, `“${taken?.title.split(' ')[0]}”已参加其他活动`)
  return { title, start, end, rules, goods, offers: type === 'full_reduce' ? {} : readOffers(fields, goods, stored?.offers ?? {}) }
}

export function saveCampaign(world: World, office: Office, type: CompanyActivityType, fields: Fields, stored?: Campaign): Campaign {
  // Taken before any change, since the old times decide what may still be edited.
  const status = stored && statusOf(world, stored)
  demand(status !== 'end', '活动已结束，不能修改')
  // All fields are checked before the campaign or the list is touched, so a refused edit leaves
  // both as they were.
  const typed = readCampaign(world, office, type, fields, stored)
  const campaign = stored ?? { id: world.newId(), office, type, ...typed }
  if (!stored) campaignsOf(world).unshift(campaign)
  // Has to come before the assignment: it walks the goods held so far, and any that the edit drops
  // would otherwise keep the activity.
  takeOff(campaign)
  if (status === 'ing') {
    // Orders point at the offers, so these stay the same records.
    campaign.end = typed.end
    // In a running campaign only the end and the stock change. An offer without a typed row keeps
    // its stock.
    for (const [id, offer] of Object.entries(campaign.offers)) offer.stock = typed.offers[Number(id)]?.stock ?? offer.stock
  } else Object.assign(campaign, typed)
  showInShop(world, campaign)
  // Only moments still ahead need a timer; the call above has dealt with the present.
  for (const time of [campaign.start, campaign.end]) if (time > world.now()) world.after(time - world.now(), () => showInShop(world, campaign))
  return campaign
}
