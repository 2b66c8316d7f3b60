/*
 * Checks that fullAddress joins region, address and house number without repeating a part.
 */
import { expect, test } from 'vitest'
import { fullAddress } from './store'

const region = { province_name: '广东省', city_name: '深圳市', area_name: '南山区' }

// In the second row 2栋 already ends the address, and in the third the region already begins it, so
// each appears once.
test.each([
  ['a picked place', { ...region, address: '科技园', detail: '2栋' }, '广东省深圳市南山区科技园2栋'],
  ['a house number that the address holds already', { ...region, address: '科技园2栋', detail: '2栋' }, '广东省深圳市南山区科技园2栋'],
  ['an address typed with its region', { ...region, address: '广东省深圳市南山区科技园' }, '广东省深圳市南山区科技园'],
  ['an address without a region', { address: '12 Baker Street' }, '12 Baker Street'],
])('an address reads the way it is written on a parcel: %s', (_what, address, text) => {
  expect(fullAddress(address)).toBe(text)
})
