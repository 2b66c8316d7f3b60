/*
 * Takes after-sale requests through the browser on an order that a second phone has placed and
 * paid in the same world. One test goes the whole way from the form to an empty list, the other
 * loses the answer to a cancellation.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { otherPhone } from '../../../../tests/scenes/orders'

test('a buyer files a request, takes it back and throws it away', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  await phone.pay(order)
  const form = `/pages/order/after-sale/refund?orderId=${order.id}&orderItemId=${order.itemId}`
  const app = await openApp(form, { signedIn: true, world: phone.world })
  await app.tap('提交')
  await app.sees('请选择申请原因')
  await app.tap('退货退款')
  await app.tap('质量问题')
  await app.type('请描述您遇到的问题', '杯口有裂纹')
  await app.tap('提交')
  await app.arrives('/pages/order/after-sale/list')
  await app.tap('取消')
  await app.sees('您已取消本次申请')
  await app.tap('手作粗陶马克杯 350ml')
  await app.sees('售后类型：退货退款 申请原因：质量问题 相关描述：杯口有裂纹')
  await app.sees('未退款')
  // A cancelled request stands at the third step, whose name `progressOf` takes from the ending
  // for -1.
  expect(await app.find('[aria-current=step]').innerText()).toContain('取消')
  await app.tap('删除')
  await app.sees('确定要删除这个订单么？')
  // The first tap opens the question; this one presses the dialog's own button, which has the same
  // text.
  await app.tap('删除')
  await app.sees('暂无相关记录~')
})

test('a cancellation whose answer is lost shows as done', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  await phone.pay(order)
  await phone.call('order.aftersale', { id: order.id, order_item_id: order.itemId, type: 'refund', reason: '其他' })
  // With a lost answer `useAftersaleButtons` calls `lost` instead of `changed`, and the list must
  // still end up showing the request as cancelled.
  const replies = { 'order.cancelAftersaleOrder': 'lost' } as const
  const app = await openApp('/pages/order/after-sale/list', { signedIn: true, world: phone.world, replies })
  await app.tap('取消')
  await app.sees('您已取消本次申请')
})
