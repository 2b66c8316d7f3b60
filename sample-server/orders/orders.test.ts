/*
 * Tests pricing, stock keeping and the course of time for orders, against the sample data and
 * without a server. Requests are built as Fields, just as the answers receive them, and go through
 * readPurchase or createOrder. Time passes only when a test advances the world's clock, so expiry
 * and delivery can be checked to the second.
 */
import { beforeEach, expect, test } from 'vitest'
import { Fields } from '../answer.ts'
import { usersOf, type User } from '../people/users.ts'
import { shopOf } from '../shop/state.ts'
import { World } from '../world.ts'
import { orderRecord } from './order-records.ts'
import { cancelOrder, createOrder, findOrder, markPaid, stageOf, type Order } from './orders.ts'
import { priceOrder, readPurchase } from './pricing.ts'

let world: World
let user: User
// Orders change stock, coupons and the cart, so each test gets a world of its own.
beforeEach(() => {
  world = new World()
  user = usersOf(world)[0]!
})

/**
 * Whatever is in more is spread last and can add to the three fields or replace them.
 */
const line = (goods_id: number, sku_price_id: number, goods_num: number, more = {}) => ({ goods_id, sku_price_id, goods_num, ...more })

test('an order costs what its goods, offers, coupon and delivery come to', () => {
  const price = (goods_list: object[], more = {}) => {
    const purchase = readPurchase(new Fields({ goods_list, ...more }), world, user)
    if (typeof purchase === 'string') return purchase
    // The coupon's discount has no column here. It shows only in the total: four mugs at 10.00
    // with coupon 61 cost 35.00.
    const { goods_amount, activity_discount_money, dispatch_amount, dispatch_discount_money, total_fee } = priceOrder(purchase, world)
    return [goods_amount, activity_discount_money, dispatch_amount, dispatch_discount_money, total_fee].join(' ')
  }
  // Coupon 61 takes 5.00 off 40.00 but nothing off 10.00. Four pieces at 29.90 make 119.60, lose
  // 10.00 by an offer and have their delivery fee of 8.00 cancelled, which leaves 109.60. The last
  // purchase names a spec that isn't found and yields the message instead of amounts.
  expect([
    price([line(25, 9, 1)]),
    // The phone's own idea of the price doesn't count.
    price([line(25, 9, 1, { goods_price: '0.01' })]),
    price([line(25, 9, 4)], { coupons_id: 61 }),
    price([line(25, 9, 1)], { coupons_id: 61 }),
    price([line(1, 100, 1)]),
    price([line(1, 100, 1, { dispatch_type: 'selfetch' })]),
    price([line(1, 100, 4)]),
    price([line(12, 1200, 1)], { buy_type: 'groupon' }),
    price([line(25, 9, 2)], { order_type: 'score' }),
    price([line(25, 999, 1)]),
  ]).toEqual([
    '10.00 0.00 0.00 0.00 10.00',
    '10.00 0.00 0.00 0.00 10.00',
    '40.00 0.00 0.00 0.00 35.00',
    '10.00 0.00 0.00 0.00 10.00',
    '29.90 0.00 8.00 0.00 37.90',
    '29.90 0.00 0.00 0.00 29.90',
    '119.60 10.00 8.00 8.00 109.60',
    '59.90 0.00 8.00 8.00 59.90',
    '0.00 0.00 0.00 0.00 0.00',
    '商品已下架',
  ])
})

/**
 * The defaults describe a checkout from the cart with an address of the user. A test overrides
 * them by naming the same field.
 */
const order = (fields: object): Order | string => createOrder(new Fields({ address_id: 1, from: 'cart', ...fields }), world, user)

test('an order takes its goods out of the cart and the stock, and gives them back when nobody pays', () => {
  expect(order({ goods_list: [line(25, 9, 10)] })).toBe('手作粗陶马克杯库存不足')
  expect(order({ goods_list: [line(25, 9, 1)], address_id: 3 })).toBe('请选择收货地址')
  // Both orders before were refused, and a refusal must leave the cart as it was.
  expect(shopOf(world).cart).toHaveLength(1)

  const bought = order({ goods_list: [line(25, 9, 9)], coupons_id: 61 }) as Order
  expect(shopOf(world).cart).toHaveLength(0)
  // The first order took all nine pieces, so not even one more can be had.
  expect(order({ goods_list: [line(25, 9, 1)] })).toBe('手作粗陶马克杯库存不足')
  expect(shopOf(world).userCoupons[0]!.status).toBe('used')

  // Exactly the 30 minutes that an order may stay unpaid, in seconds.
  world.advance(30 * 60)
  // The order is looked up by the id of its line, which findOrder accepts as well.
  expect(orderRecord(findOrder(world, user, bought.lines[0]!.id)!, world.now())).toMatchObject({ status: -2, btns: ['delete'] })
  expect(shopOf(world).userCoupons[0]!.status).toBe('no_use')
  // Ordering nine again works only if the expired order has returned its stock.
  expect(cancelOrder(world, order({ goods_list: [line(25, 9, 9)] }) as Order)).toBe(true)
})

test('a paid order is sent and received as time passes', () => {
  const bought = order({ goods_list: [line(25, 9, 1)] }) as Order
  const stages = [stageOf(bought, world.now())]
  markPaid(world, bought, 'wallet')
  // The steps add up: 0, 2 and 242 hours after payment. These are the very limits of 2 hours until
  // sending and 10 more days until receipt, so the test also shows that a stage begins exactly at
  // its limit.
  for (const hours of [0, 2, 240]) {
    world.advance(hours * 3600)
    stages.push(stageOf(bought, world.now()))
  }
  expect(stages).toEqual(['nopay', 'nosend', 'noget', 'nocomment'])
})
