import { timeFilter, twoDigits } from '@/kavero/utils/time'
import type { SignDay } from '@/records/promotion'

/** Months are texts such as "2026-03", which sort by themselves. */

export const monthOf = (date: Date): string => `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}`

function firstDayOf(month: string, monthsLater = 0): Date {
  const [year, number] = month.split('-').map(Number)
  return new Date(year!, number! - 1 + monthsLater, 1)
}

export const addMonths = (month: string, count: number): string => monthOf(firstDayOf(month, count))

/** The cells before the first of the month, in weeks that begin on Sunday. */
export const blankCells = (month: string): number => firstDayOf(month).getDay()

export const monthTitle = (month: string): string => `${month.split('-').map(Number).join(' 年 ')} 月`

/** The server's day counts, also on a phone in another time zone. */
export const todayIn = (days: SignDay[]): SignDay | undefined =>
  days.find(({ current }) => current === 'today') ?? days.find(({ date }) => date === timeFilter(Date.now(), 'ymd'))
