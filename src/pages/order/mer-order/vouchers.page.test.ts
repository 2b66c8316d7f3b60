/*
 * Covers the life of a voucher order as its buyer sees it: finding it in the list, cancelling it
 * while unpaid, and reviewing it once used. Purchases are made through the guest's world, so the
 * app meets them as records it did not create itself.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, person, type App } from '../../../../tests/app'
import { buyVouchers, orderVouchers } from '../../../../tests/scenes/vouchers'

const list = '/pages/order/mer-order/mer-order'

test('an order of one voucher opens that voucher, one of several the order', async () => {
  const guest = await person()
  const one = await buyVouchers(guest, 2501)
  const app = await openApp(list, { signedIn: true, world: guest.world })
  await app.control('balances', { username: 'zhangsan1', VT: '200' })
  await app.tap('查看券码')
  await app.arrives(`/pages/order/mer-order/order-detail-two?order_id=${one.item[0]!.id}`)
  // Bought while the app shows the first voucher, so the list must load again on return to offer
  // this order. With two items, orderPage leads to the order by its order_sn instead of to a
  // voucher by its id.
  const several = await buyVouchers(guest, 2201, 2202)
  await app.back()
  await app.tap('巷子口面馆')
  await app.arrives(`/pages/order/mer-order/order-detail?id=${several.order_sn}`)
  await app.sees(`券码信息(2张可用)`)
})

test('a swipe turns to the next tab, where an unpaid order can be cancelled', async () => {
  const guest = await person()
  await buyVouchers(guest, 2501)
  await orderVouchers(guest, 2201)
  const app = await openApp(list, { signedIn: true, world: guest.world })
  await app.sees('一叶茶事')
  await app.drag({ x: 340, y: 600 }, { x: 40, y: 600 })
  // Opening the list made the first request, so the second is the one that the swipe caused, and
  // it starts at page 1.
  expect(await app.sends('shops.shop_online_order', 2)).toEqual({ type: 'nopay', page: 1 })
  expect(await app.find('[role=tab][aria-selected=true]').innerText()).toBe('待付款')
  await app.sees('待付款 14:')
  await app.tap('取消')
  await app.sees('暂无该订单记录')
  // Still two: the cancelled order leaves the list without the list being fetched again.
  expect(app.sent('shops.shop_online_order')).toHaveLength(2)
  await app.tap('待使用')
  await app.sees('一叶茶事')
  // Polls because the tab may still be sliding in; the order has arrived once its left edge is
  // within 40 pixels of the screen's.
  await expect.poll(async () => (await app.find('.order').boundingBox())!.x).toBeLessThan(40)
})

test('a review waits for its picture, and stands on the page of the shop with its half star', async () => {
  const guest = await person()
  const { id } = (await buyVouchers(guest, 2501)).item[0]!
  const before = (app: App) => app.control('nearby/use', { id })
  const app = await openApp(list, { signedIn: true, world: guest.world, before })
  await app.tap('好友双杯')
  await app.tap('评价')
  await app.tap('发布')
  await app.sees('请填写评价内容')
  await app.type('可以从菜品口味', '<b>茶很香</b>')
  await app.tap('[aria-label="口味"] [aria-label="3星"]')
  // A second tap on the same star takes half of it away: 3 becomes 2.5.
  await app.tap('[aria-label="口味"] [aria-label="3星"]')
  await app.sees('口味 2.5 不太满意')
  await app.tap('[role=switch]')
  const upload = heldReply({ code: 1, data: { url: '/tea.png', fullurl: '/imgs/goods/tea/1.png' } })
  await app.reply('common.upload', upload)
  await app.choosePictures('添加图片')
  await app.sends('common.upload')
  await app.tap('发布')
  await app.sees('有正在上传中的图片请稍等')
  expect(app.sent('shops.comment')).toEqual([])
  // 发布 isn't tapped again after this. The review that was held back goes out by itself once the
  // picture has its address.
  upload.release()
  // The overall rating was never touched and goes out as 5. The picture is sent by the upload's
  // fullurl, not its url.
  const review = { id, whole: 5, flavor_level: 2.5, is_anonymous: 1, images: ['/imgs/goods/tea/1.png'] }
  expect(await app.sends('shops.comment')).toMatchObject(review)
  await app.arrives(list)
  await app.open('/pages/user/food/merchants_store?cate_id=25')
  // The tags typed into the review must appear as plain characters, not as bold text.
  await app.sees('<b>茶很香</b> 共1张')
})
