import { $accMul, $cut, $floatDiv, $mul, compare } from './decimal'

type Amount = number | string

export interface FeeTerms {
  percent: Amount
  /** Of the coin that moves, and of the coin that pays the fee. A price that is left out counts as 1. */
  coinPrice?: Amount
  feeCoinPrice?: Amount
}

export const percentOf = (amount: Amount, percent: Amount): string => $floatDiv($mul(amount, percent), 100)

/** In the fee coin and with all its digits: each page cuts or rounds it in its own way. 0 while that coin has no price. */
export function feeOf(amount: Amount, { percent, coinPrice = 1, feeCoinPrice = 1 }: FeeTerms): string {
  return compare(feeCoinPrice, '>', 0) ? $floatDiv(percentOf($mul(amount, coinPrice), percent), feeCoinPrice) : '0'
}

/** The most that a balance can give when it pays the fee as well. */
export const mostBesideFee = (balance: Amount, percent: Amount, decimals = 4): string =>
  $cut($floatDiv($mul(balance, 100), $accMul(100, percent)), decimals)
