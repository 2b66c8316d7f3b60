/*
 * Checks that routeOf finds the route in plain links, behind "?path=" and within a JSON text, and
 * that only the first "&" becomes "?" where the route has none.
 */
import { expect, test } from 'vitest'
import { routeOf } from './deep-link'

test.each([
  ['test://path=/pages/goods/detail?id=7', '/pages/goods/detail?id=7'],
  ['test://path=/pages/goods/detail&id=7&spm=1.2', '/pages/goods/detail?id=7&spm=1.2'],
  ['test://path=/pages/goods/detail?id=7&spm=1.2', '/pages/goods/detail?id=7&spm=1.2'],
  ['https://shop.test/open?path=test://pages/goods/detail?id=7', 'pages/goods/detail?id=7'],
  ['{"url":"open?path=test:///pages/goods/detail?id=7"}', '/pages/goods/detail?id=7'],
])('%s opens %s', (link, route) => {
  expect(routeOf(link)).toBe(route)
})
