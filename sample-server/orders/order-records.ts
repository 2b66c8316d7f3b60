/*
 * Turns orders and their lines into the records that the app's pages read. The stage computed in
 * orders.ts chooses texts, buttons and status numbers from the tables here; refunds, cancellation
 * and incomplete teams then override parts of that. lineRecord is the common base: orderRecord
 * uses it for the items of an order and itemDetail extends it with the pickup code and the store.
 * The functions change nothing, and the caller passes the time in.
 */
import type { Address } from '../people/data/addresses.ts'
import { activities } from '../shop/data/activities.ts'
import { lineStage, stageOf, type Order, type OrderLine, type OrderStage } from './orders.ts'
import { downtown, findStore, nearestStore, storeRecord } from './pickup-stores.ts'

const descriptions: Record<OrderStage, string> = {
  nopay: '等待买家付款',
  closed: '交易关闭',
  nosend: '买家已付款，等待卖家发货',
  noget: '卖家已发货，等待买家收货',
  nocomment: '交易成功，说说你的感受吧',
  done: '交易完成',
}

const orderButtons: Record<OrderStage, string[]> = {
  nopay: ['cancel', 'pay'],
  closed: ['delete'],
  nosend: [],
  noget: ['express'],
  nocomment: ['express'],
  done: ['delete', 'express'],
}

const lineButtons: Partial<Record<OrderStage, string[]>> = {
  noget: ['get'],
  nocomment: ['buy_again', 'comment'],
  done: ['buy_again'],
}

/**
 * Stages without an entry, 'nopay' and 'closed', give a line an empty status name. The order list
 * then shows the order's description instead.
 */
const lineStates: Partial<Record<OrderStage, string>> = { nosend: '待发货', noget: '待收货', nocomment: '待评价', done: '已完成' }

export function lineRecord(order: Order, line: OrderLine, now: number) {
  const stage = lineStage(order, line, now)
  const isFetched = line.mode === 'selfetch'
  // The refund fields have to follow the usual status fields, because the later of two equal keys
  // wins in an object. The buttons still come from the stage. For a pickup, a phone given with the
  // line goes before that of the saved person.
  return {
    id: line.id,
    goods_id: line.goodsId,
    goods_title: line.title,
    goods_image: line.image,
    goods_num: line.count,
    goods_price: line.price,
    goods_sku_text: line.specText,
    dispatch_type: line.mode,
    status_code: stage,
    status_name: isFetched && stage === 'noget' ? '待自提' : (lineStates[stage] ?? ''),
    ...(line.refundedAt && { status_code: 'refund_finish', status_name: '已退款' }),
    refund_msg: '',
    consignee: isFetched ? (order.person?.consignee ?? '') : '',
    phone: isFetched ? line.phone || (order.person?.phone ?? '') : '',
    btns: lineButtons[stage] ?? [],
  }
}

/** One goods of an order with the way it takes: what its delivery page and its comment form show. */
export function itemDetail(order: Order, line: OrderLine, now: number) {
  const record = lineRecord(order, line, now)
  // Orders placed without an address get empty texts instead of a failure.
  const { city_name = '', area_name = '', address = '' } = order.address ?? {}
  const isFetched = record.status_code === 'nocomment' || record.status_code === 'done'
  // The code counts as used once the line is received. It is shown only after payment, and lines
  // that aren't picked up have an empty code and therefore no entry.
  const code = { code: line.pickupCode, status_code: isFetched ? 'used' : 'nouse', status_name: isFetched ? '已使用' : '未使用' }
  return {
    ...record,
    verify: line.pickupCode && order.paidAt ? [code] : [],
    store: storeRecord(findStore(line.storeId) ?? nearestStore(downtown)),
    ext_arr: { autosend_type: 'text', autosend_content: '', dispatch_date: line.date },
    order: { city_name, area_name, address },
  }
}

/** An order holds the house number in its address, and a typed address in a field of its own. */
function recipientOf({ consignee, phone, province_name, city_name, area_name, address, detail, abroad_address, is_abroad }: Address) {
  // The house number is appended to the street, so the record has no detail field.
  return { consignee, phone, province_name, city_name, area_name, address: address + detail, abroad_address, is_abroad }
}

/** An order as lists, the cashier, the result page and the detail page get it. */
export function orderRecord(order: Order, now: number) {
  const stage = stageOf(order, now)
  const isSent = order.lines.some(({ mode }) => mode === 'express')
  // The buyer must have chosen the activity that the goods take part in. Buying the same goods
  // alone at the normal price doesn't count.
  const isGroupon = activities.some(({ type }) => type === order.activityType) && order.buyType === order.activityType
  // The status number is -1 for cancelled, -2 for expired, 0 for unpaid, 1 for paid and 2 when all
  // lines are done. Of the status_desc entries the last one that applies wins, so a complete
  // refund hides the others. A paid team order gets its buyType as the first button, and 'express'
  // is dropped when no line goes by express.
  return {
    id: order.id,
    order_sn: order.order_sn,
    status: order.closed ? (order.closed === 'cancelled' ? -1 : -2) : stage === 'done' ? 2 : order.paidAt ? 1 : 0,
    status_code: stage,
    status_desc: order.closed === 'cancelled' ? '订单已取消' : descriptions[stage],
    ...(order.readyAt === Infinity && { status_desc: '等待成团' }),
    ...(order.lines.every(({ refundedAt }) => refundedAt) && { status_desc: '退款完成' }),
    btns: [...(order.paidAt && isGroupon ? [order.buyType] : []), ...orderButtons[stage]].filter(
      button => button !== 'express' || isSent,
    ),
    ...order.amounts,
    score_fee: order.points,
    pay_type: order.payType,
    createtime: order.createdAt,
    paytime: order.paidAt ?? 0,
    activity_type: order.activityType,
    collage: order.collage,
    ext_arr: { expired_time: order.expiresAt, buy_type: order.buyType, groupon_id: order.grouponId },
    remark: order.remark,
    ...(isSent && order.address && recipientOf(order.address)),
    item: order.lines.map(line => lineRecord(order, line, now)),
  }
}
