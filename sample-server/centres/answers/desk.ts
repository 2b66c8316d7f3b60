/*
 * Lets a keeper list the paid orders of a centre with their total, open one, mark it ready and
 * redeem pickup codes. The order answers start from sharesOf, where readCentre first checks that
 * the caller runs the centre. A share's own order is a copy, but its lines are the original
 * objects, so writing to a line changes the order book.
 */
import type { CentreOrder } from '../../../src/records/centre.ts'
import { inCents, inYuan, sumBy } from '../../amounts.ts'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type Fields, type SignedInCall } from '../../answer.ts'
import { lineRecord } from '../../orders/order-records.ts'
import { lineStage, orderBookOf, stageOf, type Order, type OrderLine } from '../../orders/orders.ts'
import { paidFor } from '../../orders/refunds.ts'
import { chinaOffset, day, startOfDay, timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { centresRunBy, readCentre } from '../centres.ts'

/** A paid order, and the same order cut down to the lines that go through one centre. */
interface Share {
  order: Order
  own: Order
}

/** The newest first. */
function sharesOf(call: SignedInCall): Share[] {
  const centre = readCentre(call)
  // Express lines are left out even if they name this centre.
  const isOwn = ({ storeId, mode }: OrderLine): boolean => storeId === centre.id && mode !== 'express'
  return orderBookOf(call.world)
    .orders.map(order => ({ order, own: { ...order, lines: order.lines.filter(isOwn) } }))
    .filter(({ own }) => own.paidAt && own.lines.length)
    .sort((one, other) => other.order.paidAt! - one.order.paidAt!)
}

/**
 * An order without lines for this centre is refused exactly like an unknown id.
 */
function readShare(call: SignedInCall): Share {
  const share = sharesOf(call).find(({ order }) => order.id === call.fields.number('id'))
  if (!share) throw new Refused('订单不存在')
  return share
}

/** From when, and until when. */
function periodOf(fields: Fields, now: number): [number, number] {
  const today = startOfDay(now)
  // Shifted by the offset, so that the getUTC methods read the calendar date in China whatever the
  // time zone of the machine.
  const date = new Date((today + chinaOffset) * 1000)
  // Date.parse takes a plain date as midnight UTC; subtracting the offset makes it midnight in
  // China. An unreadable date becomes NaN, which fails the comparisons in store.order, so no order
  // matches.
  const [first = 0, last = Infinity] = fields.list('date').map(text => Date.parse(String(text)) / 1000 - chinaOffset)
  // getUTCDay counts from Sunday as 0, so (day + 6) % 7 gives the days since Monday: 2 for
  // Wednesday, 6 for Sunday. The end of a period is exclusive, so custom adds a day to include its
  // last date.
  const periods: Record<string, [number, number]> = {
    yesterday: [today - day, today],
    week: [today - ((date.getUTCDay() + 6) % 7) * day, Infinity],
    month: [today - (date.getUTCDate() - 1) * day, Infinity],
    custom: [first, last + day],
  }
  // An empty date_type means from today's midnight on.
  return periods[fields.text('date_type')] ?? [today, Infinity]
}

const stateNames = { nosend: '待发货', noget: '待完成', finish: '已完成' }

function recordOf(world: World, { order, own }: Share) {
  // stageOf gets the cut-down order, so lines handled elsewhere do not enter into this status.
  const stage = stageOf(own, world.now())
  const status_code = stage === 'nosend' || stage === 'noget' ? stage : 'finish'
  const { province_name, city_name, area_name, address = '', detail = '' } = order.address ?? {}
  // Refunded lines still appear under item but add nothing to pay_fee.
  const kept = own.lines.filter(({ refundedAt }) => !refundedAt)
  return {
    id: order.id,
    order_sn: order.order_sn,
    status_code,
    status_name: stateNames[status_code],
    pay_fee: inYuan(sumBy(kept, line => inCents(paidFor(world, order, line)))),
    paytime: timeText(order.paidAt!),
    remark: order.remark,
    province_name,
    city_name,
    area_name,
    address: address + detail,
    item: own.lines.map(line => ({
      ...lineRecord(order, line, world.now()),
      ext_arr: { dispatch_phone: line.phone || order.person?.phone, dispatch_date: line.date },
    })),
  } satisfies CentreOrder
}

export const deskAnswers: Answers = {
  'store.list': signedIn(({ world, user }) => ok(centresRunBy(world, user.id))),

  'store.info': signedIn(call => ok(readCentre(call))),

  'store.order': signedIn(call => {
    const { fields, world } = call
    const [from, until] = periodOf(fields, world.now())
    const orders = sharesOf(call)
      .filter(({ order }) => order.paidAt! >= from && order.paidAt! < until)
      .map(share => recordOf(world, share))
      .filter(({ status_code }) => ['all', '', status_code].includes(fields.text('type')))
    // Added up in cents over the whole filtered list, before paging, so the total is the same on
    // each page.
    const total_money = inYuan(sumBy(orders, ({ pay_fee }) => inCents(pay_fee)))
    return ok({ total_num: orders.length, total_money, result: pageOf(orders, fields) })
  }),

  'store.orderDetail': signedIn(call => ok(recordOf(call.world, readShare(call)))),

  'store.orderSend': signedIn(call => {
    const { own } = readShare(call)
    const now = call.world.now()
    // An infinite readyAt means that the group purchase is not complete yet.
    if (own.readyAt === Infinity) return refuse('该订单还未成团')
    // Lines past this stage are left alone, which keeps their earlier shipment and sentAt.
    const waiting = own.lines.filter(line => lineStage(own, line, now) === 'nosend')
    if (!waiting.length) return refuse('该订单已备货')
    for (const line of waiting) line.shipment = { name: '门店配送', code: '', no: '', sentAt: now }
    return ok(null, '备货完成')
  }),

  // All codes or none.
  'store.orderConfirm': signedIn(call => {
    const { fields, world, origin } = call
    const all = sharesOf(call).flatMap(({ own }) => own.lines.map(line => ({ line, stage: lineStage(own, line, world.now()) })))
    const codes = fields.list('codes').map(String).filter(Boolean)
    if (!codes.length) return refuse('请输入核销码')
    // Looks up and checks every code before the loop below writes anything: if the third code
    // throws, the first two stay unredeemed. A code given twice passes, because the stages were
    // read beforehand, and its line just gets the same time again.
    const lines = codes.map(code => {
      const found = all.find(({ line }) => line.pickupCode === code)
      if (!found) throw new Refused('核销码不存在或不属于本门店')
      if (found.stage !== 'noget') throw new Refused(found.stage === 'nosend' ? '该订单还不能提货' : '核销码已使用或已失效')
      return found.line
    })
    for (const line of lines) line.receivedAt = world.now()
    return ok(`${origin}/imgs/voice/circle.mp3`, '核销成功')
  }),
}
