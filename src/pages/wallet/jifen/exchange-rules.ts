import { $accMul, $formatDecimal, $mul, compare } from '@/kavero/utils/decimal'
import { feeOf } from '@/kavero/utils/fees'
import type { ExchangeCoin, ExchangeQuote } from '@/records/transfer'

export type ExchangeSide = 'left' | 'right'
export type ExchangePair = Record<ExchangeSide, ExchangeCoin>

/** Choosing the other side's coin swaps the sides. */
export function pairWith(pair: ExchangePair, side: ExchangeSide, coin: ExchangeCoin): ExchangePair {
  const other = pair[side === 'left' ? 'right' : 'left']
  return String(coin.id) === String(other.id) ? { left: pair.right, right: pair.left } : { ...pair, [side]: coin }
}

export function exchangeFigures(amount: string, { exchange_rate, exchange_fee, right, fee_coin_price }: ExchangeQuote) {
  const received = $mul(amount, exchange_rate)
  const fee = feeOf(received, { percent: exchange_fee, coinPrice: right.coin_price, feeCoinPrice: fee_coin_price })
  return { received: $formatDecimal(received, 4), fee: $formatDecimal(fee, 4) }
}

/** A fee in the coin that is given must fit its balance together with the amount. */
export function lacksFee(amount: string, quote: ExchangeQuote): boolean {
  const { fee } = exchangeFigures(amount, quote)
  return compare(quote.feebalance, '<', quote.fee_coin_shortname === quote.left.shortname ? $accMul(amount, fee) : fee)
}
