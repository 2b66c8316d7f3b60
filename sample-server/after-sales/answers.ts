/*
 * Lets signed-in users list, open, file, cancel and delete their after-sale requests. Every lookup
 * of an existing request starts from ownRequests, so someone else's request is answered as if it
 * didn't exist. Changes of state go through moveOn and new requests through fileRequest, which
 * hold the rules.
 */
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { findOrder } from '../orders/orders.ts'
import { fileRequest, isOpen, moveOn, requestRecord, requestsOf, type Request } from './requests.ts'

const ownRequests = ({ world, user }: SignedInCall): Request[] => requestsOf(world).filter(({ order }) => order.userId === user.id)

function readRequest(call: SignedInCall): Request {
  const request = ownRequests(call).find(({ id }) => id === call.fields.number('id'))
  if (!request) throw new Refused('售后单不存在')
  return request
}

export const afterSaleAnswers: Answers = {
  'order.aftersaleList': signedIn(call => {
    const type = call.fields.text('type')
    // 'ing' keeps the open requests, 'finish' keeps the ended ones, and any other type keeps them
    // all.
    const requests = ownRequests(call).filter(request => (type === 'ing' ? isOpen(request) : type !== 'finish' || !isOpen(request)))
    return ok(pageOf(requests.map(request => requestRecord(request, call.world.now())), call.fields))
  }),

  'order.aftersaleDetail': signedIn(call => ok(requestRecord(readRequest(call), call.world.now()))),

  'order.aftersale': signedIn(({ fields, world, user }) => {
    const order = findOrder(world, user, fields.number('id'))
    const line = order?.lines.find(({ id }) => id === fields.number('order_item_id'))
    if (!order || !line) return refuse('订单不存在')
    const reason = fields.text('reason')
    if (!reason) return refuse('请选择申请原因')
    // Anything but 'return' counts as a refund, a missing type included.
    const kind = fields.text('type') === 'return' ? 'return' : 'refund'
    const { id } = fileRequest(world, order, line, { kind, reason, content: fields.text('content'), images: fields.list('images').map(String) })
    return ok({ id }, '申请已提交')
  }),

  'order.cancelAftersaleOrder': signedIn(call => {
    const request = readRequest(call)
    // moveOn would ignore an ended request silently, so without this check the reply would claim a
    // cancellation that never happened.
    if (!isOpen(request)) return refuse('售后已结束，无法取消')
    moveOn(call.world, request, 'cancelled')
    return ok(null, '取消成功')
  }),

  'order.deleteAftersaleOrder': signedIn(call => {
    const request = readRequest(call)
    if (isOpen(request)) return refuse('售后处理中，暂时不能删除')
    // The removal has to work on the shared list, since ownRequests gives a filtered copy. Timers
    // that still hold the removed request do nothing, because it has ended.
    requestsOf(call.world).splice(requestsOf(call.world).indexOf(request), 1)
    return ok(null, '删除成功')
  }),
}
