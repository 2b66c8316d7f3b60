/*
 * Checks where an invited user lands in the tree, when commissions are booked and who may look at
 * a team. Each test has a world of its own, so ids and balances don't carry over.
 */
import { expect, test } from 'vitest'
import { buy } from '../orders/paid-order.ts'
import { refundLine } from '../orders/refunds.ts'
import { addressBookOf } from '../people/addresses.ts'
import { addUser, findUser, userInvited } from '../people/users.ts'
import { testWorld } from '../testing.ts'
import { day } from '../time.ts'
import { balanceOf } from '../wallet/ledger.ts'
import { memberOf } from './members.ts'

// In the second case 109 already stands left of 104, and its own left side is free. In the third,
// 8 is ignored and the head's weaker side is used: 12 people on the right against 13 on the left.
// Going level by level, 106 is the first there with a free side.
test.each([
  ['a free place is kept', 104, 1, { parentId: 104, side: 1 }],
  ['a place that was taken meanwhile leads to the next one beneath it', 104, 0, { parentId: 109, side: 0 }],
  ["a place outside the inviter's team counts for nothing", 8, 0, { parentId: 106, side: 0 }],
])('%s', (_, beneathId, position, place) => {
  const { world } = testWorld()
  const user = addUser(world, { username: 'new1', nickname: '新人', password: '' })
  userInvited.emit(world, { user, inviter: findUser(world, 7)!, beneath: findUser(world, beneathId), position })
  expect(memberOf(world, user.id)).toMatchObject({ ...place, inviterId: 7 })
})

// 113 was invited by 107, who was invited by 7, so they earn 10% and 5%.
test('two inviters above a buyer earn, once the goods can no longer be given back', async () => {
  const { world, as } = testWorld()
  addressBookOf(world).push({ ...addressBookOf(world)[0]!, id: 99, userId: 113 })
  const order = () => buy(world, findUser(world, 113)!, { goods: [40], order: { address_id: 99 } })
  const [kept, returned] = [order(), order()]
  refundLine(world, returned, returned.lines[0]!, '退款')
  const share = (rate: number): string => (Number(kept.amounts.total_fee) * rate).toFixed(2)
  expect((await as('dengjie107').call('commission.auth')).data).toMatchObject({ delay_money: share(0.1), total_income: '0.00' })

  // Exactly the settling time; the refunded order is skipped when its booking falls due.
  world.advance(11 * day)
  expect((await as().call('commission.auth')).data).toMatchObject({ child_order_count_2: 1, total_income: share(0.05) })
  expect(Number(balanceOf(world, 7, 'VT'))).toBeCloseTo(100 + Number(share(0.05)))
})

test("nobody looks into another's team", async () => {
  const lisi = testWorld().as('lisi2024')
  expect((await lisi.ask('commission.team', { pid: 101 })).code).toBe(0)
  expect((await lisi.ask('user.user_node_data', { node_user_id: 101 })).code).toBe(0)
})
