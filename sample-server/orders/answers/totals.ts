/*
 * Sums up a user's orders, as counts by stage and as money spent. Both start from ordersOf, and
 * nothing is stored, so the numbers follow the clock and each payment.
 */
import { inCents, inYuan, sumBy } from '../../amounts.ts'
import { ok, type Answers } from '../../answer.ts'
import type { User } from '../../people/users.ts'
import type { World } from '../../world.ts'
import { hasStage } from '../order-list.ts'
import { ordersOf } from '../orders.ts'

/** How many orders wait for what. */
export function orderCounts(user: User, world: World): Record<string, number> {
  const orders = ordersOf(world, user)
  const stages = ['nopay', 'nosend', 'noget', 'nocomment']
  // An order counts once under each stage that one of its lines has reached, so the counts can add
  // up to more than the number of orders.
  return Object.fromEntries(stages.map(stage => [stage, orders.filter(order => hasStage(order, stage, world.now())).length]))
}

export const totalAnswers: Answers = {
  // Visitors have spent nothing.
  'imchat.user_consume': ({ world, user }) => {
    const paid = user ? ordersOf(world, user).filter(({ paidAt }) => paidAt) : []
    const total = sumBy(paid, ({ amounts }) => inCents(amounts.total_fee))
    return ok({ total_consume: inYuan(total), credit_limit: user?.creditLimit ?? '0.00' })
  },
}
