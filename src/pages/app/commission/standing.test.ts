/*
 * Checks that `badgeOf` ranks fund level above user level, for numbers and numeric strings.
 */
import { expect, test } from 'vitest'
import { badgeOf } from './standing'

test.each([
  [{ fund_level: 2, level: 4 }, 's2'],
  [{ fund_level: '0', level: '4' }, 'v4'],
  [{ fund_level: 0, level: '0' }, ''],
])('a member wears their highest badge: %o', (levels, badge) => {
  expect(badgeOf(levels)).toBe(badge)
})
