import type { Parcel } from '../../src/records/parcel.ts'
import { hour, timeText } from '../time.ts'
import type { World } from '../world.ts'
import { companyOf } from './order-list.ts'
import { lineRecord } from './order-records.ts'
import { sentAt, type Order, type OrderLine } from './orders.ts'

/** The way of every parcel, in hours after it has left the seller. */
const stations = [
  { after: 0, status_name: '已揽收', content: '商家已发货，快递员已取件' },
  { after: 3, status_name: '运输中', content: '快件已到达始发地分拨中心' },
  { after: 14, status_name: '运输中', content: '快件已发往收件城市的转运中心' },
  { after: 40, status_name: '派送中', content: '快递员正在为您派送，请保持电话畅通' },
  { after: 46, status_name: '已签收', content: '快件已签收，感谢您的耐心等待' },
]

/** The latest first. A buyer who confirms the receipt early cuts the way short. */
function trackingOf(order: Order, line: OrderLine, now: number) {
  const way = stations.map(({ after, ...station }, id) => ({ id, ...station, time: sentAt(order, line) + after * hour }))
  const arrival = { ...way.at(-1)!, time: Math.min(way.at(-1)!.time, line.receivedAt ?? Infinity) }
  return [...way.slice(0, -1).filter(({ time }) => time <= arrival.time), arrival]
    .filter(({ time }) => time <= now)
    .map(({ time, ...station }) => ({ ...station, changedate: timeText(time) }))
    .reverse()
}

/** What has left its seller. Lines with one tracking number travel together, and so does all that the clock sends for one seller. */
export function parcelsOf(world: World, order: Order, lines = order.lines): Parcel[] {
  const now = world.now()
  const parcels = new Map<string, OrderLine[]>()
  for (const line of lines) {
    const hasLeft = order.paidAt && sentAt(order, line) <= Math.min(now, line.refundedAt ?? now)
    const number = line.shipment?.no ?? `YD${order.order_sn.slice(-10)}${companyOf(world, line)}`
    if (line.mode === 'express' && hasLeft) parcels.set(number, [...(parcels.get(number) ?? []), line])
  }
  return [...parcels].map(([express_no, inside]) => ({
    id: inside[0]!.id,
    express_name: inside[0]!.shipment?.name ?? '云达快递',
    express_no,
    item: inside.map(line => lineRecord(order, line, now)),
    log: trackingOf(order, inside[0]!, now),
  }))
}
