/*
 * Shows the parcels of an order to its buyer and to the sellers involved. Both answers go through
 * visibleParcels, so the detail finds only parcels that the list would show.
 */
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { companyOf } from '../order-list.ts'
import { orderBookOf } from '../orders.ts'
import { parcelsOf } from '../parcels.ts'

/** The buyer sees all parcels of an order, a seller their own. */
function visibleParcels({ fields, world, user }: SignedInCall) {
  const id = fields.number('order_id')
  // The search covers the orders of all users, because a seller isn't the buyer. The filter below
  // decides who sees what.
  const order = orderBookOf(world).orders.find(one => one.id === id || one.lines.some(line => line.id === id))
  const lines = order?.lines.filter(line => order.userId === user.id || companyOf(world, line) === user.companyId)
  // An order that doesn't exist and one without lines for this user get the same answer.
  if (!order || !lines?.length) throw new Refused('订单不存在')
  return parcelsOf(world, order, lines)
}

export const parcelAnswers: Answers = {
  'order.expressList': signedIn(call => ok(visibleParcels(call))),

  'order.expressDetail': signedIn(call => {
    const parcel = visibleParcels(call).find(({ id }) => id === call.fields.number('id'))
    return parcel ? ok(parcel) : refuse('包裹不存在')
  }),
}
