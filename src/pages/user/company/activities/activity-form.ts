import { compare } from '@/kavero/utils/decimal'
import type { ActivityForm, ActivityRow, ActivitySpec } from '@/records/company-activity'
import type { ServerNumber } from '@/records/reply'
import type { ActivityKind } from './activity-kinds'

type Offer = Pick<ActivitySpec, 'price' | 'stock'>

export const emptyActivity = ({ type, rules, hasTiers }: ActivityKind, store_id: ServerNumber, id: ServerNumber): ActivityForm => ({
  store_id,
  title: '',
  type,
  starttime: '',
  endtime: '',
  goods_ids: '',
  goods_list: {},
  rules: hasTiers ? { type: 'money', discounts: [{ full: '', discount: '' }] } : Object.fromEntries(rules.map(({ name }) => [name, ''])),
  id,
})

const minuteOf = (time: string): string => String(time.match(/\d+/g)?.slice(0, 5).map(Number))

/** Whether a listed activity came from this form. Namesakes, such as a daily sale, start at other times. */
export const isMadeFrom = ({ title, starttime }: ActivityForm, row: ActivityRow): boolean =>
  row.title === title.trim() && minuteOf(row.starttime_text) === minuteOf(starttime)

const isSet = (amount: ServerNumber): boolean => compare(amount, '>', 0)

/** A spec takes part once it has both a price and a quantity. */
export function offer(spec: ActivitySpec, { price, stock }: Offer): void {
  Object.assign(spec, { price, stock }, isSet(price) && isSet(stock) && { status: 'up' })
}

/** Of a stored activity only the quantities change together. */
export function offerAll(specs: ActivitySpec[], { price, stock }: Offer, isStored: boolean): void {
  if (!isSet(stock) || !(isStored || isSet(price))) return
  for (const spec of specs) {
    if (isStored) spec.stock = stock
    else offer(spec, { price, stock })
  }
}

/** The button that saves, by the state of a stored activity. An ended one has none. */
export function saveText({ word }: ActivityKind, status: string | undefined): string {
  if (status === undefined) return `添加${word}活动`
  if (status === 'waiting') return `编辑${word}活动`
  return status === 'ing' ? '保存修改' : ''
}
