/*
 * Follows goods after the sale through the real pages: parcels on their way, and codes to be shown
 * at a pickup point. The first test works on an order in a simulated world, the second on a canned
 * reply.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { otherPhone } from '../../../../tests/scenes/orders'

test('goods of two sellers are followed as two parcels', async () => {
  const phone = await otherPhone()
  const order = await phone.order([{ goods_id: 25, sku_price_id: 9, goods_num: 1 }, { goods_id: 1, sku_price_id: 100, goods_num: 1 }])
  await phone.pay(order)
  const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world })
  // 6 * 3600 seconds are six hours: late enough for the parcel to have reached the first sorting
  // centre, too early for it to be signed for.
  await app.control('clock', { seconds: 6 * 3600 })
  await app.open(`/pages/order/detail?id=${order.itemId}`)
  await app.tap('查看物流')
  await app.sees('共2个包裹')
  await app.tap('1件商品')
  await app.sees('快件已到达始发地分拨中心')
  await app.seesNot('已签收')
  expect(await app.sends('order.expressDetail')).toMatchObject({ order_id: String(order.id), store_id: '0' })
})

test('each unused pickup code opens by itself', async () => {
  const verify = ['nouse', 'used', 'nouse'].map((status_code, place) => ({ code: `88${place}`, status_code }))
  const replies = { 'order.itemDetail': { code: 1, data: { id: 1, goods_title: '苹果', verify } } }
  const app = await openApp('/pages/order/express/distribution-detail?expressType=selfetch', { signedIn: true, replies })
  await app.sees('到店/自提')
  await app.sees('880 查看 881 882 查看')
  await app.tap('查看')
  await app.sees('核销码：880')
  await app.tap('关闭')
  // Selects by place, because both buttons read 查看: the item right after the used 881 is 882.
  await app.tap('.used + li .van-button')
  await app.sees('核销码：882')
  await app.page.getByAltText('核销码', { exact: true }).waitFor()
})
