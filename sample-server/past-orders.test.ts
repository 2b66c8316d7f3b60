/*
 * Checks that the seeded orders of zhangsan1 show each of five stages once, in this order, at the
 * world's present time.
 */
import { expect, test } from 'vitest'
import { ordersOf, stageOf } from './orders.ts'
import { worldNamed } from './world.ts'

test('who looks around as zhangsan1 finds an order at every stage', () => {
  const world = worldNamed()
  const stages = ordersOf(world, world.users.find(({ username }) => username === 'zhangsan1')!).map(order => stageOf(order, world.now()))
  expect(stages).toEqual(['nopay', 'nosend', 'noget', 'nocomment', 'done'])
})
