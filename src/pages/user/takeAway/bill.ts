/*
 * Brings a quote and a finished order into one Bill, so that the same view can show a price before
 * and after ordering. The two records name their fields differently and mark the kind of delivery
 * by different fields, hence two functions with one result. Optional parts are left undefined when
 * they don't apply. Totals are taken from the server and not added up here.
 */
import { $formatDecimal, $mul, compare } from '@/kavero/utils/decimal'
import type { ServerNumber } from '@/records/reply'
import type { DispatchType, TakeOrderRecord, TakePreQuote } from '@/records/takeaway'
import { linesOf } from './order-form-rules'

/** What a meal costs, line by line: before it is ordered and afterwards. */
export interface Bill {
  lines: { image?: string; title?: string; count?: ServerNumber; amount?: ServerNumber; before?: ServerNumber }[]
  pack: ServerNumber
  delivery?: { amount: ServerNumber; before: ServerNumber; freeFrom?: ServerNumber }
  reduction?: { name: string; amount: ServerNumber }
  newcomer: ServerNumber
  refunded?: ServerNumber
  saved: ServerNumber
  total: ServerNumber
}

export function billOfQuote(quote: TakePreQuote, way: DispatchType): Bill {
  const { dispatch_amount, origin_dispatch_amount, user_coupons } = quote
  const free = Number(quote.third_delivery_type) === 1 ? quote.free_delivery_start : undefined
  // A coupon whose fee is 0 makes no reduction. A pickup has no delivery part, even when the quote
  // names a delivery fee.
  return {
    lines: linesOf(quote).map(({ detail, goods_num, goods_amount }) => ({ ...detail, count: goods_num, amount: goods_amount })),
    pack: quote.pack_fee,
    delivery: way === 'store' ? { amount: dispatch_amount, before: origin_dispatch_amount, freeFrom: free } : undefined,
    reduction: user_coupons && compare(quote.coupon_fee, '>', 0) ? { ...user_coupons, name: `店铺${user_coupons.name}` } : undefined,
    newcomer: quote.newcomer_money,
    saved: quote.discount_fee,
    total: quote.total_fee,
  }
}

export function billOfOrder(order: TakeOrderRecord): Bill {
  const { dispatch_amount, origin_dispatch_amount, coupons_arr } = order
  // An undefined `dispatch_types` becomes NaN, which is not below 2, so no threshold is told then.
  const free = Number(order.dispatch_types) < 2 ? order.free_delivery_start : undefined
  // An order has unit prices, so the line amounts are reckoned here: 12.50 with a count of 2 gives
  // 25.00.
  return {
    lines: order.item.map(({ goods_image, goods_title, goods_num, goods_price, goods_original_price }) => ({
      image: goods_image,
      title: goods_title,
      count: goods_num,
      amount: $formatDecimal($mul(goods_price, goods_num), 2),
      before: $formatDecimal($mul(goods_original_price, goods_num), 2),
    })),
    pack: order.pack_amount,
    delivery: { amount: dispatch_amount, before: origin_dispatch_amount, freeFrom: free },
    reduction: coupons_arr && { name: coupons_arr.name, amount: order.coupon_fee },
    newcomer: order.newcomer_fee,
    refunded: order.status_code === 'refund_finish' ? order.refund_fee : undefined,
    saved: order.discount_fee,
    total: order.total_fee,
  }
}
