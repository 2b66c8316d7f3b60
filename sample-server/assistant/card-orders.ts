import { Refused } from '../answer.ts'
import type { Receipt } from '../wallet/cashier.ts'
import { defineEvent, defineState, type World } from '../world.ts'

/** The order of a card that is good for so many questions. */
export interface CardOrder {
  sn: string
  userId: number
  questions: number
  /** In yuan. */
  price: string
  /** Set once it is paid. */
  receipt?: Receipt
}

const cardOrdersOf = defineState(() => [] as CardOrder[])

export const cardPaid = defineEvent<CardOrder>()

export function orderCard(world: World, userId: number, card: Pick<CardOrder, 'questions' | 'price'>): CardOrder {
  const order = { sn: `AI${world.newId()}`, userId, questions: card.questions, price: card.price }
  cardOrdersOf(world).push(order)
  return order
}

export function cardOrderOf(world: World, userId: number, sn: string): CardOrder {
  const order = cardOrdersOf(world).find(one => one.userId === userId && one.sn === sn)
  if (!order) throw new Refused('订单不存在')
  return order
}
