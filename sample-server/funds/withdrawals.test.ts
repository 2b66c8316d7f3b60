/*
 * Checks that refused withdrawals leave both balances untouched, and that a failed review returns
 * amount and fee.
 */
import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'
import { balanceOf } from '../wallet/ledger.ts'
import { payOut, sources } from './payouts.ts'

/**
 * Valid as it stands, so each row below breaks a single condition. Account 71 is the user's
 * Alipay, 80 the bank card of user 8.
 */
const usual = { type: 'bank', bank_id: 70, account_id: 701, amount: '20', paypass: '246810' }

test.each([
  [{ bank_id: 71 }, '收款账户与提现方式不符'],
  [{ bank_id: 80 }, '收款账户与提现方式不符'],
  [{ type: 'wechat', bank_id: 0 }, '请先绑定微信收款账户'],
  [{ account_id: 801 }, '账户不存在'],
  [{ amount: '9.99' }, '最低提现额度：10'],
  [{ amount: '100.01' }, '余额不足'],
  [{ paypass: '000000' }, '交易密码错误'],
])('a withdrawal with %o takes nothing: %s', async (changes, msg) => {
  const { world, as } = testWorld()
  expect(await as().ask('money.withdraw_v2', { ...usual, ...changes })).toMatchObject({ code: 0, msg })
  expect([balanceOf(world, 7, 'VT'), balanceOf(world, 7, 'VQC')]).toEqual(['100.00', '100.0000'])
})

test('a withdrawal that fails its review comes back with its fee', () => {
  const { world } = testWorld()
  payOut(world, { userId: 7, source: sources.spending, amount: '50', note: '提现' }, '', { status: -1 })
  // 3 percent of 50 is 1.5, taken as 0.5 VQC.
  expect([balanceOf(world, 7, 'VT'), balanceOf(world, 7, 'VQC')]).toEqual(['50.00', '99.5000'])
  // Lets the review timer run out; until then the money is gone.
  world.advance(60)
  expect([balanceOf(world, 7, 'VT'), balanceOf(world, 7, 'VQC')]).toEqual(['100.00', '100.0000'])
})
