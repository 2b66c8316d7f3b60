/*
 * Checks phoneText on numbers with and without a calling code, on a bare number, and on undefined,
 * which gives an empty text.
 */
import { expect, test } from 'vitest'
import { phoneText } from './phone'

test.each([
  ['+86|13800138000', '13800138000'],
  ['13800138000', '13800138000'],
  [13800138000, '13800138000'],
  ['+852|91234567', '+852 91234567'],
  ['0755-86001000', '0755-86001000'],
  [undefined, ''],
])('the stored number %s is dialled as "%s"', (stored, dialled) => {
  expect(phoneText(stored)).toBe(dialled)
})
