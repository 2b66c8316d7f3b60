import { expect, test } from 'vitest'
import { combinationOf, editableGroups, groupsToSend, termsOf } from './spec-groups'

const group = (...numbers: number[]) => ({ id: 1, temp_id: 0, name: '口味', children: numbers.map(temp_id => ({ id: 9, temp_id, name: '甜' })) })

test.each([
  ['stored numbers stay', [group(7, 2), group(9)], [[7, 2], [9]]],
  ['missing and repeated numbers are replaced', [group(0, 6, 6), group(0)], [[7, 6, 8], [9]]],
  ['the empty second group avoids them', [group(3)], [[3], [5]]],
])('each value has a number of its own: %s', (_, stored, numbers) => {
  expect(editableGroups(stored).map(({ children }) => children.map(({ temp_id }) => temp_id))).toEqual(numbers)
})

test('a second group that nobody touched goes to the server empty', () => {
  expect(groupsToSend(editableGroups([]))[1]).toEqual({ id: 0, temp_id: 1, name: '', children: [] })
})

test('a combination is known again in each of its forms, and none is taken for another', () => {
  const same = [['红', 'M'], '红,M', ['红 ', 'M']]
  const others = [['红'], ['M', '红'], ['红M'], ['', '红', 'M']]
  const keys = [...same, ...others].map(goods_sku_text => combinationOf({ goods_sku_text }))
  expect(new Set(keys.slice(0, 3)).size).toBe(1)
  expect(new Set(keys).size).toBe(1 + others.length)
  expect(combinationOf({ goods_sku_text: ['红', ''] })).toBe('红')
})

test('while two values share a name, the later one takes no price from the first', () => {
  const row = (price: number) => ({ id: 0, goods_sku_text: ['红'], price, in_price: 1, stock: 1 })
  expect(termsOf([row(59), row(0)])).toMatchObject({ 红: { price: 59 } })
})
