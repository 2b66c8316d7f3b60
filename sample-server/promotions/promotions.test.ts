/*
 * Plays through group buying and polls in a fresh world whose clock the tests move by hand. What
 * depends on deadlines, such as refunds and rewards, happens when `world.advance` passes them, so
 * the order of purchases, votes and advances matters.
 */
import { expect, test } from 'vitest'
import { buy } from '../orders/paid-order.ts'
import { stageOf } from '../orders/orders.ts'
import { userNamed } from '../people/users.ts'
import { testWorld } from '../testing.ts'
import { day, hour } from '../time.ts'
import { balanceOf } from '../wallet/ledger.ts'
import type { World } from '../world.ts'

/**
 * A `groupon_id` of 0 matches no team, so the buyer leads a new one.
 */
const join = (world: World, username: string, groupon_id = 0) =>
  buy(world, userNamed(world, username)!, {
    goods: [31],
    line: { dispatch_type: 'selfetch', store_id: 440305, dispatch_phone: '13800138000' },
    order: { buy_type: 'groupon', groupon_id },
  })

test('a team’s goods wait until it is complete, and who comes too late leads a new one', () => {
  const { world } = testWorld()
  const first = join(world, 'zhangsan1')
  world.advance(5 * hour)
  expect(stageOf(first, world.now())).toBe('nosend')
  // The second order fills the team. The third names the same team, finds no place and opens one
  // under its own order id.
  const [second, third] = [join(world, 'lisi2024', first.id), join(world, 'anran101', first.id)]
  expect([first, second, third].map(order => [order.grouponId, stageOf(order, world.now())])).toEqual([
    [first.id, 'noget'],
    [first.id, 'noget'],
    [third.id, 'nosend'],
  ])
})

test('a team that stays incomplete gets its money back', () => {
  const { world } = testWorld()
  join(world, 'zhangsan1')
  // Read after the payment, so the later difference of 32 is the refund alone.
  const before = Number(balanceOf(world, 7, 'VT'))
  world.advance(day + 1)
  expect(Number(balanceOf(world, 7, 'VT'))).toBe(before + 32)
})

test('only a vote for the winner is rewarded', async () => {
  const { world, as } = testWorld()
  for (const id of [113, 115]) await as().call('goods.vote', { id, act_id: 1 })
  // Poll 1 ends four days after the start of the day on which the polls were first used.
  world.advance(5 * day)
  // Two votes cost 10 points each and the winning one brings 20, so together they change nothing.
  expect(balanceOf(world, 7, 'SCORE')).toBe('600')
  // Newest first: the vote for 115 lost, the earlier one for 113 won.
  expect(await as().call('goods.mylist')).toMatchObject({ data: [{ is_reward: 0 }, { is_reward: 1, reward: 20 }] })
  expect(await as().ask('goods.vote', { id: 113, act_id: 1 })).toMatchObject({ msg: '投票已结束' })
})
