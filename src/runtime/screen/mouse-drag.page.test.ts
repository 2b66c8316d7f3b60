/*
 * Drags and clicks a real mouse on a goods page to check that `dragWithMouse` turns its pictures
 * without the drag counting as a click.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('on a desktop a dragged mouse turns pictures, and a click shows the one in sight', async () => {
  const app = await openApp('/pages/goods/detail?id=17')
  await app.sees('1/3')
  const { mouse } = app.page
  await mouse.move(300, 200)
  await mouse.down()
  await mouse.move(200, 200, { steps: 4 })
  await mouse.move(60, 200, { steps: 4 })
  await mouse.up()
  await app.sees('2/3')
  // The opened preview counts with spaces, the page without.
  expect(await app.page.getByText('1 / 3').count()).toBe(0)
  await mouse.click(200, 200)
  await app.sees('2 / 3')
})
