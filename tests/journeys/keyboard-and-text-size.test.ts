/*
 * Uses the app without touch and with other text sizes. Elements are found by role and name, as
 * assistive technology finds them, and then get key presses; font sizes are read from the computed
 * style.
 */
import { expect, test } from 'vitest'
import { openApp } from '../app'

test('a keyboard opens a goods from its card, and turns its pictures', async () => {
  const app = await openApp('/pages/goods/list?keywords=马克杯')
  await app.page.getByRole('button', { name: '马克杯' }).first().press('Enter')
  await app.arrives('/pages/goods/detail')
  // From the first of three pictures one step to the right leads to 2/3.
  await app.page.getByRole('group', { name: '第1张' }).press('ArrowRight')
  await app.sees('2/3')
})

test('the space bar ticks a box, and Enter on an agreement opens it', async () => {
  const app = await openApp('/pages/user/login/registered')
  const box = app.page.getByRole('checkbox', { name: '我已阅读并同意' })
  await box.press('Space')
  expect(await box.isChecked()).toBe(true)
  await app.page.getByRole('link', { name: '隐私政策' }).press('Enter')
  await app.arrives('/pages/public/richtext')
})

test('text stays legible on a narrow phone, and follows the size set in the browser', async () => {
  const app = await openApp('/pages/goods/list?keywords=马克杯')
  await app.page.setViewportSize({ width: 320, height: 640 })
  const smallest = app.page.locator('.price-before').first()
  // Measures anew on each call, so it can be polled while the page adapts. '11px' becomes 11.
  const size = () => smallest.evaluate(text => parseFloat(getComputedStyle(text).fontSize))
  expect(await size()).toBe(11)

  const browser = await app.page.context().newCDPSession(app.page)
  // The browser's usual standard size is 16, so 32 doubles it. Text of 11 pixels that follows
  // should come to about 22, hence the limit of 20.
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 32 } })
  await expect.poll(size).toBeGreaterThan(20)
})
