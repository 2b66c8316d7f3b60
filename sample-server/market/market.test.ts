/*
 * Plays the market through its public calls and checks the balances that remain, so that a wrong
 * order of debits and credits shows up as a wrong sum. Each test starts from a world of its own
 * and moves its clock by hand where time matters.
 */
import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'
import { day, minute } from '../time.ts'
import { balanceOf } from '../wallet/ledger.ts'

const paypass = '246810'

test('of two sellers only one fills an order, and the other has lost nothing', async () => {
  const { world, as } = testWorld()
  await as('lisi2024').call('wallet.place_order2', { type: 'buy', shortname: 'VQC', price: '2.9', num: '10', buy_type: '1', paypass })
  const [order] = (await as().call('wallet.otc_order_list2')).list
  // The sale takes the whole rest, 3.44 pieces, which is 10 divided by 2.9 and cut to two
  // decimals.
  const sale = { type: 'sell', order_id: order!.id, num: order!.last_num, paypass }
  const replies = await Promise.all([as().ask('wallet.place_order2', sale), as('anran101').ask('wallet.place_order2', sale)])
  expect(replies.map(({ code }) => code)).toEqual([1, 0])
  // The seller gets 3.44 × 2.9 = 9.976 VT and gives 3.44 VQC plus a fee of 0.172. The buyer had 10
  // VT held, so 0.024 comes back when the order closes.
  const balances = [7, 8, 101].map(id => [balanceOf(world, id, 'VT'), balanceOf(world, id, 'VQC')].join(' '))
  expect(balances).toEqual(['109.9760 96.3880', '490.0240 203.4400', '1000.00 100.0000'])
})

test('a transfer whose fee doesn’t fit takes nothing', async () => {
  const { world, as } = testWorld()
  expect(await as().ask('wallet.transfer_in', { account_id: 703, to_uid: 8, num: '100', paypass })).toMatchObject({ msg: '手续费不足' })
  expect(await as().ask('wallet.transfer_in', { account_id: 803, to_uid: 9, num: '1', paypass })).toMatchObject({ msg: '账户不存在' })
  expect([7, 8].map(id => balanceOf(world, id, 'VQC'))).toEqual(['100.0000', '200.0000'])
})

test.each([1, 2, 3, 4, 5, 6, 7, 8])('the candles of period %i end at the price of now, and the running one comes again', async type => {
  const { world, as } = testWorld()
  const whole = (await as().call('wallet.trade_kline', { type, id: 0 }))!
  expect(whole.createlist.length).toBeGreaterThan(30)
  expect(whole.createlist.at(-1)!.close).toBe(3)
  expect(whole.createlist.filter(({ open, close, high, low }) => low > Math.min(open, close) || high < Math.max(open, close))).toEqual([])
  world.advance(minute)
  // The id sent back is that of the last finished candle, so the reply starts with the one that
  // was still running.
  const fresh = (await as().call('wallet.trade_kline', { type, id: whole.max_id }))!
  expect(fresh.createlist[0]!.timestamp).toBe(whole.createlist.at(-1)!.timestamp)
})

test('a package releases exactly what it has promised, and then ends', async () => {
  const { world, as, control } = testWorld()
  control('market/package', { username: 'zhangsan1', worth: '33.33' })
  const [mill] = (await as().call('wallet.vq_index')).my_mill_list
  await as().call('wallet.active_mill', { mill_order_id: mill!.id, paypass })
  expect(await as().ask('wallet.active_mill', { mill_order_id: mill!.id, paypass })).toMatchObject({ code: 0 })
  // Forty days outlast the thirty releases, so one release too many would show in the total.
  world.advance(40 * day)
  expect(await as().call('wallet.vq_index')).toMatchObject({ income_total: mill!.need_release_num, my_mill_list: [{ status: 2 }] })
  expect(balanceOf(world, 7, 'VT')).toBe('66.67')
})
