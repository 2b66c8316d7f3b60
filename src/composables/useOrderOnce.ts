import { isLost, type ApiReply, type PagedList } from '@/records/reply'
import { causeOfFailure } from '@/runtime/network/faults'
import { usePage } from '@/runtime/stack/page-events'
import {
  beforeOf, doneElsewhere, fingerprintOf, mayRepeat, noteOf, readList, rowsSince, wantsAgain, wontTell,
  type Before, type Listed,
} from './unanswered'
import { useNextStep } from './useNextStep'

/** One press of an order form's button. Make the calls without their toast: a lost one may yet end well. */
interface OrderAttempt<Order, Row, Wish> {
  /** What the order is recognised by, as JSON. The search for an earlier press gets that press's wish. */
  wish: Wish
  /** Names its goods, or their shop. An earlier press that shares none of them has nothing to do with this one. */
  about: string[]
  /** What, where to and when. An earlier order on other terms isn't passed off as this one; without terms, none is. */
  terms: unknown
  create(): Promise<ApiReply<Order>>
  /** The list that it would stand in, the newest first. Whoever has paid or cancelled it since knows of it, so unpaid orders will do. */
  list(page: number, wish: Wish): Promise<ApiReply<PagedList<Row>>>
  /** For a list whose rows aren't whole orders. */
  load?(row: Row): Promise<ApiReply<Order>>
  isSame(order: Order, wish: Wish): boolean
}

interface Unanswered<Wish> {
  wish: Wish
  about: string[]
  terms?: number
  before: Before
}

/** An order like the one that was sent, "none", "unknown" while the server doesn't answer, or "refused" where it won't tell. */
type Finding<Order> = { reply: ApiReply<Order>; sent: Unanswered<unknown> } | 'none' | 'unknown' | 'refused'

/** Notes about goods that are never ordered again must not pile up. */
const mostNotes = 20

const unconfirmed = (): string => `${causeOfFailure()}，订单是否已提交尚未确认，请稍后重试`

const readOrders = <Order, Row, Wish>({ list }: OrderAttempt<Order, Row, Wish>, wish: Wish) =>
  readList({ list: page => list(page, wish), rows: orders => orders })

async function search<Order, Row extends Listed, Wish>(attempt: OrderAttempt<Order, Row, Wish>, sent: Unanswered<Wish>): Promise<Finding<Order>> {
  const { load = async (row: unknown) => ({ code: 1, msg: '', data: row as Order }), isSame } = attempt
  const { rows, failure } = await readOrders(attempt, sent.wish)
  const orders = await Promise.all(rowsSince(sent.before, rows).map(load))
  const reply = orders.find(({ code, data }) => code === 1 && isSame(data, sent.wish))
  if (reply) return { reply, sent }
  const failures = [...(failure ? [failure] : []), ...orders.filter(({ code }) => code !== 1)]
  if (!failures.length) return 'none'
  return failures.every(wontTell) ? 'refused' : 'unknown'
}

function wantsAnother({ before }: Unanswered<unknown>): Promise<boolean> {
  const content = before.isWhole ? '上次提交的订单已生成，继续下单会再生成一笔订单。' : '上次提交的结果尚未确认，您已有一笔相同的订单。'
  return wantsAgain({ content, cancelText: '查看订单', confirmText: '继续下单' })
}

/**
 * Makes the order of a form, once. When the answer is lost, the order may have been made all the same: it is looked for at once,
 * and again before any form of this kind orders those goods.
 * `form.submit(() => placeOrder({ wish, about, terms, create, list, isSame }), ({ data }) => …)`.
 */
export function useOrderOnce<Order>(kind: 'goods' | 'takeaway' | 'vouchers') {
  const page = usePage()
  const next = useNextStep()

  /** Completes with the reply that holds the order; with nothing when there is none, and the person has been told why. */
  return function placeOrder<Row extends Listed, Wish>(attempt: OrderAttempt<Order, Row, Wish>): Promise<ApiReply<Order> | undefined> {
    const { wish, about } = attempt
    const terms = attempt.terms === undefined ? undefined : fingerprintOf(attempt.terms)
    const note = noteOf<Unanswered<Wish>[]>(`orders_${kind}`)
    const noted = () => note.read() ?? []
    const remember = (orders: Unanswered<Wish>[]): void => note.write(orders.length ? orders.slice(-mostNotes) : undefined)
    const isRelated = (sent: Unanswered<Wish>): boolean => sent.about.some(name => about.includes(name))
    const related = () => noted().filter(isRelated)
    function without(orders: Unanswered<Wish>[], known: Unanswered<Wish>[]): Unanswered<Wish>[] {
      const marks = known.map(fingerprintOf)
      return orders.filter(sent => !marks.includes(fingerprintOf(sent)))
    }
    const isHere = (): boolean => page.isInFront() && note.isOwnSession()

    async function findLostOrder(known: Unanswered<Wish>[]): Promise<Finding<Order>> {
      const findings = await Promise.all(known.map(sent => search(attempt, sent)))
      const doubt = (['unknown', 'refused'] as const).find(kind => findings.includes(kind))
      return findings.find(finding => typeof finding === 'object') ?? doubt ?? 'none'
    }

    const isThisOrder = ({ before, terms: itsTerms }: Unanswered<unknown>): boolean => before.isWhole && terms !== undefined && itsTerms === terms

    /** Whoever is led to the order knows of it: their next press means another one. */
    function handOver(reply: ApiReply<Order>, known: Unanswered<Wish>[]): ApiReply<Order> {
      // Another window may have added some since.
      if (isHere()) remember(without(noted(), known))
      return reply
    }

    async function create(isAlone: () => boolean): Promise<ApiReply<Order> | undefined> {
      const sent = { wish, about, terms, before: beforeOf(await readOrders(attempt, wish)) }
      if (!isAlone()) return void next.say(doneElsewhere)
      // Whoever has left in the meantime orders nothing.
      if (!isHere()) return undefined
      const others = noted()
      const known = [...related(), sent]
      remember([...others, sent])
      const reply = await attempt.create()
      if (reply.code === 1) return handOver(reply, known)
      if (!isLost(reply) && isAlone()) remember(others)
      const found = isLost(reply) ? await search(attempt, sent) : 'none'
      if (typeof found === 'object' && sent.before.isWhole) return handOver(found.reply, known)
      return void next.say(found === 'none' ? reply.msg || '请求出错,稍后重试' : unconfirmed())
    }

    /** What the person has decided on isn't asked again in this attempt. */
    function place(decided: Unanswered<Wish>[]): Promise<ApiReply<Order> | undefined> {
      return note.alone(async isAlone => {
        const known = without(related(), decided)
        const found = await findLostOrder(known)
        if (found === 'none') return create(isAlone)
        if (found === 'unknown' || !isHere()) return void next.say(unconfirmed())
        // Another window may have lost one more while the person was asked.
        const orderAgain = () => place([...decided, ...known])
        // Waiting wouldn't help, and the note would bar these goods for good.
        if (found === 'refused') return async () => ((await wantsAgain({ content: mayRepeat })) ? orderAgain() : undefined)
        if (isThisOrder(found.sent)) return handOver(found.reply, known)
        return async () => ((await wantsAnother(found.sent)) ? orderAgain() : handOver(found.reply, known))
      })
    }

    return place([])
  }
}
