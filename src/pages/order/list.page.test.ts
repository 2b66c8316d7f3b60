/*
 * Drives the order list from its tabs to the cashier, the order's page and deletion. Most tests
 * place orders from a second phone that shares the app's world, so the list has to catch up with
 * changes made outside it; the layout test uses a canned reply instead.
 */
import { expect, test } from 'vitest'
import { openApp, pagedReply } from '../../../tests/app'
import { otherPhone } from '../../../tests/scenes/orders'

test('each tab shows its orders, and an order follows what is done with it', async () => {
  const phone = await otherPhone()
  const [paid, unpaid] = [await phone.order(), await phone.order()]
  await phone.pay(paid)
  const app = await openApp('/pages/order/list?type=nosend', { signedIn: true, world: phone.world })
  await app.sees(paid.order_sn)
  await app.seesNot(unpaid.order_sn)
  await app.tap('待付款')
  await app.sees(unpaid.order_sn)
  await app.seesNot(paid.order_sn)

  await app.tap('立即支付')
  await app.arrives(`/pages/order/payment/method?orderId=${unpaid.id}`)
  // Paid from the other phone while the app stands at the cashier. The tab 待付款 must therefore be
  // empty on return, which a list kept from before would not be.
  await phone.pay(unpaid)
  await app.back()
  await app.sees('暂无该订单记录')
  await app.tap('全部')
  // Also the card around the goods opens the order by the id that its page reads.
  await app.tap(unpaid.order_sn)
  await app.arrives(`/pages/order/detail?id=${unpaid.itemId}`)
  await app.sees(unpaid.order_sn)
})

test('the tabs stay at hand in a long list', async () => {
  const phone = await otherPhone()
  for (let count = 0; count < 4; count++) await phone.order()
  const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world })
  await app.sees('没有更多了')
  await app.scrollToEnd()
  // The box is measured from the top of the visible area, so a tab that had scrolled away with the
  // list would have a negative y.
  const { y } = (await app.find('待付款').boundingBox())!
  expect(y).toBeGreaterThan(0)
})

test('a very long state leaves room for the shop’s name', async () => {
  // Six characters twelve times make 72, far more than one line of a phone can hold.
  const status_name = '等待商家确认'.repeat(12)
  const company = { store_name: '暖屿生活馆', status_name, data: [{ id: 71, goods_title: '马克杯' }] }
  const replies = { 'order.index_v3': pagedReply([{ id: 7, item: { company } }]) }
  const app = await openApp('/pages/order/list', { signedIn: true, replies })
  await app.sees('暖屿生活馆')
  const [name, state] = [(await app.find('暖屿生活馆').boundingBox())!, (await app.find(status_name).boundingBox())!]
  expect(name.width).toBeGreaterThan(60)
  expect(name.x + name.width).toBeLessThan(state.x)
  // Together with the checks above: the name keeps more than 60 pixels, the state starts to the
  // right of it, and the state ends within 390.
  expect(state.x + state.width).toBeLessThan(390)
})

test('a closed order goes only after a question', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  await phone.call('order.cancel', { id: order.id })
  const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world })
  await app.tap('删除')
  await app.tap('取消')
  // Taking back the first tap must leave no trace at the server; the deletion is sent only after
  // the second question is answered with 删除.
  expect(app.sent('order.deleteOrder')).toEqual([])
  await app.tap('删除')
  await app.sees('确定要删除这个订单么？')
  await app.tap('删除')
  await app.sees('暂无该订单记录')
})
