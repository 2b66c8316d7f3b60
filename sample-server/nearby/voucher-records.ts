/*
 * Turns orders and their vouchers into the records the app reads. Stages come from `stageOf` at
 * each call, so a record shows the order as it stands now, and prices come from the meal kept in
 * the voucher, not from the shop's current offer. An unpaid order from a cart can span several
 * shops; after payment each order has one.
 */
import Big from 'big.js'
import type { ShopVoucher, VoucherLine, VoucherOrderDetail } from '../../src/records/voucher.ts'
import { exactSumBy } from '../amounts.ts'
import { dateText, timeText } from '../time.ts'
import type { World } from '../world.ts'
import { refundRule, setMealRecord, shopContact } from './shop-records.ts'
import { listPriceOf } from './shops.ts'
import { priceOf, shopOfVoucher, stageOf, timeToPay, type Voucher, type VoucherOrder, type VoucherStage } from './vouchers.ts'

/** An order stands where the first of these holds for one of its vouchers. */
const stageNames: Record<VoucherStage, string> = {
  nopay: '待付款',
  cancel: '已取消',
  noget: '待使用',
  'after_ing|noget': '退款中',
  nocomment: '待评价',
  commented: '已完成',
  refund_finish: '已退款',
}

const listPrice = (vouchers: Voucher[]): string =>
  exactSumBy(vouchers, ({ meal, count }) => Big(listPriceOf(meal)).times(count)).toFixed(2)

const timesOf = ({ createdAt, payment }: VoucherOrder) => ({ createtime: timeText(createdAt), paytime: payment ? timeText(payment.time) : '' })

/**
 * `aftersale_status` is 0 without a refund, 1 while one is waiting and 2 when the money is back.
 */
export const voucherLine = (order: VoucherOrder, voucher: Voucher): VoucherLine => ({
  id: voucher.id,
  goods_id: voucher.meal.id,
  goods_title: voucher.meal.title,
  goods_image: voucher.meal.image,
  goods_price: Big(voucher.meal.price).toFixed(2),
  goods_num: voucher.count,
  pay_price: priceOf([voucher]),
  status_name: stageNames[stageOf(order, voucher)],
  aftersale_status: voucher.refund ? (voucher.refund.isDone ? 2 : 1) : 0,
})

export function orderRecord(world: World, order: VoucherOrder): VoucherOrderDetail {
  const { vouchers } = order
  const stages: string[] = vouchers.map(voucher => stageOf(order, voucher))
  // The set drops repeats because `readShop` gives the same object for the same id.
  const shops = [...new Set(vouchers.map(voucher => shopOfVoucher(world, voucher)))]
  const usable = vouchers.filter(voucher => stageOf(order, voucher) === 'noget')
  // The voucher that ends first sets the date for the whole order.
  const lastDay = dateText(Math.min(...vouchers.map(({ meal }) => meal.validUntil)))
  // `status_code` follows the order of the keys in `stageNames`: with one voucher reviewed and one
  // unused, 'noget' comes first and wins. `shop_info` is null while an unpaid or closed order
  // spans several shops; `shop_name` then joins their names.
  return {
    ...timesOf(order),
    id: order.id,
    order_sn: order.sn,
    status: order.payment ? 1 : order.isClosed ? -1 : 0,
    status_code: Object.keys(stageNames).find(stage => stages.includes(stage)),
    shop_name: shops.map(({ name }) => name).join('、'),
    shop_info: shops.length === 1 ? shopContact(shops[0]!) : null,
    total_amount: listPrice(vouchers),
    total_fee: priceOf(vouchers),
    pay_fee: priceOf(vouchers),
    ext_arr: { expired_time: order.createdAt + timeToPay },
    verify: usable.map(({ code }) => code).join(','),
    validendtime: lastDay,
    expiration_time: lastDay,
    item: vouchers.map(voucher => voucherLine(order, voucher)),
  }
}

export function voucherRecord(world: World, order: VoucherOrder, voucher: Voucher): ShopVoucher {
  const { packagelist, instructions_time_text, validaction_time_text, use_rules } = setMealRecord(voucher.meal)
  // Unlike the order's `verify`, which lists the codes still usable, this one keeps the code after
  // use or refund; before payment it is blank.
  return {
    ...voucherLine(order, voucher),
    ...timesOf(order),
    order_sn: order.sn,
    status_code: stageOf(order, voucher),
    verify: order.payment ? voucher.code : '',
    expiretime: dateText(voucher.meal.validUntil),
    goods_original_price: listPrice([voucher]),
    packagearr: packagelist,
    instructions_time_text,
    validaction_time_text,
    use_rules,
    goods_info: { notes: refundRule },
    shop_info: shopContact(shopOfVoucher(world, voucher)),
  }
}
