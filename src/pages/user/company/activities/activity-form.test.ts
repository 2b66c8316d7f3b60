/*
 * Checks how price and quantity are applied to one spec or to several, and when that makes a spec
 * take part. Amounts are compared as numbers, so "0.00" counts as unset.
 */
import { expect, test } from 'vitest'
import type { ActivitySpec } from '@/records/company-activity'
import { offer, offerAll } from './activity-form'

/**
 * Built anew on each call, because offer and offerAll change the spec they are given.
 */
const spec = () => ({ price: '5', stock: '1', status: 'down' }) as ActivitySpec

test.each([
  ['9.9', '3', 'up'],
  ['', '3', 'down'],
  ['0.00', '3', 'down'],
  ['9.9', '0', 'down'],
])('a spec with the price "%s" and the quantity "%s" is %s', (price, stock, status) => {
  const one = spec()
  offer(one, { price, stock })
  expect(one).toEqual({ price, stock, status })
})

// The stored case keeps price 5 and status "down"; only the stock becomes 3.
test.each([
  ['a new activity takes price and quantity', '9', '3', false, { price: '9', stock: '3', status: 'up' }],
  ['a new activity needs both', '', '3', false, spec()],
  ['a stored activity takes only the quantity', '9', '3', true, { ...spec(), stock: '3' }],
  ['no quantity changes nothing', '9', '0', true, spec()],
])('all specs at once: %s', (_, price, stock, isStored, result) => {
  const specs = [spec(), spec()]
  offerAll(specs, { price, stock }, isStored)
  expect(specs).toEqual([result, result])
})
