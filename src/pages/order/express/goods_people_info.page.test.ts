import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('whoever looks a number up in another app finds their corrections when they come back', async () => {
  const app = await openApp('/pages/order/express/goods_people_info', { signedIn: 'lisi2024' })
  await app.sees('李四')
  await app.type('请填写收货人姓名', '李小四')
  await app.page.evaluate(() => {
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  // Nothing is fetched that could take their place.
  expect(app.sent('order.mendefaults')).toHaveLength(1)
  await app.tap('修改')
  expect(await app.sends('order.menedit')).toMatchObject({ consignee: '李小四', phone: '13900139000', id: 81 })
})
