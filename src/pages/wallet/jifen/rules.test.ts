/*
 * Pins down the rules for transfers, exchanges and account pages with tables of inputs and
 * results. Records are built with only the fields that a rule reads and cast to the full type, so
 * a rule that starts reading another field needs it added here. Numbers come as text, as a number
 * or as both, which the rules have to accept.
 */
import { describe, expect, test } from 'vitest'
import type { ExchangeQuote, TransferInfo } from '@/records/transfer'
import type { AccountInfo, AccountRecord, WalletInfo } from '@/records/wallet'
import { accountActions, headFigures, stateText } from './account-layouts'
import { exchangeFigures, lacksFee } from './exchange-rules'
import { correctAmount, transferFee, transferProblem, wholeAmount } from './transfer-rules'

describe('transfers', () => {
  const usual = { balance: '110', small_num: '10', shortname: 'VT', fee_ratio: '1', poundage: '10', info_coin_price: '2', fee_coin_price: '4' }
  const info = (changes = {}) => ({ ...usual, ...changes }) as TransferInfo

  // In-app, 100 at 1 percent and prices 2 to 4 give 0.5; outside, poundage is the percent, so 10 ×
  // 2 / 4 = 5. Points divide by the fee coin's price only: 1 / 4 = 0.25. For VQC the prices drop
  // out, and 0.123456 is rounded, or cut when everything is sent.
  test.each([
    ['inApp', 'VT', '100', false, '0.5000'],
    ['inApp', 'VQC', '12.3456', false, '0.1235'],
    ['inApp', 'VQC', '12.3456', true, '0.1234'],
    ['outside', 'VT', '100', true, '5'],
    ['points', 'SCORE', '100', true, '0.2500'],
  ] as const)('%s: the fee in %s for %s (all: %s) is %s', (kind, shortname, amount, isAll, fee) => {
    expect(transferFee(kind, amount, info({ shortname }), isAll)).toBe(fee)
  })

  // The least amount is 10. A balance below it gives 0 in-app, but outside the amount is still
  // raised to 10.
  test.each([
    ['inApp', '5', '3', '0', '账户资金低于最小转账金额'],
    ['outside', '5', '3', '10', '转出数量过低'],
    ['inApp', '110', '110.01', '110', '余额不足'],
    ['points', '110', '', '10', '转出数量过低'],
    ['inApp', '110', '10', '10', ''],
  ] as const)('%s: with a balance of %s, "%s" becomes %s', (kind, balance, typed, amount, notice) => {
    expect(correctAmount(kind, typed, info({ balance }))).toEqual({ amount, notice })
  })

  test('"全部" leaves room for a fee in the coin itself', () => {
    // 100 and its 10 percent make up the 110 exactly. In VT the fee comes from elsewhere and the
    // whole balance may go.
    expect(wholeAmount('outside', '', info({ shortname: 'VQC' })).amount).toBe('100')
    expect(wholeAmount('outside', '', info()).amount).toBe('110')
    // Too small a balance leaves the typed text alone, unlike correctAmount, which puts 0 there.
    expect(wholeAmount('inApp', '3', info({ balance: '5' }))).toEqual({ amount: '3', notice: '账户资金低于最小转账金额' })
  })

  // Only the first problem is told, so an empty payee hides the empty amount. An address passes
  // from 16 characters on.
  test.each([
    ['inApp', '', '', '请输入对方UID或手机号'],
    ['inApp', 'lisi', '0', '请输入转账数量'],
    ['outside', '', '1', '请输入第三方钱包地址'],
    ['outside', 'a'.repeat(15), '1', '请输入正确的钱包地址'],
    ['outside', 'a'.repeat(16), '1', ''],
    ['points', 'lisi', '1', '请输入验证码'],
  ] as const)('%s: to "%s" with "%s" says "%s"', (kind, payee, amount, problem) => {
    expect(transferProblem(kind, { payee, amount, code: '' })).toBe(problem)
  })
})

test('an exchange’s fee in the coin that is given must fit beside the amount', () => {
  const sides = { left: { shortname: 'VQC' }, right: { coin_price: '4' }, exchange_rate: '0.5' }
  const quote = { ...sides, fee_coin_shortname: 'VQC', fee_coin_price: '2', exchange_fee: '10', feebalance: '10' } as ExchangeQuote
  // Both are cut, not rounded: 4.56195 becomes 4.5619, and 4.56195 × 10% × 4 / 2 = 0.91239 becomes
  // 0.9123.
  expect(exchangeFigures('9.1239', quote)).toEqual({ received: '4.5619', fee: '0.9123' })
  // 9.5 with its fee of 0.95 makes 10.45 and exceeds the 10; 9 with 0.9 makes 9.9 and fits. A fee
  // in VT is compared alone, so 9.5 passes.
  expect([lacksFee('9.5', quote), lacksFee('9', quote), lacksFee('9.5', { ...quote, fee_coin_shortname: 'VT' })]).toEqual([true, false, false])
})

describe('account pages', () => {
  test.each([
    ['consume', '1', false, true, '今日收益 提现额度'],
    ['consume', 1, false, false, '提现额度 今日收益 累计收益'],
    ['consume', '0', true, false, '今日收益 门店收益 累计收益'],
    ['consume', '0', false, true, '今日收益 累计收益'],
    ['ecology', '1', true, true, '今日收益 累计收益'],
  ] as const)('the head of %s, type %s (shop %s, company %s) shows %s', (layout, shop_coin_type, isShop, isCompany, labels) => {
    // The profit is empty because only labels and their order are compared.
    const info = { wallet_info: { shop_coin_type }, profit: {} } as AccountInfo
    expect(headFigures(layout, info, { isShop, isCompany }).map(({ label }) => label)).toEqual(labels.split(' '))
  })

  // In the second row both flags are on and still add nothing, as the consume layout doesn't read
  // them. A "0" as text has to count as off.
  test.each([
    ['consume', { shortname: 'VT', switch_internal: '1' }, '充值 提现 站内转出 积分兑换'],
    ['consume', { shortname: 'X', withdraw: 1, send_outside: 1 }, '积分兑换'],
    ['ecology', { shortname: 'VT', withdraw: '0', send_outside: 1, stock_right_out: 1 }, '站外转账 积分兑换 转提股权证书'],
  ] as const)('%s with %o offers %s', (layout, wallet, texts) => {
    expect(accountActions(layout, '701', wallet as WalletInfo).map(({ text }) => text)).toEqual(texts.split(' '))
  })

  test.each([
    [1, '0.0000', '成功'],
    ['0', '0.5', '待审核(手续费：0.5)'],
    [-1, '0.5', '未通过：地址有误'],
    [7, '0.5', ''],
  ])('a record of status %s with the fee %s reads "%s"', (status, poundage, text) => {
    expect(stateText('ecology', { status, poundage, review_note: '地址有误' } as AccountRecord)).toBe(text)
  })
})
