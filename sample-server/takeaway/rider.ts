/*
 * Shows where a rider is at a given moment. Nothing about the position is stored: it is worked out
 * anew from the order's stage, its recorded times and the clock, as a share of a way along
 * streets. The stage picks the way and the message, the elapsed time picks the point on it, and
 * the result is formatted for the guest's map.
 */
import type { RiderTrack } from '../../src/records/takeaway.ts'
import { sumBy } from '../amounts.ts'
import { blocksWithin, distance, type Point } from '../map/town.ts'
import { clockText } from '../time.ts'
import type { TakeawayOrder } from './model.ts'
import { destinationOf } from './pricing.ts'
import { metresText } from './restaurants.ts'

/** In seconds: riders are quick here, so that one can watch the whole way. */
export const riderTakes = { toAnswer: 5, toShop: 45, toGuest: 120 }

function cornerNear(point: Point): Point {
  // Only south-west corners are compared, but every corner is one of some block. At least one
  // block must come back for the point.
  const corners = blocksWithin(point, point).map(({ west, south }) => ({ longitude: west, latitude: south }))
  return corners.sort((one, other) => distance(one, point) - distance(other, point))[0]!
}

/** From the door to the next crossing, along one street and then another, and to the other door. */
function wayBetween(from: Point, to: Point): Point[] {
  const [first, last] = [cornerNear(from), cornerNear(to)]
  // Takes the longitude of one point and the latitude of the other, so each leg runs straight
  // north-south or east-west and never cuts through a block.
  const turn = (along: Point, across: Point): Point => ({ longitude: along.longitude, latitude: across.latitude })
  return [from, turn(from, first), first, turn(last, first), last, turn(to, last), to]
}

function placeOnWay(way: Point[], share: number): Point & { metresLeft: number } {
  const legs = way.slice(1).map((end, place) => ({ start: way[place]!, end, metres: distance(way[place]!, end) }))
  const length = sumBy(legs, ({ metres }) => metres)
  // With legs of 100 m and 200 m and a share of 0.5, ahead starts at 150; the first leg uses up
  // 100, and the rider stands 50 / 200 of the way along the second.
  let ahead = length * Math.min(share, 1)
  const metresLeft = length - ahead
  for (const { start, end, metres } of legs) {
    const between = (axis: keyof Point): number => start[axis] + ((end[axis] - start[axis]) * ahead) / metres
    // A leg of no length fails this test, so its division by zero is never evaluated.
    if (ahead < metres) return { longitude: between('longitude'), latitude: between('latitude'), metresLeft }
    ahead -= metres
  }
  return { ...way.at(-1)!, metresLeft: 0 }
}

function progressOf(order: TakeawayOrder, now: number) {
  const { shop, stage, times } = order
  if (stage === 'noget') {
    // This stage needs times.sent to be set.
    const share = (now - times.sent!) / riderTakes.toGuest
    return { state: 5, message: '骑手已取餐，正在配送', ...placeOnWay(wayBetween(shop, destinationOf(order)), share) }
  }
  if (stage !== 'nopick') return { state: 10, message: times.done ? '订单已送达' : '配送已取消', ...destinationOf(order), metresLeft: 0 }
  // The start is the same before and after a rider is found, so the marker does not jump when one
  // answers.
  const way = wayBetween(cornerNear({ longitude: shop.longitude + 0.004, latitude: shop.latitude - 0.003 }), shop)
  if (!times.riderFound) return { state: 1, message: '正在为您呼叫骑手', ...placeOnWay(way, 0) }
  return { state: 3, message: '骑手已接单，正赶往商家', ...placeOnWay(way, (now - times.riderFound) / riderTakes.toShop) }
}

/** When the food should be at the door. */
export function arrivalOf({ delivery, shop, times }: TakeawayOrder): number {
  if (delivery !== 'rider' || !times.accepted) return (times.paid ?? times.placed) + shop.minutes * 60
  // Once accepted but not yet sent, this is 5 + 45 + 120 = 170 seconds after acceptance; from
  // sending on, 120 seconds after that.
  return (times.sent ?? times.accepted + riderTakes.toAnswer + riderTakes.toShop) + riderTakes.toGuest
}

export function riderTrack(order: TakeawayOrder, now: number): RiderTrack {
  const { state, message, longitude, latitude, metresLeft } = progressOf(order, now)
  const guest = destinationOf(order)
  return {
    state,
    delivery_msg: message,
    expect_time: state === 3 || state === 5 ? clockText(arrivalOf(order)) : '',
    remain_distance: metresText(metresLeft),
    lat: latitude.toFixed(6),
    lng: longitude.toFixed(6),
    from_lat: order.shop.latitude,
    from_lng: order.shop.longitude,
    to_lat: guest.latitude,
    to_lng: guest.longitude,
  }
}
