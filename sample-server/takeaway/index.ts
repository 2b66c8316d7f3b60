import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { paymentAnswers } from './answers/payment.ts'
import { placeOrder } from './orders.ts'

/** Meals that are brought to the door. */
export const takeaway: Domain = {
  answers: [paymentAnswers],
  controls: {
    'takeaway/unpaid': forUser(({ world, user }) => ok(placeOrder(world, user.id, 9, '36.00'))),
  },
  seed: world => void placeOrder(world, 7, 9, '36.00'),
}
