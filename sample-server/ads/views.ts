/*
 * Keeps the views that earned a reward and pays them out with a delay. rewardView records a view
 * at once as unsettled, and a timer one minute later credits the wallet and marks the same view as
 * settled. The readers filter one list that is shared by all users of a world, so the log and the
 * sums rest on the same records.
 */
import { minute } from '../time.ts'
import { cutFine } from '../wallet/coins.ts'
import { credit, sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

/** In ecology points. */
export const reward = '0.0500'
export const mostPerDay = 20
const timeToSettle = minute

/** A video that was watched to its end. */
export interface View {
  userId: number
  amount: string
  time: number
  isSettled: boolean
}

const allViewsOf = defineState((): View[] => [])

/** The latest first. */
export const viewsOf = (world: World, userId: number): View[] => allViewsOf(world).filter(view => view.userId === userId)

/**
 * The timer holds the very object that is in the list, so setting isSettled shows up in viewsOf. A
 * copy in either place would leave the view waiting forever.
 */
export function rewardView(world: World, userId: number): void {
  const view = { userId, amount: reward, time: world.now(), isSettled: false }
  allViewsOf(world).unshift(view)
  world.after(timeToSettle, () => {
    credit(world, { userId, coin: 'VQC', amount: reward, note: '观看广告收益', kind: 'advert' })
    view.isSettled = true
  })
}

/**
 * Splits the user's views by isSettled: three settled views and one waiting at 0.0500 add up to
 * 0.15 and 0.05.
 */
export function adIncomeOf(world: World, userId: number) {
  const total = (settled: boolean): string => cutFine(sumOf(viewsOf(world, userId).filter(({ isSettled }) => isSettled === settled)))
  return { settled: total(true), waiting: total(false) }
}
