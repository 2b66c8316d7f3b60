/*
 * Runs isPhone over landlines with and without a hyphen, over mobiles, and over a wrong second
 * digit, a missing digit and a country prefix.
 */
import { expect, test } from 'vitest'
import { isPhone } from './apply-form'

test.for([
  ['010-12345678', true],
  ['07551234567', true],
  ['16612345678', true],
  ['19912345678', true],
  ['12312345678', false],
  ['1381234567', false],
  ['+8613812345678', false],
] as const)('%s can be called: %s', ([text, isRight]) => {
  expect(isPhone(text)).toBe(isRight)
})
