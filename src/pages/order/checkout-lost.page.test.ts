/*
 * Drives the cart's checkout through order.createOrderV4 calls that are lost or fail, and counts
 * how many of them leave the app. The tests share openCheckout, where another phone first orders
 * the same goods in the same world, so that an order that looks alike is already there. A reply
 * set by name stays in force until it is set to undefined, which is how a test lets the connection
 * recover between two taps.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'
import { checkoutPage, otherPhone } from '../../../tests/scenes/orders'

const mug = { goods_id: 25, sku_price_id: 9, goods_num: 4, goods_price: '10.00' }
const cashier = '/pages/order/payment/method'

/** The same goods were ordered a moment ago, and wait for their payment too. */
async function openCheckout() {
  const phone = await otherPhone()
  const earlier = await phone.order([mug])
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true, world: phone.world })
  await app.sees('合计：40.00')
  await app.sends('goods.default_store')
  return { app, earlier }
}

test('an order whose answer is lost is found, and goes on to its own cashier', async () => {
  const { app, earlier } = await openCheckout()
  await app.reply('order.createOrderV4', 'lost')
  await app.tap('提交订单')
  await app.arrives(cashier)
  // isOrderOf compares goods, numbers, total and status, and the earlier order matches in goods
  // and numbers, so the id has to tell the two apart.
  expect(app.route()).not.toContain(`orderId=${earlier.id}`)
  expect(app.sent('order.createOrderV4')).toHaveLength(1)
})

test('no second order is sent while nobody can tell what became of the first', async () => {
  const { app } = await openCheckout()
  await app.reply('order.createOrderV4', 'lost')
  // The lookup that could settle the matter fails as well, so the page has to stop at a notice.
  await app.reply('order.detail', 'offline')
  await app.tap('提交订单')
  await app.sees('订单是否已提交尚未确认')
  await app.reply('order.detail', undefined)
  await app.tap('提交订单')
  await app.arrives(cashier)
  expect(app.sent('order.createOrderV4')).toHaveLength(1)
})

test('a reload doesn’t forget the lost order, whose coupon is spent: no second, dearer one is made', async () => {
  const { app } = await openCheckout()
  await app.tap('优惠券')
  await app.tap('新人专享券')
  await expect.poll(() => app.sent('goods.default_store')).toHaveLength(2)
  await app.reply('order.createOrderV4', 'lost')
  await app.reply('order.detail', 'offline')
  await app.tap('提交订单')
  await app.sees('订单是否已提交尚未确认')
  await app.reply('order.detail', undefined)
  await app.reload()
  // Without the coupon the total is back at 40.00, so a fresh order would cost more than the lost
  // one.
  await app.sees('合计：40.00')
  await app.tap('提交订单')
  await app.arrives(cashier)
  expect(app.sent('order.createOrderV4')).toHaveLength(1)
})

test('an order that never reached the server isn’t mistaken for an earlier one, and can be sent again', async () => {
  const { app } = await openCheckout()
  await app.reply('order.createOrderV4', 'offline')
  await app.tap('提交订单')
  await app.sees('网络不给力，请稍后重试')
  await app.reply('order.createOrderV4', undefined)
  await app.tap('提交订单')
  await app.arrives(cashier)
  expect(app.sent('order.createOrderV4')).toHaveLength(2)
})

test('nobody orders at a price that they haven’t seen', async () => {
  const { app } = await openCheckout()
  await app.reply('order.pre_v4', 'offline')
  await app.tap('优惠券')
  await app.tap('新人专享券')
  await app.sees('价格更新失败，点击重试')
  await app.tap('提交订单')
  await app.sees('价格更新失败，请稍后重试')
  await app.reply('order.pre_v4', undefined)
  await app.tap('提交订单')
  // The first tap after the failure only fetches the new price and says so; ordering takes another
  // tap.
  await app.sees('价格已更新')
  await app.seesNot('合计：40.00')
  expect(app.sent('order.createOrderV4')).toEqual([])
  await app.tap('提交订单')
  await app.arrives(cashier)
})
