import { randomInt } from 'node:crypto'
import Big from 'big.js'
import { exactSumBy } from '../amounts.ts'
import { Refused } from '../answer.ts'
import { findUser } from '../people/users.ts'
import { minute, timeDigits } from '../time.ts'
import { refund, type Receipt } from '../wallet/cashier.ts'
import { credit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { findSetMeal, readShop, type SetMeal, type Shop } from './shops.ts'

/** One line of an order: so many of one set meal, under one code. */
export interface Voucher {
  id: number
  /** As it was bought: what the shop changes later doesn't touch it. */
  meal: SetMeal
  count: number
  code: string
  usedAt?: number
  isReviewed?: boolean
  refund?: { reason: string; isDone: boolean }
}

/** Once it is paid, all its vouchers are of one shop. */
export interface VoucherOrder {
  id: number
  sn: string
  /** The number under which it was paid: the orders that one cart has become share it, and their receipt. */
  billSn: string
  userId: number
  vouchers: Voucher[]
  createdAt: number
  isClosed: boolean
  payment?: { time: number; receipt: Receipt }
  /** The lines that leave the cart when it is paid. */
  cartIds: number[]
}

export interface CartLine {
  id: number
  userId: number
  mealId: number
  count: number
}

export type VoucherStage = 'nopay' | 'cancel' | 'noget' | 'after_ing|noget' | 'refund_finish' | 'nocomment' | 'commented'

export const timeToPay = 15 * minute

/** Orders stand the latest first. */
export const voucherBookOf = defineState(() => ({ orders: [] as VoucherOrder[], cart: [] as CartLine[] }))

export const priceOf = (lines: Pick<Voucher, 'meal' | 'count'>[]): string =>
  exactSumBy(lines, ({ meal, count }) => Big(meal.price).times(count)).toFixed(2)

export function groupByShop<Line extends { meal: SetMeal }>(lines: Line[]): Line[][] {
  const shopIds = new Set(lines.map(({ meal }) => meal.shopId))
  return [...shopIds].map(id => lines.filter(({ meal }) => meal.shopId === id))
}

export const shopOfVoucher = (world: World, { meal }: Voucher): Shop => readShop(world, meal.shopId)

export function stageOf(order: VoucherOrder, voucher: Voucher): VoucherStage {
  if (!order.payment) return order.isClosed ? 'cancel' : 'nopay'
  if (voucher.refund) return voucher.refund.isDone ? 'refund_finish' : 'after_ing|noget'
  if (!voucher.usedAt) return 'noget'
  return voucher.isReviewed ? 'commented' : 'nocomment'
}

export function findVoucher(world: World, fits: (voucher: Voucher, order: VoucherOrder) => boolean) {
  return voucherBookOf(world)
    .orders.flatMap(order => order.vouchers.map(voucher => ({ order, voucher })))
    .find(({ order, voucher }) => fits(voucher, order))
}

export function checkCount(meal: SetMeal, count: number): void {
  if (!Number.isInteger(count) || count < 1 || count > 999) throw new Refused('购买数量不正确')
  if (meal.stock !== null && count > meal.stock) throw new Refused(`${meal.title}库存不足`)
}

function moveStock(world: World, { meal, count }: Voucher, sign: 1 | -1): void {
  const onOffer = findSetMeal(world, meal.id)
  if (onOffer && onOffer.stock !== null) onOffer.stock += sign * count
}

const orderNumber = (time: number, id: number): string => `${timeDigits(time)}${id}`

export function placeOrder(world: World, userId: number, lines: Pick<Voucher, 'meal' | 'count'>[], cartIds: number[] = []): VoucherOrder {
  for (const { meal, count } of lines) checkCount(meal, count)
  const id = world.newId()
  const sn = orderNumber(world.now(), id)
  const vouchers = lines.map(({ meal, count }) => {
    const id = world.newId()
    return { id, meal: structuredClone(meal), count, code: `${randomInt(10_000_000, 100_000_000)}${id}` }
  })
  const order: VoucherOrder = { id, sn, billSn: sn, userId, vouchers, createdAt: world.now(), isClosed: false, cartIds }
  for (const voucher of vouchers) moveStock(world, voucher, -1)
  voucherBookOf(world).orders.unshift(order)
  world.after(timeToPay, () => closeOrder(world, order))
  return order
}

/** Answers whether it was still waiting for its payment. */
export function closeOrder(world: World, order: VoucherOrder): boolean {
  if (order.payment || order.isClosed) return false
  order.isClosed = true
  for (const voucher of order.vouchers) moveStock(world, voucher, 1)
  return true
}

/** The vouchers become valid, in one order for each shop. What nobody has used by its last day is given back. */
export function markPaid(world: World, order: VoucherOrder, receipt: Receipt): void {
  const book = voucherBookOf(world)
  order.payment = { time: world.now(), receipt }
  book.cart = book.cart.filter(({ id }) => !order.cartIds.includes(id))
  const byShop = groupByShop(order.vouchers)
  if (byShop.length > 1) {
    const parts = byShop.map(vouchers => {
      const id = world.newId()
      return { ...order, id, sn: orderNumber(order.createdAt, id), vouchers }
    })
    book.orders.splice(book.orders.indexOf(order), 1, ...parts)
  }
  for (const voucher of order.vouchers) {
    world.after(voucher.meal.validUntil - world.now(), () => {
      if (!voucher.usedAt) giveBack(world, order, voucher)
    })
  }
}

/** At the counter: the voucher is spent, and the shop has earned its part. */
export function useVoucher(world: World, order: VoucherOrder, voucher: Voucher): void {
  if (stageOf(order, voucher) !== 'noget') throw new Refused(voucher.usedAt ? '该券码已使用' : '该券码不可使用')
  voucher.usedAt = world.now()
  const { meal, count } = voucher
  const amount = Big(meal.cost).times(count).toFixed(2)
  credit(world, { userId: shopOfVoucher(world, voucher).ownerId, coin: 'VT', purse: 'store', amount, note: `到店核销：${meal.title}` })
}

/** An owner who runs the shop from the app decides there. The others agree after a minute. */
export function askRefund(world: World, order: VoucherOrder, voucher: Voucher, reason: string): void {
  if (stageOf(order, voucher) !== 'noget') throw new Refused('该券当前不能申请退款')
  voucher.refund = { reason, isDone: false }
  if (!findUser(world, shopOfVoucher(world, voucher).ownerId)?.isShop) world.after(minute, () => giveBack(world, order, voucher))
}

/** The guest gets the money of an unused voucher back, once. */
export function giveBack(world: World, { payment }: VoucherOrder, voucher: Voucher): void {
  if (!payment || voucher.refund?.isDone) return
  refund(world, payment.receipt, `退款：${voucher.meal.title}`, priceOf([voucher]))
  voucher.refund = { reason: voucher.refund?.reason ?? '过期未使用', isDone: true }
  moveStock(world, voucher, 1)
}
