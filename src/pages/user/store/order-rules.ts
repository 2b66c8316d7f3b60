import { compare } from '@/kavero/utils/decimal'
import { format } from '@/kavero/utils/time'
import { firstProblem } from '@/kavero/utils/validation'
import type { ServerNumber } from '@/records/reply'
import type { StoreOrderRow } from '@/records/restaurant'

/** What the buttons of an order's card ask for. */
export type OrderAction = 'accept' | 'decline' | 'complete' | 'cancel' | 'refund' | 'dispatch'

type Delivery = Pick<StoreOrderRow, 'dispatch_type' | 'dispatch_types' | 'dispatch_status' | 'delivery_status'>
export type Progress = 'pickup' | 'waitsForCourier' | 'withCourier' | 'waitsForRider' | 'withRider'

export const isDelivered = (order: Pick<Delivery, 'dispatch_type'>): boolean => order.dispatch_type === 'store'
export const hasOwnCourier = (order: Delivery): boolean => Number(order.dispatch_types) === 1

const courierSteps: Record<string, Progress> = { 0: 'waitsForCourier', 1: 'withCourier' }
const riderSteps: Record<string, Progress> = { 0: 'waitsForRider', 1: 'waitsForRider', 3: 'withRider', 5: 'withRider' }

/** Where an accepted order stands. The shop's own couriers and the platform's riders each have a state of their own. */
export function progressOf(order: Delivery, showsRiders = true): Progress | undefined {
  if (!isDelivered(order)) return 'pickup'
  if (hasOwnCourier(order)) return courierSteps[order.dispatch_status]
  return showsRiders ? riderSteps[order.delivery_status] : undefined
}

const cancellers: Record<string, string> = { '-3': '店家主动取消', '-1': '顾客申请取消' }

/** Nothing for an order whose money hasn't gone back. */
export const cancellerOf = ({ status }: Pick<StoreOrderRow, 'status'>): string | undefined => cancellers[status]

/** Hours, minutes and seconds since the payment; whole days don't show. `now` is in milliseconds. */
export function waitedText(paidAt: ServerNumber | undefined, now: number): string {
  const seconds = paidAt ? now / 1000 - Number(paidAt) : 0
  if (!seconds) return '0'
  const { h, m, s } = format(seconds)
  return `${h}:${m}:${s}`
}

/** An address that was typed has no region, and stands in a field of its own. */
export const addressText = (order: StoreOrderRow, ...region: (string | undefined)[]): string =>
  [...region, order.address || order.abroad_address].filter(Boolean).join('--')

export const cancelProblem = (reason: string, amount: string): string =>
  firstProblem([!reason.trim(), '请简要描述订单取消原因'], [!amount, '请填写与顾客协商一致的金额'])

/** The server takes a missing amount for "everything". */
export const partProblem = (amount: string): string => (compare(amount, '>', 0) ? '' : '请输入大于0的退款金额')
