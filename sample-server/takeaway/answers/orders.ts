/*
 * Answers a signed-in guest's requests about takeaway orders already placed, from listing and
 * reading them to cancelling, refunds and reviews. Handlers for a single order fetch it through
 * readOrder, which refuses an order of another user. Changes of stage are left to ../orders.ts,
 * whose steps throw when the stage doesn't fit; the handlers check the form and word the reply.
 */
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { timeText } from '../../time.ts'
import type { Level, TakeawayOrder } from '../model.ts'
import { orderRecord } from '../order-record.ts'
import { askForRefund, cancelOrder, closeReviewedOrder, orderOf } from '../orders.ts'
import { riderTrack } from '../rider.ts'
import { takeawayOf } from '../state.ts'

const readOrder = ({ fields, world, user }: SignedInCall, field = 'order_id') => orderOf(world, user.id, fields.text(field))

function standsUnder(tab: string, order: TakeawayOrder): boolean {
  // Any refund request counts, even a declined one, and so does a cancelled order that had been
  // paid. One cancelled before payment has no receipt and isn't listed here.
  if (tab === 'aftersale') return order.refundRequest !== undefined || (order.stage === 'cancel' && order.receipt !== undefined)
  return tab === 'all' || order.stage === tab
}

const askedLevels: Record<TakeawayOrder['way'], Level[]> = {
  store: ['star', 'flavor', 'pack'],
  selfetch: ['flavor', 'pack', 'service', 'environment', 'performance'],
}

export const orderAnswers: Answers = {
  'take.order': signedIn(({ fields, world, user }) => {
    const orders = takeawayOf(world).orders.filter(order => order.userId === user.id && standsUnder(fields.text('type'), order))
    // Newest first, and the higher id first within the same second, so that pages don't shift. The
    // sort works on the array made by filter, leaving the shared list in its order.
    const page = pageOf(orders.sort((one, other) => other.times.placed - one.times.placed || other.id - one.id), fields)
    return ok({ ...page, data: page.data.map(order => orderRecord(order, world.now())) })
  }),

  'take.order_detail': signedIn(call => ok(orderRecord(readOrder(call), call.world.now()))),

  'take.order_action': signedIn(call => ok(readOrder(call).log.map(({ remark, time }) => ({ remark, createtime: timeText(time) })))),

  'take.delivery_order_detail': signedIn(call => {
    const order = readOrder(call, 'order_code')
    return order.delivery === 'rider' && order.times.accepted ? ok(riderTrack(order, call.world.now())) : refuse('暂无配送信息')
  }),

  'take.order_cancel': signedIn(call => {
    const order = readOrder(call)
    cancelOrder(call.world, order, { by: 'guest', reason: '顾客取消订单' })
    // Cancelling keeps the receipt on the order, so it still tells here whether money had been
    // paid.
    return ok(null, order.receipt ? '订单已取消，款项已退回' : '订单已取消')
  }),

  'take.after_sale': signedIn(call => {
    const reason = call.fields.text('refuse_msg')
    if (!reason) return refuse('请选择退款原因')
    askForRefund(call.world, readOrder(call), reason)
    return ok(null, '申请已提交')
  }),

  'take.order_shop': signedIn(call => {
    const { name, logo } = readOrder(call).shop
    return ok({ shop: { name, logo } })
  }),

  'take.comment': signedIn(call => {
    const { fields, world, user } = call
    const order = readOrder(call, 'id')
    const levels = Object.fromEntries(askedLevels[order.way].map(level => [level, fields.number(`${level}_level`)]))
    if (!fields.text('content')) return refuse('请填写评价内容')
    if (Object.values(levels).some(stars => stars <= 0 || stars > 5)) return refuse('请评级星级')
    // This throws unless the stage is nocomment, so it has to precede the push: a second review of
    // the same order never reaches the list.
    closeReviewedOrder(world, order)
    takeawayOf(world).reviews.push({
      id: world.newId(),
      shopId: order.shop.id,
      userId: user.id,
      orderId: order.id,
      way: order.way,
      levels,
      likesCourier: order.way === 'store' ? fields.number('delivery') === 1 : undefined,
      content: fields.text('content'),
      images: fields.list('images').map(String).slice(0, 9),
      isAnonymous: fields.number('is_anonymous') === 1,
      time: world.now(),
      reply: '',
    })
    return ok(null, '评价成功')
  }),
}
