/*
 * Checks the fee arithmetic and the decimal helpers beneath it against exact strings, so that a
 * lost digit or a float error shows.
 */
import { expect, test } from 'vitest'
import { $cut, $round } from './decimal'
import { feeOf, mostBesideFee } from './fees'

// In the second row 100 coins at price 2 are worth 200; 1% of that is 2, which a fee coin at price
// 4 turns into 0.5.
test.each([
  ['0.29', { percent: 1 }, '0.0029'],
  ['100', { percent: 1, coinPrice: 2, feeCoinPrice: 4 }, '0.5'],
  ['1', { percent: 3, feeCoinPrice: 3 }, '0.01'],
  ['100', { percent: 1, feeCoinPrice: '0.00' }, '0'],
])('the fee of %s with %o is exactly %s', (amount, terms, fee) => {
  expect(feeOf(amount, terms)).toBe(fee)
})

test('an amount and its fee together never exceed the balance', () => {
  // 100 × 100 / 101 is 99.00990099…, which is cut to 99.0099.
  expect([mostBesideFee('110', 10), mostBesideFee('100', 1), mostBesideFee('100', 1, 2)]).toEqual(['100', '99.0099', '99'])
})

test('rounding and cutting keep to the digits that were written', () => {
  expect([$round('1.00005', 4), $round('0.5', 4), $cut('1.00009', 4), $cut('0.29', 4)]).toEqual(['1.0001', '0.5000', '1', '0.29'])
})
