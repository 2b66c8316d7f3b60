/*
 * Assembles the takeaway domain from its answers, pictures, seeding and two controls that make a
 * sample order for a user. Both controls come from one factory and differ only in whether the
 * order is already paid.
 */
import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { browsingAnswers } from './answers/browsing.ts'
import { orderingAnswers } from './answers/ordering.ts'
import { orderAnswers } from './answers/orders.ts'
import { paymentAnswers } from './answers/payment.ts'
import { drawRestaurant } from './pictures.ts'
import { sampleOrder, seedOrders } from './sample-orders.ts'

/** Two portions of a restaurant's first dish. */
const ordering = (isPaid: boolean) =>
  forUser(({ fields, world, user }) => {
    const way = fields.text('dispatch_type') === 'store' ? 'store' : 'selfetch'
    // A shop_id of 0 falls back to restaurant 9, the one whose orders wait for an owner.
    const { id, sn, prices } = sampleOrder(world, { userId: user.id, shopId: fields.number('shop_id') || 9, way, isPaid })
    return ok({ id, sn, total: prices.total })
  })

/** Meals that are brought to the door, or fetched. */
export const takeaway: Domain = {
  answers: [browsingAnswers, orderingAnswers, orderAnswers, paymentAnswers],
  controls: { 'takeaway/unpaid': ordering(false), 'takeaway/paid': ordering(true) },
  pictures: { restaurant: drawRestaurant },
  seed: seedOrders,
}
