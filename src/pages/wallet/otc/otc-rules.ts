/*
 * Reckons and checks orders of the market between users. A typed price goes through
 * `allowedPrice`, the buyer's figures come from `buyFigures` and the first obstacle from
 * `buyProblem`, while `saleFigures` serves the seller. Numbers stay decimal strings throughout,
 * and an empty string means nothing typed yet.
 */
import { $accMul, $floatDiv, $formatDecimal, $mul, $sub, compare } from '@/kavero/utils/decimal'
import { feeOf } from '@/kavero/utils/fees'
import type { MarketOrder, OtcTradeSettings } from '@/records/market'

export const byAmount = '1'
export const byQuantity = '2'

export interface BuyOrder {
  buy_type: string
  /** An amount or a quantity, as `buy_type` says. */
  num: string
  price: string
}

export const tooPoor = '账户资产不足'

/**
 * Nothing typed gives a plain "0" instead of four decimals.
 */
const worth = (price: string, quantity: string): string => {
  const product = $mul(price, quantity)
  return compare(product, '>', 0) ? $formatDecimal(product, 4) : '0'
}

/** The percentage of an order that is still open. */
export const openShare = ({ buy_num, deal_num }: MarketOrder): string =>
  compare(buy_num, '>', 0) ? $formatDecimal($floatDiv($mul($sub(buy_num, deal_num), 100), buy_num), 2) : '0.00'

/**
 * The price is cut to two decimals before it meets the bounds, so 2.999 becomes 2.99.
 */
export function allowedPrice(typed: string, { buy_coin_price_min: least, buy_coin_price_max: most }: OtcTradeSettings): string {
  const price = $formatDecimal(typed, 2)
  if (compare(price, '>=', most)) return most
  return compare(price, '<=', least) ? least : price
}

export function buyFigures({ buy_type, num, price }: BuyOrder): { quantity: string; payment: string } {
  if (buy_type === byQuantity) return { quantity: num || '0', payment: worth(price, num) }
  // Without a price above zero there is nothing to divide by.
  return { quantity: compare(price, '>', 0) ? $formatDecimal($floatDiv(num, price), 2) : '0', payment: num || '0' }
}

/**
 * The order of the tests decides the message. The minimum holds only for orders by amount, where
 * it also catches an empty entry; a missing price is reported last.
 */
export function buyProblem({ buy_type, num, price }: BuyOrder, { buy_coin_money_min, pay_balance }: OtcTradeSettings): string {
  if (buy_type === byAmount && (!num || compare(num, '<', buy_coin_money_min))) return `最低购买金额：${buy_coin_money_min}`
  if (compare(buy_type === byAmount ? num : $mul(num, price), '>', pay_balance)) return tooPoor
  if (compare(num, '=', 0)) return '请输入购买数量'
  return price ? '' : '请输入购买价格'
}

/** `given` includes the fee where that is taken in the coin that is sold. */
export function saleFigures(num: string, shortname: string | undefined, settings: OtcTradeSettings) {
  // `otc_fee` is a fraction, 0.05 for 5%, whereas `feeOf` takes a percentage, hence the factor of
  // 100.
  const { sell_coin_price, otc_fee, fee_coin, fee_coin_price } = settings
  return {
    fee: $formatDecimal(feeOf(num, { percent: $mul(otc_fee, 100), coinPrice: sell_coin_price, feeCoinPrice: fee_coin_price }), 4),
    given: fee_coin === shortname ? $mul(num, $accMul(1, otc_fee)) : num || '0',
    income: worth(sell_coin_price, num),
  }
}
