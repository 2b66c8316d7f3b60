/*
 * Reads what a checkout sends into a purchase and works out its price from the shop's own data.
 * readPurchase looks up goods and specs, sets the price of one piece and picks the coupon;
 * priceOrder then adds up reductions, coupon and postage for the result. Calculations run on
 * cents, and amounts become yuan text only in the answer. A refusal comes back as a string, so
 * callers have to tell it from a purchase before pricing it.
 */
import type { DeliveryMode } from '../../src/records/checkout.ts'
import { inCents, inYuan, sumBy } from '../amounts.ts'
import type { Fields } from '../answer.ts'
import type { User } from '../people/users.ts'
import type { Offer } from '../shop/data/activities.ts'
import { coupons } from '../shop/data/coupons.ts'
import { deliveryModesOf, deliveryRules, freeDelivery } from '../shop/data/delivery.ts'
import { discounts } from '../shop/data/discounts.ts'
import type { Goods, Reduction } from '../shop/data/goods.ts'
import { pointsExtras, pointsPrices } from '../shop/data/points-goods.ts'
import { activityOf, forMembers, goodsRow, reductionText, specsOf, type Spec } from '../shop/goods-records.ts'
import { shopOf, type UserCoupon } from '../shop/state.ts'
import type { World } from '../world.ts'

/** One goods of a purchase, as a checkout sends it. */
interface PurchaseLine {
  goods: Goods
  spec: Spec
  /**
   * A whole number of at least 1, as readPurchase lets nothing else through.
   */
  count: number
  /** Of one piece, in cents. What the phone believes it costs doesn't matter. */
  price: number
  /** Of one piece, in points. */
  points: number
  /** The seller's promotion that it is bought from. */
  offer?: Offer
  mode: DeliveryMode
  storeId: number
  /** When the buyer comes or is at home, and under which number they can be reached. */
  date: string
  phone: string
}

export interface Purchase {
  lines: PurchaseLine[]
  isForPoints: boolean
  buyType: string
  coupon?: UserCoupon
}

/**
 * A seckill applies whatever the buy type says, while another activity counts only if the buyer
 * chose it by its type. A spec without an entry in the offers gives undefined.
 */
function offerOf({ activity }: Goods, spec: Spec, buyType: string): Offer | undefined {
  return activity?.type === 'seckill' || activity?.type === buyType ? activity.offers?.[spec.id] : undefined
}

function unitPrice(goods: Goods, spec: Spec, buyType: string, world: World): number {
  const activity = activityOf(goods)
  // The offer for this very spec goes first; the activity's price for the whole goods stands in
  // when the spec has none.
  if (activity?.type === 'groupon' && buyType === 'groupon') return inCents(activity.offers?.[spec.id]?.price ?? activity.prices[goods.id]!)
  const row = goodsRow(goods, world)
  // The check for currentprice is needed because not every row has that field; without it the
  // spec's price applies.
  if (activity?.type === 'groupon_shequ' && buyType === 'groupon_shequ' && 'currentprice' in row) return inCents(row.currentprice!)
  return inCents(spec.price)
}

/** What somebody wants to buy, or why it can't be sold. */
export function readPurchase(fields: Fields, world: World, user: User): Purchase | string {
  const isForPoints = fields.text('order_type') === 'score'
  const buyType = fields.text('buy_type')
  const lines: PurchaseLine[] = []
  // The first line that can't be sold ends the reading with its reason, so a purchase is never cut
  // down to its valid lines.
  for (const line of fields.records('goods_list')) {
    const goods = shopOf(world).goods.find(({ id }) => id === line.number('goods_id'))
    const spec = goods && specsOf(goods).find(({ id }) => id === line.number('sku_price_id'))
    // In a purchase for points, goods without a points price, or with one of 0, are refused like
    // missing ones.
    if (!goods || !spec || (isForPoints && !pointsPrices[goods.id])) return '商品已下架'
    const count = line.number('goods_num')
    if (!Number.isInteger(count) || count < 1) return '购买数量不正确'
    const modes = deliveryModesOf(goods)
    // The cast checks nothing. A way that the goods don't offer, or an empty text, is replaced
    // below by the first of the goods' own ways.
    const wanted = line.text('dispatch_type') as DeliveryMode
    lines.push({
      goods,
      spec,
      count,
      price: isForPoints ? inCents(pointsExtras[goods.id] ?? '0') : unitPrice(goods, spec, buyType, world),
      points: isForPoints ? pointsPrices[goods.id]! : 0,
      offer: offerOf(goods, spec, buyType),
      mode: modes.includes(wanted) ? wanted : modes[0]!,
      storeId: line.number('store_id'),
      date: line.text('dispatch_date'),
      phone: line.text('dispatch_phone'),
    })
  }
  if (!lines.length) return '请选择商品'
  const couponId = fields.number('coupons_id')
  // The coupon is looked up among the usable ones, so one that is used, belongs to another user or
  // asks for a higher amount is left out without a refusal.
  return { lines, isForPoints, buyType, coupon: usableCoupons(lines, world, user).find(({ id }) => id === couponId) }
}

/**
 * Cents for the whole list: 2 pieces at 1250 and 1 at 300 make 2800.
 */
const amountOf = (lines: PurchaseLine[]): number => sumBy(lines, ({ price, count }) => price * count)

/** Goods of a promotion and those for members have no share in any other offer. */
const withoutPromotion = (lines: PurchaseLine[]): PurchaseLine[] => lines.filter(({ goods }) => !activityOf(goods) && !goods.vip)

/**
 * Only goods outside promotions count towards a coupon's threshold. With 80.00 of promoted and
 * 60.00 of plain goods, a coupon that needs 100.00 isn't usable, because 60.00 is compared.
 */
export function usableCoupons(lines: PurchaseLine[], world: World, user: User): UserCoupon[] {
  const amount = amountOf(withoutPromotion(lines))
  return shopOf(world).userCoupons.filter(
    ({ userId, status, couponId }) =>
      userId === user.id && status === 'no_use' && amount >= inCents(coupons.find(({ id }) => id === couponId)!.enough),
  )
}

const companiesOf = (lines: PurchaseLine[]): number[] => [...new Set(lines.map(({ goods }) => goods.companyId))]

/**
 * Postage is reckoned per seller. The full fee and the part that is waived are kept apart, as the
 * checkout shows both and the total subtracts one from the other.
 */
function sendingFees(lines: PurchaseLine[]) {
  // Lines with another mode neither cost postage nor help to reach the amount for free delivery.
  const sent = lines.filter(({ mode }) => mode === 'express' || mode === 'store')
  let fee = 0
  let remitted = 0
  for (const company of companiesOf(sent)) {
    const own = sent.filter(({ goods }) => goods.companyId === company)
    // One parcel, at the dearest of its goods' rules.
    const rules = own.map(({ goods }) => goods.delivery ?? deliveryRules[company] ?? freeDelivery)
    // With fees of 8.00 and 12.00 the seller's parcel costs 12.00, and the threshold for free
    // delivery is taken from that same rule. The sorted array is a fresh one from map, so sorting
    // in place changes no shared data.
    const rule = rules.sort((one, other) => inCents(other.fee) - inCents(one.fee))[0]!
    fee += inCents(rule.fee)
    // The seller's goods count at their full amount here, before reductions and coupon.
    if (amountOf(own) >= inCents(rule.freeFrom)) remitted += inCents(rule.fee)
  }
  return { fee, remitted }
}

/** Which way a goods can take decides the group in which the checkout shows it. */
function groupOf({ goods }: PurchaseLine): 'all' | 'selfetch' | 'express' {
  // 'all' stands for goods that can be fetched and also sent or handed over in another way.
  const modes = deliveryModesOf(goods)
  if (!modes.includes('selfetch')) return 'express'
  return modes.length === 1 ? 'selfetch' : 'all'
}

/**
 * One entry for each seller within the group. A seller whose goods fall into different groups
 * appears in each of them, and pay_price covers just the lines of this group, without postage or
 * discounts.
 */
function groupEntries(lines: PurchaseLine[], world: World) {
  return companiesOf(lines).map(company => {
    const own = lines.filter(({ goods }) => goods.companyId === company)
    return {
      store_id: company,
      pay_price: inYuan(amountOf(own)),
      goods: own.map(({ goods, spec, count, price, points }) => ({
        goods_id: goods.id,
        goods_num: count,
        sku_price_id: spec.id,
        detail: {
          ...goodsRow(goods, world),
          ...(goods.vip && forMembers(goods)),
          dispatch_type: deliveryModesOf(goods).join(','),
          current_sku_price: { ...spec, price: inYuan(price), ...(points && { score: points }) },
        },
      })),
    }
  })
}

/** What is taken off by itself: a seller's reduction on the goods that take part in it, and the shop's own on the others. */
function reductionsOf(lines: PurchaseLine[]) {
  // Goods of a promotion and those for members must go first, or they would help to reach a tier.
  const plain = withoutPromotion(lines)
  // Brings a seller's tiers into the shape of the shop's discounts, so both are searched in the
  // same way. Goods without a reduction get the shop's list.
  const rulesOf = (reduction?: Reduction) =>
    reduction?.tiers.map(({ full, discount }) => ({ id: reduction.id, enough: full, amount: discount })) ?? discounts
  // Goods are grouped by the reduction object itself, with undefined as a group of its own. Each
  // group reaches its tiers alone, so amounts of different reductions are not added up.
  return [...new Set(plain.map(({ goods }) => goods.reduction))].flatMap(reduction => {
    const spent = amountOf(plain.filter(({ goods }) => goods.reduction === reduction))
    // The last tier that is reached wins, so tiers must be listed with rising thresholds: at 100
    // and 200, spending 250 gives the one for 200. When none is reached, the empty array makes
    // flatMap drop the group.
    return rulesOf(reduction).findLast(({ enough }) => spent >= inCents(enough)) ?? []
  })
}

/** The price of a purchase with everything that a checkout shows. */
export function priceOrder({ lines, coupon }: Purchase, world: World) {
  // The total never lets discounts eat into the postage: goods of 120.00 with 20.00 and 110.00
  // taken off count as 0, and a fee of 12.00 still makes 12.00.
  const goodsAmount = amountOf(lines)
  const reductions = reductionsOf(lines)
  const discountAmount = sumBy(reductions, ({ amount }) => inCents(amount))
  // Without a coupon the id is undefined, nothing is found and '0' is taken off.
  const couponAmount = inCents(coupons.find(({ id }) => id === coupon?.couponId)?.amount ?? '0')
  const { fee, remitted } = sendingFees(lines)
  const inGroup = (group: string): PurchaseLine[] => lines.filter(line => groupOf(line) === group)
  const idsOf = (group: string): string => inGroup(group).map(({ goods }) => goods.id).join(',')
  // Groups without lines are left out of the answer, so new_goods_list has no empty entries.
  const groups = (['all', 'selfetch', 'express'] as const).filter(group => inGroup(group).length)
  return {
    new_goods_list: Object.fromEntries(groups.map(group => [group, groupEntries(inGroup(group), world)])),
    all_goods_ids: idsOf('all'),
    selfetch_ids: idsOf('selfetch'),
    activity_type: [...new Set(lines.flatMap(({ goods }) => activityOf(goods)?.type ?? []))],
    need_address: lines.some(({ mode }) => mode === 'express' || mode === 'store') ? 1 : 0,
    goods_amount: inYuan(goodsAmount),
    score_amount: sumBy(lines, ({ points, count }) => points * count),
    activity_discount_money: inYuan(discountAmount),
    activity_discount_infos: [
      ...reductions.map(({ id, enough, amount }) => ({
        activity_id: id,
        activity_type: 'full_reduce',
        activity_title: reductionText(enough, amount),
        activity_discount_money: amount,
      })),
      ...(remitted ? [{ activity_id: 90, activity_type: 'free_shipping', activity_title: '包邮', activity_discount_money: inYuan(remitted) }] : []),
    ],
    dispatch_amount: inYuan(fee),
    dispatch_discount_money: inYuan(remitted),
    discount_fee: inYuan(discountAmount + couponAmount),
    pay_info: { pay_type: '微信、支付宝、钱包' },
    total_fee: inYuan(Math.max(goodsAmount - discountAmount - couponAmount, 0) + fee - remitted),
  }
}
