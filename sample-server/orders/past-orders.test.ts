/*
 * Checks that the orders of zhangsan1, in the world got without a name, cover five stages
 * together; their sequence and further orders don't matter.
 */
import { expect, test } from 'vitest'
import { userNamed } from '../people/users.ts'
import { worldNamed } from '../worlds.ts'
import { ordersOf, stageOf } from './orders.ts'

test('who looks around as zhangsan1 finds an order at every stage', () => {
  const world = worldNamed()
  const stages = ordersOf(world, userNamed(world, 'zhangsan1')!).map(order => stageOf(order, world.now()))
  expect(stages).toEqual(expect.arrayContaining(['nopay', 'nosend', 'noget', 'nocomment', 'done']))
})
