import { anyGoods } from '../shop/state.ts'
import { refund } from '../wallet/cashier.ts'
import { credit } from '../wallet/ledger.ts'
import type { World } from '../world.ts'
import { listedOrder } from './order-list.ts'
import type { Order, OrderLine } from './orders.ts'

/** What the buyer has paid for one line: its share of discounts and postage counts. */
export function paidFor(world: World, order: Order, line: OrderLine): string {
  const rows = Object.values(listedOrder(order, world).item).flatMap(({ data }) => data)
  return rows.find(({ id }) => id === line.id)?.pay_price ?? '0.00'
}

/** Takes one line back: the money returns to the buyer, the pieces to the shelf. Answers with the amount. */
export function refundLine(world: World, order: Order, line: OrderLine, note: string): string {
  const amount = paidFor(world, order, line)
  if (order.receipt) refund(world, order.receipt, note, amount)
  line.refundedAt = world.now()
  anyGoods(world, line.goodsId).sold[line.specId]! -= line.count
  if (line.offer) line.offer.sold -= line.count
  if (order.points && order.lines.every(({ refundedAt }) => refundedAt)) {
    credit(world, { userId: order.userId, coin: 'SCORE', amount: String(order.points), note, kind: 'refund' })
  }
  return amount
}
