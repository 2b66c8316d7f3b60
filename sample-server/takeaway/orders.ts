import { Refused } from '../answer.ts'
import { minute } from '../time.ts'
import type { Receipt } from '../wallet/cashier.ts'
import { defineState, type World } from '../world.ts'

export interface TakeawayOrder {
  id: number
  sn: string
  userId: number
  shopId: number
  /** In yuan. */
  total: string
  createdAt: number
  /** Set once it is paid. */
  receipt?: Receipt
}

const timeToPay = 15 * minute

export const takeawayOf = defineState(() => ({ orders: [] as TakeawayOrder[] }))

export const deadlineOf = ({ createdAt }: TakeawayOrder): number => createdAt + timeToPay

export function placeOrder(world: World, userId: number, shopId: number, total: string): TakeawayOrder {
  const id = world.newId()
  const order = { id, sn: `W${id}`, userId, shopId, total, createdAt: world.now() }
  takeawayOf(world).orders.push(order)
  return order
}

/** The buyer's own order, by its id or its number. */
export function orderOf(world: World, userId: number, name: string): TakeawayOrder {
  const order = takeawayOf(world).orders.find(one => one.userId === userId && [String(one.id), one.sn].includes(name))
  if (!order) throw new Refused('订单不存在')
  return order
}

/** Why it can't be paid, or nothing. */
export function paymentProblem(world: World, order: TakeawayOrder): string {
  if (order.receipt) return '订单已支付'
  return world.now() > deadlineOf(order) ? '订单已过期' : ''
}
