/*
 * Moves takeaway orders from placing to review, cancellation or refund. After its own checks and
 * work a step calls moveOn, which logs the change, calls off the former timer and plans what
 * nextStep returns. Where a restaurant has an owner, accepting, cooking and refunds wait for that
 * person; elsewhere timers do it. Orders are altered in place, and the timers are kept per world
 * by order id.
 */
import { inCents, inYuan } from '../amounts.ts'
import { Refused } from '../answer.ts'
import { findUser } from '../people/users.ts'
import { minute, startOfDay, timeDigits } from '../time.ts'
import { refund, type Receipt } from '../wallet/cashier.ts'
import { grantDividend } from '../wallet/dividends.ts'
import { credit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { riders } from './data/restaurants.ts'
import type { Courier, Stage, TakeawayOrder, Wish } from './model.ts'
import { priceOf } from './pricing.ts'
import { riderTakes } from './rider.ts'
import { takeawayOf } from './state.ts'

// The steps of an order. Each refuses where it doesn't fit the stage, and sets going whatever follows by itself.

const timeToPay = 15 * minute
/** In seconds, for a restaurant that runs by itself. */
const shopTakes = { toAccept: 3, toCook: minute, toDeliver: 2 * minute, toHandOver: 3 * minute, toRefund: 30 }
const underWay: Stage[] = ['nopick', 'nosend', 'noget']

export const deadlineOf = ({ times }: TakeawayOrder): number => times.placed + timeToPay
export const waitsForRefund = ({ refundRequest }: TakeawayOrder): boolean => refundRequest?.outcome === 'waiting'
/**
 * The stage itself is kept under a waiting request, so declining it brings the former code back.
 */
export const statusCodeOf = (order: TakeawayOrder) => (waitsForRefund(order) ? 'refund_ing' : order.stage)
export const billOf = ({ prices, sn }: TakeawayOrder) => ({ amount: prices.total, subject: `外卖订单 ${sn}` })

/** What is left for the restaurant after refunds and the rider's fee. */
export function incomeOf({ prices, receipt, delivery }: TakeawayOrder): string {
  const riderFee = delivery === 'rider' ? inCents(prices.delivery) : 0
  // Of 30.00 with a rider's fee of 5.00, 25.00 is left; with 28.00 refunded the result would be
  // negative and is held at 0.
  return inYuan(Math.max(inCents(prices.total) - inCents(receipt?.refunded ?? '0') - riderFee, 0))
}

/** The guest's own order, by its id or its number. */
export function orderOf(world: World, userId: number, name: string): TakeawayOrder {
  // The user is part of the match, so another guest's order is refused just like one that doesn't
  // exist.
  const order = takeawayOf(world).orders.find(one => one.userId === userId && [String(one.id), one.sn].includes(name))
  if (!order) throw new Refused('订单不存在')
  return order
}

/** Why it can't be paid, or nothing. */
export function paymentProblem({ receipt, stage, cancellation }: TakeawayOrder): string {
  if (stage === 'cancel') return cancellation?.by === 'clock' ? '订单已过期' : '订单已取消'
  return receipt ? '订单已支付' : ''
}

function expectStage(order: TakeawayOrder, ...stages: Stage[]): void {
  // A waiting request blocks each step that checks its stage here, which is why granting and
  // declining go through waitingRequest instead.
  if (waitsForRefund(order)) throw new Refused('退款申请正在处理中')
  if (!stages.includes(order.stage)) throw new Refused('订单状态已变化，请刷新后重试')
}

/** What happens to the order if nobody does anything, and after how many seconds. */
function nextStep(world: World, order: TakeawayOrder): [seconds: number, step: () => void] | undefined {
  const { stage, shop, delivery } = order
  // This has to come first: the order keeps its stage while a request waits, and the lines below
  // would plan its normal course.
  if (waitsForRefund(order)) return shop.ownerId ? undefined : [shopTakes.toRefund, () => grantRefund(world, order)]
  if (stage === 'nopay') return [timeToPay, () => cancelOrder(world, order, { by: 'clock', reason: '超时未支付' })]
  // A rider's order is planned twice in nopick: first to find a rider, then, with the courier set,
  // to collect the meal.
  if (stage === 'nopick' && !order.courier) return [riderTakes.toAnswer, () => findRider(world, order)]
  if (stage === 'nopick') return [riderTakes.toShop, () => sendOrder(world, order, order.courier!)]
  if (stage === 'noget' && delivery === 'rider') return [riderTakes.toGuest, () => completeOrder(world, order)]
  // The steps above run by themselves for all restaurants. From here on an owner has to act, so
  // nothing is planned.
  if (shop.ownerId) return undefined
  if (stage === 'waitreceive') return [shopTakes.toAccept, () => acceptOrder(world, order)]
  if (stage === 'nosend' && delivery === 'own') return [shopTakes.toCook, () => sendOrder(world, order, shop.couriers[0]!)]
  if (stage === 'nosend') return [shopTakes.toHandOver, () => completeOrder(world, order)]
  return stage === 'noget' ? [shopTakes.toDeliver, () => completeOrder(world, order)] : undefined
}

/** By the order's id: how its next step is called off. */
const plansOf = defineState(() => new Map<number, (() => void) | undefined>())

function moveOn(world: World, order: TakeawayOrder, stage: Stage, remark: string, time?: keyof TakeawayOrder['times']): void {
  order.stage = stage
  order.log.push({ remark, time: world.now() })
  if (time) order.times[time] = world.now()
  // Without this a paid order would still be cancelled by its payment timeout.
  plansOf(world).get(order.id)?.()
  // The plan is read from the order as it stands now, so callers set the courier or the refund
  // outcome before they call moveOn.
  const next = nextStep(world, order)
  plansOf(world).set(order.id, next && world.after(...next))
}

function countSales(world: World, { lines }: TakeawayOrder, sign: 1 | -1): void {
  for (const { dish: ordered, count } of lines) {
    // The order's line holds a copy, so the counts go to the dish on the menu, and one no longer
    // there is passed over. Ordering 2 turns a stock of 20 into 18; cancelling makes it 20 again.
    const dish = takeawayOf(world).dishes.find(({ id }) => id === ordered.id)
    if (dish) dish.sales += sign * count
    if (dish?.stock !== undefined) dish.stock -= sign * count
  }
}

/** Checks nothing: that is for whoever takes the wish from a guest. */
export function placeOrder(world: World, wish: Wish, details: Partial<Pick<TakeawayOrder, 'remark' | 'pickupAt' | 'receiver'>> = {}) {
  const id = world.newId()
  const guest = findUser(world, wish.userId)!
  const address = wish.way === 'store' ? structuredClone(wish.address) : undefined
  // The copies and computed fields follow the spread, so they replace the wish's own lines and
  // address.
  const order: TakeawayOrder = {
    ...wish,
    id,
    sn: `W${timeDigits(world.now()).slice(0, 12)}${id}`,
    lines: structuredClone(wish.lines),
    address,
    delivery: wish.way === 'store' ? wish.shop.delivery : 'none',
    prices: priceOf(world, wish),
    remark: details.remark ?? '',
    pickupAt: wish.way === 'selfetch' ? (details.pickupAt ?? world.now() + 30 * minute) : undefined,
    receiver: address ?? details.receiver ?? { consignee: guest.nickname, phone: guest.mobile },
    stage: 'nopay',
    times: { placed: world.now() },
    log: [],
  }
  takeawayOf(world).orders.push(order)
  // Stock is taken on placing, not on paying; an order that lapses unpaid gives it back through
  // cancelOrder.
  countSales(world, order, 1)
  moveOn(world, order, 'nopay', '订单已提交')
  return order
}

export function payOrder(world: World, order: TakeawayOrder, receipt: Receipt): void {
  expectStage(order, 'nopay')
  const today = startOfDay(world.now())
  // This order has no paid time yet and doesn't count itself: after four payments today it becomes
  // number 5. Orders cancelled after payment still count, so no number is given twice. Shops are
  // compared by identity, so orders must share one object.
  const earlier = takeawayOf(world).orders.filter(({ shop, times }) => shop === order.shop && startOfDay(times.paid ?? 0) === today)
  Object.assign(order, { receipt, number: earlier.length + 1 })
  moveOn(world, order, 'waitreceive', '支付成功', 'paid')
}

export function acceptOrder(world: World, order: TakeawayOrder): void {
  expectStage(order, 'waitreceive')
  moveOn(world, order, order.delivery === 'rider' ? 'nopick' : 'nosend', '商家已接单', 'accepted')
}

function findRider(world: World, order: TakeawayOrder): void {
  // Order 7 takes index 1 of the three riders, 吴师傅. The stage stays nopick, and the courier is
  // what lets nextStep go on.
  order.courier = riders[order.id % riders.length]
  moveOn(world, order, 'nopick', '骑手已接单', 'riderFound')
}

export function sendOrder(world: World, order: TakeawayOrder, courier: Courier): void {
  if (order.delivery === 'none') throw new Refused('自取订单无需配送')
  expectStage(order, order.delivery === 'rider' ? 'nopick' : 'nosend')
  order.courier = { ...courier }
  moveOn(world, order, 'noget', order.delivery === 'rider' ? '骑手已取餐' : '商家已送出', 'sent')
}

function payRestaurant(world: World, order: TakeawayOrder): void {
  const [userId, amount] = [order.shop.ownerId, incomeOf(order)]
  if (userId && inCents(amount) > 0) credit(world, { userId, coin: 'VT', purse: 'store', amount, note: billOf(order).subject })
}

function grantDividends(world: World, { userId, lines }: TakeawayOrder): void {
  for (const { dish, count } of lines) {
    // Two portions of a dish that shares 7 VT and 3 VQC grant 14 and 6.
    for (const { coin, yuan } of dish.dividend?.shares ?? []) grantDividend(world, userId, coin, String(yuan * count))
  }
}

/** Delivered, or fetched. */
export function completeOrder(world: World, order: TakeawayOrder): void {
  // The check stands before any payment: a repeated call finds nocomment and is refused, so income
  // and dividends aren't paid twice.
  expectStage(order, order.delivery === 'none' ? 'nosend' : 'noget')
  payRestaurant(world, order)
  grantDividends(world, order)
  moveOn(world, order, 'nocomment', order.delivery === 'none' ? '已到店自取' : '订单已送达', 'done')
}

export function closeReviewedOrder(world: World, order: TakeawayOrder): void {
  if (order.stage !== 'nocomment') throw new Refused(order.stage === 'finish' ? '该订单已评价' : '订单尚未完成')
  moveOn(world, order, 'finish', '已评价')
}

/** Everything unless an amount is named; the rest is the restaurant's. */
function payBack(world: World, order: TakeawayOrder, amount?: string): void {
  // An unpaid order has nothing to return, and no income for the restaurant either.
  if (!order.receipt) return
  refund(world, order.receipt, `退款：${billOf(order).subject}`, amount)
  // It follows the refund because incomeOf subtracts the refunded sum: of 30.00 with 20.00
  // returned and no rider's fee, the owner gets 10.00.
  payRestaurant(world, order)
}

/** A guest can cancel until the order is accepted, the restaurant until it is complete. */
export function cancelOrder(world: World, order: TakeawayOrder, why: NonNullable<TakeawayOrder['cancellation']>, amount?: string): void {
  // The next check lets these stages pass for the restaurant's sake, so a guest has to be stopped
  // here.
  if (why.by === 'guest' && underWay.includes(order.stage)) throw new Refused('商家已接单，如需取消请申请退款')
  expectStage(order, 'nopay', 'waitreceive', ...underWay)
  payBack(world, order, amount)
  order.cancellation = why
  countSales(world, order, -1)
  moveOn(world, order, 'cancel', '订单已取消', 'cancelled')
}

export function askForRefund(world: World, order: TakeawayOrder, reason: string): void {
  expectStage(order, ...underWay)
  order.refundRequest = { reason, time: world.now(), outcome: 'waiting' }
  // The stage doesn't change, but moveOn is needed to stop the running timer; a restaurant without
  // an owner then gets one for the refund.
  moveOn(world, order, order.stage, '已申请退款')
}

function waitingRequest(order: TakeawayOrder) {
  if (!waitsForRefund(order)) throw new Refused('没有待处理的退款申请')
  return order.refundRequest!
}

export function grantRefund(world: World, order: TakeawayOrder, amount?: string): void {
  const request = waitingRequest(order)
  // The request is marked only after the payment, so if that throws it is still waiting and can be
  // answered again.
  payBack(world, order, amount)
  request.outcome = 'granted'
  moveOn(world, order, 'refund_finish', '商家已退款', 'cancelled')
}

/** The order goes on where it stood. */
export function declineRefund(world: World, order: TakeawayOrder): void {
  waitingRequest(order).outcome = 'declined'
  // The stage's timer starts afresh at full length, however much of it had run before the request.
  moveOn(world, order, order.stage, '商家拒绝退款')
}
