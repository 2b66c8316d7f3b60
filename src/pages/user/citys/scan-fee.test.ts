/*
 * Pins down the fee that scanFee shows for amounts, prices and rates, with dashes while a price is
 * missing.
 */
import { expect, test } from 'vitest'
import { scanFee } from './scan-fee'

// 200 × 1.5 × 1% is 3.00, divided by 2 gives 1.50; a fee coin at 0 is not divided by.
test.each([
  ['200', 2, '1.50'],
  ['', 2, '0.00'],
  ['12.', 2, '0.09'],
  ['200', 0, '0.00'],
])('"%s" coins at 1.5 cost a fee of 1%% in a coin at %s: %s', (amount, fee_coin_price, fee) => {
  expect(scanFee(amount, '1.5', { scan_fee: 1, fee_coin_price, coin_name: '' })).toBe(fee)
})

test.each([
  ['the coin', '', 2],
  ['the coin of the fee', '1.5', ''],
])('without the price of %s, nobody knows the fee', (_, price, fee_coin_price) => {
  expect(scanFee('200', price, { scan_fee: 1, fee_coin_price, coin_name: '' })).toBe('--')
})

test('no fee is none, whatever the price of its coin', () => {
  expect(scanFee('20', '1.5', { scan_fee: 0, fee_coin_price: '', coin_name: '' })).toBe('0.00')
})
