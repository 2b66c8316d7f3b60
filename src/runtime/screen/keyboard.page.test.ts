import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'
import { checkoutPage } from '../../../tests/scenes/orders'

test('the keyboard doesn’t push what somebody types beneath the foot bar', async () => {
  const app = await openApp(checkoutPage('confirm', { goods_id: 25, sku_price_id: 9, goods_num: 1 }), { signedIn: true })
  await app.sees('备注')
  const remark = app.page.getByPlaceholder('建议留言前先于卖家沟通确认').last()
  await remark.tap()
  await app.page.setViewportSize({ width: 390, height: 420 })
  const isInSight = () =>
    remark.evaluate(box => {
      const { left, top, width, height } = box.getBoundingClientRect()
      return document.elementFromPoint(left + width / 2, top + height / 2) === box
    })
  await expect.poll(isInSight).toBe(true)
})
