/*
 * Serves a user's placed orders: listing, details, cancelling, paying, refunds and reviews.
 * Lookups are limited to the signed-in user, so someone else's order is reported as not existing.
 * Payment works on an order found by number, which may stand for a whole paid cart; refunds and
 * reviews work on a single voucher together with its order. notPayable and stageOf decide which
 * steps are still open.
 */
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { charge, payChoices } from '../../wallet/cashier.ts'
import { nearbyOf, scoreNames, type Review } from '../shops.ts'
import { orderRecord, voucherRecord } from '../voucher-records.ts'
import { askRefund, closeOrder, findVoucher, markPaid, priceOf, stageOf, voucherBookOf, type VoucherOrder } from '../vouchers.ts'

const refundReasons = ['计划有变，没时间消费', '买多了或买错了', '预约不上', '商家停业或不接待', '其他原因']

const ordersOf = ({ world, user }: SignedInCall): VoucherOrder[] => voucherBookOf(world).orders.filter(({ userId }) => userId === user.id)

/** The number under which a cart was paid still names all of it. */
function readOrder(call: SignedInCall, field = 'id'): VoucherOrder {
  const sn = call.fields.text(field)
  // One number can fit several orders through billSn. Two orders with 1 and 2 vouchers then become
  // one object with 3, whose other fields come from the first. That object is a copy: writing to
  // its fields leaves the stored orders as they are.
  const [order, ...others] = ordersOf(call).filter(order => order.sn === sn || order.billSn === sn)
  if (!order) throw new Refused('订单不存在')
  return others.length ? { ...order, sn, vouchers: [order, ...others].flatMap(({ vouchers }) => vouchers) } : order
}

function readVoucher({ fields, world, user }: SignedInCall, field = 'id') {
  const found = findVoucher(world, ({ id }, { userId }) => id === fields.number(field) && userId === user.id)
  if (!found) throw new Refused('订单不存在')
  return found
}

/**
 * An empty string means the order can be paid; callers use the text as both test and message.
 * Being closed is reported ahead of being paid.
 */
const notPayable = (order: VoucherOrder): string => (order.isClosed ? '订单已关闭' : order.payment ? '订单已支付' : '')

/**
 * One fitting voucher is enough, so an order with vouchers at different stages shows under several
 * types. A refund is looked up on the voucher itself, not through stageOf.
 */
const isOfType = (order: VoucherOrder, type: string): boolean =>
  type === 'all' || order.vouchers.some(voucher => (type === 'aftersale' ? voucher.refund : stageOf(order, voucher) === type))

export const orderAnswers: Answers = {
  'shops.shop_online_order': signedIn(call => {
    const orders = ordersOf(call).filter(order => !order.isClosed && isOfType(order, call.fields.text('type') || 'all'))
    return ok(pageOf(orders.map(order => orderRecord(call.world, order)), call.fields))
  }),

  'shops.detail': signedIn(call => ok(orderRecord(call.world, readOrder(call)))),

  'shops.singledetail': signedIn(call => {
    const { order, voucher } = readVoucher(call)
    return ok(voucherRecord(call.world, order, voucher))
  }),

  'order.cancel_order': signedIn(call => {
    // Takes the stored order by id instead of using readOrder, which could return a merged copy.
    const order = ordersOf(call).find(({ id }) => id === call.fields.number('id'))
    if (!order) return refuse('订单不存在')
    // Cancelling an order that is already closed counts as success, so a repeated request does no
    // harm.
    return order.isClosed || closeOrder(call.world, order) ? ok(null, '取消成功') : refuse('订单已支付，不能取消')
  }),

  'shops.order_pay_type_v2': signedIn(call => {
    const order = readOrder(call)
    return notPayable(order) ? refuse(notPayable(order)) : ok(payChoices(call, priceOf(order.vouchers)))
  }),

  'shops.prepay_v4': signedIn(call => {
    const order = readOrder(call, 'order_sn')
    return charge(call, {
      amount: priceOf(order.vouchers),
      subject: `到店套餐：${order.vouchers.map(({ meal }) => meal.title).join('、')}`,
      // Passed as functions: the check runs when charge calls it, and the order is marked only
      // once there is a receipt.
      problem: () => notPayable(order),
      paid: receipt => markPaid(call.world, order, receipt),
    })
  }),

  'shops.aftersale_reason': () => ok(refundReasons),

  'shops.aftersale': signedIn(call => {
    const { order, voucher } = readVoucher(call, 'order_item_id')
    askRefund(call.world, order, voucher, call.fields.text('refund_msg'))
    return ok(null, '申请成功，等待商家处理')
  }),

  'shops.comment': signedIn(call => {
    const { fields, world, user } = call
    const { order, voucher } = readVoucher(call)
    if (stageOf(order, voucher) !== 'nocomment') return refuse(voucher.isReviewed ? '您已经评价过了' : '使用后才能评价')
    if (!fields.text('content')) return refuse('请填写评价内容')
    // Scores are held between 0.5 and 5: 7 becomes 5 and 0 becomes 0.5.
    const scores = scoreNames.map(name => [name, Math.min(Math.max(fields.number(name), 0.5), 5)])
    voucher.isReviewed = true
    // Goes to the front of the list, ahead of the older reviews.
    nearbyOf(world).reviews.unshift({
      id: world.newId(),
      shopId: voucher.meal.shopId,
      userId: user.id,
      isAnonymous: fields.number('is_anonymous') === 1,
      scores: Object.fromEntries(scores) as Review['scores'],
      content: fields.text('content'),
      images: fields.list('images').map(String),
      time: world.now(),
      reply: '',
    })
    return ok(null, '评价成功')
  }),
}
