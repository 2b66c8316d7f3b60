/*
 * Pure rules for the order form: which lines, ways and pickup times a quote offers, and how to
 * recognise an order made from it. `outlineOf` notes the marks beforehand, and `isOrderOf` holds
 * an order from the list against them.
 */
import { compare } from '@/kavero/utils/decimal'
import { isOn, type ServerNumber } from '@/records/reply'
import type { DispatchType, PickupDay, QuotedLine, TakeOrderRecord, TakePreQuote } from '@/records/takeaway'

/**
 * Empty entries are dropped for showing and counting; the quote's own list stays as it came.
 */
export const linesOf = (quote: TakePreQuote): QuotedLine[] => quote.new_goods_list.filter(Boolean) as QuotedLine[]

export function offeredWays({ store, selfetch }: Pick<TakePreQuote['shop_info'], 'store' | 'selfetch'>): { value: DispatchType; text: string }[] {
  return [
    ...(Number(store) >= 1 ? [{ value: 'store' as const, text: '外卖配送' }] : []),
    ...(isOn(selfetch) ? [{ value: 'selfetch' as const, text: '到店自取' }] : []),
  ]
}

/** The chosen time while it is on offer, else the first that is. */
export function pickupTime(days: PickupDay[], chosen: ServerNumber) {
  // `day` is the index in `days`. Without any times the result is undefined.
  const offered = days.flatMap(({ note, times }, day) => times.map(time => ({ ...time, note, day })))
  return offered.find(({ ts }) => ts === chosen) ?? offered[0]
}

/** What tells an order in the list from the others. */
export const outlineOf = (shopId: ServerNumber, quote: TakePreQuote) => ({
  shopId: String(shopId),
  portions: linesOf(quote).reduce((sum, { goods_num }) => sum + Number(goods_num), 0),
  total: quote.total_fee,
})

/**
 * The totals are compared as decimals, so 36.8 equals 36.80.
 */
export const isOrderOf = (order: Partial<TakeOrderRecord>, { shopId, portions, total }: ReturnType<typeof outlineOf>): boolean =>
  String(order.store_id) === shopId && Number(order.total_goods_num) === portions && compare(order.total_fee, '=', total)
