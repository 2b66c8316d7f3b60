/*
 * Follows one refund request through the answers on a test world with its own clock. Another user
 * is refused, the buyer succeeds once, and a repeat is refused first because the request is open
 * and a day later because the money is back.
 */
import { expect, test } from 'vitest'
import { buy } from '../orders/paid-order.ts'
import { userNamed } from '../people/users.ts'
import { testWorld } from '../testing.ts'
import { day } from '../time.ts'
import { balanceOf } from '../wallet/ledger.ts'

test('a line is refunded once, to its buyer, with its share of the discount, and is then never sent', async () => {
  const { world, as } = testWorld()
  const order = buy(world, userNamed(world, 'zhangsan1')!, { goods: [26, 27] })
  const request = { id: order.id, order_item_id: order.lines[0]!.id, type: 'refund', reason: '不想要了' }
  // Read after the purchase, so that the difference below holds the refund without the payment.
  const before = Number(balanceOf(world, 7, 'VT'))
  expect((await as('lisi2024').ask('order.aftersale', request)).code).toBe(0)
  await as().call('order.aftersale', request)
  expect((await as().ask('order.aftersale', request)).code).toBe(0)
  // One day is well past the hour after which a request of kind refund completes.
  world.advance(day)
  expect((await as().ask('order.aftersale', request)).msg).toBe('该商品已退款')
  expect(Number(balanceOf(world, 7, 'VT')) - before).toBeCloseTo(84.72)
  expect(await as().call('order.expressList', { order_id: order.id })).toMatchObject([{ item: [{ goods_id: 27 }] }])
})
