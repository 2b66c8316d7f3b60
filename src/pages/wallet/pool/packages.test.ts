/*
 * Checks how long a package is said to have run and what is said when its activation can't be
 * paid.
 */
import { expect, test } from 'vitest'
import type { MillOrder } from '@/records/earnings'
import { activationShortage, runningTime } from './packages'

// 93,784.5 seconds are 1 day, 2 hours, 3 minutes and 4 seconds. A start after `now` shows zeros,
// not a negative time.
test.each([
  [{ status: 1, active_time: 1000 }, '01天02时03分04秒'],
  [{ status: 1, active_time: 0 }, '0'],
  [{ status: 1, active_time: 999_999 }, '00天00时00分00秒'],
  [{ status: 2, active_time: 1000, endtime: 1000 + 100 * 86_400 }, '100天00时00分00秒'],
])('%o has run for %s', (mill, text) => {
  expect(runningTime(mill as MillOrder, (1000 + 93_784.5) * 1000)).toBe(text)
})

// A balance equal to the price is enough: "10" covers "10.00".
test.each([
  ['VT', '9.99', { text: '消费积分不足' }],
  ['VQC', '9.99', { text: '资产余额不足可以通过交易市场进行购买~', target: '/pages/wallet/pool?from=other' }],
  ['GOLD', '9.99', { text: '资产余额不足', target: '/pages/user/wallet/index' }],
  ['VT', '10', undefined],
])('who pays 10 %s and has %s is told where to get more', (active_coin_shortname, active_coin_balance, shortage) => {
  expect(activationShortage({ giving_money: '10.00', active_coin_shortname, active_coin_balance } as MillOrder)).toEqual(shortage)
})
