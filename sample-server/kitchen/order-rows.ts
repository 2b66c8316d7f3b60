/*
 * Turns takeaway orders into the rows that a restaurant's staff get to see. `ordersOf` picks the
 * paid orders of a shop, `orderRow` takes the order's general record and lays the delivery, the
 * destination, the money and the texts of the times over it, and `requestRow` lays the refund
 * request over that. Nothing is kept between calls: the caller hands in `now`, and the state of a
 * delivery is worked out from it.
 */
import type { StoreOrderRow } from '../../src/records/restaurant.ts'
import { inCents, inYuan } from '../amounts.ts'
import { orderRecord, textOf } from '../takeaway/order-record.ts'
import type { Restaurant, TakeawayOrder } from '../takeaway/model.ts'
import { incomeOf, waitsForRefund } from '../takeaway/orders.ts'
import { destinationOf } from '../takeaway/pricing.ts'
import { arrivalOf, riderTrack } from '../takeaway/rider.ts'
import { takeawayOf } from '../takeaway/state.ts'
import { minute } from '../time.ts'
import type { World } from '../world.ts'

/** A restaurant knows only of the orders that were paid. The latest first. */
export const ordersOf = (world: World, shop: Restaurant): TakeawayOrder[] =>
  takeawayOf(world)
    .orders.filter(order => order.shop === shop && order.times.paid)
    .sort((one, other) => other.times.paid! - one.times.paid! || other.id - one.id)

/**
 * The time itself is the mark: an order is done as soon as `times.done` is set, whatever its
 * `stage` says.
 */
export const isDone = ({ times }: TakeawayOrder): boolean => times.done !== undefined
export const isCalledOff = ({ times }: TakeawayOrder): boolean => times.cancelled !== undefined

function discountText({ prices: { reduction, newcomer, fullDelivery, delivery } }: TakeawayOrder): string {
  // Amounts are yuan written as text, so they are compared and subtracted in cents, and a
  // reduction of nothing drops out. A full delivery fee of 5.50 of which 3.00 is charged shows as
  // "免配送费 -￥2.50".
  const reductions = { 满减: reduction?.amount ?? '0', 新客立减: newcomer, 免配送费: inYuan(inCents(fullDelivery) - inCents(delivery)) }
  return Object.entries(reductions)
    .flatMap(([name, amount]) => (inCents(amount) ? `${name} -￥${amount}` : []))
    .join('，')
}

/**
 * Only an accepted order that a rider brings has a track; the others get empty texts and status 0.
 * The expected time is in whole minutes, rounded up and at least 1: a minute and a half gives 2,
 * and a late courier still shows 1.
 */
function deliveryOf(order: TakeawayOrder, now: number) {
  const track = order.delivery === 'rider' && order.times.accepted ? riderTrack(order, now) : undefined
  const way = { delivery_msg: track?.delivery_msg ?? '', distance: track?.remain_distance ?? '' }
  return {
    courier: order.courier && { ...order.courier, ...way, expect_time: Math.max(Math.ceil((arrivalOf(order) - now) / minute), 1) },
    delivery_status: track?.state ?? 0,
    dispatch_status: isDone(order) ? 2 : Number(order.times.sent !== undefined),
  }
}

/**
 * The order of the spreads matters: delivery and destination replace fields of the record, and the
 * fields written out below replace them all. Line totals are multiplied in cents, so 3 at 12.50
 * come to 37.50. A reason for cancelling wins over the reason of the refund request.
 */
export function orderRow(order: TakeawayOrder, now: number): StoreOrderRow {
  const { times, refundRequest, cancellation } = order
  const record = orderRecord(order, now)
  return {
    ...record,
    ...deliveryOf(order, now),
    ...destinationOf(order),
    status: order.stage === 'refund_finish' ? -1 : record.status,
    item: record.item.map(line => ({ ...line, goods_amount: inYuan(inCents(`${line.goods_price}`) * Number(line.goods_num)) })),
    expect_get_time: record.pick_time,
    discount_text: discountText(order),
    expect_profit: incomeOf(order),
    income: incomeOf(order),
    paytime_wait: times.paid,
    receive_time: textOf(times.accepted),
    dispatch_time: textOf(times.sent ?? times.riderFound),
    dispatch_finish_time: textOf(times.done),
    cancel_time: textOf(times.cancelled),
    refund_time: textOf(refundRequest?.time),
    refund_msg: cancellation?.reason ?? refundRequest?.reason ?? '',
  }
}

/** Among the requests for a refund, `status` 1 marks those that are undecided. */
export const requestRow = (order: TakeawayOrder, now: number): StoreOrderRow => ({
  ...orderRow(order, now),
  status: waitsForRefund(order) ? 1 : 2,
  refund_msg: order.refundRequest?.reason ?? '',
})
