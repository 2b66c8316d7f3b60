import { $floatDiv, $mul, compare, FilterMoneyFormat } from '@/kavero/utils/decimal'
import type { ScanCoin } from '@/records/nearby'
import type { ServerNumber } from '@/records/reply'

export const decimalsOf = (coin?: Pick<ScanCoin, 'shortname'>): number => (!coin || coin.shortname === 'SIGN' ? 2 : 4)

/** What paying so many coins of this price costs, in the coin of the fee. Dashes while that isn't known. */
export function scanFee(amount: string, price: ServerNumber | undefined, { scan_fee, fee_coin_price }: ScanCoin['fee_info']): string {
  const isUnknown = scan_fee === '' || (compare(scan_fee, '>', 0) && [price, fee_coin_price].includes(''))
  if (price === undefined || isUnknown) return amount ? '--' : '0.00'
  const worth = $mul($mul(amount, price), $floatDiv(scan_fee, 100))
  return FilterMoneyFormat(compare(fee_coin_price, '>', 0) ? $floatDiv(worth, fee_coin_price) : 0)
}
