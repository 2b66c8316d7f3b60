/*
 * Checks both branches of officeOf, with the type once as text and once as a number.
 */
import { expect, test } from 'vitest'
import { officeOf } from './own-shops'

test('each kind of shop has its own office', () => {
  expect(officeOf({ id: 21, type: '1' })).toBe('/pages/user/food/mer-index')
  expect(officeOf({ id: 22, type: 2 })).toBe('/pages/user/store/index?id=22')
})
