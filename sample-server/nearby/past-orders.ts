import { day, hour } from '../time.ts'
import { pastReceipt } from '../wallet/cashier.ts'
import type { World } from '../world.ts'
import { findSetMeal } from './shops.ts'
import { giveBack, markPaid, placeOrder, priceOf, useVoucher, type VoucherOrder } from './vouchers.ts'

/** For seeds: a paid order with one voucher for each of these set meals, which are of one shop. */
export function boughtVouchers(world: World, userId: number, ...mealIds: number[]): VoucherOrder {
  const lines = mealIds.map(id => ({ meal: findSetMeal(world, id)!, count: 1 }))
  const order = placeOrder(world, userId, lines)
  markPaid(world, order, pastReceipt(world, userId, { amount: priceOf(lines), subject: `到店套餐：${lines[0]!.meal.title}` }))
  return order
}

/** zhangsan1 has given one voucher back, has one to review, two to use and one to pay. */
export function addPastOrders(world: World): void {
  // The shops come into being now, not at the time of the first order.
  findSetMeal(world, 0)
  const buy = (age: number, ...mealIds: number[]) => world.ago(age, () => boughtVouchers(world, 7, ...mealIds))
  const returned = buy(9 * day, 2901)
  world.ago(8 * day, () => giveBack(world, returned, returned.vouchers[0]!))
  const used = buy(3 * day, 2301)
  world.ago(2 * day, () => useVoucher(world, used, used.vouchers[0]!))
  buy(5 * hour, 2101, 2102)
  placeOrder(world, 7, [{ meal: findSetMeal(world, 2103)!, count: 1 }])
}
