import { isLost, type ApiReply, type PagedList, type ServerNumber } from '@/records/reply'
import { usePage } from '@/runtime/page-events'
import { useNextStep } from './useNextStep'

interface MadeOrder {
  /** Unix seconds. */
  createtime?: ServerNumber
}

interface OrderRow {
  id: ServerNumber
}

/** One press of an order form's button. Make the calls without their toast: a lost one may yet end well. */
interface OrderAttempt<Order, Row, Wish> {
  /** The goods and the amount that are asked for, as JSON. The search for an earlier press gets that press's wish. */
  wish: Wish
  create(): Promise<ApiReply<Order>>
  /** The first page of the list that the new order would stand in. */
  list(wish: Wish): Promise<ApiReply<PagedList<Row>>>
  load(row: Row, wish: Wish): Promise<ApiReply<Order>>
  isSame(order: Order, wish: Wish): boolean
}

/** An order that was sent and not answered. */
interface Unconfirmed<Wish> {
  wish: Wish
  /** The orders that there were before it, so that an earlier one with the same goods isn't taken for it. */
  earlier?: string[]
  /** Only without that list does the phone's clock have a say. */
  since: number
}

/** The order, "none", or "unknown" while the server doesn't tell. */
type Finding<Order> = ApiReply<Order> | 'none' | 'unknown'

/** How far a phone's clock may run ahead of the server's, in seconds. */
const clockLeeway = 30

async function search<Order extends MadeOrder, Row extends OrderRow, Wish>(
  { list, load, isSame }: OrderAttempt<Order, Row, Wish>,
  { wish, earlier, since }: Unconfirmed<Wish>,
): Promise<Finding<Order>> {
  const listed = await list(wish)
  if (listed.code !== 1) return 'unknown'
  const orders = await Promise.all(listed.data.data.filter(({ id }) => !earlier?.includes(String(id))).map(row => load(row, wish)))
  const isMine = (order: Order): boolean => isSame(order, wish) && (earlier !== undefined || Number(order.createtime) >= since)
  return orders.find(({ code, data }) => code === 1 && isMine(data)) ?? (orders.some(isLost) ? 'unknown' : 'none')
}

/**
 * Makes the order of a form, once. When the answer is lost, the order may have been made all the same: it is looked for at once,
 * and again before another is sent, also after a reload.
 * `form.submit(() => placeOrder({ wish, create, list, load, isSame }), ({ data }) => …)`.
 */
export function useOrderOnce<Order extends MadeOrder>() {
  const page = usePage()
  const next = useNextStep()
  let unconfirmed = page.kept<Unconfirmed<unknown>[]>('unconfirmedOrders') ?? []

  function remember(orders: Unconfirmed<unknown>[]): void {
    unconfirmed = orders
    page.keep('unconfirmedOrders', orders)
  }

  async function findLostOrder<Row extends OrderRow, Wish>(attempt: OrderAttempt<Order, Row, Wish>): Promise<Finding<Order>> {
    const findings = await Promise.all(unconfirmed.map(order => search(attempt, order as Unconfirmed<Wish>)))
    const found = findings.find(finding => typeof finding === 'object')
    if (found) return handOver(found)
    if (!findings.includes('unknown')) return 'none'
    next.say('网络不给力，订单是否已提交尚未确认，请稍后重试')
    return 'unknown'
  }

  /** Whoever is led to the order knows of it: their next press means another one. */
  function handOver(reply: ApiReply<Order>): ApiReply<Order> {
    if (page.isInFront()) remember([])
    return reply
  }

  /** Completes with the reply that holds the order; with nothing when there is none, and the person has been told why. */
  return async function placeOrder<Row extends OrderRow, Wish>(attempt: OrderAttempt<Order, Row, Wish>): Promise<ApiReply<Order> | undefined> {
    const lostBefore = await findLostOrder(attempt)
    if (lostBefore !== 'none') return lostBefore === 'unknown' ? undefined : lostBefore
    const { wish } = attempt
    const since = Date.now() / 1000 - clockLeeway
    const before = await attempt.list(wish)
    // Whoever has left in the meantime orders nothing.
    if (!page.isInFront()) return undefined

    // Noted before it is sent: a reload loses the answer, too.
    remember([...unconfirmed, { wish, since, earlier: before.code === 1 ? before.data.data.map(({ id }) => String(id)) : undefined }])
    const reply = await attempt.create()
    if (reply.code === 1) return handOver(reply)
    if (!isLost(reply)) remember(unconfirmed.slice(0, -1))
    const found = isLost(reply) ? await findLostOrder(attempt) : 'none'
    if (found === 'none') next.say(reply.msg || '请求出错,稍后重试')
    return typeof found === 'object' ? found : undefined
  }
}
