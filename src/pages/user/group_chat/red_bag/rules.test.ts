/*
 * Tests the money rules without the app: typed figures, the cost and stops of a red packet, the
 * tidying and refusal of a transfer, and the wallet links. Small builders make a coin and a draft,
 * and a case changes only what it is about. Packet cases run through both sets of rules side by
 * side, so each row shows where the composer and the page differ.
 */
import { expect, test } from 'vitest'
import type { ChatCoin } from '@/records/chat-money'
import { typedAmount, typedCount } from './amounts'
import { walletOfPacket, walletOfTransfer } from './links'
import { packetCost, packetInConversation, packetOnPage, packetStop, type PacketDraft } from './packet-rules'
import { tidyAmount, transferInConversation, transferOnPage, transferProblem } from './transfer-rules'

/**
 * Holds just the fields that the rules read. The balance of 1000 is high enough to stay out of
 * cases about other limits.
 */
const coin = (shortname: string, coin_price_now: string, balance = '1000') => ({ shortname, coin_price_now, balance }) as ChatCoin
/**
 * No two limits are equal, so the number in a toast tells which one was applied.
 */
const limits = {
  packet_one_max_money: 50,
  rand_packet_one_max_money: 200,
  rand_packet_one_max_count: 100,
  normal_packet_one_max_money: 20,
  one_transfer_max_money: 1000,
  one_transfer_min_money: 1,
  transfer_decimal_count: 2,
}
/**
 * Starts as a lucky packet at a price of 1, where cost and amount are the same figure.
 */
const draft = (changes: Partial<PacketDraft>): PacketDraft => ({ bag_type: 1, amount: '', count: '', coin: coin('VT', '1'), limits, ...changes })

// 0.29 is here because floating point makes 0.29 times 100 slightly less than 29, and a cut would
// then leave 0.28. The 1.5 without a closing zero shows that the page cuts but doesn't pad.
test.each<[Partial<PacketDraft>, string, string]>([
  [{ amount: '0.29' }, '0.29', '0.29'],
  [{ amount: '2', coin: coin('VT', '3') }, '0.66', '0.66'],
  [{ amount: '2', coin: coin('VQC', '3') }, '0.6666', '0.66'],
  [{ bag_type: 2, amount: '0.5', count: '3' }, '1.50', '1.5'],
  [{ coin: coin('VQC', '3') }, '0.0000', '0.00'],
])('the cost is cut digit by digit: %j', (changes, inConversation, onPage) => {
  expect([packetInConversation, packetOnPage].map(rules => packetCost(rules, draft(changes)))).toEqual([inConversation, onPage])
})

// Eleven shares of 20 pass in the conversation, which limits the single share to 20, but stop on
// the page, which holds the whole 220 against 200. In the last row 30 at a price of 3 costs
// exactly the balance of 10, and equal is enough.
test.each<[Partial<PacketDraft>, unknown, unknown]>([
  [{ amount: '200', count: '100' }, undefined, undefined],
  [{ amount: '200.01', count: '1' }, '最大金额为200', '最大金额为200'],
  [{ amount: '2000', count: '101' }, 'warned', 'balance'],
  [{ amount: '2000' }, 'balance', 'balance'],
  [{ amount: '5' }, '请输入红包个数', '请输入红包个数'],
  [{ amount: '999', count: '999', limits: {} }, undefined, undefined],
  [{ bag_type: 2, amount: '5' }, '请输入金额', '请输入金额'],
  [{ bag_type: 2, amount: '20', count: '11' }, undefined, '单个红包最大金额为200'],
  [{ bag_type: 2, amount: '20.01', count: '1' }, '单个红包最大金额为20', undefined],
  [{ bag_type: 3, amount: '2000' }, '请选择收款人', '请选择收款人'],
  [{ bag_type: 0, amount: '50.01' }, '最大金额为50', undefined],
  [{ bag_type: 0, amount: '30', coin: coin('VQC', '3', '10.0000') }, undefined, undefined],
])('a red packet is stopped by the first check that it fails: %j', (changes, inConversation, onPage) => {
  const stops = [packetInConversation, packetOnPage].map(rules => packetStop(rules, draft(changes)))
  expect(stops.map(stop => (typeof stop === 'object' ? stop.toast : stop))).toEqual([inConversation, onPage])
})

test('an amount below 1 can be typed, and no third decimal', () => {
  expect(['0', '0.', '0.5', '1.239', '-3', '123456789012'].map(typedAmount)).toEqual(['0', '0.', '0.5', '1.23', '', '1234567890'])
})

test('a count of 3.7 becomes 3, pasted or key by key', () => {
  // Key by key the text goes "3", "3.", "3.7", and the last step drops point and digit together.
  expect([typedCount('3.7'), [...'3.7'].reduce((text, key) => typedCount(text + key), '')]).toEqual(['3', '3'])
})

// With no decimals 0.5 is cut to 0. The conversation raises that to the least amount, 1, since
// something above zero was typed; "0." was never above zero and is emptied. The page leaves its
// 0.00 standing.
test.each([
  [transferInConversation, '5', 2, '5.00', ''],
  [transferInConversation, '1.23', 0, '1', ''],
  [transferInConversation, '0.5', 0, '1', '最小转账金额：1'],
  [transferInConversation, '0.', 2, '', '请检查转账金额'],
  [transferOnPage, '0.001', 2, '0.00', '请检查转账金额'],
  [transferOnPage, '', 2, '', ''],
])('a transfer is tidied when its field is left (%#)', (rules, typed, transfer_decimal_count, amount, toast) => {
  expect(tidyAmount(rules, typed, { ...limits, transfer_decimal_count })).toEqual({ amount, toast })
})

// 300 at a price of 3 costs 100 and is just covered, while 60 at 0.5 costs 120 and isn't. The
// largest amount is held against the typed money instead: 1000.01 is refused though it costs about
// 333. Without limits the transfer stays shut.
test.each([
  ['300', coin('VQC', '3', '100'), limits, ''],
  ['60', coin('VT', '0.5', '100'), limits, '余额不足'],
  ['1000', coin('VQC', '3'), limits, ''],
  ['1000.01', coin('VQC', '3'), limits, '可转账的最大金额为1000'],
  ['5', coin('VT', '1'), {}, '请检查转账金额'],
])('a transfer of %s is tested by its cost in the coin', (amount, paidIn, known, problem) => {
  expect(transferProblem(amount, paidIn, known)).toBe(problem)
})

test('red packets and transfers lead to opposite wallet pages', () => {
  // One account id serves all four cases, so only the coin and the kind of payment can change the
  // path.
  const accounts = ['VT', 'VQC'].map(name => ({ coin: name, coin_name: '', account_id: 701 }))
  expect([...accounts.map(walletOfPacket), ...accounts.map(walletOfTransfer)]).toEqual([
    { path: '/pages/wallet/jifen/consume', query: { id: 701 } },
    { path: '/pages/wallet/jifen/ecology', query: { from: 'chat', id: 701 } },
    { path: '/pages/wallet/jifen/ecology', query: { id: 701 } },
    { path: '/pages/wallet/jifen/consume', query: { id: 701 } },
  ])
})
