import Big from 'big.js'
import { exactSumBy } from '../amounts.ts'
import type { Shop } from '../nearby/shops.ts'
import { voucherBookOf, type Voucher, type VoucherOrder } from '../nearby/vouchers.ts'
import { startOfDay } from '../time.ts'
import type { World } from '../world.ts'

export const isUsed = ({ usedAt }: Voucher): boolean => Boolean(usedAt)
export const isUnused = ({ usedAt, refund }: Voucher): boolean => !usedAt && !refund
/** The guest hasn't got the money back. */
export const isKept = ({ refund }: Voucher): boolean => !refund?.isDone

export const isOfToday = (world: World, { createdAt }: VoucherOrder): boolean => createdAt >= startOfDay(world.now())

/** A shop's paid orders, the latest first, each with only those of its vouchers that fit. */
export const salesOf = (world: World, shop: Shop, fits: (voucher: Voucher) => boolean): VoucherOrder[] =>
  voucherBookOf(world)
    .orders.map(order => ({ ...order, vouchers: order.vouchers.filter(voucher => voucher.meal.shopId === shop.id && fits(voucher)) }))
    .filter(({ payment, vouchers }) => payment && vouchers.length > 0)
    .sort((one, other) => other.createdAt - one.createdAt)

/** The shop's part of what the guests have paid. */
export const earningsOf = (vouchers: Voucher[]): string =>
  exactSumBy(vouchers, ({ meal, count }) => Big(meal.cost).times(count)).toFixed(2)
