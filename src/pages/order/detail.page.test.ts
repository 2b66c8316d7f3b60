/*
 * Opens an order's own page and follows it through payment, delivery, pickup, cancelling and
 * review. Most scenes let another phone place the order in a shared world, which the app then
 * opens; the page is addressed by the id of an item, while payment goes by the id of the order.
 * Where a scene needs pickup codes or odd values, fixed replies take the place of that world.
 */
import decodeQR from 'qr/decode.js'
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../tests/app'
import { otherPhone } from '../../../tests/scenes/orders'

const detail = '/pages/order/detail?id='
const apples = { goods_id: 1, sku_price_id: 100, goods_num: 2 }

test('a buyer pays, receives and reviews from the order’s own page', async () => {
  const phone = await otherPhone()
  const order = await phone.order([{ ...apples, dispatch_type: 'express' }])
  const app = await openApp(detail + order.itemId, { signedIn: true, world: phone.world })
  // Two apples at 29.90 each make 59.80.
  await app.sees('需付款：￥59.80')
  await app.seesNot('支付方式')
  await app.tap('付款')
  await app.arrives(`/pages/order/payment/method?orderId=${order.id}`)
  // The payment happens on the other phone, so the page can only show it by asking for the order
  // again on return.
  await phone.pay(order)
  await app.back()
  await app.sees('实付款：￥59.80')
  // Three hours pass, and the page is left and opened anew, before the parcel can be followed and
  // its receipt confirmed.
  await app.control('clock', { seconds: 3 * 3600 })
  await app.back()
  await app.open(detail + order.itemId)
  await app.tap('查看物流')
  await app.arrives('/pages/order/express/express-detail')
  await app.back()
  await app.tap('确认收货')
  await app.tap('去评价')
  await app.arrives(`/pages/goods/comment/add-comment?orderId=${order.id}&orderItemId=${order.itemId}`)
})

test('a cancelled order closes its page; one that can’t be cancelled stays', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world })
  await app.tap('手作粗陶马克杯 350ml')
  await app.arrives(detail + order.itemId)
  // A code of 0 refuses the call; its msg is what the buyer reads, and the page stays on the
  // order.
  await app.reply('order.cancel', { code: 0, msg: '订单状态已变化' })
  await app.tap('取消订单')
  await app.sees('订单状态已变化')
  expect(app.route()).toBe(detail + order.itemId)
  await app.reply('order.cancel', undefined)
  await app.tap('取消订单')
  await app.arrives('/pages/order/list')
  await app.sees('订单已取消')
})

test('an order abroad shows the address and the number as they were typed', async () => {
  const phone = await otherPhone()
  // Country code and number are stored as one text parted by a bar, which the page shows as a
  // space.
  const typed = { consignee: '陈大文', phone: '+852|91234567', is_abroad: 1, abroad_address: '香港九龙弥敦道123号A座5楼' }
  const { id } = (await phone.call<{ id: number }>('address.edit', typed)).data
  const order = await phone.order([{ ...apples, dispatch_type: 'express' }], id)
  const app = await openApp(detail + order.itemId, { signedIn: true, world: phone.world })
  await app.sees('陈大文 +852 91234567 香港九龙弥敦道123号A座5楼')
})

test('all pickup codes of a goods stand in one picture that a shop can scan', async () => {
  const codes = ['112233445566', '223344556677', '334455667788']
  const item = { id: 71, goods_id: 1, goods_title: '苹果', goods_num: '2', dispatch_type: 'selfetch', consignee: '张三', phone: '138' }
  // The second item has x for its number, which counts nothing, so 2 and x still make 共2件商品.
  const replies = {
    'order.detail_v2': { code: 1, data: { id: 7, order_sn: 'S7', status: 1, btns: ['fly'], item: [item, { ...item, id: 72, goods_num: 'x' }] } },
    'order.itemDetail': { code: 1, data: { ...item, verify: codes.map(code => ({ code })), store: { name: '南山店' } } },
  }
  const app = await openApp(`${detail}71`, { signedIn: true, replies })
  await app.sees('共2件商品')
  await app.sees(codes[0]!)
  // Only the first code is written out; the others have to be read from the picture.
  await app.seesNot(codes[1]!)
  const picture = app.page.getByAltText('自提码', { exact: true })
  await picture.waitFor()
  const { width, height, data } = await picture.evaluate(async element => {
    const image = element as HTMLImageElement
    // Drawing before the image is decoded could leave the canvas empty.
    await image.decode()
    // The natural size keeps the code's squares unscaled, whatever size the page shows them in.
    const canvas = new OffscreenCanvas(image.naturalWidth, image.naturalHeight)
    const pen = canvas.getContext('2d')!
    pen.drawImage(image, 0, 0)
    // The result is serialized on its way out of the browser, so the pixels leave as a plain array
    // and become bytes again for the decoder.
    return { width: canvas.width, height: canvas.height, data: [...pen.getImageData(0, 0, canvas.width, canvas.height).data] }
  })
  // Joining without an argument puts commas between the codes, and that is the text the picture
  // must hold.
  expect(decodeQR({ width, height, data: Uint8Array.from(data) })).toBe(codes.join())

  // After a refund the store still shows, but the steps for pickup are gone.
  await app.reply('order.itemDetail', { code: 1, data: { ...item, status_code: 'refund_finish', verify: codes.map(code => ({ code })), store: { name: '南山店' } } })
  await app.open(`${detail}72`)
  await app.sees('南山店')
  await app.seesNot('自提流程')
})

test('an order that is partly sent and partly fetched tells of the goods that it was opened for', async () => {
  const phone = await otherPhone()
  const mug = { goods_id: 25, sku_price_id: 9, goods_num: 1, dispatch_type: 'selfetch', store_id: 440305, dispatch_phone: '13800138000' }
  const order = await phone.order([{ ...apples, dispatch_type: 'express' }, mug])
  await phone.pay(order)
  // The second item is the mug to be fetched, so its page tells of the store and not of the
  // parcel's address; the first item shows the reverse.
  const app = await openApp(detail + order.item![1]!.id, { signedIn: true, world: phone.world })
  await app.sees('南山区店')
  await app.sees('自提流程')
  await app.seesNot('科技园')
  await app.open(detail + order.itemId)
  await app.sees('科技园')
  await app.seesNot('自提流程')
})

test('a tapped order stands there at once, and names no sum that it doesn’t know', async () => {
  const phone = await otherPhone()
  const order = await phone.order()
  // Holding the detail keeps the page at what it can show before the answer: the goods are there,
  // but 合计 must wait until the release.
  const slow = heldReply()
  const app = await openApp('/pages/order/list', { signedIn: true, world: phone.world, replies: { 'order.detail_v2': slow } })
  await app.tap('手作粗陶马克杯 350ml')
  await app.arrives(detail + order.itemId)
  await app.sees('订单详情')
  await app.seesNot('订单列表')
  await app.sees('手作粗陶马克杯')
  await app.seesNot('合计')
  slow.release()
  await app.sees('共1件商品 合计:10.00')
})
