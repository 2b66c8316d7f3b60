/*
 * Checks in tables where an applicant is sent by the state of the record, and when a kind of shop
 * is closed.
 */
import { expect, test } from 'vitest'
import { isKindClosed, nextStation } from './settle-in'

test.for([
  [null, '/pages/user/category/index'],
  [[] as never, '/pages/user/category/index'],
  [{ status: '0', status_msg: '' }, '/pages/user/food/review'],
  [{ status: -1, status_msg: '' }, '/pages/user/food/review'],
  [{ status: '1', status_msg: '' }, '/pages/user/food/mer-type'],
] as const)('the application %o leads to %s', ([record, path]) => {
  expect(nextStation(record, 2).path).toBe(path)
})

// Number('') is 0 and closes takeaway, whereas undefined falls back to 1; kind 1 stays open even
// at 0.
test.for([
  ['2', 0, true],
  ['2', '', true],
  ['2', undefined, false],
  ['2', '1', false],
  ['1', 0, false],
] as const)('kind %s with the takeaway switch at %o is closed: %s', ([type, status, isClosed]) => {
  expect(isKindClosed(type, status)).toBe(isClosed)
})
