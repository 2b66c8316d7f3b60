/*
 * Answers what buyers do with orders they have placed: look at them, pay, cancel, confirm receipt,
 * comment and delete. Handlers first find the order among the user's own, through orderAnswer,
 * findLine or the order number, and refuse if there is none. They then check its stage, and only
 * after that write a timestamp or call into orders.ts. Stages are computed from those timestamps,
 * so setting receivedAt or commentedAt is all it takes to move a line on.
 */
import { ok, pageOf, refuse, signedIn, type Answers, type Fields, type SignedInCall } from '../../answer.ts'
import { faceOf, type User } from '../../people/users.ts'
import { commentsOf } from '../../shop/comments.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import type { World } from '../../world.ts'
import { hasStage, listedOrder } from '../order-list.ts'
import { itemDetail, orderRecord } from '../order-records.ts'
import { billOf, cancelOrder, findOrder, lineStage, markPaid, orderBookOf, ordersOf, stageOf, type Order } from '../orders.ts'

/**
 * Wraps a handler that needs an order: it runs only for a signed-in user whose own order matches
 * the id, so handlers needn't check ownership again.
 */
const orderAnswer = <Result>(answer: (order: Order, call: SignedInCall) => Result) =>
  signedIn(call => {
    const order = findOrder(call.world, call.user, call.fields.number('id'))
    return order ? answer(order, call) : refuse('订单不存在')
  })

const detail = orderAnswer((order, { world }) => ok(orderRecord(order, world.now())))

/**
 * An empty string means that the order can be paid. It serves both as the test and as the text of
 * the refusal.
 */
const notPayable = (order: Order): string => (order.closed ? '订单已关闭' : order.paidAt ? '订单已支付' : '')

function findLine(fields: Fields, world: World, user: User) {
  const id = fields.number('order_item_id')
  const order = findOrder(world, user, id)
  // The id may also be that of the order itself, which matches no line. The first line then stands
  // for the order.
  const line = order?.lines.find(line => line.id === id) ?? order?.lines[0]
  return order && line && { order, line }
}

export const orderAnswers: Answers = {
  'order.detail': detail,
  'order.detail_v2': detail,
  'order.detail_v3': detail,

  'order.index_v3': signedIn(({ fields, world, user }) => {
    const stage = fields.text('type')
    // One line at the stage is enough, so an order whose lines have come differently far is listed
    // under several stages.
    const orders = ordersOf(world, user).filter(order => !stage || stage === 'all' || hasStage(order, stage, world.now()))
    const page = pageOf(orders, fields)
    return ok({ ...page, data: page.data.map(order => listedOrder(order, world)) })
  }),

  'order.itemDetail': signedIn(({ fields, world, user }) => {
    const found = findLine(fields, world, user)
    return found ? ok(itemDetail(found.order, found.line, world.now())) : refuse('订单不存在')
  }),

  'order.comment': signedIn(({ fields, world, user }) => {
    const found = findLine(fields, world, user)
    if (!found) return refuse('订单不存在')
    const { order, line } = found
    const { status_code } = itemDetail(order, line, world.now())
    // Only a received line without a comment passes. Setting commentedAt below turns it into
    // 'done', which blocks a second comment.
    if (status_code !== 'nocomment') return refuse(status_code === 'done' ? '您已经评价过了' : '收货后才能评价')
    const content = fields.text('content')
    if (!content) return refuse('请填写评价内容')
    line.commentedAt = world.now()
    // New comments go to the front of the list. The level is held between 1 and 5: a 0 becomes 1,
    // a 9 becomes 5.
    commentsOf(world).unshift({
      id: world.newId(),
      goodsId: line.goodsId,
      user: { nickname: user.nickname, avatar: faceOf(user) },
      level: Math.min(Math.max(fields.number('level'), 1), 5),
      content,
      createtime: world.now(),
      images: fields.list('images').map(String),
    })
    return ok(null, '评价成功')
  }),

  'order.cancel': orderAnswer((order, { world }) => (cancelOrder(world, order) ? ok(null, '取消成功') : refuse('订单状态已变化，请刷新后再试'))),

  'order.confirm': orderAnswer((order, { fields, world }) => {
    const line = order.lines.find(({ id }) => id === fields.number('order_item_id'))
    // Receipt can be confirmed only between sending and the automatic end of the wait, so
    // receivedAt is never set before the line was sent.
    if (!line || lineStage(order, line, world.now()) !== 'noget') return refuse('该商品还不能确认收货')
    line.receivedAt = world.now()
    return ok(null, '收货成功')
  }),

  'order.deleteOrder': orderAnswer((order, { world }) => {
    // stageOf follows the slowest line, so 'done' means that no line is still on its way or
    // waiting for a comment.
    if (!['closed', 'done'].includes(stageOf(order, world.now()))) return refuse('该订单暂时不能删除')
    orderBookOf(world).orders = orderBookOf(world).orders.filter(other => other !== order)
    return ok(null, '删除成功')
  }),

  'money.orderPayTypeV5': orderAnswer((order, call) =>
    notPayable(order) ? refuse(notPayable(order)) : ok(payChoices(call, order.amounts.total_fee)),
  ),

  'money.prepay_v5': signedIn(call => {
    const { fields, world, user } = call
    // The cashier names the order by its number, not by its id, which is why orderAnswer isn't
    // used here.
    const order = ordersOf(world, user).find(({ order_sn }) => order_sn === fields.text('order_sn'))
    if (!order) return refuse('订单不存在')
    return charge(call, {
      ...billOf(order),
      // As a function it looks at the order when charge calls it, so a closing or payment in the
      // meantime is noticed.
      problem: () => notPayable(order),
      paid: receipt => markPaid(world, order, receipt.payType, receipt),
    })
  }),
}
