/*
 * Checks takeaway orders from the guest's side, mostly through the same calls the app makes. A
 * helper fills the cart in a fresh world and hands out steps that build on each other: a quote, an
 * order made with that quote's token, and a paid order. Time moves only when a test advances it,
 * so deliveries and expiry can be checked at exact moments.
 */
import { expect, test } from 'vitest'
import { minute } from '../time.ts'
import { testWorld } from '../testing.ts'
import { dividendsOf } from '../wallet/dividends.ts'
import { balanceOf } from '../wallet/ledger.ts'
import { acceptOrder, declineRefund, grantRefund, orderOf } from './orders.ts'
import { sampleOrder } from './sample-orders.ts'

/** zhangsan1 with portions of a restaurant's first dish in the cart. */
async function guestAt(shop_id: number, goods_num = 2) {
  const { world, as } = testWorld()
  const guest = as()
  // Dish ids are the shop's id times 100 plus a number, so + 1 is the first dish. Later calls name
  // only the shop, as the goods wait in the cart.
  await guest.call('take.cart_add', { shop_id, goods_list: [{ goods_id: shop_id * 100 + 1, goods_num }] })
  const quote = (wish: object = {}) => guest.call('take.pre', { shop_id, address_id: 1, dispatch_type: 'store', ...wish })

  // What is in wish goes into both calls, what is in changes only into the second, so a test can
  // alter an order after its price was quoted.
  async function create(wish: object = {}, changes: object = {}) {
    const { price_token } = await quote(wish)
    return guest.call('take.createOrderV2', { shop_id, address_id: 1, dispatch_type: 'store', price_token, ...wish, ...changes })
  }

  async function buy() {
    const { id: order_id, order_sn } = await create()
    await guest.call('take.prepay_v2', { order_sn, payment: 'wallet', paypass: '246810' })
    // Asks anew each time, so the status is that of the moment of the call.
    const status = async () => (await guest.call('take.order_detail', { order_id })).status_code
    return { order_id, order_sn, status, order: orderOf(world, 7, order_sn) }
  }

  return { world, as, guest, quote, create, buy }
}

// In the first row two portions with packing come to 41.80; less 5.00 and 3.00, plus 3.00 for the
// rider, that is 36.80. The far address costs 8.00 instead, hence 41.80. One portion for pickup is
// 20.90 less the welcome of 3.00, too little for the reduction.
test.each([
  ['the best reduction, the welcome and a rider nearby', 10, 2, {}, { coupon_fee: '5.00', newcomer_money: '3.00', total_fee: '36.80' }],
  ['a rider who goes far', 10, 2, { address_id: 2 }, { dispatch_amount: '8.00', total_fee: '41.80' }],
  ['no fee for a pickup', 10, 1, { dispatch_type: 'selfetch' }, { dispatch_amount: '0.00', total_fee: '17.90' }],
  ['a free delivery', 9, 3, {}, { origin_dispatch_amount: '3.00', dispatch_amount: '0.00', discount_fee: '7.00', total_fee: '50.00' }],
])('a quote counts %s', async (_, shop, portions, wish, amounts) => {
  expect(await (await guestAt(shop, portions)).quote(wish)).toMatchObject(amounts)
})

// The fourth column is already part of the quote, the last one joins only when the order is made.
// Because create asks for the quote first, a refusal from either call satisfies the test. The last
// row moves the address after quoting, which alters the delivery fee.
test.each([
  ['请选择收货地址', 10, 2, { address_id: 3 }, {}],
  ['满20元起送', 9, 1, {}, {}],
  ['超出商家配送范围', 14, 2, { address_id: 2 }, {}],
  ['仅支持到店自取', 15, 2, {}, {}],
  ['请重新选择自取时间', 15, 2, { dispatch_type: 'selfetch' }, { expect_get_time: 1 }],
  ['价格已变化', 10, 2, {}, { address_id: 2 }],
])('no order is made where the guest must hear "%s"', async (word, shop, portions, wish, changes) => {
  await expect((await guestAt(shop, portions)).create(wish, changes)).rejects.toThrow(word)
})

test('a rider fetches a paid order, comes nearer and arrives; nobody else can watch', async () => {
  const { world, as, guest, buy } = await guestAt(10)
  const { order_sn: order_code, status } = await buy()
  // The seconds add up over the calls: the checks fall 15, 65, 145 and 205 seconds after payment.
  // The rider needs 5 + 45 seconds to reach and leave the shop and 120 more to the guest, so the
  // second and third checks see him on the way and the last finds him done.
  const riderAfter = (seconds: number) => {
    world.advance(seconds)
    return guest.call('take.delivery_order_detail', { order_code })
  }
  expect(await riderAfter(15)).toMatchObject({ state: 3 })
  const [early, late] = [await riderAfter(50), await riderAfter(80)]
  // Coordinates arrive partly as text, so + makes them numbers. The gap is in degrees, good enough
  // for comparing two moments.
  const gap = ({ lat, lng, to_lat, to_lng }: typeof early) => Math.hypot(+lat - +to_lat, +lng - +to_lng)
  expect([early.state, late.state, gap(late) < gap(early)]).toEqual([5, 5, true])
  expect(await riderAfter(minute)).toMatchObject({ state: 10 })
  expect(await status()).toBe('nocomment')
  // Here ask gives the refusal back as an answer with code 0, where call would throw.
  expect((await as('lisi2024').ask('take.delivery_order_detail', { order_code })).code).toBe(0)
})

test('an order waits for its owner, goes on after a declined refund, and a granted part is shared to the cent', async () => {
  const { world, guest, buy } = await guestAt(9)
  const { order, order_id, status } = await buy()
  world.advance(10 * minute)
  // This shop has not accepted by itself even after ten minutes; from here on the guest can no
  // longer simply cancel and has to ask for a refund.
  acceptOrder(world, order)
  await expect(guest.call('take.order_cancel', { order_id })).rejects.toThrow('商家已接单')
  const askForRefund = () => guest.call('take.after_sale', { order_id, refuse_msg: '不想要了' })
  await askForRefund()
  declineRefund(world, order)
  expect(await status()).toBe('nosend')
  await askForRefund()
  grantRefund(world, order, '10')
  // The guest's 71.00 and the store's 29.00 add up to 100.00. The request is used up by the grant,
  // so a second one throws.
  expect([await status(), balanceOf(world, 7, 'VT'), balanceOf(world, 8, 'VT', 'store')]).toEqual(['refund_finish', '71.00', '29.00'])
  expect(() => grantRefund(world, order)).toThrow('没有待处理的退款申请')
})

test('an order that is left unpaid is cancelled, and takes no money later', async () => {
  const { world, guest, create } = await guestAt(10)
  const { order_sn } = await create()
  world.advance(16 * minute)
  await expect(guest.call('take.prepay_v2', { order_sn, payment: 'wallet', paypass: '246810' })).rejects.toThrow('订单已过期')
})

test('a dish’s dividend begins once the meal is delivered', () => {
  const { world } = testWorld()
  // Only the fourth dish is ordered. Five minutes are 300 seconds, well past the 170 a rider's
  // delivery takes.
  sampleOrder(world, { userId: 7, shopId: 10, counts: [0, 0, 0, 2] })
  expect(dividendsOf(world)).toEqual([])
  world.advance(5 * minute)
  expect(dividendsOf(world).map(({ coin, payouts }) => [coin, payouts[0]?.worth])).toEqual([['VT', '0.14'], ['VQC', '0.06']])
})
