/*
 * Handles vouchers at a shop's counter: it looks up codes, marks them as used, lists what was
 * sold, grants refunds and adds up earnings. Preview and redemption pass through the same check,
 * so they refuse the same codes. Lists, counts and sums come from salesOf with a test on the
 * voucher, and nothing is stored here: the state lies in the vouchers and their orders.
 */
import Big from 'big.js'
import type { ShopOrderType } from '../../../src/records/local-shop.ts'
import { ok, pageOf, refuse, Refused, type Answers, type Call } from '../../answer.ts'
import type { Shop } from '../../nearby/shops.ts'
import { voucherLine } from '../../nearby/voucher-records.ts'
import { findVoucher, giveBack, priceOf, stageOf, useVoucher, type Voucher, type VoucherOrder } from '../../nearby/vouchers.ts'
import { timeText } from '../../time.ts'
import { checkNamed, forOwner, textsOf } from '../own-shop.ts'
import { earningsOf, isOfToday, isUnused, isUsed, salesOf } from '../sales.ts'

const listed: Record<ShopOrderType, (voucher: Voucher) => boolean> = {
  noget: isUnused,
  // Matches a refund that is done as well as one that waits, so this group is wider than
  // waitsForRefund.
  aftersale: ({ refund }) => Boolean(refund),
  used: isUsed,
  all: () => true,
}

/**
 * Without a refund the comparison is undefined === false, which is false, so such a voucher does
 * not wait.
 */
const waitsForRefund = ({ refund }: Voucher): boolean => refund?.isDone === false

/** All of them can be used here and now, or none is. */
function shownVouchers(shop: Shop, { fields, world }: Call) {
  checkNamed(shop, fields.text('shop_id'))
  // Codes are trimmed before they enter the set, so "12" and "12 " in one request stand for a
  // single voucher and it is not used twice.
  const codes = new Set(textsOf(fields, 'codes').map(code => code.trim()))
  if (!codes.size) throw new Refused('请输入核销码')
  return [...codes].map(code => {
    // The shop is part of the search, so another shop's code is refused in the same words as an
    // unknown one. An unpaid order gets that answer too.
    const found = findVoucher(world, voucher => voucher.code === code && voucher.meal.shopId === shop.id)
    if (!found?.order.payment) throw new Refused('核销码不存在，或不属于本店')
    if (stageOf(found.order, found.voucher) !== 'noget') throw new Refused(found.voucher.usedAt ? '该券码已使用' : '该券码已申请退款')
    return found
  })
}

/**
 * The fields after the spread win over those of voucherLine. The refund button appears just while
 * a refund waits, which is also what shops.refund demands.
 */
const soldVoucher = (order: VoucherOrder, voucher: Voucher) => ({
  ...voucherLine(order, voucher),
  goods_num: voucher.count,
  btns: waitsForRefund(voucher) ? ['agree_to_refund'] : [],
  status_name: voucher.usedAt ? '已消费' : (voucherLine(order, voucher).status_name ?? ''),
  dispatch_status: voucher.usedAt ? 2 : 1,
  confirm_time: voucher.usedAt ? timeText(voucher.usedAt) : '',
  createtime: timeText(order.createdAt),
  cost_money: earningsOf([voucher]),
})

const orderRow = (order: VoucherOrder) => ({ order_sn: order.sn, item: order.vouchers.map(voucher => soldVoucher(order, voucher)) })

export const counterAnswers: Answers = {
  'shops.confirm_code': forOwner((shop, call) =>
    ok(
      shownVouchers(shop, call).map(({ voucher }) => ({
        goods_title: voucher.meal.title,
        goods_image: voucher.meal.image,
        pay_price: priceOf([voucher]),
        num: voucher.count,
      })),
    ),
  ),

  'shops.confirm': forOwner((shop, call) => {
    // shownVouchers checks the whole list before the loop starts, so one bad code among three
    // leaves the other two unused.
    for (const { order, voucher } of shownVouchers(shop, call)) useVoucher(call.world, order, voucher)
    return ok(`${call.origin}/imgs/voice/collection.mp3`, '核销成功')
  }),

  'shops.shop_orderlist': forOwner((shop, { fields, world }) => {
    // The counts and the list share this filter, so with time_type 1 both cover today's orders
    // alone.
    const ordersOf = (type: ShopOrderType) =>
      salesOf(world, shop, listed[type]).filter(order => fields.number('time_type') !== 1 || isOfToday(world, order))
    const count = (type: ShopOrderType): number => ordersOf(type).length
    // hasOwn keeps inherited names such as "toString" from passing as a type; an unknown type
    // falls back to all.
    const type = Object.hasOwn(listed, fields.text('type')) ? (fields.text('type') as ShopOrderType) : 'all'
    return ok({
      info: { noget: count('noget'), aftersale: count('aftersale'), used: count('used'), all: count('all') },
      list: pageOf(ordersOf(type).map(orderRow), fields),
    })
  }),

  'shops.refund': forOwner((shop, { fields, world }) => {
    const found = findVoucher(world, ({ id, meal }) => id === fields.number('order_item_id') && meal.shopId === shop.id)
    if (!found || !waitsForRefund(found.voucher)) return refuse('该券没有待处理的退款申请')
    // Compared as numbers, so "9.90" and 9.9 are equal. The sum must be the full price of the
    // voucher; partial refunds are refused.
    if (!Big(priceOf([found.voucher])).eq(fields.number('refund_money'))) return refuse('退款金额不正确')
    giveBack(world, found.order, found.voucher)
    return ok(null, '退款成功')
  }),

  'shops.reconciliation_center': forOwner((shop, { fields, world }) => {
    // In the answer the keys that end in _num carry money, and be_settled and settled carry the
    // number of orders.
    const [pending, settled] = [salesOf(world, shop, isUnused), salesOf(world, shop, isUsed)]
    const sum = (orders: VoucherOrder[]): string => earningsOf(orders.flatMap(({ vouchers }) => vouchers))
    return ok({
      info: { be_settled_num: sum(pending), be_settled: pending.length, settled_num: sum(settled), settled: settled.length },
      list: pageOf(settled.map(orderRow), fields),
    })
  }),
}
