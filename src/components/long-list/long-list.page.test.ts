/*
 * Jumps through a list of 200 goods and checks which pictures get loaded.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('pictures that only fly past are not fetched, and those where the list stops are', async () => {
  const data = Array.from({ length: 200 }, (_, id) => ({ id, title: `商品${id}`, price: '1', image: `/static/images/logo.svg?${id}` }))
  const app = await openApp('/pages/goods/list', { now: new Date(), replies: { 'goods.lists': { code: 1, data: { last_page: 1, data } } } })
  // The question mark belongs to the ending, so that 0 doesn't also find 40 or 80.
  const pictureOf = (id: number) => app.page.locator(`[data-state="loaded"] img[src$="?${id}"]`)
  await pictureOf(0).waitFor()

  // With the clock at rest the flight has no pause, however busy the machine is.
  await app.page.clock.pauseAt(Date.now() + 60_000)
  for (const id of [40, 80, 120, 160]) {
    await app.page.getByText(`商品${id}`, { exact: true }).evaluate(title => title.scrollIntoView({ block: 'center' }))
    // Even a screenshot of one pixel makes the browser draw a frame at this stop.
    await app.page.screenshot({ clip: { x: 0, y: 0, width: 1, height: 1 } })
  }
  await app.page.clock.resume()
  // Only once the last stop has its picture does the missing one at 80 prove anything.
  await pictureOf(160).waitFor()
  expect(await pictureOf(80).count()).toBe(0)
})
