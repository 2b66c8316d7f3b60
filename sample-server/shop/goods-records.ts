/*
 * Turns stored goods into what the shop sends: a row for lists and, built on top of it, the full
 * record for a goods' own page. Both start from `variantsOf`, which returns a seller's specs or
 * derives them; `termsOf` then takes off the pieces already sold and puts in the terms of a flash
 * sale. Which promotion applies is decided in `activityOf` alone. Prices are calculated in cents
 * and turned back into yuan text at the end, and the goods themselves are only read.
 */
import type { GoodsInfo } from '../../src/records/goods.ts'
import { inCents, inYuan, sumBy } from '../amounts.ts'
import { avatarOf, type User } from '../people/users.ts'
import { chinaOffset, day } from '../time.ts'
import type { World } from '../world.ts'
import { couponsToTake } from './coupons.ts'
import { activities, type Activity } from './data/activities.ts'
import { logoOf } from './data/companies.ts'
import { discounts } from './data/discounts.ts'
import type { Goods, Variant } from './data/goods.ts'
import { shopOf } from './state.ts'

export const goodsPicture = (goods: Goods, view = ''): string => goods.images?.[0] ?? `/imgs/goods/${goods.drawing}/${goods.id}${view}.png`

/**
 * A promotion set by the seller wins; otherwise it is the first one in the shop's table that has a
 * price for this goods, so a goods listed in two gets the earlier entry.
 */
export function activityOf(goods: Goods): Activity | undefined {
  return goods.activity ?? activities.find(activity => goods.id in activity.prices)
}

export function activityRecord(activity: Activity, now: number) {
  // Midnight in China, whatever zone the server runs in: the time is shifted, cut to full days and
  // shifted back. Without the shift the day would change at midnight UTC.
  const today = Math.floor((now + chinaOffset) / day) * day - chinaOffset
  // Promotions from the table move along with the calendar: `day` 0 starts today, 1 tomorrow, and
  // they last one day unless a period says otherwise.
  const starttime = activity.period?.start ?? today + activity.day * day
  const endtime = activity.period?.end ?? starttime + day
  // The moment of the start already counts as running, the moment of the end as over.
  return {
    id: activity.id,
    type: activity.type,
    title: activity.title,
    status_code: starttime > now ? ('waiting' as const) : endtime > now ? ('ing' as const) : ('end' as const),
    starttime,
    endtime,
    rules: { team_num: activity.teamSize, is_alone: '1', team_card: '1', limit_buy: activity.limit },
    richtext_id: activity.rulesId,
    richtext_title: '',
  }
}

/**
 * Derived from the total, so it stays the same between requests: 0 to 79, for instance 5236 sales
 * give 36. The 100 pieces of a flash sale therefore never drop under 21 through this figure.
 */
const soldToday = (goods: Goods): number => goods.sales % 80

/** A flash sale has 100 pieces a day. */
const stockOf = (goods: Goods): number =>
  !goods.activity && activityOf(goods)?.type === 'seckill' ? Math.min(goods.stock, 100 - soldToday(goods)) : goods.stock

/** One seller's spec: what a cart line and an order line point at. */
export interface Spec {
  id: number
  goods_id: number
  price: string
  stock: number
  goods_sku_ids: string
  goods_sku_text: string
}

interface SpecGroup {
  id: number
  name: string
  children: { id: number; name: string }[]
}

/**
 * Ids follow from the position: goods 17 has the groups 17100 and 17200, the colours 17101 to
 * 17103 and the sizes 17201 to 17204. They stay unique up to 9 groups with 99 choices each, and
 * reordering `specs` changes them.
 */
function specGroups(goods: Goods): SpecGroup[] {
  return Object.entries(goods.specs ?? {}).map(([name, choices], index) => {
    const id = goods.id * 1000 + (index + 1) * 100
    return { id, name, children: choices.map((choice, place) => ({ id: id + place + 1, name: choice })) }
  })
}

/** Each way to take one choice of every group. */
export const combinationsOf = (groups: string[][]): string[][] =>
  groups.reduce<string[][]>((rows, choices) => rows.flatMap(row => choices.map(choice => [...row, choice])), [[]])

const supplyShare = 0.8

export function variantsOf(goods: Goods): Variant[] {
  if (goods.variants) return goods.variants
  const groups = Object.values(goods.specs ?? {})
  const combinations = combinationsOf(groups)
  // Goods 25 has the spec id 9 that the first cart entry in `state.ts` holds; the two must agree.
  const plainId = goods.id === 25 ? 9 : goods.id * 100
  return combinations.map((choices, index) => {
    // Only the place in the first group raises the price: the third size of goods 22 costs 32900 +
    // 2 × 60 × 100 = 44900 cents. Without groups nothing is added.
    const price = inCents(goods.price) + (groups[0]?.indexOf(choices[0]!) ?? 0) * (goods.step ?? 0) * 100
    // With more than one combination the last is sold out, so spec 1712, the twelfth of goods 17,
    // has no stock.
    const soldOut = index > 0 && index === combinations.length - 1
    return {
      id: groups.length ? goods.id * 100 + index + 1 : plainId,
      choices,
      price: inYuan(price),
      supplyPrice: inYuan(Math.round(price * supplyShare)),
      stock: soldOut ? 0 : Math.ceil(stockOf(goods) / combinations.length),
    }
  })
}

/**
 * `stock` includes the sold pieces, so they are taken off here, and never below zero, should the
 * stock be set under what has been sold.
 */
export const piecesLeft = (goods: Goods, { id, stock }: Variant): number => Math.max(stock - (goods.sold[id] ?? 0), 0)

/** Price and stock as a buyer finds them: a flash sale has its own. */
function termsOf(goods: Goods, variant: Variant): { price: string; stock: number } {
  const sale = activityOf(goods)
  const stock = piecesLeft(goods, variant)
  if (sale?.type !== 'seckill') return { price: variant.price, stock }
  // A sale without offers has one price per goods, so each spec keeps its distance from the base
  // price: a spec of 89.00 on a base of 79.00 with a sale price of 60.00 costs 70.00.
  if (!sale.offers) return { price: inYuan(inCents(variant.price) - inCents(goods.price) + inCents(sale.prices[goods.id]!)), stock }
  // With offers, price and pieces are set by spec. A spec left out keeps its normal price but
  // shows no stock.
  const offer = sale.offers[variant.id]
  return offer ? { price: offer.price, stock: Math.min(stock, offer.stock - offer.sold) } : { price: variant.price, stock: 0 }
}

export function specsOf(goods: Goods): Spec[] {
  const groups = specGroups(goods)
  // Choices are matched to groups by place and name, so a seller's variants have to list existing
  // choices in the order of `specs`; an unknown name throws here.
  return variantsOf(goods).map(variant => ({
    id: variant.id,
    goods_id: goods.id,
    ...termsOf(goods, variant),
    goods_sku_ids: variant.choices.map((choice, place) => groups[place]!.children.find(({ name }) => name === choice)!.id).join(','),
    goods_sku_text: variant.choices.join(' '),
  }))
}

/** How much of a flash sale has gone. */
function percentSold(goods: Goods, { offers }: Activity): number {
  if (!offers) return soldToday(goods)
  const own = variantsOf(goods).flatMap(({ id }) => offers[id] ?? [])
  // Specs without an offer don't count. 5 of 20 and 10 of 30 sold give 30 percent; the 1 avoids
  // dividing zero by zero.
  return Math.round((100 * sumBy(own, ({ sold }) => sold)) / (sumBy(own, ({ stock }) => stock) || 1))
}

export const reductionText = (enough: string, amount: string): string => `满${Number(enough)}元减${Number(amount)}元`

function discountsOf(goods: Goods) {
  if (activityOf(goods) || goods.vip) return []
  if (goods.reduction) return goods.reduction.tiers.map(({ full, discount }) => ({ title: '满减', content: reductionText(full, discount) }))
  // Goes by the price of a single piece, so goods at exactly 99.00 still get the text.
  return discounts
    .filter(({ enough }) => inCents(goods.price) >= inCents(enough))
    .map(({ title, enough, amount }) => ({ title, content: reductionText(enough, amount) }))
}

/** Goods as the lists send them. */
export function goodsRow(goods: Goods, world: World) {
  const activity = activityOf(goods)
  const specs = specsOf(goods)
  return {
    id: goods.id,
    title: goods.title,
    subtitle: goods.subtitle,
    image: goodsPicture(goods),
    price: specs[0]!.price,
    original_price: activity?.type === 'seckill' ? goods.price : goods.originalPrice,
    sales: goods.sales,
    stock: sumBy(specs, spec => spec.stock),
    is_sku: Boolean(goods.specs),
    sku_price: specs,
    activity_type: activity?.type ?? '',
    activity_discounts_tags: discountsOf(goods).map(({ content }) => content),
    cart_status: 1,
    is_hot: goods.sales >= 3000 ? 1 : 0,
    is_vip_goods: goods.vip ? 1 : 0,
    ...(activity && { activity: activityRecord(activity, world.now()) }),
    ...(activity?.type === 'seckill' && { percent: percentSold(goods, activity) }),
    ...(activity?.type === 'groupon' && { groupon_price: activity.prices[goods.id] }),
    ...(activity?.type === 'groupon_shequ' && neighbourhoodPrices(goods, activity)),
  } satisfies GoodsInfo
}

/** The more neighbours join, the lower the price for all of them. */
function neighbourhoodPrices(goods: Goods, activity: Activity) {
  // Between 8 and 47, so the step at 0 is always reached, which `findLast` below relies on, and
  // the one at 50 never is.
  const joined = 8 + (goods.sales % 40)
  const lowest = inCents(activity.prices[goods.id]!)
  const full = inCents(goods.price)
  // The prices are full, halfway and lowest, say 20.00, 15.00 and 10.00. Progress is measured from
  // the step before: 26 neighbours have filled the second step and are 20 percent of the way from
  // 20 to 50, with 24 to go.
  const steps = [0, 20, 50].map((people, index, all) => ({
    title: String(people),
    content: inYuan(full - Math.round(((full - lowest) * index) / 2)),
    status: joined >= people ? 1 : 0,
    precess: index === 0 ? 100 : Math.min(100, Math.max(0, percentOfWay(joined, all[index - 1]!, people))),
  }))
  const next = steps.find(step => !step.status)
  return {
    is_group: '1',
    collage: steps,
    currentprice: steps.findLast(step => step.status)!.content,
    itamcount: joined,
    itamorder: Array.from({ length: Math.min(joined, 7) }, (_, index) => ({ avatar: avatarOf(`neighbour-${index}`) })),
    difference_count: next ? Number(next.title) - joined : 0,
  }
}

const percentOfWay = (value: number, from: number, to: number): number =>
  Math.round(((value - from) / (to - from)) * 100)

const services = [
  { id: 1, name: '七天无理由退货', description: '签收后七天内，商品完好即可申请退货。' },
  { id: 2, name: '正品保证', description: '如收到假货，平台先行赔付。' },
  { id: 3, name: '极速退款', description: '退货寄出后，退款最快当日到账。' },
]

/** What members get on top of the goods, in proportion to the price. */
export function forMembers({ id, price }: Goods) {
  const share = (percent: number): string => inYuan(Math.round((inCents(price) * percent) / 100))
  return {
    is_give_mill: id === 34 ? 1 : 0,
    mill_info: { release_bili: '5T', giving_money: share(100) },
    consume_refund_status: 1,
    consume_refund_money: share(20),
    consume_refund_coin: share(10),
    consume_release: '0.5%',
  }
}

/** Goods with everything that their own page shows. */
export function goodsRecord(goods: Goods, world: World, user: User | null) {
  const images = goods.images ?? ['', '-2', '-3'].map(view => goodsPicture(goods, view))
  const company = shopOf(world).companies.find(({ id }) => id === goods.companyId)!
  // Starts from the list row, so a goods has the same price, stock and promotion in a list and on
  // its own page.
  return {
    ...goodsRow(goods, world),
    images,
    images_v2: images.map(image => ({ type: 'image' as const, image })),
    sku: specGroups(goods),
    shop_type: 0,
    content: goods.descriptionImages ? '' :
      `<p style="text-align:center"><strong>${goods.title}</strong></p><p>${goods.subtitle}。</p>` +
      `<p><img src="${goodsPicture(goods, '-4')}"></p><p>下单后48小时内发货，签收后七天内可无理由退货。</p>`,
    contentimages: goods.descriptionImages ?? [],
    params: Object.entries(goods.params).map(([title, content]) => ({ title, content })),
    activity_discounts: discountsOf(goods),
    coupons: couponsToTake(world, user),
    service: services,
    ...(goods.vip && forMembers(goods)),
    dispatch_time_type: goods.hoursToSend ?? 48,
    pay_type: '微信、支付宝、钱包',
    favorite: user ? shopOf(world).favorites.has(`${user.id}-${goods.id}`) : false,
    company: {
      id: company.id,
      name: company.name,
      logo: logoOf(company),
      logistics_grade: company.logisticsGrade,
      goods_count: shopOf(world).goods.filter(({ companyId }) => companyId === company.id).length,
    },
  } satisfies GoodsInfo & { sku: SpecGroup[] }
}
