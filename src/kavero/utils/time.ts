/**
 * Turns timestamps and remaining seconds into the texts that people read. Timestamps may come in
 * seconds or milliseconds; toDate tells them apart by length, and the parts are then read in the
 * phone's local time. timeAgo falls back on timeFilter for old dates, and this padding to two
 * digits serves both the dates and the countdown.
 */
export const twoDigits = (value: number | string): string => String(value).padStart(2, '0')

type TimeForm = 'ymd' | 'hms' | 'hm' | 'ms' | 'ymdhm' | 'article' | 'order'

/**
 * Each limit belongs to the later part: 10:59 is still 早上, 11:00 is 中午, 15:00 下午 and 19:00 晚上.
 */
function partOfDay(hour: number): string {
  if (hour < 11) return '早上'
  if (hour < 15) return '中午'
  return hour < 19 ? '下午' : '晚上'
}

/** Up to ten digits are seconds, more are milliseconds. */
const toDate = (time: number | string): Date => new Date(Number(time) * (String(time).length <= 10 ? 1000 : 1))

export function timeFilter(time: number | string | null | undefined, form?: TimeForm): string {
  // Empty, zero and non-numeric values end here, so no invalid date reaches the parts below.
  if (!time || !Number(time)) return '- -'
  const date = toDate(time)
  const year = date.getFullYear()
  const month = twoDigits(date.getMonth() + 1)
  const day = twoDigits(date.getDate())
  const hour = twoDigits(date.getHours())
  const minute = twoDigits(date.getMinutes())
  const second = twoDigits(date.getSeconds())
  switch (form) {
    case 'ymd':
      return `${year}-${month}-${day}`
    case 'hms':
      return `${hour}:${minute}:${second}`
    case 'hm':
      return `${partOfDay(date.getHours())} ${hour}:${minute}`
    case 'ms':
      return `${minute}:${second}`
    case 'ymdhm':
      return `${year}-${month}-${day} ${hour}:${minute}`
    case 'article':
      return `${month}月${day}日 ${hour}:${minute}`
    case 'order':
      return `${year}年${month}月${day}日`
    default:
      return `${year}-${month}-${day} ${hour}:${minute}:${second}`
  }
}

/** "3分钟前" for what is recent, the date for what is older than a month. */
export function timeAgo(time: number | string): string {
  // A time in the future gives a negative number and so reads as 刚刚.
  const minutes = Math.floor((Date.now() - toDate(time).getTime()) / 60_000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`
  const days = Math.floor(minutes / (24 * 60))
  return days <= 30 ? `${days}天前` : timeFilter(time, 'ymd')
}

/** Seconds that are left, taken apart for a countdown. */
export function format(seconds: number): { d: string; h: string; m: string; s: string } {
  // NaN becomes 0 here; Math.max alone would pass it on.
  const left = Math.max(0, Math.floor(seconds) || 0)
  // 90061 seconds give 1 day, 25 % 24 = 1 hour, 1501 % 60 = 1 minute and 1 second. Days don't
  // wrap.
  return {
    d: twoDigits(Math.floor(left / 86_400)),
    h: twoDigits(Math.floor(left / 3600) % 24),
    m: twoDigits(Math.floor(left / 60) % 60),
    s: twoDigits(left % 60),
  }
}

/** "2026-03-08 09:05" as the server takes the start or the end of an activity. */
export const activityTime = (picked: string): string => picked.replaceAll('-', '/').replace(' ', '  ')
