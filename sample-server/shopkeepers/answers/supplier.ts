/*
 * Shows suppliers what they have to deliver and what they earn. suppliesOf joins lines from the
 * order book with the stored supplies of earlier days into one list of Supply, and rows and sums
 * are derived from that. Stages of booked orders are worked out at each request, so they follow
 * the order without being saved here.
 */
import Big from 'big.js'
import type { SupplyOrder } from '../../../src/records/supplier.ts'
import { exactSumBy } from '../../amounts.ts'
import { ok, pageOf, refuse, signedIn, type Answers, type Fields } from '../../answer.ts'
import { companyOf } from '../../orders/order-list.ts'
import { lineStage, orderBookOf, type OrderLine } from '../../orders/orders.ts'
import type { User } from '../../people/users.ts'
import { chinaOffset, dateText, day, startOfDay } from '../../time.ts'
import { defineState, type World } from '../../world.ts'

/**
 * The keys also act as a filter: suppliesOf leaves out an order whose stage is not among them.
 */
const stageNames = { nosend: '待发货', noget: '待完成', nocomment: '已完成' }
/** Of what the buyer pays. */
const suppliersPart = '0.8'

/**
 * One order as its supplier sees it, with the lines of their company and none of the others.
 */
export interface Supply {
  sn: string
  time: number
  stage: keyof typeof stageNames
  lines: Pick<OrderLine, 'id' | 'title' | 'image' | 'count' | 'specText' | 'price'>[]
}

/** What was supplied before the order book begins. */
export const pastSuppliesOf = defineState((): Supply[] => [])

/** A supplier supplies the goods of their company. */
function suppliesOf(world: World, user: User): Supply[] {
  const ordered = orderBookOf(world).orders.flatMap((order): Supply[] => {
    const lines = order.lines.filter(line => companyOf(world, line) === user.companyId)
    // The first line's stage stands for all lines of this company. "done" is folded into
    // "nocomment", and an order without such lines has no stage and drops out.
    const stage = lines[0] && lineStage(order, lines[0], world.now()).replace('done', 'nocomment')
    return stage && stage in stageNames ? [{ sn: order.order_sn, time: order.createdAt, stage: stage as Supply['stage'], lines }] : []
  })
  return [...ordered, ...pastSuppliesOf(world)].sort((one, other) => other.time - one.time)
}

/** The first and the last day, as texts. */
function readPeriod(fields: Fields, now: number): string[] {
  const today = dateText(now)
  // The offset is added so that the UTC weekday is China's. Sunday is 0 there, and (day + 6) % 7
  // makes Monday 0 and Sunday 6.
  const daysSinceMonday = (new Date((now + chinaOffset) * 1000).getUTCDay() + 6) % 7
  const periods = new Map([
    ['yesterday', [dateText(now - day), dateText(now - day)]],
    ['week', [dateText(now - daysSinceMonday * day), today]],
    ['month', [`${today.slice(0, 8)}01`, today]],
    ['custom', fields.list('date').map(String)],
  ])
  return periods.get(fields.text('date_type')) ?? [today, today]
}

/**
 * Each line is rounded before the sum, so a total equals its rows added up: 12.34 times 3 times
 * 0.8 is 29.616 and counts as 29.62.
 */
const incomeOf = (lines: Supply['lines']): string =>
  exactSumBy(lines, ({ price, count }) => Big(price).times(count).times(suppliersPart).round(2)).toFixed(2)

const sumOf = (supplies: Supply[]): string => incomeOf(supplies.flatMap(({ lines }) => lines))

const supplyRow = ({ sn, stage, lines }: Supply): SupplyOrder => ({
  order_sn: sn,
  status_name: stageNames[stage],
  item: lines.map(line => ({
    id: line.id,
    goods_title: line.title,
    goods_image: line.image,
    goods_num: line.count,
    goods_sku_text: line.specText,
    on_price: incomeOf([line]),
  })),
})

export const supplierAnswers: Answers = {
  'store.supplyindex': signedIn(({ fields, world, user }) => {
    if (!user.isSupplier) return refuse('您还不是供货商')
    const all = suppliesOf(world, user)
    const today = all.filter(({ time }) => time >= startOfDay(world.now()))
    // A custom period without a last day gets '' as its end, and no date is that small, so nothing
    // is found.
    const [first = '', last = ''] = readPeriod(fields, world.now())
    // Dates are compared as texts, which works because the year comes first; both ends belong to
    // the period. An empty type means all.
    const found = all
      .filter(({ time }) => first <= dateText(time) && dateText(time) <= last)
      .filter(({ stage }) => ['all', '', stage].includes(fields.text('type')))
    // The figures under today ignore period and type, while on_price_total covers all that was
    // found, not just the page shown.
    return ok({
      ...pageOf(found.map(supplyRow), fields),
      today: { profit: sumOf(today), order_num: today.length, total_order_num: all.length, total_profit: sumOf(all) },
      on_price_total: sumOf(found),
    })
  }),
}
