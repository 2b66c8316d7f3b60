import { inCents, inYuan, sumBy } from '../amounts.ts'
import { companyOf, shareOf } from '../orders/order-list.ts'
import { orderPaid, type Order, type OrderLine } from '../orders/orders.ts'
import { variantsOf } from '../shop/goods-records.ts'
import { anyGoods } from '../shop/state.ts'
import { day } from '../time.ts'
import { credit } from '../wallet/ledger.ts'
import { announce } from '../wallet/notices.ts'
import { defineState, type World } from '../world.ts'
import { officesOf, type Office } from './offices.ts'

/** The platform keeps an order's money for as long as the goods may come back. */
export const timeToSettle = 7 * day

/** One company's part of a paid order. */
export interface Bill {
  id: number
  office: Office
  order: Order
  /** What the company gets for each of its lines, in cents, by the prices of that day. */
  incomes: Map<OrderLine, number>
  isSettled: boolean
}

const allBills = defineState((): Bill[] => [])

/** The latest first. */
export const billsOf = (world: World, office: Office): Bill[] =>
  allBills(world).filter(bill => bill.office === office).sort((one, other) => other.order.paidAt! - one.order.paidAt!)

export const linesOf = (world: World, { company }: Office, order: Order): OrderLine[] =>
  order.lines.filter(line => companyOf(world, line) === company.id)

export const takingsOf = ({ order, incomes }: Bill): number => sumBy([...incomes.keys()], line => shareOf(order, line).paid)

export const incomeOf = ({ incomes }: Bill): number =>
  sumBy([...incomes], ([line, income]) => (line.refundedAt ? 0 : income))

/** The supply price and the delivery fee, but never more than the buyer has paid. */
function incomeFrom(world: World, order: Order, line: OrderLine): number {
  const supplyPrice = variantsOf(anyGoods(world, line.goodsId)).find(({ id }) => id === line.specId)?.supplyPrice ?? line.price
  const { fee, paid } = shareOf(order, line)
  return Math.min(inCents(supplyPrice) * line.count + fee, paid)
}

function settle(world: World, bill: Bill): void {
  bill.isSettled = true
  const amount = inYuan(incomeOf(bill))
  credit(world, { userId: bill.office.ownerId, coin: 'VT', purse: 'store', amount, note: `订单结算 ${bill.order.order_sn}`, kind: 'settlement' })
}

orderPaid.on((world, order) => {
  for (const office of officesOf(world).filter(({ ownerId }) => ownerId)) {
    const lines = linesOf(world, office, order)
    if (!lines.length) continue
    const incomes = new Map(lines.map(line => [line, incomeFrom(world, order, line)]))
    const bill = { id: world.newId(), office, order, incomes, isSettled: false }
    allBills(world).push(bill)
    world.after(timeToSettle, () => settle(world, bill))
    if (office.isReminded) announce(world, { userId: office.ownerId, kind: 'collection', amount: inYuan(takingsOf(bill)) })
  }
})
