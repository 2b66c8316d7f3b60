/*
 * Derives from an order's status and its way of delivery what the guest may do and what the pages
 * say about it. Everything is a pure function of the order, apart from the note in the list, which
 * also depends on the open tab. The same status code can mean different things for a pickup and a
 * delivery, so most stages ask `isPickup` or `isTracked` first.
 */
import type { TakeOrderRecord } from '@/records/takeaway'

type Order = Pick<TakeOrderRecord, 'status_code' | 'status_name' | 'status_desc' | 'dispatch_type' | 'dispatch_types'>

export const isPickup = ({ dispatch_type }: Order): boolean => dispatch_type === 'selfetch'

const isOnItsWay = (order: Order): boolean => order.dispatch_type === 'store' && ['nopick', 'nosend', 'noget'].includes(order.status_code)

/** Only a rider's way shows on the map. */
export const isTracked = (order: Order): boolean => isOnItsWay(order) && Number(order.dispatch_types) === 2

export type OrderAction = 'cancel' | 'refund' | 'callShop' | 'callRider' | 'navigate'

export function actionsOf(order: Order): { action: OrderAction; text: string; icon: string }[] {
  // A delivery can be refunded in three stages, a pickup just while it waits to be fetched, which
  // is its `nosend`.
  const mayAskForRefund = isOnItsWay(order) || (isPickup(order) && order.status_code === 'nosend')
  const actions = [
    { action: 'cancel', text: '取消订单', icon: 'close', shows: ['nopay', 'waitreceive'].includes(order.status_code) },
    { action: 'refund', text: '申请退款', icon: 'refund-o', shows: mayAskForRefund },
    { action: 'callShop', text: '联系商家', icon: 'shop-o', shows: true },
    { action: 'callRider', text: '联系骑手', icon: 'phone-o', shows: isTracked(order) },
    { action: 'navigate', text: '导航到商家', icon: 'guide-o', shows: isPickup(order) },
  ] as const
  // The order of the entries above is the order of the buttons. `callShop` passes for any order,
  // so the result is not empty.
  return actions.filter(({ shows }) => shows)
}

export interface StatusHead {
  title: string
  /** The stage's short name, beside the title. */
  name?: string
  note?: string
  /** What else the stage shows. */
  extra?: 'payment' | 'pickupNumber' | 'courier' | 'review'
  opensLog?: boolean
}

/** Nothing for a tracked order, whose rider stands there instead, and for a stage that the app doesn't know. */
export function statusHead(order: Order): StatusHead | undefined {
  // This must come before the switch, whose `nosend` and `noget` would otherwise give a tracked
  // order a head as well.
  if (isTracked(order)) return undefined
  const told = { title: order.status_desc, name: order.status_name }
  switch (order.status_code) {
    case 'nopay':
      return { title: '订单待支付', note: '倒计时结束将自动取消', extra: 'payment' }
    case 'waitreceive':
      return { ...told, note: '确认接单中，请耐心等待' }
    case 'nosend':
      if (isPickup(order)) return { title: told.title, note: '请在预订时间内取回自己的商品', extra: 'pickupNumber' }
      return { ...told, note: '商家已接单，正在备货中请耐心等待' }
    case 'noget':
      // A pickup has no courier to wait for, so it gets no head at this stage.
      return isPickup(order) ? undefined : { ...told, note: '请保持电话畅通', extra: 'courier' }
    case 'nocomment':
      if (isPickup(order)) return { title: '已自取成功', note: '订单已完成', extra: 'review' }
      // The log opens just for rides with `dispatch_types` 2, the kind that `isTracked` follows on
      // the map.
      return { title: '商品已完成配送', note: '订单已完成', extra: 'review', opensLog: Number(order.dispatch_types) === 2 }
    case 'refund_ing':
      return { title: told.title, note: '等待商家退款中' }
    default:
      // These three codes are told in the server's own words; any other code gives undefined.
      return ['refund_finish', 'finish', 'cancel'].includes(order.status_code) ? told : undefined
  }
}

/** What stands at the foot of an order's card when it has no button. */
export function listNote({ status_code, status_desc }: Order, tab: string): string {
  // A refund under way has a note under the `aftersale` tab and an empty one elsewhere.
  if (status_code === 'refund_ing') return tab === 'aftersale' ? '待确认退款' : ''
  return ['waitreceive', 'cancel', 'nosend', 'noget'].includes(status_code) ? status_desc : ''
}
