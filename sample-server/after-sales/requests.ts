/*
 * Holds the after-sale requests of a world and the rules by which they move. fileRequest checks
 * that the line may be complained about, stores the request and sets two timers, which accept and
 * later complete it through moveOn. Cancelling and rejecting use moveOn as well, so whichever
 * ending comes first wins. requestRecord turns a request into the record that the app reads.
 */
import type { Aftersale } from '../../src/records/after-sale.ts'
import { Refused } from '../answer.ts'
import { lineRecord } from '../orders/order-records.ts'
import type { Order, OrderLine } from '../orders/orders.ts'
import { refundLine } from '../orders/refunds.ts'
import { hour, minute } from '../time.ts'
import { defineState, type World } from '../world.ts'

/** What the seller does when nobody says otherwise. */
const timeToAccept = 10 * minute
/**
 * Both times count from the filing, not from the acceptance.
 */
const timeToRefund = { refund: 1 * hour, return: 72 * hour }

const states = {
  submitted: { code: 0, text: '待处理', desc: '申请已提交，等待商家处理' },
  accepted: { code: 1, text: '处理中', desc: '商家已受理，正在为您处理' },
  completed: { code: 2, text: '已完成', desc: '售后完成，款项已退回钱包' },
  cancelled: { code: -1, text: '已取消', desc: '您已取消本次申请' },
  rejected: { code: -2, text: '已驳回', desc: '商家驳回了申请，如有疑问请联系客服' },
}

/**
 * The order and its line are held as objects, not as ids: requestProblem recognises a line by
 * identity, and moveOn reads the line's current refundedAt.
 */
export interface Request {
  id: number
  order: Order
  line: OrderLine
  kind: keyof typeof timeToRefund
  state: keyof typeof states
  refunded: string
  /** The latest first. */
  log: { reason: string; content: string; createtime: number; images?: string[] }[]
}

export const requestsOf = defineState((): Request[] => [])

/**
 * Everything that isn't open is an ending, so a new state in between has to be added here, or
 * moveOn would never leave it.
 */
export const isOpen = ({ state }: Request): boolean => state === 'submitted' || state === 'accepted'

/** Nothing follows an ending. */
export function moveOn(world: World, request: Request, state: Request['state']): void {
  // Timers are never taken back. This check is what makes the pending ones harmless after a
  // cancellation or a rejection.
  if (!isOpen(request)) return
  const { order, line } = request
  // A line that was refunded in another way meanwhile isn't paid a second time; the request still
  // completes, with refunded left at 0.00.
  if (state === 'completed' && !line.refundedAt) request.refunded = refundLine(world, order, line, '售后退款')
  request.state = state
  request.log.unshift({ reason: states[state].text, content: states[state].desc, createtime: world.now() })
}

type Complaint = Pick<Request, 'kind'> & { reason: string; content: string; images?: string[] }

/** Why nothing can be asked for this goods (any more), or nothing. */
export function requestProblem(world: World, order: Order, line: OrderLine): string {
  if (!order.paidAt) return '订单未支付，无法申请售后'
  if (line.refundedAt) return '该商品已退款'
  // Only an open request blocks another one. After a cancellation or a rejection the same line can
  // be complained about again.
  return requestsOf(world).some(other => other.line === line && isOpen(other)) ? '该商品已在售后中，请勿重复申请' : ''
}

/**
 * The check comes first, so a refused complaint leaves no request and no timers. The complaint
 * itself becomes the first log entry, which means that the log is never empty.
 */
export function fileRequest(world: World, order: Order, line: OrderLine, { kind, ...complaint }: Complaint): Request {
  const problem = requestProblem(world, order, line)
  if (problem) throw new Refused(problem)
  const log = [{ ...complaint, createtime: world.now() }]
  const request: Request = { id: world.newId(), order, line, kind, state: 'submitted', refunded: '0.00', log }
  requestsOf(world).unshift(request)
  world.after(timeToAccept, () => moveOn(world, request, 'accepted'))
  world.after(timeToRefund[kind], () => moveOn(world, request, 'completed'))
  return request
}

/**
 * The line's record is spread first so that the request's own fields, id above all, replace those
 * of the same name. The log has the latest entry first, hence its last entry gives the creation
 * time and its first the update time. An order number starting with 20300102 and the request id 57
 * give A2030010257.
 */
export function requestRecord(request: Request, now: number): Aftersale {
  const { id, order, line, kind, state, refunded, log } = request
  return {
    ...lineRecord(order, line, now),
    id,
    aftersale_sn: `A${order.order_sn.slice(0, 8)}${id}`,
    aftersale_status: states[state].code,
    aftersale_status_text: states[state].text,
    aftersale_status_desc: states[state].desc,
    type_text: kind === 'return' ? '退货退款' : '退款',
    createtime: log.at(-1)!.createtime,
    updatetime: log[0]!.createtime,
    refund_fee: refunded,
    log,
    btns: [isOpen(request) ? 'cancel' : 'delete'],
  }
}
