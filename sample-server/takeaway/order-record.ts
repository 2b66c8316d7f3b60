/*
 * Turns an order into the flat record the client reads. orderRecord joins what was fixed at
 * ordering, such as dishes and prices, with what is worked out on reading: the status, the time
 * left to pay and the expected arrival. The caller passes the current time, so a record holds for
 * that moment only.
 */
import type { TakeOrderRecord } from '../../src/records/takeaway.ts'
import { sumBy } from '../amounts.ts'
import { districtAt } from '../map/town.ts'
import { timeText } from '../time.ts'
import type { Restaurant, TakeawayOrder } from './model.ts'
import { deadlineOf, statusCodeOf } from './orders.ts'
import { deliveryCodes } from './restaurants.ts'
import { arrivalOf } from './rider.ts'

/**
 * Each code that statusCodeOf can return needs a row here. refund_ing is not a stage: it replaces
 * the order's stage while a refund request waits.
 */
const statusTexts = {
  nopay: ['待支付', '订单待支付'],
  waitreceive: ['待接单', '等待商家接单'],
  nopick: ['待取货', '等待骑手取餐'],
  nosend: ['备餐中', '商家正在备餐'],
  noget: ['配送中', '商品正在配送'],
  nocomment: ['待评价', '订单已完成'],
  finish: ['已完成', '感谢您的光临'],
  cancel: ['已取消', '订单已取消'],
  refund_ing: ['退款中', '退款申请已提交'],
  refund_finish: ['已退款', '退款已退回钱包'],
} as const

function statusOf(order: TakeawayOrder): Pick<TakeOrderRecord, 'status' | 'status_code' | 'status_name' | 'status_desc'> {
  const { cancellation, receipt, times } = order
  const status_code = statusCodeOf(order)
  const [status_name, status_desc] = statusTexts[status_code]
  // Only a cancelled order has a cancellation, and its number tells who ended it: -2 for the
  // payment timeout. A granted refund sets none and goes on to the lines below.
  if (cancellation) {
    const status = { guest: -1, clock: -2, shop: -3 }[cancellation.by]
    return { status, status_code, status_name, status_desc: receipt ? `${status_desc}，已退款${receipt.refunded}元` : status_desc }
  }
  // 0 before payment, 1 with a receipt, 2 once delivered or fetched. A refund granted on the way
  // has a receipt but no done time, so it stays at 1.
  const status = times.done ? 2 : Number(Boolean(receipt))
  // A pickup shares nosend with meals still to be delivered; only the wording differs. Testing the
  // status code instead of the stage keeps the refund text while a request waits.
  const isPickup = status_code === 'nosend' && order.way === 'selfetch'
  return { status, status_code, ...(isPickup ? { status_name: '待自取', status_desc: '请到店取餐' } : { status_name, status_desc }) }
}

/**
 * The order refers to the shop itself and not to a copy, so an edit of that object shows in older
 * orders too.
 */
function storeRecord(shop: Restaurant): TakeOrderRecord['store'] {
  const { name, logo, phone, address, latitude, longitude } = shop
  const district = districtAt(shop)
  return { name, logo, phone, address, latitude: `${latitude}`, longitude: `${longitude}`, city_name: district.city, area_name: district.name }
}

/**
 * Empty for a missing time, so the slices taken from it in orderRecord are empty as well.
 */
export const textOf = (time?: number): string => (time ? timeText(time) : '')

export function orderRecord(order: TakeawayOrder, now: number): TakeOrderRecord {
  const { shop, prices, address, times, lines } = order
  // The time left stops at 0: an order placed at 1000 expires at 1900, which leaves 300 at 1600
  // and 0 at 2000.
  return {
    id: order.id,
    order_sn: order.sn,
    store_id: shop.id,
    store: storeRecord(shop),
    ...statusOf(order),
    dispatch_type: order.way,
    dispatch_types: deliveryCodes[order.delivery],
    delivery_order_code: order.delivery === 'rider' ? order.sn : '',
    delivery_type_text: { none: '到店自取', own: '商家配送', rider: '骑手配送' }[order.delivery],
    ext_arr: { expired_time: deadlineOf(order), surplus_time: Math.max(deadlineOf(order) - now, 0) },
    today_sort: order.number ?? '',
    pick_time: textOf(order.pickupAt).slice(5, 16),
    expect_get_time_str: textOf(arrivalOf(order)).slice(11, 16),
    consignee: order.receiver.consignee,
    phone: order.receiver.phone,
    province_name: address?.province_name,
    city_name: address?.city_name,
    area_name: address?.area_name,
    address: address && address.address + address.detail,
    abroad_address: address?.abroad_address,
    is_abroad: address?.is_abroad,
    remark: order.remark,
    courier: order.courier,
    item: lines.map(({ dish, count }) => ({
      id: dish.id,
      goods_id: dish.id,
      goods_title: dish.title,
      goods_image: dish.image,
      goods_num: count,
      goods_price: dish.price,
      goods_original_price: dish.originalPrice,
    })),
    total_goods_num: sumBy(lines, ({ count }) => count),
    pack_amount: prices.pack,
    origin_dispatch_amount: prices.fullDelivery,
    dispatch_amount: prices.delivery,
    free_delivery_start: shop.freeFrom ?? '0',
    coupons_arr: prices.reduction,
    coupon_fee: prices.reduction?.amount ?? '0.00',
    newcomer_fee: prices.newcomer,
    discount_fee: prices.saved,
    total_fee: prices.total,
    refund_fee: order.receipt?.refunded ?? '0',
    createtime: textOf(times.placed),
    paytime: textOf(times.paid),
  }
}
