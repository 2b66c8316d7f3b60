/*
 * Turns address records into one line with `fullAddress`, and checks that typed text wins where it
 * counts and that neither region nor house number appears twice.
 */
import { expect, test } from 'vitest'
import { fullAddress } from './address'

/**
 * The rows with a typed address carry it as well, so a result without 广东省 proves that the picked
 * fields were passed over.
 */
const region = { province_name: '广东省', city_name: '深圳市', area_name: '南山区' }

// '科技园2栋' already ends with '2栋', so nothing is appended. In the last row the empty `address`
// alone makes the typed text count.
test.each([
  ['a picked place', { ...region, address: '科技园', detail: '2栋' }, '广东省深圳市南山区科技园2栋'],
  ['a house number that the address holds already', { ...region, address: '科技园2栋', detail: '2栋' }, '广东省深圳市南山区科技园2栋'],
  ['an address typed with its region', { ...region, address: '广东省深圳市南山区科技园' }, '广东省深圳市南山区科技园'],
  ['an address without a region', { address: '12 Baker Street' }, '12 Baker Street'],
  ['a typed address, with what was picked before', { ...region, is_abroad: '1', abroad_address: '深圳南山5号', address: '外滩' }, '深圳南山5号'],
  ['a picked place, with what was typed before', { ...region, is_abroad: 0, abroad_address: '5号', address: '科技园' }, '广东省深圳市南山区科技园'],
  ['a typed address in a record that names no mode', { ...region, abroad_address: '深圳南山5号', address: '' }, '深圳南山5号'],
])('an address reads the way it is written on a parcel: %s', (_what, address, text) => {
  expect(fullAddress(address)).toBe(text)
})
