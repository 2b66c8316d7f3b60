import Big from 'big.js'
import { Refused } from '../answer.ts'
import { defineState, type World } from '../world.ts'
import { coins, type Coin, type CoinName } from './data/coins.ts'

/** A world has its own coins, because trades move their prices. */
export const coinsOf = defineState((): Coin[] => structuredClone(coins))

export const coinNamed = (world: World, name: CoinName): Coin => coinsOf(world).find(({ shortname }) => shortname === name)!

export const moneyCoins = (world: World): Coin[] => coinsOf(world).filter(({ isMoney }) => isMoney)

/** The coins that the wallet has an account page for. */
export const walletCoins = (world: World): Coin[] => coinsOf(world).filter(({ shortname }) => shortname !== 'SCORE')

/** The coin that a request names by its id or its short name. */
export function readCoin(world: World, named: string, among = moneyCoins(world)): Coin {
  const coin = among.find(({ id, shortname }) => named === shortname || named === String(id))
  if (!coin) throw new Refused('币种不存在')
  return coin
}

/** The amount that a request names: more than nothing, in plain digits, and no finer than allowed. */
export function readAmount(text: string, decimals = 2): string {
  if (!/^\d{1,12}(\.\d+)?$/.test(text) || Big(text).eq(0) || !Big(text).round(decimals).eq(text)) throw new Refused('金额不正确')
  return Big(text).toFixed(decimals)
}

/** So many coins pay for so many yuan: never less than they cost. */
export const coinsFor = (coin: Coin, yuan: string): string => Big(yuan).div(coin.price).toFixed(coin.decimals, Big.roundUp)

export const worthOf = (coin: Coin, amount: string): string => Big(amount).times(coin.price).toFixed(2, Big.roundDown)

/** Trades and fees are reckoned to four decimals, whatever the coin. */
export const fineDecimals = 4

export const cutFine = (amount: Big.BigSource): string => Big(amount).toFixed(fineDecimals, Big.roundDown)

/** A transfer moves exactly what was typed, so a balance may have this many. */
export const finestDecimals = 8

const fineText = (amount: Big): string => (amount.round(fineDecimals).eq(amount) ? amount.toFixed(fineDecimals) : amount.toFixed())

/** For an amount that may be a whole balance. */
export const readFineAmount = (text: string): string => fineText(Big(readAmount(text, finestDecimals)))

/** With the coin's usual decimals, and with more where a trade or a transfer has left them. */
export const amountText = (coin: Coin, amount: Big): string =>
  amount.round(coin.decimals).eq(amount) ? amount.toFixed(coin.decimals) : fineText(amount)
