import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../../tests/app'

const tenDays = 10 * 24 * 3600

/** Buys a cup for points and waits until it has arrived. */
async function receiveCup(app: App): Promise<{ orderId: number; orderItemId: number }> {
  const order = await app.page.evaluate(async () => {
    const headers = { 'content-type': 'application/json', token: JSON.parse(localStorage.getItem('token')!) as string }
    const fields = { goods_list: [{ goods_id: 25, sku_price_id: 9, goods_num: 1 }], order_type: 'score', address_id: 1 }
    const reply = await fetch('/norvic/order/createOrderV4', { method: 'POST', headers, body: JSON.stringify(fields) })
    return ((await reply.json()) as { data: { id: number; item: { id: number }[] } }).data
  })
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
  await app.page.getByRole('radio').nth(3).click()
  await app.sees('满意')
  await app.type('评价内容', '杯子很稳，釉色漂亮。')
  const slow = heldReply()
  await app.choosePictures('添加图片', 2)
  await expect.poll(() => app.page.locator('.thumbnail img').count()).toBe(2)
  await expect.poll(() => app.page.locator('.veil').count()).toBe(0)
  await app.reply('order.comment', slow)
  await app.tap('发布')
  const sent = await app.sends('order.comment')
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
  expect(await pictures.evaluateAll(images => images.map(image => image.getAttribute('src')))).toEqual(sent.images)
})
