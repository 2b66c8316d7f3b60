/*
 * Checks how server codes become buttons: order, unknown codes and the highlighted last one.
 */
import { expect, test } from 'vitest'
import { buttonsOfItem, buttonsOfOrder } from './order'

test('the buttons stand in the server’s order, and codes of a newer server draw nothing', () => {
  expect(buttonsOfOrder(['pay', 'cancel', 'constructor']).map(({ text }) => text)).toEqual(['付款', '取消订单'])
  // "praise" is dropped before the last place is determined, so "comment" gets the primary look.
  expect(buttonsOfItem(['buy_again', 'comment', 'praise']).map(({ text, look }) => [text, look])).toEqual([
    ['再次购买', undefined],
    ['去评价', 'primary'],
  ])
})
