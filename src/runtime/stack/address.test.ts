/*
 * Checks that `writeAddress` and `readTarget` undo each other, and how `readTarget` brings loose
 * input into one form.
 */
import { expect, test } from 'vitest'
import { readTarget, writeAddress } from './address'

test('what one page hands to the next arrives unchanged, also after a reload', () => {
  // `wave` begins with the mark of a record, so it travels with that doubled and must come back as
  // text. `query` travels as JSON without a mark.
  const query = {
    id: '7',
    mobile: '+86|138 0000&x=1#%',
    wave: '~{"not":"a record"}',
    goodsList: [{ goods_id: 25, title: '茶 & 杯子', sku: null }],
    empty: '',
    query: { addgoodList: [{ id: 1 }] },
  }
  const target = readTarget({ path: '/pages/goods/detail', query })
  expect(target.query).toEqual(query)
  expect(readTarget(writeAddress(target))).toEqual(target)
})

// In the fourth case `[1]` stays a text, because unmarked JSON is parsed under the name `query`
// alone.
test.each([
  ['numbers and switches become texts', { path: '/a', query: { id: 7, on: true } }, { id: '7', on: 'true' }],
  ['missing values stay out', { path: '/a', query: { id: undefined, other: null } }, {}],
  ['a query in the path joins the given one', { path: '/a?x=1', query: { y: 2 } }, { x: '1', y: '2' }],
  ['the parameter "query" holds plain JSON', '/a?query=%7B%22id%22%3A1%7D&x=[1]', { query: { id: 1 }, x: '[1]' }],
  ['a broken escape stays as it was typed', '/a?x=100%', { x: '100%' }],
])('%s', (_, target, query) => {
  expect(readTarget(target).query).toEqual(query)
})
