/*
 * Orders meals for delivery and for pickup, and follows them through payment, waiting, review or
 * cancelling. orderAndPay and addRemark both start from the order form; the first ends on the
 * order's details, the second returns to the form. Time is moved on by hand, and the tests reload
 * or poll to see what has changed since.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { openOrderForm, takeaway } from '../scenes/takeaway'
import { balancesOf, tapPassword } from '../scenes/wallet'

const balance = async (app: App) => (await balancesOf(app)).VT

async function orderAndPay(app: App): Promise<void> {
  await app.tap('.submit')
  await app.sees('抵扣')
  await app.tap('确认支付')
  await app.tap('继续支付')
  await tapPassword(app)
  await app.tap('查看订单')
  await app.arrives(takeaway('order-detail'))
}

async function addRemark(app: App, remark: string): Promise<void> {
  await app.tap('备注')
  await app.type('.van-field textarea', remark)
  await app.tap('提交')
  await app.arrives(takeaway('submit-order'))
}

test('a meal goes to the address chosen before the remark; its guest watches the rider, and reviews with a photo', async () => {
  const app = await openApp(takeaway('takeAway'), { signedIn: true, now: new Date() })
  await app.tap('咔滋炸鸡汉堡')
  await app.tap('添加香酥炸鸡')
  await app.tap('去结算')
  await app.tap('广东省深圳市南山区科技园2栋')
  await app.tap('张妈妈')
  await addRemark(app, '不要辣 & 100%放门口')
  // & and % have a meaning of their own in a URL, so a remark passed on without escaping would be
  // cut or fail to decode. The reload then checks that the form keeps both the remark and the
  // address.
  await app.sees('不要辣 & 100%放门口')
  await app.reload()
  await orderAndPay(app)

  await app.skip(60)
  await app.reload()
  await app.sees('骑手正马不停蹄的向您赶来')
  await app.sees('莲花北村15栋302室')
  await app.sees('不要辣 & 100%放门口')
  // The marker's style holds its position on the map, so a changed style means that the rider has
  // moved.
  const riderPlace = () => app.page.locator('.marker', { hasText: '骑手' }).getAttribute('style')
  const before = await riderPlace()
  await app.skip(20)
  await expect.poll(riderPlace).not.toBe(before)
  await app.skip(120)
  // Each try moves the time on by 2 more and reads the screen again, because the moment of
  // delivery isn't known beforehand.
  await expect.poll(() => app.skip(2).then(() => app.screen()), { timeout: 15_000 }).toContain('商品已完成配送')

  await app.tap('商品已完成配送 >')
  await app.sees('订单已送达')
  await app.tap('关闭')
  await app.tap('去评价')
  await app.tap('满意')
  await app.type('.van-field textarea', '到手还是脆的')
  await app.choosePictures('上传图片')
  await app.tap('发布')
  await app.arrives(takeaway('order'))
  await app.tap('咔滋炸鸡汉堡')
  await app.tap('评价')
  await app.sees('到手还是脆的')
  // Asked as another person and straight from the server, so the photo has to be stored and not
  // just shown to its author.
  const { list } = await (await app.person('lisi2024')).call('take.comment_list', { shop_id: 10, type: 'takeaway' })
  expect([list.data[0]!.images.length, await balance(app)]).toEqual([1, '74.10'])
})

test('a shop without delivery turns the form to pickup; the chosen time outlasts an empty remark', async () => {
  const app = await openOrderForm(15, { now: new Date() })
  await app.tap('自取时间')
  await app.tap('明天')
  await app.tap('12:30')
  // Sending an empty remark still goes through the remark page and back, which mustn't reset the
  // time chosen before.
  await addRemark(app, '')
  await app.sees('明天 12:30')
  await app.seesNot('外卖配送')
  await orderAndPay(app)

  await app.skip(5)
  await app.reload()
  await app.sees('取餐编号#1')
  await app.sees('12:30 自取')
  await app.skip(200)
  await app.reload()
  await app.tap('去评价')
  await app.type('.van-field textarea', '到店就拿到了')
  await app.tap('发布')
  await app.arrives(takeaway('order'))
  await app.sees('已完成')
})

test('whoever cancels before the shop accepts has all the money back', async () => {
  const app = await openOrderForm(9)
  await orderAndPay(app)
  // The meal costs 39.00: 100.00 falls to 61.00 and is back at 100.00 after the refund.
  expect(await balance(app)).toBe('61.00')
  await app.tap('取消订单')
  await app.tap('确定')
  await app.arrives(takeaway('order'))
  await app.sees('已退款39.00元')
  expect(await balance(app)).toBe('100.00')
})
