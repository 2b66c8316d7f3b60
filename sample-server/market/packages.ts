/*
 * Grants points packages and pays them out. A granted package just waits; activating it charges
 * its worth and starts a chain of daily releases in VQC, each of which schedules the next on the
 * world's clock.
 */
import Big from 'big.js'
import { day } from '../time.ts'
import { coinNamed, cutFine } from '../wallet/coins.ts'
import type { CoinName } from '../wallet/data/coins.ts'
import { credit, debit, sumOf, type LedgerEntry } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

export const releaseDays = 30
const yieldFactor = 1.2

export interface Package {
  id: number
  userId: number
  name: string
  /** What its activation costs, and in which coin. */
  worth: string
  coin: CoinName
  /** The ecology points that it releases in all. */
  total: string
  /** The latest first. */
  releases: LedgerEntry[]
  grantedAt: number
  activatedAt?: number
  endedAt?: number
}

/** The latest first. */
export const packagesOf = defineState((): Package[] => [])

export const unreleased = ({ total, releases }: Package): string => cutFine(Big(total).minus(sumOf(releases)))

export function grantPackage(world: World, details: Pick<Package, 'userId' | 'name' | 'worth' | 'coin'>): Package {
  const yuan = Big(details.worth).times(coinNamed(world, details.coin).price)
  // The total is fixed here, so later prices don't change it: a worth of 100 at price 1, with VQC
  // at 3, promises 100 × 1.2 / 3 = 40.
  const total = cutFine(yuan.times(yieldFactor).div(coinNamed(world, 'VQC').price))
  const granted = { ...details, id: world.newId(), total, releases: [], grantedAt: world.now() }
  packagesOf(world).unshift(granted)
  return granted
}

export function activate(world: World, mill: Package): void {
  const { userId, name, releases } = mill
  // If the debit throws, the package stays inactive and no release is scheduled.
  debit(world, { userId, coin: mill.coin, amount: mill.worth, note: `激活${name}`, kind: 'activation' })
  mill.activatedAt = world.now()

  function release(): void {
    const isLast = releases.length === releaseDays - 1
    // The last release takes whatever rounding has left: of 10 points, 29 releases of 0.3333 make
    // 9.6657, and the thirtieth brings 0.3343.
    const amount = isLast ? unreleased(mill) : cutFine(Big(mill.total).div(releaseDays))
    releases.unshift(credit(world, { userId, coin: 'VQC', amount, note: `${name}释放`, kind: 'release' }))
    if (isLast) mill.endedAt = world.now()
    else world.after(day, release)
  }
  world.after(day, release)
}
