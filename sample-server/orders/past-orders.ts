/*
 * Gives one buyer a set of purchases, each made inside a callback that gets the purchase's age.
 * The buyer must already be in the world when this runs.
 */
import { userNamed } from '../people/users.ts'
import { day, hour, minute } from '../time.ts'
import type { World } from '../world.ts'
import { buy } from './paid-order.ts'

/** What zhangsan1 has bought, the oldest first: the clock takes each order to another stage. */
const purchases = [
  { age: 33 * day, goods: [9], payType: 'wallet', isCommented: true },
  { age: 13 * day, goods: [10, 26], payType: 'alipay' },
  { age: 1 * day, goods: [40], payType: 'wechat' },
  { age: 1 * hour, goods: [29], payType: 'wallet' },
  { age: 5 * minute, goods: [27], payType: '' },
]

export function addPastOrders(world: World): void {
  const buyer = userNamed(world, 'zhangsan1')!
  for (const { age, goods, payType, isCommented } of purchases) {
    world.ago(age, () => {
      const order = buy(world, buyer, { goods, payType })
      // Inside the same callback as the purchase, so that the comment's time is read from the same
      // clock as the order.
      if (isCommented) for (const line of order.lines) line.commentedAt = world.now()
    })
  }
}
