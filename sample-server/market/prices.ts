import Big from 'big.js'
import type { Candle } from '../../src/records/market.ts'
import { chinaOffset, day, hour, minute, startOfDay } from '../time.ts'
import { readCoin, walletCoins } from '../wallet/coins.ts'
import { coins, type Coin } from '../wallet/data/coins.ts'
import { defineState, type World } from '../world.ts'

export const destroyed = 0
export const minted = 1
export const smashed = 2

export interface Trade {
  coinId: number
  type: number
  /** Of the coin. */
  amount: string
  /** At which it was traded, and where it has left the price. */
  price: string
  priceAfter: string
  time: number
}

/** What is traded in this world, the earliest first. What lies before its first visitor is made up, and always the same. */
export const historyOf = defineState(world => ({ since: world.now(), trades: [] as Trade[] }))

export const tradedCoins = (world: World): Coin[] => walletCoins(world).filter(({ shortname }) => shortname !== 'VT')

/** Ecology points, unless another coin is named. */
export const readTradedCoin = (world: World, named: string): Coin => readCoin(world, named || 'VQC', tradedCoins(world))

/** Between 0 and 1, and always the same for the same numbers. */
export function chance(place: number, salt: number): number {
  const wave = Math.sin(place * 12.9898 + salt * 78.233) * 43_758.5453
  return wave - Math.floor(wave)
}

function swing(time: number, length: number, salt: number): number {
  const step = Math.floor(time / length)
  const part = time / length - step
  return chance(step, salt) * (1 - part) + chance(step + 1, salt) * part - 0.5
}

const swings = [[minute, 0.002], [9 * minute, 0.006], [hour, 0.012], [7 * hour, 0.025], [2 * day, 0.06], [11 * day, 0.12]] as const
const yearlyGrowth = 0.3

const pastLevel = (time: number, coinId: number): number =>
  swings.reduce((sum, [length, size]) => sum + size * swing(time, length, coinId + length), (yearlyGrowth * time) / (365 * day))

/** The price just before a moment. Between real trades it only quivers. */
export function priceAt(world: World, coin: Coin, time: number): number {
  if (time >= world.now()) return Number(coin.price)
  const { since, trades } = historyOf(world)
  const opening = Number(coins.find(({ id }) => id === coin.id)!.price)
  if (time < since) return opening * Math.exp(pastLevel(time, coin.id) - pastLevel(since, coin.id))
  const last = trades.findLast(trade => trade.coinId === coin.id && trade.time < time)
  return Number(last?.priceAfter ?? opening) * (1 + 0.001 * swing(time, minute, coin.id))
}

function candleOf(world: World, coin: Coin, start: number, end: number): Candle {
  const until = Math.min(end, world.now())
  const trades = historyOf(world).trades.filter(({ coinId, time }) => coinId === coin.id && time >= start && time < end)
  const path = Array.from({ length: 9 }, (_, step) => priceAt(world, coin, start + ((until - start) * step) / 8))
  const prices = [...path, ...trades.flatMap(({ price, priceAfter }) => [Number(price), Number(priceAfter)])]
  const usualVolume = ((until - start) / minute) * (2 + 14 * chance(start / minute, coin.id))
  const fine = (value: number): number => Number(value.toFixed(4))
  return {
    timestamp: start * 1000,
    open: fine(path[0]!),
    close: fine(path.at(-1)!),
    high: fine(Math.max(...prices)),
    low: fine(Math.min(...prices)),
    volume: fine(trades.reduce((sum, { amount }) => sum + Number(amount), usualVolume)),
  }
}

const week = 7 * day
/** Weeks begin on a Monday, and 1970 began on a Thursday. */
const startOfWeek = (time: number): number => startOfDay(time) - ((Math.floor((time + chinaOffset) / day) + 3) % 7) * day
const startOfMonth = (time: number): number => startOfDay(time) - (new Date((time + chinaOffset) * 1000).getUTCDate() - 1) * day
const every = (length: number) => (time: number) => time - (time % length)

/** When the candle around a moment began, by the `type` of a request. */
const periods = [...[1, 5, 15, 30, 60].map(minutes => every(minutes * minute)), startOfDay, startOfWeek, startOfMonth]
const hourlyPeriod = 5
export const dailyPeriod = 6

/** The candles that began after a moment, the running one last. */
export function candlesOf(world: World, coin: Coin, period: number, after = 0): Candle[] {
  const startOf = periods[period - 1] ?? periods[0]!
  const earliest = Math.max(after, world.now() - 150 * week)
  const candles: Candle[] = []
  for (let end = Infinity, start = startOf(world.now()); start > earliest && candles.length < 300; end = start, start = startOf(start - 1)) {
    candles.unshift(candleOf(world, coin, start, end))
  }
  return candles
}

/** The volume is that of the hourly candles: one for these very 24 hours would be another one each second. */
export function lastDayOf(world: World, coin: Coin): Candle {
  const start = world.now() - day
  const volume = candlesOf(world, coin, hourlyPeriod, start).reduce((sum, candle) => sum + candle.volume, 0)
  return { ...candleOf(world, coin, start, Infinity), volume }
}

/** In percent, over the last 24 hours. */
export function changeOf(world: World, coin: Coin): string {
  const { open, close } = lastDayOf(world, coin)
  return Big(close).minus(open).times(100).div(open).round(2).toFixed(2)
}
