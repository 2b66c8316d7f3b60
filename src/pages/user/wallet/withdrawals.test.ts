/*
 * Runs the withdrawal rules as plain functions, without a page. Each row changes a few fields of
 * one usual record (balance 100, fee 10 percent, least amount 10), so a row shows only what
 * matters to its result.
 */
import { expect, test } from 'vitest'
import type { WithdrawInfo } from '@/records/funds'
import { capped, coinWithdrawal, ecologyWithdrawal, everything, feeFor, obstacleOf, shareTransfer, shareWithdrawal } from './withdrawals'

const kinds = { coin: coinWithdrawal, ecology: ecologyWithdrawal, share: shareWithdrawal, transfer: shareTransfer }
const usual = { balance: '100', coin_name: '金积分', fee: '10', fee_coin_name: '生态积分', fee_coin_price: '3', min_without: '10' }
const infoWith = (changes: Partial<WithdrawInfo>): WithdrawInfo => ({ ...usual, fee_coin_balance: '1', vqcnum: '2', ...changes })

// A fee in another coin is divided by that coin's price: 100 × 10% / 3 = 3.33333333. A fee in the
// withdrawn coin comes out of the same balance, which leaves 90.9 plus 9.09.
test.each([
  ['coin', {}, '100', '3.33333333'],
  ['coin', { fee_coin_name: '金积分' }, '90.9', '9.09'],
  ['coin', { fee_coin_name: '消费积分', fee_coin_price: '1' }, '90.91', '9.09100000'],
  ['ecology', { balance: '50', fee: '2', fee_coin_name: '金积分', fee_coin_price: '0.5' }, '50', '2.0000'],
  ['transfer', { fee: undefined, fee_ratio: '1', fee_coin_price: '0.25' }, '100', '4.0000'],
] as const)('"全部" on the %s page with %o gives %s and the fee %s', (kind, changes, amount, fee) => {
  expect(everything(kinds[kind], infoWith(changes))).toBe(amount)
  expect(feeFor(kinds[kind], infoWith(changes), amount)).toBe(fee)
})

// The cap is 100 less 10 percent, so 95 becomes 90. A half-typed "0." has to survive, or nobody
// could type a decimal.
test.each([
  ['coin', '金积分', '95', '90'],
  ['coin', '金积分', '0.', '0.'],
  ['coin', '生态积分', '195', '195'],
  ['ecology', '金积分', '95', '95'],
] as const)('on the %s page with a fee in %s, a typed %s becomes %s', (kind, fee_coin_name, typed, left) => {
  expect(capped(kinds[kind], infoWith({ fee_coin_name }), typed)).toBe(left)
})

test.each([
  ['coin', {}, '', '', false, 'method'],
  ['coin', {}, 'bank', '0.00', false, 'amount'],
  ['coin', {}, 'bank', '31', false, 'mobile'],
  ['coin', {}, 'bank', '31', true, 'fee'],
  ['coin', {}, 'bank', '30', true, undefined],
  ['coin', { balance: 0 }, 'bank', '5', true, undefined],
  ['share', { balance: 0 }, '', '', true, 'balance'],
  ['share', { balance: '0.00' }, '', '', true, 'method'],
  ['share', {}, 'bank', '5', true, 'minimum'],
  ['share', {}, 'bank', '60', false, undefined],
  ['share', {}, 'bank', '61', true, 'fee'],
  ['share', { min_num: '20', fee_ratio: '90' }, 'bank', '15', true, undefined],
  ['transfer', { min_num: '20' }, '', '15', true, 'minimum'],
] as const)('the %s page with %o, method "%s", amount "%s" and mobile %s stops at: %s', (kind, changes, type, amount, hasMobile, obstacle) => {
  expect(obstacleOf(kinds[kind], infoWith(changes), { type, amount }, hasMobile)).toBe(obstacle)
})
