/*
 * Checks the time texts against one fixed day, 9 March 2024.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { format, timeAgo, timeFilter } from './time'

/**
 * Months count from 0, so 2 is March. The date is built in local time, as timeFilter reads it, so
 * the zone doesn't matter.
 */
const at = (hour: number, minute = 5) => new Date(2024, 2, 9, hour, minute, 7).getTime()

afterEach(() => void vi.useRealTimers())

// The third row passes ten digits, which are read as seconds; the bare at() values are
// milliseconds.
test.each([
  ['', undefined, '- -'],
  [at(9), undefined, '2024-03-09 09:05:07'],
  [String(at(9) / 1000), 'ymdhm', '2024-03-09 09:05'],
  [at(10, 59), 'hm', '早上 10:59'],
  [at(11), 'hm', '中午 11:05'],
  [at(15), 'hm', '下午 15:05'],
  [at(19), 'hm', '晚上 19:05'],
  [at(9), 'article', '03月09日 09:05'],
] as const)('the time %s reads in the form %s as %s', (time, form, text) => {
  expect(timeFilter(time, form)).toBe(text)
})

test('news tells its age, old news its date', () => {
  vi.useFakeTimers({ now: at(12) })
  const ago = (minutes: number) => timeAgo(at(12) / 1000 - minutes * 60)
  // 130 minutes round down to 2 hours; 40 days are past the limit of 30 and give the date.
  expect([0, 5, 130, 60 * 24 * 3, 60 * 24 * 40].map(ago)).toEqual(['刚刚', '5分钟前', '2小时前', '3天前', '2024-01-29'])
})

test('a countdown shows two digits and never runs below 0', () => {
  expect(format(86_400 + 3600 + 60 + 1)).toEqual({ d: '01', h: '01', m: '01', s: '01' })
  expect(format(-5)).toEqual({ d: '00', h: '00', m: '00', s: '00' })
})
