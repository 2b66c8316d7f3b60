/*
 * Builds the view of an order in a list, where each line shows its own part of the discount, the
 * delivery fee and the payment. shareOf splits the order's amounts in whole cents, listedOrder
 * sorts the lines into groups by delivery and adds the shares up for each group. The stage filter
 * and the lookup of a line's company are shared with the answers.
 */
import { inCents, inYuan, sumBy } from '../amounts.ts'
import { anyGoods, shopOf } from '../shop/state.ts'
import type { World } from '../world.ts'
import { lineRecord, orderRecord } from './order-records.ts'
import { lineStage, type Order, type OrderLine } from './orders.ts'
import { findStore, storeRecord } from './pickup-stores.ts'

/** Spreads an amount over lines by their weights, to the cent. */
function spread(amount: number, weights: number[]): number[] {
  // Rounds running totals instead of single shares, so that the shares add up to the amount: 100
  // over weights 1, 1, 1 has the totals 33, 67, 100 and gives 33, 34, 33. If all weights are 0,
  // the divisor 1 prevents a division by zero and each share is 0.
  const upTo = (place: number): number => Math.round((amount * sumBy(weights.slice(0, place), Number)) / (sumBy(weights, Number) || 1))
  return weights.map((_, place) => upTo(place + 1) - upTo(place))
}

const isSent = ({ mode }: OrderLine): boolean => mode === 'express' || mode === 'store'

export const companyOf = (world: World, { goodsId }: OrderLine): number => anyGoods(world, goodsId).companyId

/** A line's part of its order's amounts, in cents. */
export function shareOf(order: Order, line: OrderLine) {
  // The line has to be the very object in order.lines, a copy wouldn't be found.
  const place = order.lines.indexOf(line)
  const costs = order.lines.map(({ price, count }) => inCents(price) * count)
  const discount = spread(inCents(order.amounts.discount_fee), costs)[place]!
  // Only lines that travel carry the fee. With 40.00 by express, 10.00 for pickup, a discount of
  // 5.00 and a fee of 8.00, the first line pays 40 - 4 + 8 = 44.00 and the second 10 - 1 = 9.00,
  // together the 53.00 of the order.
  const fee = spread(inCents(order.amounts.dispatch_amount), order.lines.map((one, index) => (isSent(one) ? costs[index]! : 0)))[place]!
  return { discount, fee, paid: costs[place]! - discount + fee }
}

/** An order as the list shows it: its goods grouped by the way they reach the buyer. */
export function listedOrder(order: Order, world: World) {
  const now = world.now()
  const { id, status, status_desc, btns, ext_arr } = orderRecord(order, now)
  const shares = order.lines.map(line => shareOf(order, line))

  const group = (fits: (line: OrderLine) => boolean) => {
    // Places are kept rather than lines, because shares is read by the same index.
    const places = order.lines.map((_, place) => place).filter(place => fits(order.lines[place]!))
    const pay = (place: number): number => shares[place]!.paid
    const data = places.map(place => {
      const record = lineRecord(order, order.lines[place]!, now)
      return {
        ...record,
        order_sn: order.order_sn,
        status,
        status_name: record.status_name || status_desc,
        btns,
        discount_fee: inYuan(shares[place]!.discount),
        dispatch_fee: inYuan(shares[place]!.fee),
        pay_price: inYuan(pay(place)),
      }
    })
    return {
      data,
      status,
      status_name: data[0]?.status_name ?? '',
      discount_fee: inYuan(sumBy(places, place => shares[place]!.discount)),
      pay_price: inYuan(sumBy(places, pay)),
    }
  }

  // Different pickup points in the order of their first line: the first fills selfetch, the second
  // selfetchsecond.
  const points = [...new Set(order.lines.filter(({ mode }) => mode === 'selfetch').map(({ storeId }) => storeId))]
  // Without such a point the 0 matches no line, since createOrder refuses a pickup line that has
  // no storeId. The group is then empty.
  const fetchedAt = (point = 0) => {
    const store = findStore(point)
    return { ...group(({ mode, storeId }) => mode === 'selfetch' && storeId === point), store_name: store ? storeRecord(store).name : '' }
  }
  const brought = order.lines.find(({ mode }) => mode === 'store')
  const seller = brought && shopOf(world).companies.find(company => company.id === companyOf(world, brought))
  return {
    id,
    ext_arr,
    item: {
      selfetch: fetchedAt(points[0]),
      company: { ...group(({ mode }) => mode === 'store'), store_id: seller?.id, store_name: seller?.name },
      selfetchsecond: fetchedAt(points[1]),
      express: group(({ mode }) => mode === 'express' || mode === 'autosend'),
    },
  }
}

/**
 * True as soon as one line is at the stage, unlike stageOf, which reports the slowest line.
 */
export const hasStage = (order: Order, stage: string, now: number): boolean =>
  order.lines.some(line => lineStage(order, line, now) === stage)
