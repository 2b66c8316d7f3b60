/*
 * Serves the order desk of a restaurant: lists by tab or stage, the steps staff take with an
 * order, and the figures on income. Tables of named tests decide which orders belong to a list,
 * and the desk counts with the same tests it lists by. Steps first find the order among the shop's
 * own, then leave the change itself to the functions of the takeaway orders. Opening the desk also
 * sets the next guest in motion, so new orders arrive while staff look.
 */
import { inCents, inYuan, sumBy } from '../../amounts.ts'
import { ok, pageOf, refuse, type Answers, type Call } from '../../answer.ts'
import { demand } from '../../company/offices.ts'
import { findUser, hideMobile } from '../../people/users.ts'
import { readText } from '../../shopkeepers/own-shop.ts'
import { categories } from '../../takeaway/data/categories.ts'
import type { Restaurant, TakeawayOrder } from '../../takeaway/model.ts'
import { textOf } from '../../takeaway/order-record.ts'
import {
  acceptOrder,
  cancelOrder,
  completeOrder,
  declineRefund,
  grantRefund,
  incomeOf,
  sendOrder,
  statusCodeOf,
  waitsForRefund,
} from '../../takeaway/orders.ts'
import { readAmount } from '../../wallet/coins.ts'
import { expectGuests } from '../guests.ts'
import { isCalledOff, isDone, orderRow, ordersOf, requestRow } from '../order-rows.ts'
import { forStaff, pick } from '../own-restaurant.ts'

type Tests = Record<string, (order: TakeawayOrder) => boolean>

/**
 * The nosend tab takes only orders for delivery, not those a guest fetches. The aftersale tab asks
 * only whether there is a refund request, not whether it still waits for a decision.
 */
const deskTabs: Tests = {
  waitReceive: order => statusCodeOf(order) === 'waitreceive',
  nopick: order => statusCodeOf(order) === 'nopick',
  nosend: order => statusCodeOf(order) === 'nosend' && order.way === 'store',
  aftersale: order => order.refundRequest !== undefined,
}

const stages: Tests = {
  trading: order => ['nopick', 'nosend', 'noget'].includes(statusCodeOf(order)),
  cancel: isCalledOff,
  finish: isDone,
  all: () => true,
}

/**
 * The name comes from the call, so only the table's own keys count: 'constructor' or a misspelt
 * tab gives an empty list instead of an inherited function.
 */
const under = (tests: Tests, name: string, orders: TakeawayOrder[]): TakeawayOrder[] =>
  Object.hasOwn(tests, name) ? orders.filter(tests[name]!) : []

/**
 * The page is cut first, so rows are built only for the orders that are shown.
 */
function rowsOf(orders: TakeawayOrder[], { fields, world }: Call, rowOf = orderRow) {
  const page = pageOf(orders, fields)
  return { ...page, data: page.data.map(order => rowOf(order, world.now())) }
}

function ordersOfThis(period: string, shop: Restaurant, { world }: Call): TakeawayOrder[] {
  // Two times fall in the same month if the first 7 characters of their texts agree, and on the
  // same day if the first 10 do. Any period other than 'month' means today.
  const name = textOf(world.now()).slice(0, period === 'month' ? 7 : 10)
  // The time of payment decides, so an order paid yesterday and finished today counts for
  // yesterday.
  return ordersOf(world, shop).filter(({ times }) => textOf(times.paid).startsWith(name))
}

/**
 * Adding whole cents avoids the rounding errors that sums of decimal yuan would collect.
 */
const incomeFrom = (orders: TakeawayOrder[]): string => inYuan(sumBy(orders, order => inCents(incomeOf(order))))
const isSettled = (order: TakeawayOrder): boolean => isDone(order) || isCalledOff(order)

const readOrder = (shop: Restaurant, { fields, world }: Call) => pick(ordersOf(world, shop), fields.number('order_id'), '订单')

/** No amount: everything. */
const readRefund = ({ fields }: Call): string | undefined => (fields.text('refund_money') ? readAmount(fields.text('refund_money')) : undefined)

export const orderAnswers: Answers = {
  'take.store_order': forStaff((shop, call) => {
    // The new guest comes from a timer, so this reply does not contain that order yet.
    expectGuests(call.world, shop)
    const [orders, tab] = [ordersOf(call.world, shop), call.fields.text('type')]
    const count = (name: string): number => under(deskTabs, name, orders).length
    const counts = { new_order: count('waitReceive'), wait_pick_count: count('nopick'), sending_order: count('nosend') }
    // Waiting refunds are added on top of the three counts: 2 new, 3 to pick, 1 to send and 1
    // refund make 7.
    const total_wait_order = Object.values(counts).reduce((sum, one) => sum + one, orders.filter(waitsForRefund).length)
    // Orders waiting for a refund decision move to the top. The sort is stable, so the rest keep
    // their order, and it works on the filtered copy, not on orders.
    const listed = under(deskTabs, tab, orders).sort((one, other) => Number(waitsForRefund(other)) - Number(waitsForRefund(one)))
    return ok({ ...rowsOf(listed, call, tab === 'aftersale' ? requestRow : orderRow), order_count: { ...counts, total_wait_order } })
  }),

  'take.store_order_all': forStaff((shop, call) => {
    // Anything other than 'selfetch' is taken as delivery.
    const way = call.fields.text('order_type') === 'selfetch' ? 'selfetch' : 'store'
    const orders = ordersOf(call.world, shop).filter(order => order.way === way)
    return ok(rowsOf(under(stages, call.fields.text('type'), orders), call))
  }),

  'take.order_receive': forStaff((shop, call) => {
    const order = readOrder(shop, call)
    // Any handle_type other than 'receive' cancels the order, and that needs a reason. Without an
    // amount the whole payment goes back.
    if (call.fields.text('handle_type') === 'receive') {
      acceptOrder(call.world, order)
      return ok(null, '接单成功')
    }
    cancelOrder(call.world, order, { by: 'shop', reason: readText(call.fields, 'remark', '请填写取消原因') }, readRefund(call))
    return ok(null, '订单已取消')
  }),

  'take.after_sale_handle': forStaff((shop, call) => {
    const [order, decision] = [readOrder(shop, call), call.fields.text('type')]
    // '2' grants and '-1' declines. Any other value is refused before the order changes.
    if (decision === '2') grantRefund(call.world, order, readRefund(call))
    else if (decision === '-1') declineRefund(call.world, order)
    else return refuse('请选择处理方式')
    return ok(null, decision === '2' ? '退款成功' : '已拒绝退款')
  }),

  'take.order_delivery': forStaff((shop, call) => {
    const order = readOrder(shop, call)
    // An order that a rider delivers is not the shop's to send, nor to finish in
    // take.order_delivery_finish.
    demand(order.delivery !== 'rider', '该订单由骑手配送')
    sendOrder(call.world, order, pick(shop.couriers, call.fields.number('courier_id'), '配送员'))
    return ok(null, '已发出配送')
  }),

  'take.order_delivery_finish': forStaff((shop, call) => {
    const order = readOrder(shop, call)
    demand(order.delivery !== 'rider', '该订单由骑手配送')
    completeOrder(call.world, order)
    return ok(null, '订单已完成')
  }),

  'take.index': forStaff((shop, call) => {
    // Orders called off are left out of both the money and the count.
    const today = ordersOfThis('day', shop, call).filter(order => !isCalledOff(order))
    const names = categories.filter(({ id }) => shop.categoryIds.includes(id)).map(({ name }) => name)
    return ok({
      order: { order_money: incomeFrom(today), order_count: today.length },
      shop: { region_name: names.join('、'), bind_mobile: hideMobile(findUser(call.world, shop.ownerId)?.mobile ?? '') },
    })
  }),

  'take.order_statistic': forStaff((shop, call) => {
    const orders = ordersOfThis(call.fields.text('time'), shop, call)
    // The counts cover the whole period, whatever type of order the list is narrowed to.
    const counts = { finish_count: orders.filter(isDone).length, cancel_count: orders.filter(isCalledOff).length, total_count: orders.length }
    return ok({ ...rowsOf(under(stages, call.fields.text('type'), orders), call), ...counts })
  }),

  'take.reconciliation_center': forStaff((shop, { fields, world }) => {
    // An order called off stays in the list if the shop still earns something from it.
    const orders = ordersOf(world, shop).filter(order => order.stage !== 'waitreceive' && inCents(incomeOf(order)) > 0)
    const lines = orders.map(order => ({
      order_sn: order.sn,
      check_status: Number(isSettled(order)),
      send_time: textOf(order.times.done ?? order.times.cancelled) || '--',
      cost_amount: incomeOf(order),
    }))
    // The total covers the settled orders of the whole list, not just of this page. Unsettled
    // lines are shown with check_status 0 but not added.
    return ok({ total: incomeFrom(orders.filter(isSettled)), list: pageOf(lines, fields) })
  }),
}
