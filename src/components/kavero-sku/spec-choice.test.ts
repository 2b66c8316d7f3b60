/*
 * Checks the way from chosen answers to a spec, for goods with two groups, with none, and with
 * specs that withGroups turns into a question. The fixtures hold only the fields that the choice
 * reads, hence the casts.
 */
import { expect, test } from 'vitest'
import type { GoodsInfo } from '@/records/goods'
import { chosenSpec, firstChoice, isInStock, withGroups } from './spec-choice'

const colour = { id: 1, name: '颜色', children: [{ id: 11, name: '红' }, { id: 12, name: '蓝' }] }
const size = { id: 2, name: '尺码', children: [{ id: 21, name: 'M' }, { id: 22, name: 'L' }] }
const spec = (id: number, goods_sku_ids: string, stock: number) => ({ id, goods_id: 7, price: '9.90', stock, goods_sku_ids })
/**
 * The second spec names its size before its colour, and the last one, blue in L, is sold out.
 */
const shirt = {
  id: 7,
  sku: [colour, size],
  sku_price: [spec(1, '11,21', 3), spec(2, '22,11', 5), spec(3, '12,21', 2), spec(4, '12,22', 0)],
} as unknown as GoodsInfo

test('a choice of every group leads to its own spec, in whatever order the server names it', () => {
  // A group left out is undefined in the choice and counts as open, so no spec is found yet.
  const chosen = (first?: number, second?: number) => chosenSpec(shirt, { 1: first, 2: second })?.id
  expect([chosen(11, 21), chosen(11, 22), chosen(12, 21), chosen(11), chosen()]).toEqual([1, 2, 3, undefined, undefined])
})

test('what is sold out next to the present choice is not offered', () => {
  expect(isInStock(shirt, { 1: 12 }, size, 22)).toBe(false)
  expect(isInStock(shirt, { 1: 11 }, size, 22)).toBe(true)
  // The asked answer replaces the one chosen in its own group: blue gives way to red, and red in M
  // has 3 in stock.
  expect(isInStock(shirt, { 1: 12, 2: 21 }, colour, 11)).toBe(true)
})

test('goods without groups have their one spec at once', () => {
  // With no groups there is nothing to match, so the first spec fits the empty choice.
  const mug = { id: 25, sku_price: [{ ...spec(9, '', 4), goods_sku_ids: undefined }] } as unknown as GoodsInfo
  expect(chosenSpec(mug, firstChoice(mug))?.id).toBe(9)
})

test('without groups the specs themselves are asked for, by their text or else by their price', () => {
  const sku_price = [{ ...spec(1, '', 3), goods_sku_text: '红' }, { ...spec(2, '', 0), price: '12.00' }, spec(3, '', 5), spec(4, '', 5)]
  const scarf = withGroups({ id: 7, is_sku: 1, sku: [], sku_price } as unknown as GoodsInfo)
  const [question] = scarf.sku!
  expect(question!.children.map(({ name }) => name)).toEqual(['红', '12.00', '9.90', '9.90'])
  expect(question!.children.map(({ id }) => isInStock(scarf, {}, question!, id))).toEqual([true, false, true, true])
  // The made-up question takes the ids of the specs as its answers, so answer 4 is spec 4.
  expect(chosenSpec(scarf, { [question!.id]: 4 })?.id).toBe(4)
  const chosenBefore = (text: string) => chosenSpec(scarf, firstChoice(scarf, text))?.id
  // Two specs share the price 9.90, so that text settles nothing, and neither does an empty one.
  expect([chosenBefore('红'), chosenBefore('9.90'), chosenBefore('')]).toEqual([1, undefined, undefined])
})
