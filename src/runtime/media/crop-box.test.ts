/*
 * Checks the crop box's arithmetic without a browser: its first place, its moves and its resizing.
 * Boxes are margins from the picture's edges, so a larger number means less picture kept on that
 * side.
 */
import { expect, test } from 'vitest'
import { firstCut, moveCut, ratioOf, resizeCut, type CropShape, type Cut, type Handle } from './crop-box'

const wide = { width: 400, height: 200 }
const cut = (cutL: number, cutT: number, cutR: number, cutB: number): Cut => ({ cutL, cutT, cutR, cutB })

// Ratio 2.5 over the full width of 400 needs a height of 160; the 40 left are split into 20 above
// and 20 below.
test.each<[CropShape, typeof wide, Cut]>([
  [{}, wide, cut(0, 0, 0, 0)],
  [{ mode: 'fixed', scale: 3 }, wide, cut(100, 0, 100, 0)],
  [{ mode: 'fixed' }, { width: 200, height: 500 }, cut(0, 150, 0, 150)],
  [{ mode: 'scale' }, wide, cut(100, 0, 100, 0)],
  [{ mode: 'scale', scale: 2.5 }, wide, cut(0, 20, 0, 20)],
])('the box begins as large as its shape allows, in the middle: %o', (shape, picture, first) => {
  expect(firstCut(picture, ratioOf(shape))).toEqual(first)
})

test('a moved box stops at the edge and keeps its size', () => {
  expect(moveCut(cut(100, 10, 100, 20), { x: -500, y: 5 })).toEqual(cut(0, 15, 200, 15))
  expect(moveCut(cut(100, 10, 100, 20), { x: 30, y: 500 })).toEqual(cut(130, 30, 70, 0))
})

// The start box is 200 by 160 and may shrink to 40, a tenth of 400, so -999 adds 160 and 120 to
// the margins. At ratio 1.25 the 20 below allow 25 more width: dragging 90 leaves 75.
test.each<[string, Handle, number, number, number | undefined, Cut]>([
  ['an edge follows the finger', 'left', 30, 99, undefined, cut(130, 20, 100, 20)],
  ['an edge stops at the picture', 'top', 0, -99, undefined, cut(100, 0, 100, 20)],
  ['edges never cross', 'rightBottom', -999, -999, undefined, cut(100, 20, 260, 140)],
  ['a fixed shape has no edge handles', 'right', 10, 0, 1.25, cut(100, 20, 100, 20)],
  ['the corner keeps the ratio', 'rightBottom', -50, 7, 1.25, cut(100, 20, 150, 60)],
  ['the ratio holds where the lower edge is reached first', 'rightBottom', 90, 0, 1.25, cut(100, 20, 75, 0)],
])('resizing: %s', (_, handle, x, y, ratio, resized) => {
  expect(resizeCut(cut(100, 20, 100, 20), handle, { x, y }, wide, ratio)).toEqual(resized)
})
