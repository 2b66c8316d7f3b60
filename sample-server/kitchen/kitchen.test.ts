/*
 * Plays a restaurant's owner and a stranger through the sample server's answers, each test in a
 * world from its own `testWorld()` call. `ask` hands over the whole reply, so that a refusal can
 * be read from `msg` or `code`, while `call` gives the data directly and serves for the steps that
 * have to succeed. Effects are checked through later answers or notices, so the order of the steps
 * within a test matters.
 */
import { expect, test } from 'vitest'
import { askForRefund } from '../takeaway/orders.ts'
import { sampleOrder } from '../takeaway/sample-orders.ts'
import { testWorld } from '../testing.ts'
import { minute } from '../time.ts'
import { nextNotice } from '../wallet/notices.ts'
import { addPastBusiness } from './guests.ts'

const shop_id = 9

test('only the owner and the clerks run a restaurant, and only the owner names clerks', async () => {
  const { as } = testWorld()
  const [owner, stranger] = [as('lisi2024'), as('zhangsan1')]
  expect((await stranger.ask('take.open_status_set', { shop_id })).msg).toBe('无权管理该店铺')
  expect((await stranger.ask('take.comment_reply', { comment_id: 900, content: '谢谢' })).msg).toBe('无权管理该店铺')

  // The number belongs to the stranger: from here on the same user passes the check that refused
  // them above, yet still may not remove clerks.
  await owner.call('take.store_user_add', { store_id: shop_id, mobile: '13800138000' })
  expect((await stranger.call('user.userData')).shopnearby).toEqual([{ id: shop_id, type: 2 }])
  await stranger.call('take.open_status_set', { shop_id })
  expect((await stranger.ask('take.store_user_del', { id: 1 })).msg).toBe('只有店长可以管理店员')
})

test('a refund gives back no more than was paid, and what stays is in the ledger', async () => {
  const { world, as } = testWorld()
  const order = sampleOrder(world, { userId: 7, shopId: shop_id, way: 'selfetch' })
  const ask = (key: 'take.order_receive' | 'take.after_sale_handle', fields: object) =>
    as('lisi2024').ask(key, { shop_id, order_id: order.id, ...fields })
  await ask('take.order_receive', { handle_type: 'receive' })
  askForRefund(world, order, '不想要了')
  // The order cost 36.00, as the 10.50 given back and the 25.50 left below add up to. Zero, a
  // negative sum and one cent too much are each refused and leave the request undecided, so the
  // valid refund can still follow.
  for (const refund_money of ['0', '-1', '36.01']) expect((await ask('take.after_sale_handle', { type: '2', refund_money })).code).toBe(0)

  await ask('take.after_sale_handle', { type: '2', refund_money: '10.50' })
  // The request has been decided by now, so even a sum that the remaining 25.50 would cover is
  // refused.
  expect((await ask('take.after_sale_handle', { type: '2', refund_money: '1' })).code).toBe(0)
  expect((await as('lisi2024').call('take.reconciliation_center', { shop_id })).total).toBe('25.50')
})

test('an accepted order waits for a rider or for a courier, and a pickup for neither', async () => {
  const { world, as } = testWorld()
  const owner = as('lisi2024')
  const orders = (['store', 'selfetch'] as const).map(way => sampleOrder(world, { userId: 7, shopId: shop_id, way }))
  const { shop } = await owner.call('take.shop_info', { shop_id })
  await owner.call('take.shop_info_set', { ...shop, shop_id, store: 2 })
  orders.push(sampleOrder(world, { userId: 7, shopId: shop_id }))
  for (const { id } of orders) await owner.call('take.order_receive', { shop_id, order_id: id, handle_type: 'receive' })

  const desk = await owner.call('take.store_order', { shop_id, type: 'nosend' })
  // Two of the three accepted orders count as waiting, one of each kind. The pickup counts as
  // neither and is found through the list of all orders instead.
  expect(desk.order_count).toEqual({ new_order: 0, wait_pick_count: 1, sending_order: 1, total_wait_order: 2 })
  const pickups = await owner.call('take.store_order_all', { shop_id, type: 'trading', order_type: 'selfetch' })
  expect([desk, pickups].map(({ data }) => data.map(({ id }) => id))).toEqual([[orders[0]!.id], [orders[1]!.id]])
})

test('new orders come in and ring once the desk has been opened', async () => {
  const { world, as } = testWorld()
  world.isLivedIn = true
  addPastBusiness(world)
  const waiting = async () => Number((await as('lisi2024').call('take.store_order', { shop_id, type: 'waitReceive' })).order_count.new_order)
  // This first reading is what opens the desk, so it has to come before the clock moves.
  const before = await waiting()
  world.advance(7 * minute)
  expect(await waiting()).toBe(before + 2)
  expect(nextNotice(world, 8, 'order')).toBeDefined()
})
