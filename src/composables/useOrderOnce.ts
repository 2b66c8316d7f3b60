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
interface OrderAttempt<Order, Row> {
  create(): Promise<ApiReply<Order>>
  /** The first page of the list that the new order would stand in. */
  list(): Promise<ApiReply<PagedList<Row>>>
  load(row: Row): Promise<ApiReply<Order>>
  /** It has the goods and the amount that were asked for. */
  isSame(order: Order): boolean
}

/** Answers with the order, with "none", or with "unknown" while the server doesn't tell. */
type Search<Order> = () => Promise<ApiReply<Order> | 'none' | 'unknown'>

/** How far a phone's clock may run ahead of the server's, in seconds. */
const clockLeeway = 30

/** Notes which orders there are, so that one made from now on can be told from an earlier one with the same goods. */
async function prepareSearch<Order extends MadeOrder, Row extends OrderRow>(attempt: OrderAttempt<Order, Row>): Promise<Search<Order>> {
  const since = Date.now() / 1000 - clockLeeway
  const before = await attempt.list()
  const earlier = before.code === 1 ? before.data.data.map(({ id }) => String(id)) : undefined
  // Only without that list does the phone's clock have a say.
  const isMine = (order: Order): boolean => attempt.isSame(order) && (earlier !== undefined || Number(order.createtime) >= since)

  return async () => {
    const listed = await attempt.list()
    if (listed.code !== 1) return 'unknown'
    const orders = await Promise.all(listed.data.data.filter(({ id }) => !earlier?.includes(String(id))).map(attempt.load))
    return orders.find(({ code, data }) => code === 1 && isMine(data)) ?? (orders.some(isLost) ? 'unknown' : 'none')
  }
}

/**
 * Makes the order of a form, once. When the answer is lost, the order may have been made all the same: it is looked for at once,
 * and again before another is sent. `form.submit(() => placeOrder({ create, list, load, isSame }), ({ data }) => …)`.
 */
export function useOrderOnce<Order extends MadeOrder>() {
  const page = usePage()
  const next = useNextStep()
  const lostOrders: Search<Order>[] = []

  async function findLostOrder(): ReturnType<Search<Order>> {
    const results = await Promise.all(lostOrders.map(search => search()))
    const found = results.find(result => typeof result === 'object')
    if (found || !results.includes('unknown')) return found ?? 'none'
    next.say('网络不给力，订单是否已提交尚未确认，请稍后重试')
    return 'unknown'
  }

  /** Completes with the reply that holds the order; with nothing when there is none, and the person has been told why. */
  return async function placeOrder<Row extends OrderRow>(attempt: OrderAttempt<Order, Row>): Promise<ApiReply<Order> | undefined> {
    const earlier = await findLostOrder()
    if (earlier !== 'none') return earlier === 'unknown' ? undefined : earlier
    const search = await prepareSearch(attempt)
    // Whoever has left in the meantime orders nothing.
    if (!page.isInFront()) return undefined

    const reply = await attempt.create()
    if (reply.code === 1) return reply
    if (isLost(reply)) lostOrders.push(search)
    const found = isLost(reply) ? await findLostOrder() : 'none'
    if (found === 'none') next.say(reply.msg || '请求出错,稍后重试')
    return typeof found === 'object' ? found : undefined
  }
}
