/*
 * Runs the template helpers on plain values, with page navigation mocked and the clock faked. The
 * tap test moves that clock by hand and reads the toast from the shared feedback state, while the
 * navigation test reads the routes that reach the mock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { feedback } from '@/runtime/screen/feedback'
import { navigateTo } from '@/runtime/stack/pages'
import { $navTo, $noMultipleClicks, $oninput, FilterTextMaxLength, plusXing } from './filter'

vi.mock('@/runtime/stack/pages', () => ({
  navigateTo: vi.fn<() => Promise<boolean>>(),
  // Relative addresses resolve against this route: "./income" lands in /pages/wallet/asset/,
  // "../card" one folder higher.
  pageStack: () => [{ route: '/pages/wallet/asset/index' }],
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// A comma followed by at most two digits at the end counts as the point; three digits, as in
// "1,234", make it a thousands separator.
test.each([
  ['abc1.234', 2, '1.23'],
  ['00', 2, '0.'],
  ['.5', 2, '0.5'],
  ['1..2.3', 2, '1.23'],
  ['05', 2, '5'],
  ['1.', 2, '1.'],
  ['12.9', 0, '12'],
  ['1,5', 2, '1.5'],
  ['1，5', 2, '1.5'],
  ['1。5', 2, '1.5'],
  ['1,234', 2, '1234'],
  ['1,234.50', 2, '1234.50'],
])('typing %s with %i decimals leaves %s', (typed, decimals, left) => {
  expect($oninput(typed, decimals)).toBe(left)
})

test('an impatient second tap does nothing but say so', () => {
  const buy = vi.fn<(id?: number) => void>()
  $noMultipleClicks(buy, 25)
  vi.advanceTimersByTime(1000)
  $noMultipleClicks(buy, 25)
  expect(feedback.toast?.title).toBe('请稍后点击')
  vi.advanceTimersByTime(1500)
  // 2500 ms after the first tap its lock of 2000 ms is over. The refused tap in between didn't
  // prolong it.
  $noMultipleClicks(buy, 26)
  expect(buy.mock.calls).toEqual([[25], [26]])
})

test('a neighbouring page opens by its own name', () => {
  void $navTo('./income?name=收入')
  void $navTo('../card?id=7')
  void $navTo('/pages/goods/detail?id=25')
  // URL percent-encodes the Chinese name, hence decodeURI before comparing.
  expect(vi.mocked(navigateTo).mock.calls.map(([route]) => decodeURI(route as string))).toEqual([
    '/pages/wallet/asset/income?name=收入',
    '/pages/wallet/card?id=7',
    '/pages/goods/detail?id=25',
  ])
})

test('texts are shortened between characters, and secrets hidden in the middle', () => {
  expect(FilterTextMaxLength('新年快乐🎉🎉🎉', 5)).toBe('新年快乐🎉...')
  expect(FilterTextMaxLength('短', 5)).toBe('短')
  expect(plusXing('13800138000', 3, 4)).toBe('138****8000')
  // With a tail of 0 nothing may follow the stars; a plain slice(-0) would return the whole
  // number.
  expect(plusXing('13800138000', 3, 0)).toBe('138****')
})
