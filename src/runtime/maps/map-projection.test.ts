import { expect, test } from 'vitest'
import { pixelsFrom, placeAt, zoomToFit } from './map-projection'

const centre = { longitude: 113.6, latitude: 34.7 }
// A kilometre to the east and one to the north; at this latitude a pixel of zoom 16 is 1.96 m.
const shop = { longitude: 113.610926, latitude: 34.708983 }

test('a marker stands where the map shows its place', () => {
  const pixels = pixelsFrom(centre, shop, 16)
  expect([Math.round(pixels.x), Math.round(pixels.y)]).toEqual([509, -509])
  expect(placeAt(centre, pixels, 16)).toEqual(shop)
})

test.each([
  [[], 17],
  [[centre, shop], 14],
  [[{ longitude: 0, latitude: 0 }], 3],
])('the map comes as close as its markers allow: %j', (places, zoom) => {
  expect(zoomToFit(centre, places, { x: 150, y: 200 })).toBe(zoom)
})
