/*
 * Keeps the orders with which users trade coins among themselves for consumption points, VT. A buy
 * order takes its full amount from the buyer at once and holds it; sales are paid out of that
 * hold, and closing the order returns what is left. A sale is also recorded as a finished order of
 * the seller in the same list. sellInto and closeOrder don't look at the state, so callers must
 * pass an open order.
 */
import Big from 'big.js'
import { Refused } from '../answer.ts'
import { timeDigits } from '../time.ts'
import { coinNamed, cutFine } from '../wallet/coins.ts'
import type { Coin } from '../wallet/data/coins.ts'
import { credit, debit, debitWithFee } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

/** Of a sale's worth, paid in ecology points. */
export const saleFee = '0.05'

export interface Order {
  id: number
  number: string
  userId: number
  side: 'buy' | 'sell'
  coin: Coin
  price: string
  quantity: string
  filled: Big
  /** The consumption points that the order is worth, and how many of them the platform still holds for it. */
  amount: string
  held: Big
  state: 'open' | 'done' | 'cancelled'
  time: number
}

type Terms = Pick<Order, 'userId' | 'coin' | 'price' | 'quantity' | 'amount'>

/** The latest first. */
export const otcOrdersOf = defineState((): Order[] => [])

export const restOf = ({ quantity, filled }: Order): string => cutFine(Big(quantity).minus(filled))

/** A sale of ecology points values them at its own price, so that its fee is a plain share of its quantity. */
export const feeCoinPrice = (world: World, { coin, price }: Order): string =>
  coin.shortname === 'VQC' ? price : coinNamed(world, 'VQC').price

function add(world: World, details: Omit<Order, 'id' | 'number' | 'time'>): Order {
  const id = world.newId()
  const order = { ...details, id, number: `${timeDigits(world.now())}${String(id).padStart(6, '0')}`, time: world.now() }
  otcOrdersOf(world).unshift(order)
  return order
}

export function placeBuyOrder(world: World, terms: Terms): Order {
  // The debit comes before the order is added, so if it throws, no order without cover is left
  // behind.
  debit(world, { userId: terms.userId, coin: 'VT', amount: terms.amount, note: `挂单买入${terms.coin.name}`, kind: 'trade', isFine: true })
  return add(world, { ...terms, side: 'buy', filled: Big(0), held: Big(terms.amount), state: 'open' })
}

export function closeOrder(world: World, order: Order, state: 'done' | 'cancelled'): void {
  credit(world, { userId: order.userId, coin: 'VT', amount: cutFine(order.held), note: '挂单退回', kind: 'refund', isFine: true })
  // The hold drops to zero together with the refund, so the same points can't be returned a second
  // time.
  Object.assign(order, { state, held: Big(0) })
}

export function sellInto(world: World, order: Order, userId: number, quantity: string): void {
  if (Big(quantity).gt(restOf(order))) throw new Refused('超出挂单剩余数量')
  const { coin, price } = order
  const worth = Big(price).times(quantity)
  const amount = cutFine(worth)
  // Selling 3.44 VQC at 2.9 is worth 9.976, and 5% of that, divided by 2.9, makes a fee of 0.172
  // VQC.
  const fee = cutFine(worth.times(saleFee).div(feeCoinPrice(world, order)))
  const sold = { userId, note: `卖出${coin.name}`, kind: 'trade', isFine: true }
  // Goods and fee leave the seller in one step, ahead of both credits; if it throws, nobody has
  // been paid.
  debitWithFee(world, { ...sold, coin: coin.shortname, amount: quantity }, { coin: 'VQC', amount: fee, note: '交易手续费' })
  credit(world, { ...sold, coin: 'VT', amount })
  credit(world, { userId: order.userId, coin: coin.shortname, amount: quantity, note: `买入${coin.name}`, kind: 'trade' })
  // The hold shrinks by the same cut amount that the seller received, so payouts and refund add up
  // to what the buyer paid.
  Object.assign(order, { filled: order.filled.plus(quantity), held: order.held.minus(amount) })
  add(world, { userId, side: 'sell', coin, price, quantity, amount, filled: Big(quantity), held: Big(0), state: 'done' })
  if (order.filled.eq(order.quantity)) closeOrder(world, order, 'done')
}
