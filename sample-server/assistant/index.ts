import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { paymentAnswers } from './answers/payment.ts'
import { orderCard } from './card-orders.ts'

const card = { questions: 50, price: '9.90' }

/** The AI assistants, and the cards that pay for their answers. */
export const assistant: Domain = {
  answers: [paymentAnswers],
  controls: {
    'assistant/unpaid': forUser(({ world, user }) => ok(orderCard(world, user.id, card))),
  },
  seed: world => void orderCard(world, 7, card),
}
