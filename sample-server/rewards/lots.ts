import Big from 'big.js'
import { day, hour, minute } from '../time.ts'
import { credit, debit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { firstLots } from './data/lots.ts'

/** The auction's points are the wallet's gold points. */
export const auctionCoin = 'GOLD'

const pause = minute
const saleTime = 2 * hour
export const holdingTime = day
const markup = '1.05'
const rival = 104

/** One offer of a thing. Whoever buys it holds it for a day, and may then offer it anew, a little dearer. */
export interface Lot {
  id: number
  name: string
  drawing: string
  price: string
  offeredAt: number
  /** Missing: the platform. */
  sellerId?: number
  lock?: { userId: number; until: number }
  sale?: { buyerId: number; time: number; resale?: Lot }
}

export const lotsOf = defineState((world): Lot[] =>
  firstLots.map(([name, drawing, price], place) => ({ id: place + 1, name, drawing, price, offeredAt: world.now() })),
)

export const resalePrice = ({ price }: Lot): string => Big(price).times(markup).toFixed(2)

export const holderOfLock = (world: World, { lock }: Lot): number | undefined => (lock && lock.until > world.now() ? lock.userId : undefined)

export function lockLot(world: World, lot: Lot, userId: number): void {
  lot.lock = { userId, until: world.now() + minute }
}

export function sellLot(world: World, lot: Lot, buyerId: number): void {
  const paid = { coin: auctionCoin, amount: lot.price, kind: 'auction' } as const
  debit(world, { ...paid, userId: buyerId, note: `抢拍：${lot.name}` })
  if (lot.sellerId) credit(world, { ...paid, userId: lot.sellerId, note: `售出：${lot.name}` })
  lot.sale = { buyerId, time: world.now() }
}

export function offerAgain(world: World, lot: Lot): Lot {
  const { name, drawing, sale } = lot
  const resale = { id: world.newId(), name, drawing, price: resalePrice(lot), offeredAt: world.now(), sellerId: sale!.buyerId }
  lotsOf(world).unshift(resale)
  return (sale!.resale = resale)
}

/** Somebody of the cast buys it, with points that they get for the purpose. */
export function sellToRival(world: World, lot: Lot): void {
  credit(world, { userId: rival, coin: auctionCoin, amount: lot.price, note: '拍卖积分充值', kind: 'recharge' })
  sellLot(world, lot, rival)
}

function letRivalGrab(world: World): void {
  const lot = lotsOf(world).find(one => !one.sale && !holderOfLock(world, one))
  if (!lot) return
  lockLot(world, lot, rival)
  world.after(15, () => sellToRival(world, lot))
}

/** The first sale opens a minute after somebody has first asked for it. */
const scheduleOf = defineState(world => {
  for (const seconds of [5, 40, 120]) world.after(pause + seconds, () => letRivalGrab(world))
  return { start: world.now() }
})

export function saleWindow(world: World): { isOpen: boolean; remaining: number } {
  const { start } = scheduleOf(world)
  const elapsed = (world.now() - start) % (pause + saleTime)
  const isOpen = elapsed >= pause
  return { isOpen, remaining: (isOpen ? pause + saleTime : pause) - elapsed }
}
