import Big from 'big.js'
import { orderBookOf, orderPaid, type Order, type OrderLine } from '../orders/orders.ts'
import { paidFor } from '../orders/refunds.ts'
import { cast } from '../people/data/cast.ts'
import { day } from '../time.ts'
import { credit, sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { memberOf, teamOf } from './members.ts'

/** What the buyer's inviter gets, and what that one's inviter gets. */
export const commissionRates = [0.1, 0.05]
const timeToSettle = 11 * day

export interface Commission {
  id: number
  agentId: number
  /** 1 for the buyer's own inviter, 2 for the next. */
  level: number
  order: Order
  line: OrderLine
  amount: string
  isBooked: boolean
}

/** By user id. Only agents earn. */
export const agentsOf = defineState(() => new Map<number, 'pending' | 'normal'>([7, 8, ...cast.map(({ id }) => id)].map(id => [id, 'normal'])))

/** The latest first. */
const commissionsOf = defineState((): Commission[] => [])

export const commissionsFor = (world: World, id: number): Commission[] => commissionsOf(world).filter(({ agentId }) => agentId === id)

/** 1 booked, 0 waiting, -1 lost by a refund. */
export const statusOf = ({ isBooked, line }: Commission): number => (isBooked ? 1 : line.refundedAt ? -1 : 0)

export const incomeOf = (world: World, id: number, status = 1): string =>
  sumOf(commissionsFor(world, id).filter(one => statusOf(one) === status)).toFixed(2)

function book(world: World, commission: Commission): void {
  if (commission.line.refundedAt) return
  commission.isBooked = true
  credit(world, { userId: commission.agentId, coin: 'VT', kind: 'reward', amount: commission.amount, note: '分销佣金' })
}

orderPaid.on((world, order) => {
  let agentId: number | undefined = order.userId
  for (const [place, rate] of commissionRates.entries()) {
    agentId = memberOf(world, agentId)?.inviterId
    if (!agentId) return
    if (agentsOf(world).get(agentId) !== 'normal') continue
    for (const line of order.lines) {
      const amount = Big(paidFor(world, order, line)).times(rate).toFixed(2)
      const commission = { id: world.newId(), agentId, level: place + 1, order, line, amount, isBooked: false }
      commissionsOf(world).unshift(commission)
      world.after(timeToSettle, () => book(world, commission))
    }
  }
})

/** The paid orders of these people, without those that were given back. */
export const ordersBy = (world: World, userIds: number[]): Order[] =>
  orderBookOf(world).orders.filter(({ userId, paidAt, lines }) => userIds.includes(userId) && paidAt && lines.some(line => !line.refundedAt))

export const turnoverOf = (orders: Order[]): string => sumOf(orders.map(({ amounts }) => ({ amount: amounts.total_fee }))).toFixed(2)

const stepsReached = (value: string | number, steps: number[]): number => steps.filter(step => Big(value).gte(step)).length

/** Own purchases give the level, those of the team the fund level, and its size the management level. */
export function levelsOf(world: World, id: number) {
  const team = teamOf(world, id)
  return {
    level: stepsReached(turnoverOf(ordersBy(world, [id])), [1, 100, 300, 1000, 3000, 10_000]),
    fund_level: stepsReached(turnoverOf(ordersBy(world, team)), [300, 2000, 10_000, 50_000, 200_000]),
    management_level: stepsReached(team.length, [4, 20, 100]),
  }
}
