import { expressType } from '@/kavero/utils/delivery'
import { twoDigits } from '@/kavero/utils/time'
import type { DeliveryGroup, DeliveryGroups, DeliveryMode, GoodsDelivery, PickupGroup, PricedGoods } from '@/records/checkout'
import type { ServerNumber } from '@/records/reply'
import { groupsOf, offeredModes, type DeliveryRule, type PickupRefusals } from './checkout'

/** A goods with the group that the server put it into. */
export interface ConfirmLine extends PricedGoods {
  group: DeliveryGroup
}

export const confirmLines = (groups: DeliveryGroups): ConfirmLine[] =>
  groupsOf(groups).flatMap(([group, entries]) => entries.flatMap(({ goods }) => goods.map(one => ({ ...one, group }))))

/** The group whose pickup point a goods uses. */
export const storeGroup = (group: DeliveryGroup): PickupGroup => (group === 'selfetch' ? 'selfetch' : 'all')

/** Why the stores don't hand these goods out; empty when they do. */
export const pickupRefusal = (group: DeliveryGroup, refusals: PickupRefusals = {}): string => refusals[`${storeGroup(group)}_goods`] ?? ''

/** Each goods goes the way that was chosen for it, or the first one open to it. */
export const directDelivery =
  (choices: Record<string, GoodsDelivery>, stores: Record<PickupGroup, ServerNumber>, refusals?: PickupRefusals): DeliveryRule =>
  (group, goods) => {
    const offered = offeredModes(group, goods).filter(mode => mode !== 'selfetch' || !pickupRefusal(group, refusals))
    const chosen = choices[goods.goods_id]
    // Another address can close the way that was chosen.
    const isOpen = chosen?.dispatch_type && offered.includes(chosen.dispatch_type)
    const choice = isOpen ? chosen : { dispatch_type: expressType.find(({ value }) => offered.includes(value))?.value }
    return { ...choice, store_id: choice.dispatch_type === 'selfetch' ? stores[storeGroup(group)] : undefined }
  }

/** Somebody has to be reached: at the store, or at home. */
export const isMeeting = (mode: DeliveryMode | undefined): boolean => mode === 'selfetch' || mode === 'store'

export interface DeliveryForm {
  mode: DeliveryMode
  hasAddress: boolean
  hasStore: boolean
  phone: string
  isProtocol: boolean
}

/** What the person still has to do before the way of delivery holds; empty when nothing. */
export function missingPart({ mode, hasAddress, hasStore, phone, isProtocol }: DeliveryForm): string {
  if ((mode === 'express' || mode === 'store') && !hasAddress) return '请选择收货地址'
  if (mode === 'selfetch' && !hasStore) return '暂无自提点'
  if (isMeeting(mode) && !phone) return '请输入预留电话'
  if (isMeeting(mode) && !/^\d{7,12}$/.test(phone)) return '请检查您的预留电话'
  if (mode === 'selfetch' && !isProtocol) return '请先同意《到店自提服务协议》'
  return ''
}

export interface VisitDay {
  /** "2025-06-01" */
  value: string
  title: string
  times: string[]
}

const weekdays = '日一二三四五六'

/** The hours of a week in which somebody can come, from the next full hour on. */
export function visitDays(now: Date, openhours = ''): VisitDay[] {
  const [, from = 9, to = 21] = /^(\d\d):\d\d\D+(\d\d):\d\d$/.exec(openhours) ?? []
  // A store that stays open into the night offers the hours until midnight.
  const [opens, closes] = [Number(from), Number(to) > Number(from) ? Number(to) : 24]
  return Array.from({ length: 8 }, (_, ahead) => {
    const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() + ahead)
    const first = ahead ? opens : Math.max(opens, now.getHours() + 1)
    const hours = Array.from({ length: Math.max(closes - first, 0) }, (__, place) => first + place)
    const name = ['今天', '明天'][ahead] ?? `周${weekdays[day.getDay()]}`
    return {
      value: [day.getFullYear(), twoDigits(day.getMonth() + 1), twoDigits(day.getDate())].join('-'),
      title: `${name} ${day.getMonth() + 1}月${day.getDate()}日`,
      times: hours.map(hour => `${twoDigits(hour)}:00-${twoDigits(hour + 1)}:00`),
    }
  })
    .filter(({ times }) => times.length)
    .slice(0, 7)
}

/** The day and hour of "2025-06-02 14:00-15:00"; the first ones on offer in place of those that aren't. */
export function findVisit(days: VisitDay[], wanted: string): { day: VisitDay; time: string } {
  const [date, hour] = wanted.split(' ')
  const day = days.find(({ value }) => value === date) ?? days[0]!
  return { day, time: day.times.find(time => time === hour) ?? day.times[0]! }
}
