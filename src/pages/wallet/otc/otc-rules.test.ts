/*
 * Checks the price bounds, the order of the buying problems and the figures of a sale, on settings
 * that hold just the fields these rules read.
 */
import { expect, test } from 'vitest'
import type { OtcTradeSettings } from '@/records/market'
import { allowedPrice, buyProblem, saleFigures } from './otc-rules'

const buying = { buy_coin_price_min: '2.70', buy_coin_price_max: '3.30', buy_coin_money_min: '5', pay_balance: '7' } as OtcTradeSettings

test('a price stays within its bounds', () => {
  expect(['', '2.999', '10'].map(typed => allowedPrice(typed, buying))).toEqual(['2.70', '2.99', '3.30'])
})

// The balance is 7: three at 2.5 cost 7.5 and fail, while 2.8 cost exactly 7 and pass.
test.each([
  ['1', '', '3', '最低购买金额：5'],
  ['1', '10', '3', '账户资产不足'],
  ['1', '7', '', '请输入购买价格'],
  ['2', '3', '2.5', '账户资产不足'],
  ['2', '', '2.5', '请输入购买数量'],
  ['2', '2.8', '2.5', ''],
])('buying in mode %s "%s" at "%s" says "%s"', (buy_type, num, price, problem) => {
  expect(buyProblem({ buy_type, num, price }, buying)).toBe(problem)
})

// Selling 10 VQC takes 10.5, as the fee of 0.5 is in VQC too; selling GOLD leaves `given` at the
// typed 0.29.
test('a seller sees the fee among what they give only where it is of the same coin', () => {
  const settings = { sell_coin_price: '3', otc_fee: '0.05', fee_coin: 'VQC', fee_coin_price: '3' } as OtcTradeSettings
  expect(saleFigures('10', 'VQC', settings)).toEqual({ fee: '0.5000', given: '10.5', income: '30.0000' })
  expect(saleFigures('0.29', 'GOLD', settings)).toEqual({ fee: '0.0145', given: '0.29', income: '0.8700' })
})
