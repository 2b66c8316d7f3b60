/*
 * Tests the sums around set meals with prices as texts, as counts and stocks may be too.
 */
import { expect, test } from 'vitest'
import { discountOf, mostOf, quotedPrice, totalsOf } from './set-meals'

// 99.9 of 100 would round to a full 10, which is no discount, so 9.9 is the most.
test.each([
  ['59', '88', '6.7'],
  ['50', '100', '5'],
  ['99.9', '100', '9.9'],
  ['88', '88', undefined],
  ['59', '0', undefined],
])('%s instead of %s is a discount of %s', (price, original_price, discount) => {
  expect(discountOf({ price, original_price })).toBe(discount)
})

test.each([[1, 3, 3], ['1', '0', 0], [0, 0, 999]])('is_stock %s with a stock of %s allows %s', (is_stock, stock, most) => {
  expect(mostOf({ is_stock, stock })).toBe(most)
})

// Both quotes come to 9.9 apiece. The price of 10 would make 20, so the quoted total must win.
test.each([['9.9', 1], ['29.70', '3']])('a quote of %s for %s makes two cost 19.8', (total_par, goods_num) => {
  expect(quotedPrice({ total_par, goods_num, price: '10' }, 2)).toBe('19.8')
})

test('totals are exact, and a set meal without a list price saves nothing', () => {
  const lines = [
    { price: '0.1', original_price: '0.3', goods_num: 3 },
    { price: '0.2', original_price: '0', goods_num: '1' },
  ]
  expect(totalsOf(lines)).toEqual({ price: '0.5', saving: '0.6', count: 4 })
})
