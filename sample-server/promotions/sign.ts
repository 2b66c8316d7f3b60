/*
 * Records daily sign-ins and pays points for them. The single state is a set of user and date
 * pairs; the length of a run and the calendar of a month are both worked out from it on demand.
 * Signing adds today's pair first and then counts the run, which sets the points credited to the
 * wallet.
 */
import { ok, refuse, Refused, signedIn, type Answers } from '../answer.ts'
import { dateText, day } from '../time.ts'
import { balanceOf, credit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

/** Each day in a row brings more, up to the seventh. */
const pointsFor = (daysInARow: number): number => 5 + 5 * Math.min(daysInARow, 7)

/** "user id 2026-03-08". */
const signedDaysOf = defineState(() => new Set<string>())

const hasSigned = (world: World, userId: number, date: string): boolean => signedDaysOf(world).has(`${userId} ${date}`)

/** A run lasts until today is over. */
function daysInARow(world: World, userId: number): number {
  // Counts back in whole days from now, so 0 is today and 1 yesterday.
  const signedAgo = (days: number): boolean => hasSigned(world, userId, dateText(world.now() - days * day))
  // Counting starts at yesterday, so a day not yet signed does not break the run. With the three
  // days before today signed, the loop stops at 4; that is the answer once today is signed, and 3
  // until then.
  let days = 1
  while (signedAgo(days)) days++
  return signedAgo(0) ? days : days - 1
}

/** Answers with the points earned. */
export function signToday(world: World, userId: number): number {
  const today = dateText(world.now())
  if (hasSigned(world, userId, today)) throw new Refused('今天已经签到过了')
  // Must come before `daysInARow`, which then includes today. A first day pays 10 points, the
  // seventh and later ones 40.
  signedDaysOf(world).add(`${userId} ${today}`)
  const points = pointsFor(daysInARow(world, userId))
  credit(world, { userId, coin: 'SCORE', amount: String(points), note: '每日签到', kind: 'sign' })
  return points
}

export const signAnswers: Answers = {
  'user.signList': signedIn(({ fields, world, user }) => {
    const month = fields.text('month')
    // The pieces cut from `month` below rely on this shape.
    if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) return refuse('月份不正确')
    const today = dateText(world.now())
    // Day 0 of a month is the last day of the one before. "2026-02" asks for day 0 of March and
    // gives 28.
    const length = new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0).getDate()
    const days = Array.from({ length }, (_, place) => {
      const date = `${month}-${String(place + 1).padStart(2, '0')}`
      // Dates written as year, month and day with leading zeros sort as text in the order of time.
      const current = date === today ? 'today' : date < today ? 'before' : 'after'
      return { date, day: place + 1, is_sign: hasSigned(world, user.id, date), current }
    })
    return ok({ cuntinue_days: daysInARow(world, user.id), balance: balanceOf(world, user.id, 'SCORE'), days })
  }),

  'user.sign': signedIn(({ world, user }) => ok({ score: signToday(world, user.id) }, '签到成功')),
}
