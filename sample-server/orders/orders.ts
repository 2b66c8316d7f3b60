/*
 * Holds the orders of a world and the rules by which they are placed, paid, closed and moved
 * along. createOrder reads the purchase, looks for problems, and only then takes stock, offers,
 * coupon and points, and sets a timer that closes the order if it stays unpaid. markPaid and
 * cancelOrder end the waiting, and close undoes what createOrder has taken. An order stores
 * timestamps rather than a stage: lineStage and stageOf work the stage out from them and the
 * current time.
 */
import type { DeliveryMode } from '../../src/records/checkout.ts'
import type { LadderStep } from '../../src/records/goods.ts'
import { inYuan, sumBy } from '../amounts.ts'
import type { Fields } from '../answer.ts'
import { addressBookOf } from '../people/addresses.ts'
import type { Address } from '../people/data/addresses.ts'
import type { User } from '../people/users.ts'
import type { ActivityType, Offer } from '../shop/data/activities.ts'
import { activityOf, activityRecord, goodsPicture, goodsRow } from '../shop/goods-records.ts'
import { anyGoods, shopOf, type UserCoupon } from '../shop/state.ts'
import { day, hour, minute } from '../time.ts'
import type { Receipt } from '../wallet/cashier.ts'
import { balanceOf, credit, debit } from '../wallet/ledger.ts'
import { defineEvent, defineState, type World } from '../world.ts'
import { priceOrder, readPurchase, type Purchase } from './pricing.ts'

/** What happens to an order when nobody does anything: the clock decides. */
const timeToPay = 30 * minute
/**
 * Counts from the payment, or from readyAt where that is set, unless a shipment records the real
 * time.
 */
const timeToSend = 2 * hour
/**
 * Counts from the sending. After that a line is treated as received even if the buyer never
 * confirms.
 */
const timeToReceive = 10 * day

/**
 * A stage is computed on each request and not saved, so nothing has to be updated when time
 * passes.
 */
export type OrderStage = 'nopay' | 'closed' | 'nosend' | 'noget' | 'nocomment' | 'done'

export interface PickupPerson {
  id: number
  userId: number
  consignee: string
  phone: string
  is_default: 1
}

/** What a seller has handed to a carrier. */
export interface Shipment {
  name: string
  code: string
  /** The tracking number. */
  no: string
  sentAt: number
}

export interface OrderLine {
  /**
   * Drawn from the same world.newId as the ids of orders, which lets findOrder take either kind.
   */
  id: number
  goodsId: number
  specId: number
  count: number
  title: string
  image: string
  specText: string
  /**
   * For one piece, in yuan. Like the title and the image it is fixed when the order is placed.
   */
  price: string
  mode: DeliveryMode
  /** The pickup point. */
  storeId: number
  date: string
  phone: string
  /** What the buyer shows at the pickup point. */
  pickupCode: string
  /**
   * The offer object itself, not a copy: its sold count is changed through this reference, and
   * offerProblem recognises it by identity.
   */
  offer?: Offer
  /** Without it, the clock sends the line. */
  shipment?: Shipment
  receivedAt?: number
  commentedAt?: number
  refundedAt?: number
}

export interface Order {
  id: number
  userId: number
  order_sn: string
  lines: OrderLine[]
  address?: Address
  person?: PickupPerson
  remark: string
  coupon?: UserCoupon
  /**
   * Taken from the balance when the order is created and returned by close.
   */
  points: number
  /**
   * In yuan, as texts. The delivery amount already has its discount taken off.
   */
  amounts: { goods_amount: string; dispatch_amount: string; discount_fee: string; total_fee: string }
  activityType?: ActivityType
  /** What neighbours pay who buy together. */
  collage?: LadderStep[]
  buyType: string
  /**
   * The team that the buyer joins. Whoever starts one gets the id of their own order, and without
   * a team it is 0.
   */
  grouponId: number
  createdAt: number
  /** When it closes unless it is paid. */
  expiresAt: number
  payType: string
  paidAt?: number
  /** A team's order counts as placed only when the team is complete: Infinity until then. */
  readyAt?: number
  /** Missing where there was nothing to pay. */
  receipt?: Receipt
  /** Cancelled by the buyer, or never paid. */
  closed?: 'cancelled' | 'expired'
}

export const orderBookOf = defineState((): { orders: Order[]; pickupPeople: PickupPerson[] } => ({
  orders: [],
  pickupPeople: [{ id: 81, userId: 8, consignee: '李四', phone: '13900139000', is_default: 1 }],
}))

export const orderPaid = defineEvent<Order>()

/** When a line leaves the shop: at once where nothing travels. */
export const sentAt = (order: Order, { mode, shipment }: OrderLine): number =>
  shipment?.sentAt ?? (order.readyAt ?? order.paidAt!) + (mode === 'express' || mode === 'store' ? timeToSend : 0)

/**
 * The order of the checks matters. A closed order stays closed whatever its times say, and sentAt
 * may be called only once paidAt is known. An express line paid at noon is 'nosend' until 14:00
 * and 'noget' for the ten days after that. With readyAt at Infinity neither time is ever reached,
 * so the line remains 'nosend'.
 */
export function lineStage(order: Order, line: OrderLine, now: number): OrderStage {
  if (order.closed) return 'closed'
  if (!order.paidAt) return 'nopay'
  if (line.commentedAt || line.refundedAt) return 'done'
  if (line.receivedAt || now >= sentAt(order, line) + timeToReceive) return 'nocomment'
  return now >= sentAt(order, line) ? 'noget' : 'nosend'
}

/**
 * From least to most advanced, because stageOf takes the first match. An order with one line
 * 'done' and another 'noget' is therefore 'noget'.
 */
const stagesInOrder: OrderStage[] = ['closed', 'nopay', 'nosend', 'noget', 'nocomment', 'done']

/** An order is as far as its slowest line. */
export function stageOf(order: Order, now: number): OrderStage {
  const stages = order.lines.map(line => lineStage(order, line, now))
  // A match exists as long as the order has at least one line.
  return stagesInOrder.find(stage => stages.includes(stage))!
}

/** Gives back what an unpaid order has kept from others. */
function close(world: World, order: Order, reason: 'cancelled' | 'expired'): void {
  // Marks the order as closed, but doesn't check whether it already was. Callers have to, or stock
  // and points would be returned twice.
  order.closed = reason
  credit(world, { userId: order.userId, coin: 'SCORE', amount: String(order.points), note: '订单关闭退回', kind: 'refund' })
  if (order.coupon) order.coupon.status = 'no_use'
  for (const { goodsId, specId, count, offer } of order.lines) {
    // The exact reverse of what createOrder adds. Both places have to change together.
    anyGoods(world, goodsId).sold[specId]! -= count
    if (offer) offer.sold -= count
  }
}

/** A user's orders, the newest first. */
export function ordersOf(world: World, user: User): Order[] {
  const orders = orderBookOf(world).orders.filter(({ userId }) => userId === user.id)
  // The filter above made a new array, so sorting doesn't disturb the order book. Orders of the
  // same second are told apart by id, the higher one first.
  return orders.sort((one, other) => other.createdAt - one.createdAt || other.id - one.id)
}

/** Pages name an order by its own id or by that of one of its lines. */
export const findOrder = (world: World, user: User, id: number): Order | undefined =>
  ordersOf(world, user).find(order => order.id === id || order.lines.some(line => line.id === id))

export const personOf = (world: World, user: User): PickupPerson | undefined =>
  orderBookOf(world).pickupPeople.find(({ userId }) => userId === user.id)

/** What a seller's own promotion has against a line. Its limit holds for all orders of one buyer together. */
function offerProblem({ lines, buyType }: Purchase, { goods, offer }: Purchase['lines'][number], world: World, user: User): string {
  const { activity } = goods
  // A flash sale applies to everyone, other promotions only if the buyer chose to buy that way.
  if (!activity || (activity.type !== 'seckill' && activity.type !== buyType)) return ''
  if (activity.period!.start > world.now()) return '活动还未开始'
  const pieces = (all: { count: number }[]): number => sumBy(all, ({ count }) => count)
  // Adds up all lines of the purchase that use the offer. With a stock of 10 and 8 sold, lines of
  // 2 and 1 pieces make 11 and are refused. A spec without an offer counts as sold out too.
  if (!offer || offer.sold + pieces(lines.filter(line => line.offer === offer)) > offer.stock) return '活动商品已抢完'
  const offers = Object.values(activity.offers!)
  // Closed orders don't use up the limit, unpaid ones that are still open do.
  const earlier = ordersOf(world, user).flatMap(order => (order.closed ? [] : order.lines))
  const own = [...earlier.filter(({ goodsId }) => goodsId === goods.id), ...lines.filter(line => line.goods === goods)]
  const taken = pieces(own.filter(line => offers.includes(line.offer!)))
  // The count includes the present purchase: with a limit of 2, one piece earlier and two now make
  // 3 and are refused. No limit, or 0, means that any number may be bought.
  return activity.limit && taken > activity.limit ? `该商品每人限购${activity.limit}件` : ''
}

/**
 * Returns the first problem it meets, or an empty string. It changes nothing, so createOrder can
 * stop here without having to undo anything.
 */
function findProblem(purchase: Purchase, address: Address | undefined, world: World, user: User): string {
  const { lines, isForPoints } = purchase
  const againstOffer = lines.map(line => offerProblem(purchase, line, world, user)).find(Boolean)
  if (againstOffer) return againstOffer
  for (const { goods, spec, count } of lines) {
    // The same spec may stand in several lines. Two lines of 3 pieces need 6, which a stock of 5
    // can't serve although each line alone would fit.
    const wanted = sumBy(lines.filter(line => line.spec.id === spec.id), line => line.count)
    if (wanted > spec.stock) return `${goods.title.split(' ')[0]}库存不足`
    const activity = activityOf(goods)
    const stage = activity?.type === 'seckill' && activityRecord(activity, world.now()).status_code
    if (stage === 'waiting' || stage === 'end') return stage === 'end' ? '活动已结束' : '活动还未开始'
    if (activity?.limit && count > activity.limit) return `该商品每人限购${activity.limit}件`
  }
  // Lines that are picked up or delivered automatically need no address.
  if (!address && lines.some(({ mode }) => mode === 'express' || mode === 'store')) return '请选择收货地址'
  if (lines.some(({ mode }) => mode === 'selfetch')) {
    // A phone given with each pickup line is enough, otherwise a saved pickup person is required.
    if (!personOf(world, user) && lines.some(({ mode, phone }) => mode === 'selfetch' && !phone)) return '请填写提货人信息'
    if (lines.some(({ mode, storeId }) => mode === 'selfetch' && !storeId)) return '请选择自提点'
  }
  const points = sumBy(lines, line => line.points * line.count)
  // Points are compared with the balance only when the purchase is paid in points.
  return isForPoints && points > Number(balanceOf(world, user.id, 'SCORE')) ? '积分不足' : ''
}

/**
 * The same id gives the same digits each time: id 1 with length 10 becomes 0007919317. The factor
 * shares no divisor with 10, so ids below 10 to the power of length get different digits as long
 * as the product stays an exact integer.
 */
const digits = (id: number, length: number): string => String((id * 7_919_317) % 10 ** length).padStart(length, '0')

/** Turns a checkout's request into an order, or says why not. */
export function createOrder(fields: Fields, world: World, user: User): Order | string {
  const purchase = readPurchase(fields, world, user)
  if (typeof purchase === 'string') return purchase
  const addressId = fields.number('address_id')
  // An address of another user isn't found, which then counts as having chosen none.
  const address = addressBookOf(world).find(({ id, userId }) => id === addressId && userId === user.id)
  const problem = findProblem(purchase, address, world, user)
  if (problem) return problem

  const { lines, buyType, coupon, isForPoints } = purchase
  const { goods_amount, dispatch_amount, discount_fee, total_fee, dispatch_discount_money, score_amount } = priceOrder(purchase, world)
  // Needed before the order is built, because the order number and the id of a new team derive
  // from it.
  const id = world.newId()
  // Address and goods data are copied as they are now. The order number is the UTC date in eight
  // digits followed by ten digits from the id. The delivery amount is rounded to whole cents after
  // the subtraction: 8.00 less 8.00 is stored as 0.00. The goods with the shortest time to pay set
  // the deadline for the whole order.
  const order: Order = {
    id,
    userId: user.id,
    order_sn: `${new Date(world.now() * 1000).toISOString().slice(0, 10).replaceAll('-', '')}${digits(id, 10)}`,
    lines: lines.map(({ goods, spec, count, price, offer, mode, storeId, date, phone }) => {
      const lineId = world.newId()
      return {
        id: lineId,
        goodsId: goods.id,
        specId: spec.id,
        count,
        title: goods.title,
        image: goodsPicture(goods),
        specText: spec.goods_sku_text,
        price: inYuan(price),
        offer,
        mode,
        storeId,
        date,
        phone,
        pickupCode: mode === 'selfetch' ? digits(lineId, 12) : '',
      }
    }),
    address: address && { ...address },
    person: personOf(world, user),
    remark: fields.records('split_goods_list')[0]?.text('remark') ?? '',
    coupon,
    points: score_amount,
    amounts: {
      goods_amount,
      dispatch_amount: inYuan(Math.round((Number(dispatch_amount) - Number(dispatch_discount_money)) * 100)),
      discount_fee,
      total_fee,
    },
    activityType: activityOf(lines[0]!.goods)?.type,
    collage: buyType === 'groupon_shequ' ? goodsRow(lines[0]!.goods, world).collage : undefined,
    buyType,
    grouponId: fields.number('groupon_id') || (buyType === 'groupon' ? id : 0),
    createdAt: world.now(),
    expiresAt: world.now() + Math.min(...lines.map(({ goods }) => goods.activity?.timeToPay ?? timeToPay)),
    payType: '',
  }
  // From here on the order holds its goods back from others, before any payment. A spec that has
  // not been sold yet starts from 0.
  for (const { goods, spec, count, offer } of lines) {
    goods.sold[spec.id] = (goods.sold[spec.id] ?? 0) + count
    if (offer) offer.sold += count
  }
  if (coupon) coupon.status = 'used'
  debit(world, { userId: user.id, coin: 'SCORE', amount: String(score_amount), note: '积分兑换商品', kind: 'payment' })
  // Buying directly from a goods page leaves the cart alone, even if the same spec lies in it.
  if (fields.text('from') === 'cart') {
    const isOrdered = (specId: number): boolean => lines.some(({ spec }) => spec.id === specId)
    shopOf(world).cart = shopOf(world).cart.filter(({ userId, specId }) => userId !== user.id || !isOrdered(specId))
  }
  orderBookOf(world).orders.push(order)
  // The timer isn't removed on payment or cancellation, so it has to look at the order again when
  // it fires. Without the check a paid order would be closed, and a cancelled one would return its
  // goods a second time.
  world.after(order.expiresAt - world.now(), () => {
    if (!order.paidAt && !order.closed) close(world, order, 'expired')
  })
  // Nothing is left to pay.
  if (Number(total_fee) === 0) markPaid(world, order, isForPoints ? 'score' : 'wallet')
  return order
}

export const billOf = ({ amounts, order_sn }: Order) => ({ amount: amounts.total_fee, subject: `Tovami 订单 ${order_sn}` })

/** The money has arrived. */
export function markPaid(world: World, order: Order, payType: string, receipt?: Receipt): void {
  // All fields are set before the event goes out, so that listeners of orderPaid meet an order
  // that is already paid.
  order.receipt = receipt
  order.paidAt = world.now()
  order.payType = payType
  orderPaid.emit(world, order)
}

/** Only an order that nobody has paid can be cancelled. */
export function cancelOrder(world: World, order: Order): boolean {
  // The stage rules out closed orders as well as paid ones, so cancelling twice returns false the
  // second time and gives nothing back again.
  if (stageOf(order, world.now()) !== 'nopay') return false
  close(world, order, 'cancelled')
  return true
}
