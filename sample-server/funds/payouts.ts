/*
 * Takes money out of a purse together with a fee in another coin, and settles the outcome later.
 * `payOut` builds on `takeWithFee`, files a review under the id of the ledger entry and lets a
 * timer apply the verdict. Moves that need no review can call `takeWithFee` alone.
 */
import Big from 'big.js'
import { Refused } from '../answer.ts'
import { minute } from '../time.ts'
import { reviewsOf, type Review } from '../wallet/accounts.ts'
import { coinNamed, fineDecimals } from '../wallet/coins.ts'
import type { CoinName } from '../wallet/data/coins.ts'
import { credit, debitWithFee, type Purse } from '../wallet/ledger.ts'
import type { World } from '../world.ts'

/** What can be withdrawn, and on which terms. */
export interface Source {
  coin: CoinName
  purse: Purse
  percent: string
  feeCoin: CoinName
  least: string
}

export const sources = {
  spending: { coin: 'VT', purse: 'balance', percent: '3', feeCoin: 'VQC', least: '10' },
  ecology: { coin: 'VQC', purse: 'balance', percent: '2', feeCoin: 'VT', least: '10' },
  income: { coin: 'VT', purse: 'store', percent: '0.6', feeCoin: 'VQC', least: '1' },
  share: { coin: 'VT', purse: 'share', percent: '1', feeCoin: 'VQC', least: '10' },
} satisfies Record<string, Source>

interface Payout {
  userId: number
  source: Source
  amount: string
  note: string
  kind?: string
}

/** Takes the amount and its fee, or neither. */
export function takeWithFee(world: World, { userId, source, amount, note, kind = 'withdrawal' }: Payout) {
  const { coin, purse, percent, feeCoin, least } = source
  if (Big(amount).lt(least)) throw new Refused(`最低提现额度：${least}`)
  // The percentage of the amount is divided by the price of the fee coin: 50 at 3 percent is 1.5,
  // which at a price of 3 makes a fee of 0.5.
  const fee = Big(amount).times(percent).div(100).div(coinNamed(world, feeCoin).price).toFixed(fineDecimals)
  const movement = { userId, coin, purse, amount, note, kind, isFine: true }
  return { fee, entry: debitWithFee(world, movement, { coin: feeCoin, amount: fee, note: `${note}手续费` }) }
}

/** The money leaves at once and waits for its review. What isn't paid out comes back, with its fee. */
export function payOut(world: World, payout: Payout, address: string, verdict: Review = { status: 1 }): void {
  const { userId, source, amount } = payout
  const { fee, entry } = takeWithFee(world, payout)
  const review: Review = { status: 0, fee, address }
  reviewsOf(world).set(entry.id, review)
  world.after(minute, () => {
    // The review on file is this same object, so its status changes in place while fee and address
    // stay.
    Object.assign(review, verdict)
    // Status 0 leaves the payout waiting and 1 means paid; with any other status the money goes
    // back.
    if (verdict.status === 0 || verdict.status === 1) return
    const back = { userId, kind: 'refund', isFine: true }
    // The amount returns to the purse it came from. The fee is a second credit, since it was taken
    // in another coin.
    credit(world, { ...back, coin: source.coin, purse: source.purse, amount, note: '提现退回' })
    credit(world, { ...back, coin: source.feeCoin, amount: fee, note: '提现手续费退回' })
  })
}
