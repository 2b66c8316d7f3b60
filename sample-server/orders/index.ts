/*
 * Joins the order answers into one domain, adds the order counts to the answer with the user's
 * data, and names the function that supplies past orders.
 */
import type { Domain } from '../domain.ts'
import { checkoutAnswers } from './answers/checkout.ts'
import { orderAnswers } from './answers/orders.ts'
import { parcelAnswers } from './answers/parcels.ts'
import { orderCounts, totalAnswers } from './answers/totals.ts'
import { addPastOrders } from './past-orders.ts'

export const orders: Domain = {
  answers: [checkoutAnswers, orderAnswers, parcelAnswers, totalAnswers],
  additions: { 'user.userData': ({ world, user }) => ({ order_num: orderCounts(user, world) }) },
  seed: addPastOrders,
}
