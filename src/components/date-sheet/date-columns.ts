import { twoDigits } from '@/kavero/utils/time'

const units = { year: '年', month: '月', day: '日', hour: '时', minute: '分', second: '秒' }
type Field = keyof typeof units

/** Each with two digits, the year with four. */
export type DateParts = Partial<Record<Field, string>>

const kinds = {
  month: ['year', 'month'],
  date: ['year', 'month', 'day'],
  time: ['hour', 'minute'],
  'date-time': ['year', 'month', 'day', 'hour', 'minute'],
  'date-time-seconds': ['year', 'month', 'day', 'hour', 'minute', 'second'],
} satisfies Record<string, Field[]>
export type DateKind = keyof typeof kinds

/** How far the years reach where no bound is given. */
const yearsAround = 10

export function partsOf(kind: DateKind, text = ''): DateParts {
  const numbers = text.match(/\d+/g) ?? []
  return Object.fromEntries(kinds[kind].slice(0, numbers.length).map((field, place) => [field, twoDigits(numbers[place]!)]))
}

export function partsOfMoment(at: Date): DateParts {
  const numbers = [at.getFullYear(), at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes(), at.getSeconds()]
  return partsOf('date-time-seconds', numbers.join(' '))
}

export function joinParts({ year, month, day, hour, minute, second }: DateParts): string {
  return [[year, month, day].filter(Boolean).join('-'), [hour, minute, second].filter(Boolean).join(':')].join(' ').trim()
}

function rangeOf(field: Field, { year, month }: DateParts): [number, number] {
  const thisYear = new Date().getFullYear()
  if (field === 'year') return [thisYear - yearsAround, thisYear + yearsAround]
  if (field === 'month') return [1, 12]
  if (field === 'day') return [1, new Date(Number(year), Number(month), 0).getDate()]
  return [0, field === 'hour' ? 23 : 59]
}

/** The wheels of a kind, each with what it offers and with the value nearest to the wanted one. */
export function dateColumns(kind: DateKind, wanted: DateParts, bounds: { min?: string; max?: string }) {
  const settled: DateParts = {}

  /** A bound limits a wheel only while all wheels before it stand on that bound. */
  function boundOf(field: Field, text: string | undefined): string | undefined {
    const bound = partsOf(kind, text)
    return Object.entries(settled).every(([before, value]) => bound[before as Field] === value) ? bound[field] : undefined
  }

  return kinds[kind].map(field => {
    const [lowest, highest] = rangeOf(field, settled)
    const first = Number(boundOf(field, bounds.min) ?? lowest)
    const last = Math.max(first, Number(boundOf(field, bounds.max) ?? highest))
    const chosen = (settled[field] = twoDigits(Math.min(Math.max(Number(wanted[field] ?? first), first), last)))
    const values = Array.from({ length: last - first + 1 }, (_, place) => twoDigits(first + place))
    // Five or six wheels leave no room for the year's unit.
    const unit = field === 'year' && kinds[kind].length > 3 ? '' : units[field]
    return { chosen, options: values.map(value => ({ value, text: value + unit })) }
  })
}
