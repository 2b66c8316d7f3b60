/*
 * Pays back part of what somebody spent, in daily shares credited as coins. A grant is recorded
 * and makes its first payout at once; each payout lowers `remaining` and books the next on the
 * world's clock, until nothing is left. Moving that clock therefore brings the payouts that fall
 * due.
 */
import Big from 'big.js'
import { day } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { coinNamed, cutFine } from './coins.ts'
import type { CoinName } from './data/coins.ts'
import { credit } from './ledger.ts'

export interface Payout {
  amount: string
  /** In yuan. */
  worth: string
  time: number
  /** Paid ahead of its time, as a reward for inviting. */
  isHastened: boolean
}

/** What the platform pays back on somebody's spending, day by day. */
export interface Dividend {
  userId: number
  coin: CoinName
  /** In yuan. */
  remaining: Big
  /** The latest first. */
  payouts: Payout[]
}

export const dividendsOf = defineState((): Dividend[] => [])

export const memoOf = ({ isHastened }: Pick<Payout, 'isHastened'>): string => (isHastened ? '消费分红加速' : '消费分红')

export function grantDividend(world: World, userId: number, coin: CoinName, yuan: string): void {
  const dividend: Dividend = { userId, coin, remaining: Big(yuan), payouts: [] }
  dividendsOf(world).push(dividend)

  function pay(): void {
    // Counts the payouts already made, so the 5th, 10th and so on have the double rate.
    const isHastened = dividend.payouts.length % 5 === 4
    // Rounding up keeps a share from becoming 0.00: 237.60 gives 2.376, so 2.38, and a last 0.01
    // gives 0.01, which ends the chain.
    const worth = dividend.remaining.times(isHastened ? 0.02 : 0.01).toFixed(2, Big.roundUp)
    const amount = cutFine(Big(worth).div(coinNamed(world, coin).price))
    credit(world, { userId, coin, amount, note: memoOf({ isHastened }), kind: 'dividend' })
    dividend.remaining = dividend.remaining.minus(worth)
    dividend.payouts.unshift({ amount, worth, time: world.now(), isHastened })
    if (dividend.remaining.gt(0)) world.after(day, pay)
  }
  pay()
}
