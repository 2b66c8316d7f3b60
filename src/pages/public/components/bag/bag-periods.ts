import type { LuckyBagPeriod } from '@/records/rewards'

/** A period's place here is the `type` of its list. The immediate bags have no list, and shops have none of them. */
export const periods = [
  { type: 0, key: 'immediately', title: '实时福袋' },
  { type: 1, key: 'day', title: '今日福袋' },
  { type: 2, key: 'week', title: '本周福袋' },
  { type: 3, key: 'month', title: '本月福袋' },
] as const

type PeriodKey = (typeof periods)[number]['key']

/** What the guide says of a period. */
export function ruleLines(key: PeriodKey, { time, min_consumption = 0 }: LuckyBagPeriod, isShop: boolean): string[] {
  const spending = (span: string): string => `${span}消费满${min_consumption}元`
  switch (key) {
    case 'immediately':
      return ['有新的福袋会及时发放']
    case 'day':
      return isShop ? [spending('当日'), `每天${time}领取`] : [`每天${time}发放`]
    case 'week':
      return isShop ? [spending('本周'), `周日${time}领取`] : [`周日${time}发放`]
    case 'month':
      return isShop ? [spending('本月'), `月最后一天${time}发放`] : [`本月最后一天${time}发放`]
  }
}
