import { expect, test } from 'vitest'
import { openApp } from '../app'

test('what a page missed while the network was away comes as soon as it is back', async () => {
  const app = await openApp('/pages/goods/detail?id=17')
  // The description and the share sheet are the last to come by themselves.
  await app.find('.server-html p').first().waitFor()
  await app.sends('user.self_shop_info')
  const picture = app.page.locator('[data-route="/pages/goods/detail"] img').first()
  const width = () => picture.evaluate(image => (image as HTMLImageElement).naturalWidth)
  const context = app.page.context()
  await context.setOffline(true)
  // The preview's code isn't here yet, nor is this picture.
  await app.page.touchscreen.tap(200, 200)
  await picture.evaluate(image => image.setAttribute('src', '/imgs/avatar/7.png?new'))
  await picture.waitFor({ state: 'hidden' })
  expect(await width()).toBe(0)
  expect(await app.page.getByText('1 / 3').count()).toBe(0)

  await context.setOffline(false)
  await app.sees('1 / 3')
  await expect.poll(width).toBeGreaterThan(0)
})
