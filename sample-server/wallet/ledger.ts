import Big from 'big.js'
import { exactSumBy } from '../amounts.ts'
import { Refused } from '../answer.ts'
import { day } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { amountText, coinNamed, coinsOf, fineDecimals, finestDecimals } from './coins.ts'
import { openingBalances } from './data/balances.ts'
import type { CoinName } from './data/coins.ts'

/** Beside what a person can spend, an account keeps apart their earnings, their shop's income and what their invitations brought. */
export type Purse = 'balance' | 'profit' | 'store' | 'share'

export interface Movement {
  userId: number
  coin: CoinName
  /** Decimal text, never negative. */
  amount: string
  /** What the person reads in the account's records. */
  note: string
  purse?: Purse
  /** For lists that show one kind only: "recharge", "payment", "refund", "red_packet" … */
  kind?: string
  /** Booked as it is given, also beyond the coin's usual decimals. */
  isFine?: boolean
}

export interface LedgerEntry extends Required<Omit<Movement, 'isFine'>> {
  id: number
  /** With its sign, and as many decimals as the coin has: "-5.00". */
  amount: string
  time: number
}

const openingAge = 90 * day

/** A balance is the sum of its entries, so the two can't differ. */
const entriesOf = defineState((world): LedgerEntry[] =>
  Object.entries(openingBalances).flatMap(([userId, balances]) =>
    coinsOf(world).flatMap(({ id, shortname: coin }) => {
      const amount = balances[coin]
      if (!amount) return []
      const entry = entryFor(world, { userId: Number(userId), coin, amount, note: '期初余额', kind: 'opening' }, 1)
      return { ...entry, id: -accountId(entry.userId, id), time: world.now() - openingAge }
    }),
  ),
)

function entryFor(world: World, details: Movement, sign: 1 | -1): Omit<LedgerEntry, 'id'> {
  const { purse = 'balance', kind = 'other', isFine, ...movement } = details
  if (!/^\d+(\.\d+)?$/.test(movement.amount)) throw new Refused('金额不正确')
  const coin = coinNamed(world, movement.coin)
  const amount = amountText(coin, Big(movement.amount).times(sign).round(isFine ? finestDecimals : coin.decimals))
  return { ...movement, purse, kind, amount, time: world.now() }
}

/** Nothing, such as a fee of 0, leaves no record. */
function write(world: World, details: Omit<LedgerEntry, 'id'>): LedgerEntry {
  const entry = { ...details, id: world.newId() }
  if (!Big(entry.amount).eq(0)) entriesOf(world).push(entry)
  return entry
}

/** Everybody has an account in every coin. */
export const accountId = (userId: number, coinId: number): number => userId * 100 + coinId

/** The latest first. */
export const recordsOf = (world: World, userId: number, coin: CoinName, purse: Purse = 'balance'): LedgerEntry[] =>
  entriesOf(world)
    .filter(entry => entry.userId === userId && entry.coin === coin && entry.purse === purse)
    .sort((one, other) => other.time - one.time || other.id - one.id)

export const sumOf = (entries: { amount: string }[]): Big => exactSumBy(entries, ({ amount }) => amount)

export const balanceOf = (world: World, userId: number, coin: CoinName, purse: Purse = 'balance'): string =>
  amountText(coinNamed(world, coin), sumOf(recordsOf(world, userId, coin, purse)))

export const credit = (world: World, movement: Movement): LedgerEntry => write(world, entryFor(world, movement, 1))

/** Refuses the whole call when there isn't enough: take the money before changing anything else. */
export function debit(world: World, movement: Movement): LedgerEntry {
  const entry = entryFor(world, movement, -1)
  if (Big(balanceOf(world, entry.userId, entry.coin, entry.purse)).plus(entry.amount).lt(0)) throw new Refused('余额不足')
  return write(world, entry)
}

/** An amount and its fee, which may be of one coin: both are taken, or neither. Answers with the amount's entry. */
export function debitWithFee(world: World, movement: Movement, fee: Pick<Movement, 'coin' | 'amount' | 'note'>): LedgerEntry {
  const { userId, coin, purse = 'balance' } = movement
  const isTogether = fee.coin === coin && purse === 'balance'
  if (Big(balanceOf(world, userId, coin, purse)).lt(movement.amount)) throw new Refused('余额不足')
  if (Big(balanceOf(world, userId, fee.coin)).minus(isTogether ? movement.amount : 0).lt(fee.amount)) throw new Refused('手续费不足')
  const entry = debit(world, movement)
  debit(world, { ...fee, amount: Big(fee.amount).toFixed(fineDecimals), userId, kind: 'fee', isFine: true })
  return entry
}

type Side = Pick<Movement, 'userId' | 'note' | 'purse'>

export function transfer(world: World, { from, to, ...what }: Omit<Movement, keyof Side> & { from: Side; to: Side }) {
  return { sent: debit(world, { ...what, ...from }), received: credit(world, { ...what, ...to }) }
}
