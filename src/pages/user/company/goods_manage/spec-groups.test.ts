/*
 * Checks that price and stock stay with a spec value while values are renamed, swapped, removed
 * and brought back, and which numbers and groups the editor works with. The builders give each
 * value a fixed temp_id, so a name can change while its number stays. Terms are stored from an
 * earlier state and looked up from a later one, and the last test chains those steps over several
 * changes.
 */
import { expect, test } from 'vitest'
import type { PriceRow } from '@/records/company-goods'
import { combinationOf, earlierTermsOf, editableGroups, groupsToSend, inheritedTerms, isSameRow, termsOf } from './spec-groups'

const group = (...numbers: number[]) => ({ id: 1, temp_id: 0, name: '口味', children: numbers.map(temp_id => ({ id: 9, temp_id, name: '甜' })) })

// In the second case free numbers start at 7, one above the highest: 0 becomes 7, the first 6
// stays, the repeated one becomes 8 and the next group's 0 becomes 9. In the third, the empty
// group would take 3, finds it taken and gets 5.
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

const row = (name: string, price: number) => ({ id: 0, goods_sku_text: [name], price, in_price: 1, stock: 1 })

test('while two values share a name, the later one takes no price from the first', () => {
  // The rows are written in reverse, so the first 红 is written last and its 59 replaces the 0.
  expect(termsOf([row('红', 59), row('红', 0)], [])).toMatchObject({ 红: { price: 59 } })
})

const sizes = (...names: string[]) => [{ id: 1, temp_id: 0, name: '尺码', children: names.map((name, place) => ({ id: 0, temp_id: place + 5, name })) }]

test.each([
  ['a corrected name', ['S', '中号'], [10, 20]],
  ['a name that another value has given up', ['M', 'L'], [10, 20]],
  ['two names that were mixed up', ['M', 'S'], [10, 20]],
  ['a new value with the name of a removed one', ['S', 'M', 'XL'], [10, 20, 30]],
])('each value keeps its price: %s', (_, names, prices) => {
  // The values have the numbers 5 to 8, and the blank one leaves 7 without terms. XL on number 7
  // therefore finds its 30 by name, while M on number 5 keeps 10 and not the 20 stored under its
  // name.
  const earlier = termsOf([row('S', 10), row('M', 20), row('XL', 30)], sizes('S', 'M', '', 'XL'))
  const groups = sizes(...names)
  expect(names.map(name => earlierTermsOf(row(name, 0), groups, earlier)?.price)).toEqual(prices)
})

test('a size keeps its price also while no colour has a name', () => {
  const groups = (name: string) => [...sizes(''), ...sizes(name)]
  expect(earlierTermsOf(row('中号', 0), groups('中号'), termsOf([row('M', 20)], groups('M')))?.price).toBe(20)
})

test('a price on its way finds its row also when the first size comes or the last one goes', () => {
  const colours = { id: 2, temp_id: 0, name: '颜色', children: ['红', '蓝'].map((name, place) => ({ id: 0, temp_id: place + 2, name })) }
  const [before, after] = [[colours, ...sizes('')], [colours, ...sizes('S')]]
  const isBlue = (text: string) => [isSameRow(row('蓝', 1), before, row(text, 1), after), isSameRow(row(text, 1), after, row('蓝', 1), before)]
  expect(['红,S', '蓝,S'].map(isBlue)).toEqual([[false, false], [true, true]])
})

test.each([
  ['the first size comes', ['红'], ['红,S'], [20]],
  ['two sizes come at once', ['红'], ['红,S', '红,M'], [20, undefined]],
  ['the only size goes', ['红,S'], ['红'], [20]],
])('a colour keeps its stock when %s, and none doubles', (_, before, after, stocks) => {
  const groups = (texts: string[]) => [
    ...sizes('红'),
    { id: 2, temp_id: 1, name: '尺码', children: texts.map((text, place) => ({ id: 0, temp_id: place + 8, name: text.split(',')[1] ?? '' })) },
  ]
  const rows = (texts: string[], stock: number) => texts.map(text => ({ ...row(text, 0), stock }))
  // 红 is 5 and its first heir is 5,8, which gets the 20; 5,9 gets nothing. The price of 0 sends
  // the lookup to the name, which finds nothing and falls back on the inherited terms.
  const earlier = inheritedTerms(rows(before, 20), groups(before), rows(after, 0), groups(after), {})
  expect(rows(after, 0).map(one => earlierTermsOf(one, groups(after), earlier)?.stock)).toEqual(stocks)
})

test.each([
  ['nothing was set in the meantime', undefined, [7, 3]],
  ['another stock was set in the meantime', 5, [5, 3]],
])('two sizes that go and come back find their own stocks when %s', (_, between, stocks) => {
  let earlier = {}
  let rows: PriceRow[] = []
  let before = sizes('红')
  const follow = (...names: string[]) => {
    const groups = [...sizes('红'), { id: 2, temp_id: 1, name: '尺码', children: names.map((name, place) => ({ id: 0, temp_id: place + 8, name })) }]
    const texts = names.some(Boolean) ? names.filter(Boolean).map(name => `红,${name}`) : ['红']
    const later = texts.map(text => row(text, 0))
    // Inherited terms are spread last, as in the editor, so that they win over stored ones; both
    // are worked out from the state before this step.
    earlier = { ...earlier, ...termsOf(rows, before), ...inheritedTerms(rows, before, later, groups, earlier) }
    rows = later.map(one => ({ ...one, ...earlierTermsOf(one, groups, earlier) }))
    before = groups
  }
  follow('S', 'M')
  // The price matters: without one, the first size wouldn't count as coming back and would get the
  // 3 of the single row.
  rows = rows.map((one, place) => ({ ...one, price: 9, stock: [7, 3][place]! }))
  follow('', 'M')
  follow('', '')
  // 红 alone has inherited 3 from 红,M. Untouched, it lets 小 on number 8 find its old 7; a 5 differs
  // from the stored terms and passes to 小.
  if (between) rows[0]!.stock = between
  follow('小', '')
  follow('小', '大')
  expect(rows.map(({ stock }) => stock)).toEqual(stocks)
})
