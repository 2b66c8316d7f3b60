/*
 * Checks waiting time, delivery progress and partial refunds on plain values, with a fixed clock
 * in seconds.
 */
import { expect, test } from 'vitest'
import { partProblem, progressOf, waitedText } from './order-rules'

const now = 1_800_000_000

// 25 hours and 184 seconds lose their whole day and give 01:03:04. A payment 5 seconds ahead gives
// zeros.
test.each([
  [now - 90, '00:01:30'],
  [now - (25 * 3600 + 184), '01:03:04'],
  [now + 5, '00:00:00'],
  [undefined, '0'],
])('an order paid at %s has waited %s', (paidAt, text) => {
  expect(waitedText(paidAt, now * 1000)).toBe(text)
})

// Courier rows carry a delivery_status and rider rows a dispatch_status that mustn't count.
test.each([
  ['selfetch', 0, 0, 0, 'pickup'],
  ['store', 1, 0, 3, 'waitsForCourier'],
  ['store', 1, 1, 0, 'withCourier'],
  ['store', 1, 2, 3, undefined],
  ['store', '2', 1, '1', 'waitsForRider'],
  ['store', 2, 0, 5, 'withRider'],
  ['store', 2, 0, 10, undefined],
])('couriers and riders are kept apart: %s %s %s %s', (dispatch_type, dispatch_types, dispatch_status, delivery_status, progress) => {
  expect(progressOf({ dispatch_type, dispatch_types, dispatch_status, delivery_status })).toBe(progress)
})

test('a part of a refund is an amount above 0', () => {
  expect(['', '0', '0.00', '.', '0.01'].map(amount => partProblem(amount) === '')).toEqual([false, false, false, false, true])
})
