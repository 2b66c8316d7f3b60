/*
 * Checks which of several competing prices priceOf picks, and which values hasPrice takes for a
 * missing price.
 */
import { expect, test } from 'vitest'
import type { GoodsInfo } from '@/records/goods'
import { hasPrice, priceOf } from './goods'

/**
 * Each price differs, so the result tells which field it came from: 9 alone, 7 in a team, 8 with
 * neighbours, and 12 for the spec below.
 */
const nuts: GoodsInfo = { id: 1, title: '坚果', image: '', price: '9', groupon_price: '7', currentprice: '8' }
const largeBag = { id: 2, goods_id: 1, price: '12', stock: 1 }

// A group price beats even the chosen spec, but only if activity_type equals the way of buying.
// Without a groupon_price the ordinary price of 9 steps in.
test.for([
  { goods: { activity_type: 'groupon' }, way: 'groupon', spec: largeBag, price: '7' },
  { goods: { activity_type: 'groupon' }, way: 'alone', spec: largeBag, price: '12' },
  { goods: { activity_type: 'groupon', groupon_price: undefined }, way: 'groupon', spec: undefined, price: '9' },
  { goods: { activity_type: 'groupon_shequ' }, way: 'groupon_shequ', spec: largeBag, price: '8' },
  { goods: { activity_type: '' }, way: 'groupon_shequ', spec: undefined, price: '9' },
] as const)('a group price holds only for those who join a running group-buy: $goods, $way', ({ goods, way, spec, price }) => {
  expect(priceOf({ ...nuts, ...goods }, way, spec)).toBe(price)
})

test('no price is struck through where the server names none, however it writes that', () => {
  // "0.00" is a truthy string and drops out only as the number 0; "1,299.00" becomes NaN, which
  // isn't 0, and stays.
  expect([undefined, '', 0, '0', '0.00', '12.00', 9, '1,299.00'].filter(hasPrice)).toEqual(['12.00', 9, '1,299.00'])
})
