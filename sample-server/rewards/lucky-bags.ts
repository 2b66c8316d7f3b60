/*
 * Keeps bags of money that users reserve and that a timed draw shares out among the last who
 * reserved. Planning a bag also schedules its draw, and the draw plans the next bag, so a chain
 * once started goes on by itself. A shop's bags are stocked when somebody first asks for them. The
 * answers read and change the one list of bags kept in the world, and a bag's state follows from
 * its draw, its opening time and its reservations.
 */
import Big from 'big.js'
import type { LuckyBagPeriod } from '../../src/records/rewards.ts'
import { ok, refuse, Refused, signedIn, type Answer, type Answers, type Call, type DataOf, type SignedInCall } from '../answer.ts'
import { faceOf, findUser } from '../people/users.ts'
import { dateText, day, hour, minute, startOfDay, timeText } from '../time.ts'
import { coinNamed } from '../wallet/coins.ts'
import type { CoinName } from '../wallet/data/coins.ts'
import { credit, recordsOf, sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

const platform = 'platform'
const releaseGroup = 41
/**
 * They reserve each planned bag in advance. They are six for five shares, so with nobody else 101
 * goes without.
 */
const regulars = [101, 104, 109, 113, 118, 120]
/** Of a bag's money, for the last five who reserved it. */
const shares = ['0.36', '0.24', '0.18', '0.13', '0.09']

const dayOfMonth = (time: number): number => Number(timeText(time).slice(8, 10))
/**
 * A date without a time is parsed as midnight UTC, so the weekday is read in UTC too. The local
 * getter could give the day before.
 */
const isSunday = (time: number): boolean => new Date(dateText(time)).getUTCDay() === 0

/** By their `type`. A shop asks for `spending` within the last `days`. */
const periods = {
  1: { money: '28.00', spending: '10', days: 1, isReleaseDay: () => true },
  2: { money: '88.00', spending: '50', days: 7, isReleaseDay: isSunday },
  3: { money: '288.00', spending: '200', days: 30, isReleaseDay: (time: number) => dayOfMonth(time + day) === 1 },
}
type Period = keyof typeof periods

interface Bag {
  id: number
  /** The platform, or a shop's type and id. */
  giver: string
  period: Period
  coin: CoinName
  opensAt: number
  reservedBy: number[]
  draw?: { time: number; winners: { userId: number; amount: string }[] }
}

/** The latest first. */
const bagsOf = defineState((): Bag[] => [])

/**
 * Finds the next 20:00 that is strictly later than `time` and on a release day. Type 2 asked on a
 * Sunday at 21:00 gives the Sunday after; type 3 waits for the last day of a month, the one whose
 * morrow is a first.
 */
function releaseAfter(time: number, period: Period): number {
  let release = startOfDay(time) + 20 * hour
  while (release <= time || !periods[period].isReleaseDay(release)) release += day
  return release
}

function addBag(world: World, details: Omit<Bag, 'id'>): Bag {
  const bag = { id: world.newId(), ...details }
  // Putting new bags in front keeps the order that the list answer relies on when it cuts after
  // eight.
  bagsOf(world).unshift(bag)
  return bag
}

function drawBag(world: World, bag: Bag): void {
  const prize = (place: number): string => Big(periods[bag.period].money).times(shares[place]!).toFixed(2)
  // The order of reservation is kept, so the earliest of the last five gets the largest share.
  // With the regulars alone, a bag of 28.00 gives 104 10.08 and 120 2.52. With fewer than five,
  // the remaining shares are not paid.
  const winners = bag.reservedBy.slice(-shares.length).map((userId, place) => ({ userId, amount: prize(place) }))
  for (const winner of winners) credit(world, { ...winner, coin: bag.coin, note: '福袋中奖', kind: 'reward' })
  bag.draw = { time: world.now(), winners }
}

/** Each bag that is drawn is followed by one that opens an hour later. */
function planBag(world: World, details: Omit<Bag, 'id'>): void {
  const bag = addBag(world, details)
  // Counted from the opening if that is still to come, so a bag is not drawn before it opens. One
  // that follows a draw at 20:00 opens at 21:00 and is drawn on a later day.
  world.after(releaseAfter(Math.max(bag.opensAt, world.now()), bag.period) - world.now(), () => {
    drawBag(world, bag)
    // A fresh copy, because reservations are pushed onto the array. Guests and users of the drawn
    // bag are not carried over.
    planBag(world, { ...details, opensAt: world.now() + hour, reservedBy: [...regulars] })
  })
}

/** A giver's first bags, in every state. The `guests` have won the last daily bag, missed the weekly one, and wait for a draw. */
export function stockBags(world: World, giver = platform, guests: number[] = []): void {
  const bag = (period: Period, coin: CoinName, reservedBy = [...regulars]) => ({ giver, period, coin, reservedBy, opensAt: world.now() })
  // The place of the guests decides their luck. With guest 7, the daily bag ends in 113, 118, 120,
  // 7, so 7 wins 2.52; in the weekly one 7 stands first of seven and falls outside the last five.
  for (const past of [bag(1, 'VT', [...regulars, ...guests]), bag(2, 'VT', [...guests, ...regulars]), bag(3, 'VQC')]) {
    world.ago(periods[past.period].days * day, () => drawBag(world, addBag(world, past)))
  }
  planBag(world, bag(1, 'VQC', [...regulars, ...guests]))
  planBag(world, bag(1, 'VT'))
  // Opens half an hour later than the others, so that there is also a bag that can't be reserved
  // yet.
  planBag(world, { ...bag(2, 'VT'), opensAt: world.now() + 30 * minute })
}

const giverOf = ({ fields }: Call): string => (fields.text('shop_id') ? `${fields.text('shop_type')}/${fields.text('shop_id')}` : platform)

function bagsIn(call: Call, period: number): Bag[] {
  const { world } = call
  const giver = giverOf(call)
  // Reading has a side effect here: a giver without bags gets a stock, and its draws are
  // scheduled.
  if (!bagsOf(world).some(bag => bag.giver === giver)) stockBags(world, giver)
  return bagsOf(world).filter(bag => bag.giver === giver && bag.period === period)
}

function periodRecord(call: Call, period: Period): LuckyBagPeriod {
  const { money, spending } = periods[period]
  // Seconds until each undrawn bag opens, with 0 for one that is open already. Drawn bags drop
  // out.
  const waits = bagsIn(call, period).flatMap(({ draw, opensAt }) => (draw ? [] : Math.max(opensAt - call.world.now(), 0)))
  const record = { money, time: '20:00', min_consumption: spending }
  // Nothing is left to draw. This is what the monthly period gives, as its only bag is stocked
  // already drawn.
  if (waits.length === 0) return { ...record, status: 2, surplus_time: 0 }
  // Status is 1 as soon as one bag is open, and the shortest wait is then 0. Otherwise it is 0,
  // with the time until the first opening.
  return { ...record, status: Number(waits.includes(0)), surplus_time: Math.min(...waits) }
}

/**
 * The checks go from the latest state back: 3 drawn, 0 not open yet, 2 reserved by this user, 1
 * open to reserve. A visitor gets 1 where a user with a reservation gets 2.
 */
function showStatus({ world, user }: Call, { draw, opensAt, reservedBy }: Bag): number {
  if (draw) return 3
  if (opensAt > world.now()) return 0
  return user && reservedBy.includes(user.id) ? 2 : 1
}

function coinInfo(world: World, bag: Bag) {
  const { icon, name } = coinNamed(world, bag.coin)
  return { coin_icon: icon, coin_name: name }
}

function readBag({ fields, world }: Call): Bag {
  const bag = bagsOf(world).find(({ id }) => id === fields.number('id'))
  if (!bag) throw new Refused('福袋不存在')
  return bag
}

function checkSpending({ world, user }: SignedInCall, period: Period): void {
  const { spending, days } = periods[period]
  const payments = recordsOf(world, user.id, 'VT').filter(({ kind, time }) => kind === 'payment' && time > world.now() - days * day)
  // The size of the sum counts, whatever its sign. Spending exactly the limit is enough: 10.00
  // within a day passes for type 1.
  if (sumOf(payments).abs().lt(spending)) throw new Refused(`消费满${spending}元才可预约`)
}

const info: Answer<DataOf<'wallet.lucky_bag_info'>> = call => {
  const immediately = { money: 3, time: '', status: 1, surplus_time: 0, group: releaseGroup }
  const rest = { day: periodRecord(call, 1), week: periodRecord(call, 2), month: periodRecord(call, 3) }
  return ok(giverOf(call) === platform ? { immediately, ...rest } : rest)
}

const list: Answer<DataOf<'wallet.lucky_bag_list'>> = call => {
  const bags = bagsIn(call, call.fields.number('type')).slice(0, 8)
  return ok(bags.map(bag => ({ id: bag.id, coin_info: coinInfo(call.world, bag), show_status: showStatus(call, bag) })))
}

export const luckyBagAnswers: Answers = {
  'wallet.lucky_bag_info': info,
  'newadd.lucky_bag_info': info,
  'wallet.lucky_bag_list': list,
  'newadd.lucky_bag_list': list,

  'wallet.lucky_bag_subscribe': signedIn(call => {
    const bag = readBag(call)
    // The texts stand in the order of the numbers from `showStatus`, so the two must change
    // together.
    const problem = ['预约还未开启', '', '您已预约该福袋', '该福袋已开奖'][showStatus(call, bag)]
    if (problem) return refuse(problem)
    // Comes before the push, so that a refusal leaves no reservation behind. The platform's own
    // bags ask for no spending.
    if (bag.giver !== platform) checkSpending(call, bag.period)
    // The end of the array is the winning end: each new reservation pushes an earlier one out of
    // the last five.
    bag.reservedBy.push(call.user.id)
    return ok(null, '预约成功')
  }),

  'wallet.lucky_bag_receive_log': signedIn(call => {
    const { world, user } = call
    const bag = readBag(call)
    if (!bag.draw) return refuse('该福袋还未开奖')
    const { winners, time } = bag.draw
    const won = winners.find(({ userId }) => userId === user.id)
    const receive_list = winners.map(({ userId, amount }) => {
      const winner = findUser(world, userId)!
      return { id: userId, avatar: faceOf(winner), nickname: winner.nickname, amount, receive_time: timeText(time) }
    })
    // 1 for a winner, 0 for a reservation that won nothing, -1 for no reservation.
    const status = won ? 1 : bag.reservedBy.includes(user.id) ? 0 : -1
    return ok({ status, amount: won?.amount ?? '0.00', coin_info: coinInfo(world, bag), receive_list })
  }),
}
