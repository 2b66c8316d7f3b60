import { twoDigits } from './time'

export const weekdayNames = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

export const weekdays = weekdayNames.map((name, place) => ({ value: String(place + 1), name }))

/** The weekdays of a text such as "1,3,5", in the week's order. */
export const weekdaysOf = (openweeks = '') => weekdays.filter(({ value }) => openweeks.split(',').includes(value))

export const weekNames = (openweeks: string): string => weekdaysOf(openweeks).map(({ name }) => name).join(',')

/** From "00:00" to "24:00". */
export const halfHours = Array.from({ length: 49 }, (_, half) => `${twoDigits(Math.floor(half / 2))}:${half % 2 ? '30' : '00'}`)
