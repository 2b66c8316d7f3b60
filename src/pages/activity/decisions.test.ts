/*
 * Tests the small decisions behind the activity pages, which depend on nothing but their
 * arguments: a discount's clock, the calendar's arithmetic and the outcome of a vote.
 */
import { expect, test } from 'vitest'
import { timeRuleAt } from './discounts/time-rule'
import { outcomeOf } from './goods_vote/vote-states'
import { addMonths, blankCells } from './sign/months'

// Start and end are seconds, the clock is milliseconds: at 40,000 a start of 100 is still 100,000
// - 40,000 = 60,000 away.
test.each([
  [{ starttime: '100', endtime: '200' }, 40_000, '距开始', 60_000],
  [{ starttime: '100', endtime: '200' }, 100_000, '距结束', 100_000],
  [{ starttime: '100', endtime: '200' }, 200_001, '已结束', 0],
  [{}, 40_000, '', 0],
])('a discount of %o tells the truth at %i ms', (times, now, title, time) => {
  expect(timeRuleAt(times, now)).toEqual({ title, time })
})

test('days stand under their weekdays, and the calendar turns over the new year', () => {
  // The first of these months fall on a Sunday, a Saturday and a Tuesday.
  expect(['2026-02', '2026-08', '2026-12'].map(blankCells)).toEqual([0, 6, 2])
  expect([addMonths('2026-01', -1), addMonths('2026-12', 1)]).toEqual(['2025-12', '2027-01'])
})

test.each([
  [{ status: '1' }, '进行中'],
  [{ status: 2, is_reward: 1 }, '已结束'],
  [{ status: 0, rewar_status: 0, is_reward: 0 }, '待开奖'],
  [{ status: '0', rewar_status: '1', is_reward: '1' }, '已中奖'],
  [{ status: 0, rewar_status: 1, is_reward: 0 }, '未中奖'],
])('a voter learns what became of %o', (vote, text) => {
  expect(outcomeOf(vote).text).toBe(text)
})
