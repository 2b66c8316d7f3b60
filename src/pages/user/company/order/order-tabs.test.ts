/*
 * Tests the order helpers without a page, on orders reduced to status codes: the tab that a link
 * opens, the items under it and the buttons of an item.
 */
import { expect, test } from 'vitest'
import type { SellerOrder } from '@/records/company-order'
import { actionsOf, firstTab, itemsOf } from './order-tabs'

const order = (status_code: string, ...items: string[]) => ({ status_code, item: items.map(state => ({ status_code: state })) }) as SellerOrder

test.each([
  [{ types: 'nosend', id: '2' }, 'nosend'],
  [{ types: 'nosend' }, 'all'],
  [{ types: 'other', id: '9' }, 'all'],
])('the link %j opens the tab %s', (query, tab) => expect(firstTab(query)).toBe(tab))

test('a tab shows only the items that are in its state', () => {
  // The order and its two items differ in state on purpose: "noget" finds the one sent item
  // although the order itself still says "nosend".
  const halfSent = order('nosend', 'nosend', 'noget')
  expect(['all', 'noget', 'nopay'].map(tab => itemsOf(halfSent, tab).length)).toEqual([2, 1, 0])
})

test.each([
  ['nosend', 'nosend', true, ['查看地址', '去发货']],
  ['nosend', 'noget', true, ['查看地址', '查看物流']],
  ['noget', 'aftersale', true, ['查看地址']],
  ['nopay', 'nosend', true, []],
  ['invalid', 'nosend', true, []],
  ['nosend', 'nosend', false, []],
])('an order %s with an item %s, shipping allowed: %s', (state, itemState, isAllowed, buttons) => {
  const one = order(state, itemState)
  expect(actionsOf(one, one.item[0]!, () => isAllowed)).toEqual(buttons)
})
