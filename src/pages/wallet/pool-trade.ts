/*
 * Reckons what a trade with the pool brings and names the request of each side. `amountReceived`
 * takes the fee off first and then converts: minting divides by the price of `in_coin`, smashing
 * multiplies by that of `out_coin`.
 */
import { $floatDiv, $formatDecimal, $mul, $sub, compare } from '@/kavero/utils/decimal'
import { percentOf } from '@/kavero/utils/fees'
import type { PoolTradeData } from '@/records/market'

/** Buying from the pool is called minting, selling to it smashing. */
export type Side = 'buy' | 'sell'

export const sides = {
  buy: { verb: '铸造', note: '即时交易铸造生态积分', key: 'newadd.pool_buy_v2', field: 'buy_money' },
  sell: { verb: '打碎', note: '即时交易生态积分', key: 'newadd.pool_sell_v2', field: 'sell_num' },
} as const

export const isTradable = ({ trade_status }: PoolTradeData): boolean => !compare(trade_status, '=', 0)

export const feeRatio = (side: Side, { fee_info }: PoolTradeData): string => fee_info[`${side}_fee_ratio`]

/**
 * With a balance of 100 and a limit of 50 percent, 50 can be smashed.
 */
export const mostToSmash = ({ out_coin, max_bottom_pool_sales }: PoolTradeData): string => percentOf(out_coin.balance, max_bottom_pool_sales)

/**
 * An empty result means that nothing can be reckoned: no amount, a closed pair, or no price to
 * divide by when minting.
 */
export function amountReceived(side: Side, amount: string, data: PoolTradeData): string {
  if (!amount || !isTradable(data)) return ''
  const afterFee = percentOf(amount, $sub(100, feeRatio(side, data)))
  if (side === 'sell') return $formatDecimal($mul(afterFee, data.out_coin.coin_price), 4)
  return compare(data.in_coin.coin_price, '>', 0) ? $formatDecimal($floatDiv(afterFee, data.in_coin.coin_price), 4) : ''
}
