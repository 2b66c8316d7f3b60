/*
 * Sends wished dates and times through the wheels and checks the text they end on.
 */
import { expect, test } from 'vitest'
import { dateColumns, joinParts, partsOf, type DateKind } from './date-columns'

const wide = { min: '2000-01-01', max: '2040-12-31' }

// 31 February 2024 settles on the 29th, as the day wheel's range follows the year and month
// already settled.
test.each<[DateKind, string, { min?: string; max?: string }, string]>([
  ['date', '2024-2-31', wide, '2024-02-29'],
  ['date-time', '2026-3-8 9:5', wide, '2026-03-08 09:05'],
  ['date', '2026-01-02', { min: '2026-03-08', max: wide.max }, '2026-03-08'],
  ['date', '2027-03-02', { min: '2026-03-08', max: wide.max }, '2027-03-02'],
  ['month', '2031-12', { min: wide.min, max: '2026-03' }, '2026-03'],
  ['time', '8:10', { min: '08:30' }, '08:30'],
  ['time', '0:0', {}, '00:00'],
])('only a %s that exists within the bounds is handed over: %s', (kind, wanted, bounds, text) => {
  const chosen = dateColumns(kind, partsOf(kind, wanted), bounds).map(column => column.chosen)
  // Spaces are enough to join with, since partsOf picks out the runs of digits.
  expect(joinParts(partsOf(kind, chosen.join(' ')))).toBe(text)
})
