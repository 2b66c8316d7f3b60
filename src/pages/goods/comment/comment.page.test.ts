/*
 * Writes a comment on delivered goods and follows it to the goods' list of comments. `receiveCup`
 * provides the order line that a comment needs, and `heldReply` keeps the server's answer back
 * until `release`, so that the tests can act between request and answer. The second test uses that
 * gap to leave the page before the answer comes.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../../tests/app'

const tenDays = 10 * 24 * 3600

/** Buys a cup for points and waits until it has arrived. */
async function receiveCup(app: App): Promise<{ orderId: number; orderItemId: number }> {
  // Runs inside the page to use the token of the person signed in there, and orders straight from
  // the server without going through the checkout.
  const order = await app.page.evaluate(async () => {
    const headers = { 'content-type': 'application/json', token: JSON.parse(localStorage.getItem('token')!) as string }
    const fields = { goods_list: [{ goods_id: 25, sku_price_id: 9, goods_num: 1 }], order_type: 'score', address_id: 1 }
    const reply = await fetch('/norvic/order/createOrderV4', { method: 'POST', headers, body: JSON.stringify(fields) })
    return ((await reply.json()) as { data: { id: number; item: { id: number }[] } }).data
  })
  // Moves the clock by 874800 seconds, ten days and three hours, so that the order counts as
  // delivered.
  await app.control('clock', { seconds: tenDays + 3 * 3600 })
  return { orderId: order.id, orderItemId: order.item[0]!.id }
}

test('a comment with stars and pictures shows on the goods', async () => {
  const app = await openApp('/pages/goods/comment/comment-list?goodsId=25', { signedIn: true })
  await app.sees('全部(4)')
  const { orderId, orderItemId } = await receiveCup(app)
  await app.open(`/pages/goods/comment/add-comment?orderId=${orderId}&orderItemId=${orderItemId}`)
  await app.sees('手作粗陶马克杯')

  await app.tap('发布')
  await app.sees('说说你的使用心得吧')
  await app.tap('4星')
  await app.sees('满意')
  await app.type('评价内容', '杯子很稳，釉色漂亮。')
  const slow = heldReply()
  await app.choosePictures('添加图片', 2)
  await expect.poll(() => app.page.locator('.thumbnail img').count()).toBe(2)
  // Waits until no thumbnail is veiled any more, since the request below must carry the uploaded
  // addresses of both pictures.
  await expect.poll(() => app.page.locator('.veil').count()).toBe(0)
  await app.reply('order.comment', slow)
  await app.tap('发布')
  const sent = await app.sends('order.comment')
  // The two ids are strings because the page takes them from its address, while the stars are sent
  // as a number.
  expect(sent).toEqual({
    id: String(orderId),
    order_item_id: String(orderItemId),
    level: 4,
    content: '杯子很稳，釉色漂亮。',
    images: [expect.stringContaining('/uploads/'), expect.stringContaining('/uploads/')],
  })
  slow.release()
  await app.arrives('/pages/goods/comment/comment-list')

  await app.page.reload()
  await app.sees('全部(5)')
  await app.sees('杯子很稳，釉色漂亮。')
  const pictures = app.page.locator('.comment').first().locator('.picture img')
  // Compares the addresses in order, so the pictures must also appear in the sequence in which
  // they were sent.
  expect(await pictures.evaluateAll(images => images.map(image => image.getAttribute('src')))).toEqual(sent.images)
})

test('the late answer to a comment leaves alone the page that the person has moved to', async () => {
  const slow = heldReply({ code: 1, msg: '评价成功' })
  const line = { code: 1, data: { goods_title: '粗陶杯' } }
  const app = await openApp('/pages/goods/comment/add-comment?orderId=1&orderItemId=1', {
    signedIn: true,
    replies: { 'order.itemDetail': line, 'order.comment': slow },
  })
  await app.type('评价内容', '很好')
  await app.tap('发布')
  await app.sends('order.comment')
  await app.back()
  await app.arrives('/pages/index/index')
  await app.open('/pages/goods/detail?id=25')
  // Starts listening before the release, because an answer that came first would be missed and the
  // wait would never end.
  const answered = app.page.waitForResponse(/order\/comment/)
  slow.release()
  await answered
  // A tap that works shows that the page is still usable, and gives a late message time to appear
  // before the check for its absence.
  await app.tap('规格参数')
  expect(await app.screen()).not.toContain('评价成功')
  expect(app.route()).toBe('/pages/goods/detail?id=25')
})
