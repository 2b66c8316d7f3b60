/*
 * Joins the answers for applicants and keepers into one Domain, with a control that reviews an
 * application without waiting for its timer. The seed makes purchases at past moments, some of
 * them already fetched, so the desk has orders to show from the start.
 */
import { ok, refuse } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { buy } from '../orders/paid-order.ts'
import { forUser } from '../people/for-user.ts'
import { userNamed } from '../people/users.ts'
import { dateText, day, minute } from '../time.ts'
import type { World } from '../world.ts'
import { applicationAnswers } from './answers/application.ts'
import { deskAnswers } from './answers/desk.ts'
import { centresRunBy, review } from './centres.ts'

/** What goes through the centre in Nanshan. zhangsan1 finds a code to be handed out for among their own orders. */
const purchases = [
  { age: 3 * day, buyer: 'baixue102', goods: [15], mode: 'selfetch', isFetched: true },
  { age: 1 * day, buyer: 'anran101', goods: [28], mode: 'selfetch' },
  { age: 25 * minute, buyer: 'baixue102', goods: [4, 5], mode: 'selfetch', isFetched: true },
  { age: 15 * minute, buyer: 'zhangsan1', goods: [1], mode: 'selfetch' },
  { age: 8 * minute, buyer: 'zhangsan1', goods: [8], mode: 'store' },
]

function addCentreOrders(world: World): void {
  for (const { age, buyer, goods, mode, isFetched } of purchases) {
    // The buyers must exist before this seed runs, as the result is used unchecked.
    const user = userNamed(world, buyer)!
    // The day after the purchase: an order three days old gets the date of two days ago.
    const dispatch_date = `${dateText(world.now() - age + day)} 18:00`
    const line = { dispatch_type: mode, store_id: 440305, dispatch_phone: user.mobile, dispatch_date }
    const order = world.ago(age, () => buy(world, user, { goods, line }))
    // Ten minutes after payment must still lie in the past, so a fetched purchase needs a greater
    // age than that.
    if (isFetched) for (const one of order.lines) one.receivedAt = order.paidAt! + 10 * minute
  }
}

/**
 * Somebody who runs several centres gets the id of the first in their user data, which is the
 * latest approved, as review() puts that in front.
 */
export const centres: Domain = {
  answers: [applicationAnswers, deskAnswers],
  additions: { 'user.userData': ({ world, user }) => ({ store_id: centresRunBy(world, user.id)[0]?.id ?? '' }) },
  controls: {
    /** Approves the user's application, or rejects it with the text `rejection`. */
    'centres/review': forUser(({ fields, world, user }) => (review(world, user.id, fields.text('rejection')) ? ok(null) : refuse('没有待审核的申请'))),
  },
  seed: addCentreOrders,
}
