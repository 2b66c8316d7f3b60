/*
 * Runs whole journeys of a guest through the server: browsing, ordering, paying, using, refunding,
 * reviewing and paying by scan. Each test makes its own `testWorld`, so balances and stock start
 * afresh, and time is moved with `world.advance` in place of waiting. `call` gives the data and
 * rejects on a refusal, while `ask` gives the whole answer with `code` and `msg`.
 */
import { expect, test } from 'vitest'
import type { Caller } from '../caller.ts'
import { testWorld } from '../testing.ts'
import { balanceOf } from '../wallet/ledger.ts'

const pay = (guest: Caller, order_sn: unknown) => guest.call('shops.prepay_v4', { order_sn, payment: 'wallet', paypass: '246810' })
const ordersOf = async (guest: Caller, type = 'all') => (await guest.call('shops.shop_online_order', { type })).data

// Names are compared in order, so a row checks the sorting as well as the filter.
test.each([
  ['the nearest first', { lat: 22.5372, lng: 113.9468, range: 1 }, ['慢半拍咖啡', '李记茶楼']],
  ['a category with its children', { cate_id: 2 }, ['慢半拍咖啡', '一叶茶事', '麦香烘焙工坊']],
  ['a dish', { search: '虾饺' }, ['李记茶楼']],
  ['another city', { lat: 23.1246, lng: 113.2696 }, ['西关茶居', '围炉火锅', '江畔咖啡']],
])('the list follows place and filters: %s', async (_, fields, names) => {
  const { store_list } = await testWorld().as(null).call('user.nearByShop', fields)
  expect(store_list.data.map(({ name }) => name)).toEqual(names)
})

test('an unpaid order holds its stock for a quarter of an hour, and can no longer be paid then', async () => {
  const { world, as } = testWorld()
  const sn = await as().call('user.customer_order', { goods_id: 2302, goods_num: 3 })
  expect((await as('lisi2024').ask('user.customer_order', { goods_id: 2302, goods_num: 1 })).msg).toContain('库存不足')
  world.advance(15 * 60)
  await expect(pay(as(), sn)).rejects.toThrow('订单已关闭')
  // Succeeds because closing the unpaid order put its 3 pieces back; before that even one more was
  // refused.
  await as('lisi2024').call('user.customer_order', { goods_id: 2302, goods_num: 3 })
})

test('a cart is paid once and becomes an order for each shop; only the owner in the app decides on a refund', async () => {
  const { world, as } = testWorld()
  const guest = as()
  for (const goods_id of [2101, 2201]) await guest.call('shops.care', { goods_id })
  const cart_ids = (await guest.call('shops.care_list')).flatMap(({ goods_list }) => goods_list.map(({ id }) => id))
  const sn = await guest.call('shops.create_order', { cart_ids })
  await pay(guest, sn)
  await expect(pay(guest, sn)).rejects.toThrow('订单已支付')
  // 39.90 + 25.00, still found under the number of the cart's one bill though the order has been
  // split by shop.
  expect(await guest.call('shops.detail', { id: sn })).toMatchObject({ status: 1, total_fee: '64.90' })
  expect(await guest.call('shops.cartcount')).toBe(0)

  const orders = await ordersOf(guest, 'noget')
  expect(orders.map(({ shop_name, pay_fee }) => [shop_name, pay_fee])).toEqual([['李记茶楼', '39.90'], ['巷子口面馆', '25.00']])
  expect((await as('lisi2024').ask('shops.singledetail', { id: orders[0]!.item[0]!.id })).code).toBe(0)
  for (const { item } of orders) await guest.call('shops.aftersale', { order_item_id: item[0]!.id, refund_msg: '买多了' })
  world.advance(60)
  // Both refunds were asked for at once. The second shop's owner doesn't run it from the app, so
  // it agrees by itself after the 60 seconds; the first goes on waiting for its owner.
  expect((await ordersOf(guest, 'aftersale')).map(({ item }) => item[0]!.status_name)).toEqual(['退款中', '已退款'])
  // 100.00 − 64.90 + 25.00: the refund still waiting has moved no money.
  expect(balanceOf(world, 7, 'VT')).toBe('60.10')
})

test('a used voucher earns the shop its part, and can be reviewed once but not given back', async () => {
  const { world, as, control } = testWorld()
  const guest = as()
  await pay(guest, await guest.call('user.customer_order', { goods_id: 2101, goods_num: 2 }))
  const { id } = (await ordersOf(guest))[0]!.item[0]!
  const review = { id, content: '好吃', whole: 4, is_anonymous: 1 }
  expect((await guest.ask('shops.comment', review)).msg).toBe('使用后才能评价')
  await control('nearby/use', { id })
  // The shop gets nine tenths of the price: 39.90 × 0.9 = 35.91 for one, 71.82 for two.
  expect(balanceOf(world, 8, 'VT', 'store')).toBe('71.82')
  expect((await guest.ask('shops.aftersale', { order_item_id: id })).code).toBe(0)
  await guest.call('shops.comment', review)
  expect((await guest.ask('shops.comment', review)).msg).toBe('您已经评价过了')
  const { evaluate } = await guest.call('user.online_info', { id: 21 })
  expect(evaluate[0]).toMatchObject({ content: '好吃', user: [{ username: '匿名用户' }] })
})

test('a payment by scan moves nothing when the fee is not covered', async () => {
  const { world, as } = testWorld()
  const payment = { hash: 'tovami-shop-21', pay_coin_id: 1, paypass: '246810' }
  // The guest has 100.00 and the fee comes on top, so 100 can't be sent; 20 costs 20.10 and leaves
  // 79.90.
  expect((await as().ask('user.scan_score_transfer', { ...payment, num: '100' })).msg).toBe('余额不足')
  await as().call('user.scan_score_transfer', { ...payment, num: '20' })
  expect([balanceOf(world, 7, 'VT'), balanceOf(world, 8, 'VT')]).toEqual(['79.90', '520.00'])
  await as().call('user.scan_score_transfer', { ...payment, num: '0.1234' })
  expect(balanceOf(world, 8, 'VT')).toBe('520.1234')
})
