import { compare } from '@/kavero/utils/decimal'
import { isOn, type ServerNumber } from '@/records/reply'
import type { DispatchType, PickupDay, QuotedLine, TakeOrderRecord, TakePreQuote } from '@/records/takeaway'

export const linesOf = (quote: TakePreQuote): QuotedLine[] => quote.new_goods_list.filter(Boolean) as QuotedLine[]

export function offeredWays({ store, selfetch }: TakePreQuote['shop_info']): { value: DispatchType; text: string }[] {
  return [
    ...(Number(store) >= 1 ? [{ value: 'store' as const, text: '外卖配送' }] : []),
    ...(isOn(selfetch) ? [{ value: 'selfetch' as const, text: '到店自取' }] : []),
  ]
}

/** The chosen time while it is on offer, else the first that is. */
export function pickupTime(days: PickupDay[], chosen: ServerNumber) {
  const offered = days.flatMap(({ note, times }, day) => times.map(time => ({ ...time, note, day })))
  return offered.find(({ ts }) => ts === chosen) ?? offered[0]
}

export function isOrderOf(order: TakeOrderRecord, shopId: ServerNumber, quote: TakePreQuote): boolean {
  const portions = linesOf(quote).reduce((sum, { goods_num }) => sum + Number(goods_num), 0)
  const isSameShop = String(order.store_id) === String(shopId)
  return isSameShop && Number(order.total_goods_num) === portions && compare(order.total_fee, '=', quote.total_fee)
}
