/*
 * Checks what the cashiers' decision functions answer for made-up ways to pay: refuse with a
 * notice, ask for the password, or pay at once. Small builders make the rows and entries, and a
 * helper flattens a storefront decision into one string that a table can compare. The first three
 * tests go through the storefront's rules this way; the later ones call the shop and AI rules
 * directly, since those test balances and name channels differently.
 */
import { expect, test } from 'vitest'
import type { DeductionRow, PayEntry } from '@/records/payment'
import { decideAssistantPayment, decideNearbyShopPayment, decidePayment, decideTakeawayPayment, type CashierChoice } from './confirm-rules'

const coin = (shortname: string, balance: string, pay_amount: string, more: Partial<DeductionRow> = {}): DeductionRow => ({
  name: `${shortname}积分`,
  shortname,
  balance,
  pay_amount,
  ...more,
})
const wallet = (info: DeductionRow[], more: Partial<PayEntry> = {}): PayEntry => ({ type: 'wallet', name: '余额', info, ...more })

/**
 * is_vip belongs to the choices and not to the cashier's own fields, so it is taken out first. The
 * remaining fields are spread last and replace the defaults.
 */
function decide(payType: string, pay_type: PayEntry[], more: Partial<CashierChoice> & { is_vip?: number } = {}) {
  const { is_vip, ...choice } = more
  const decision = decidePayment({ payType, choices: { pay_type, is_vip }, chosenCoins: {}, pay_coin: '', ...choice })
  // An empty channel leaves a trailing space, which is why paying by wechat is expected as "pay ".
  return decision.step === 'refuse' ? decision.notice : `${decision.step} ${decision.money_payment}`
}

const short = coin('VQC', '0.1', '0.30')
const shortVT = coin('VT', '0', '1')
/**
 * Equal as numbers though not as text: the rule refuses only below the share, so 0.30 covers 0.3.
 */
const covered = coin('VQC', '0.30', '0.3')
/**
 * These wallets have no pay_list, so balanceChannel finds neither a coin nor a way to pay the rest
 * and answers with nothing after the space.
 */
const password = 'password '

// A VIP mark of whatever number stops at the first short coin; otherwise each short coin gets its
// own line. A single VT row with no picked coin is held against the entry's amount, 0 < 1 here,
// and goes by the entry's pay_type, or by the coin's name when there is none.
test.each([
  ['nothing chosen', decide('', []), '请选择支付方式'],
  ['an outside provider', decide('wechat', []), 'pay '],
  ['a provider for the rest', decide('wechat_2', []), 'pay wechat_2'],
  ['no wallet on the list', decide('wallet', []), password],
  ['points never test a balance', decide('xfpay', [wallet([short, short])]), password],
  ['VIP: the first short coin', decide('wallet', [wallet([covered, short, shortVT])], { is_vip: 1 }), 'VQC积分余额不足'],
  ['VIP by any mark: the first short coin', decide('wallet', [wallet([covered, short, shortVT])], { is_vip: 3 }), 'VQC积分余额不足'],
  ['VIP: all covered to the cent', decide('wallet', [wallet([covered, covered])], { is_vip: 1 }), password],
  ['two rows: every short coin is named, VT too', decide('wallet', [wallet([short, shortVT])]), 'VQC积分的余额不足，请充值\nVT积分的余额不足，请充值'],
  ['two rows, one of them short', decide('wallet', [wallet([covered, shortVT])]), 'VT积分的余额不足，请充值'],
  ['one row of VT', decide('wallet', [wallet([shortVT], { amount: '1', pay_type: 'VT余额' })]), 'VT余额不足，请充值'],
  ['one row of VT without a label', decide('wallet', [wallet([shortVT], { amount: '1' })]), 'VT积分不足，请充值'],
  ['one row of a picked coin', decide('wallet', [wallet([short], { amount: '1' })], { pay_coin: 'VQC' }), 'VQC积分的余额不足，请充值'],
  ['one row of another coin', decide('wallet', [wallet([short], { amount: '1' })]), 'VQC积分的余额不足，请充值'],
  ['one row of another coin that covers its share', decide('wallet', [wallet([covered], { amount: '1' })]), password],
])('what a buyer hears on "确认支付": %s', (_name, heard, expected) => expect(heard).toBe(expected))

test('a picked coin counts for its own row of its own entry only', () => {
  const rich = { shortname: 'TT', coin_name: '通证', balance: '99' }
  const rows = [coin('VQC', '0', '5', { pay_coin: [rich, { shortname: 'VQC', balance: '0' }] }), covered]
  // The jmpay entry comes first to put the wallet at place 1: places count through the whole list,
  // not through the wallets.
  const entries = [wallet([], { type: 'jmpay' }), wallet(rows)]
  // "1/0" is the second entry's first row: TT's 99 covers its 5, while VQC's 0 would not.
  expect(decide('wallet', entries, { chosenCoins: { '1/0': 'TT' } })).toBe(password)
  // Another entry, another row and the entry as a whole: none of these keys reaches row "1/0",
  // which stays with VQC.
  expect(decide('wallet', entries, { chosenCoins: { '0/0': 'TT', '1/1': 'TT', '1': 'TT' } })).toBe('VQC积分的余额不足，请充值')
})

test('the balance names the coin it is paid with, the last of several, or else the way to pay the rest', () => {
  // An empty pay_list marks an entry that names its coin; an undefined one doesn't count as empty.
  const entry = (pay_coin: string, pay_list: PayEntry['pay_list']) => wallet([], { pay_coin, pay_list })
  const rest = [{ type2: 'wechat_2', name: '微信' }]
  expect(decide('wallet', [entry('VQC', rest), entry('VT', undefined)])).toBe('password wechat_2')
  expect(decide('wallet', [entry('VQC', []), entry('VT', []), entry('TT', rest)])).toBe('password VT')
})

// The expected columns stand in the order nearby shop, takeaway, AI, the same as the functions
// mapped below.
test.each([
  ['xfpay', 'pay:', 'pay:xfpay', 'password:'],
  ['wechat', 'pay:', 'pay:wechat', 'pay:'],
  ['alipay_2', 'pay:alipay_2', 'pay:alipay_2', 'pay:'],
  ['sign_pay', 'password:VT', 'password:VT', 'pay:'],
  ['wallet', 'password:VT', 'password:VT', 'password:'],
])('%s asks for the password and names its channel as the nearby-shop, takeaway and AI servers expect', (payType, ...expected) => {
  const choices = { pay_type: [{ type: 'wallet', name: '钱包', pay_coin: 'VT', pay_list: [] }] }
  // Joining the values relies on step being written before money_payment in each decision.
  const steps = [decideNearbyShopPayment, decideTakeawayPayment, decideAssistantPayment].map(decide =>
    Object.values(decide({ payType, choices, chosenCoins: {}, pay_coin: '' })).join(':'),
  )
  expect(steps).toEqual(expected)
})

// Rows decide first, then the entry's own share, then the whole amount of 20. So 9.99 < 10 refuses
// despite the entry's 99, and 5 of 5 passes although it is below 20. An empty balance is not taken
// for zero.
test.each<[string, Partial<PayEntry>, string | undefined]>([
  ['a short row', { balance: '99', info: [{ name: '积分', balance: '9.99', pay_amount: '10' }] }, '积分余额不足'],
  ['covered rows, whatever the entry has', { balance: '0', info: [{ name: '积分', balance: '10.0', pay_amount: '10' }] }, undefined],
  ['a short share', { balance: '4', pay_amount: '5', pay_list: [{ type2: 'wechat_2', name: '微信' }] }, '签到余额不足'],
  ['a covered share', { balance: '5', pay_amount: '5', pay_list: [{ type2: 'wechat_2', name: '微信' }] }, undefined],
  ['a balance below the whole amount', { balance: '9' }, '签到余额不足'],
  ['no balance told', { balance: '' }, undefined],
])("a shop's cashier tests %s", (_, entry, notice) => {
  const choices = { pay_amount: '20', pay_type: [{ type: 'sign_pay', name: '签到', ...entry }] }
  const decision = decideNearbyShopPayment({ payType: 'sign_pay', choices, chosenCoins: {}, pay_coin: '' })
  expect(decision).toMatchObject(notice ? { step: 'refuse', notice } : { step: 'password' })
})

test('a picked coin without a balance of its own has its row’s', () => {
  // TT brings no balance, so the row's 9 is held against the 5; counting it as zero would refuse.
  const row = coin('VQC', '9', '5', { pay_coin: [{ shortname: 'TT' }] })
  const decision = decideNearbyShopPayment({ payType: 'wallet', choices: { pay_type: [wallet([row])] }, chosenCoins: { '0/0': 'TT' }, pay_coin: '' })
  expect(decision.step).toBe('password')
})
