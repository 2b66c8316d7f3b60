/*
 * Shows a seller the orders that hold goods of the company, and lets the seller send them line by
 * line. An order may hold lines of other companies too, so linesOf first narrows it to the
 * office's own. A line's status is not stored but worked out by stateOf from its stage, refunds
 * and open requests, and lists, counts and shipping all rely on that one judgement. Sending writes
 * a shipment on the line, which may happen once. At the end, staff who may ship get the buyers'
 * parcel answers for their company.
 */
import { isOpen, requestsOf } from '../../after-sales/requests.ts'
import { inYuan } from '../../amounts.ts'
import { ok, pageOf, type Answer, type Answers, type Call, type Claims } from '../../answer.ts'
import { parcelAnswers } from '../../orders/answers/parcels.ts'
import { shareOf } from '../../orders/order-list.ts'
import { lineRecord } from '../../orders/order-records.ts'
import { lineStage, orderBookOf, sentAt, type Order, type OrderLine } from '../../orders/orders.ts'
import { day, timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { linesOf } from '../bills.ts'
import { carriers } from '../data/offices.ts'
import { demand, forSeller, jobOf, type Office, type SellerCall } from '../offices.ts'

/** For so long after the sending, a seller may look up where a parcel went. */
const addressTime = 15 * day

const stateNames: Record<string, string> = { nopay: '待付款', invalid: '已关闭', aftersale: '退款/售后' }

function stateOf(world: World, order: Order, line: OrderLine): string {
  const stage = lineStage(order, line, world.now())
  // A refund or an open request outranks the stage. A paid line that waits to be sent thus becomes
  // 'aftersale' once a request is open, and 'company.delivery_item' refuses to send it.
  if (line.refundedAt || requestsOf(world).some(request => request.line === line && isOpen(request))) return 'aftersale'
  return stage === 'closed' ? 'invalid' : stage
}

function itemOf(world: World, order: Order, line: OrderLine) {
  const record = lineRecord(order, line, world.now())
  const status_code = stateOf(world, order, line)
  const { discount, paid } = shareOf(order, line)
  // Codes missing from stateNames, such as 'nosend', keep the name that lineRecord gives.
  const status_name = stateNames[status_code] ?? record.status_name
  return { ...record, status_code, status_name, discount_fee: inYuan(discount), pay_price: inYuan(paid) }
}

/**
 * One recent line is enough for the whole order: with parcels sent 20 and 3 days ago the address
 * still shows, because 3 is less than 15. An unpaid order does not show it.
 */
const showsAddress = (world: World, office: Office, order: Order): boolean =>
  Boolean(order.paidAt) && linesOf(world, office, order).some(line => world.now() < sentAt(order, line) + addressTime)

function sellerOrder(world: World, office: Office, order: Order) {
  const item = linesOf(world, office, order).map(line => itemOf(world, order, line))
  // One unsent line makes the whole order 'nosend', so a half-sent order still appears as work to
  // do. Otherwise the first line speaks for all. The order must hold a line of this office, which
  // ordersFor ensures for each caller.
  const slowest = item.find(({ status_code }) => status_code === 'nosend') ?? item[0]!
  const { province_name = '', city_name = '', area_name = '', address = '', detail = '', abroad_address = '' } = order.address ?? {}
  // An order without an address can still name a person to reach; with neither, both texts stay
  // empty.
  const { consignee = '', phone = '' } = order.address ?? order.person ?? {}
  return {
    id: order.id,
    order_sn: order.order_sn,
    status_code: slowest.status_code,
    status_name: slowest.status_name,
    consignee,
    phone,
    ...(order.address?.is_abroad
      ? { province_name: '', city_name: '', area_name: '', address: abroad_address }
      : { province_name, city_name, area_name, address: address + detail }),
    createtime: timeText(order.createdAt),
    show_address: showsAddress(world, office, order),
    store_id: office.company.id,
    item,
  }
}

/** The newest first. */
const ordersFor = ({ world, office }: SellerCall): Order[] =>
  orderBookOf(world).orders.filter(order => linesOf(world, office, order).length).sort((one, other) => other.createdAt - one.createdAt)

/** An order is named by its own id or by that of one of its lines. */
function orderIn(call: SellerCall, field: string): Order {
  const wanted = call.fields.number(field)
  // The search covers just the orders with lines of this office, so the id of an order that
  // belongs wholly to others ends as not found.
  const order = ordersFor(call).find(({ id, lines }) => id === wanted || lines.some(line => line.id === wanted))
  demand(order, '订单不存在')
  return order
}

const shipping = { names: 'store_id', right: 'order_fahuo' } as const

export const orderAnswers: Answers = {
  'company.order_count': forSeller({ names: 'store_id' }, call => {
    // Counts lines, not orders: an order with two unsent lines adds two to no_send.
    const states = ordersFor(call).flatMap(order => linesOf(call.world, call.office, order).map(line => stateOf(call.world, order, line)))
    const count = (wanted: string): number => states.filter(state => state === wanted).length
    return ok({ no_pay: count('nopay'), no_send: count('nosend'), no_get: count('noget'), after_sale: count('aftersale') })
  }),

  'company.shop_order': forSeller({ names: 'store_id', right: 'order' }, call => {
    const type = call.fields.text('type') || 'all'
    const orders = ordersFor(call).map(order => sellerOrder(call.world, call.office, order))
    // An order matches if at least one of its lines has the state, so a mixed order turns up under
    // several types. Filtering comes before paging, so that pages hold matches only.
    return ok(pageOf(orders.filter(({ item }) => type === 'all' || item.some(({ status_code }) => status_code === type)), call.fields))
  }),

  'company.detail_v2': forSeller(shipping, call => ok(sellerOrder(call.world, call.office, orderIn(call, 'id')))),

  'company.order_address': forSeller(shipping, call => {
    const order = sellerOrder(call.world, call.office, orderIn(call, 'order_id'))
    demand(order.show_address, '暂不支持查看收件人详细信息')
    const { consignee, phone, province_name, city_name, area_name, address } = order
    return ok({ consignee, phone, address: province_name + city_name + area_name + address })
  }),

  'company.express_list': ({ fields }) => ok(carriers.filter(({ name, code }) => (name + code).includes(fields.text('keyword').toUpperCase()))),

  'company.delivery_item': forSeller(shipping, call => {
    const { fields, world, office } = call
    const order = orderIn(call, 'order_id')
    // Looking among the office's own lines keeps a seller from sending another company's part of a
    // shared order.
    const line = linesOf(world, office, order).find(({ id }) => id === fields.number('item_id'))
    const carrier = carriers.find(({ code }) => code === fields.text('express_code'))
    demand(line, '订单商品不存在')
    demand(!line.shipment, '该商品已发货')
    demand(stateOf(world, order, line) === 'nosend', '该商品当前不能发货')
    // While readyAt is Infinity the order still waits for its group to fill, and nothing may be
    // sent before that.
    demand(order.readyAt !== Infinity, '该订单还未成团')
    demand(carrier, '请选择快递公司')
    demand(/^[a-z\d-]{6,30}$/i.test(fields.text('express_no')), '请填写正确的快递单号')
    // Writing the shipment is what marks the line as sent, and the check above then refuses a
    // second sending. The carrier's fields are copied into it, next to the number and the time
    // that addressTime is counted from.
    line.shipment = { ...carrier, no: fields.text('express_no'), sentAt: world.now() }
    return ok(null, '发货成功')
  }),
}

/** A sub-account that ships sees the parcels as the company's owner does. */
const asShipper =
  <Data>(answer: Answer<Data>) =>
  (call: Call) => {
    const job = call.user && jobOf(call.world, call.user)
    if (!job?.account || !job.rights.includes('order_fahuo')) return undefined
    // The answer sees a copy of the user with the employer's company id, so the stored user stays
    // as it is. Callers without a sub-account or without the shipping right got undefined above.
    return answer({ ...call, user: { ...call.user!, companyId: job.office.company.id } })
  }

export const parcelClaims: Claims = {
  'order.expressList': asShipper(parcelAnswers['order.expressList']!),
  'order.expressDetail': asShipper(parcelAnswers['order.expressDetail']!),
}
