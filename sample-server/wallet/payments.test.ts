/*
 * Tests how money moves between the wallet, orders and outside payments. Each test calls start for
 * a world with a signed-in buyer, user 7, who begins with 100.00 VT and 100.0000 VQC. Its helpers
 * place an order, pull the provider's order information out of an answer and read both balances
 * afresh.
 */
import { expect, test } from 'vitest'
import { orderBookOf } from '../orders/orders.ts'
import { testWorld } from '../testing.ts'
import { refund } from './cashier.ts'
import { coinNamed, readAmount } from './coins.ts'
import { balanceOf, recordsOf, transfer } from './ledger.ts'

function start() {
  const { world, as, control } = testWorld()
  const buyer = as('zhangsan1')
  const order = async () => {
    await buyer.call('order.createOrderV4', { goods_list: [{ goods_id: 25, sku_price_id: 9, goods_num: 1 }], address_id: 1 })
    return orderBookOf(world).orders[0]!
  }
  const orderInfo = (data: unknown) => ({ order_info: (data as { pay_info: { pay_info: string } }).pay_info.pay_info })
  const balances = () => [balanceOf(world, 7, 'VT'), balanceOf(world, 7, 'VQC')]
  return { world, control, buyer, order, orderInfo, balances }
}

test('a recharge counts when the provider’s notice arrives, once', async () => {
  const { buyer, control, orderInfo, balances } = start()
  const { id } = (await buyer.call('wallet.recharge_v2', { id: 2 })) as { id: number }
  const order = orderInfo(await buyer.call('wallet.recharge_pay_v2', { id, type: 'alipay' }))
  expect(control('payment/open', order)).toMatchObject({ data: { amount: '50.00' } })
  expect(balances()[0]).toBe('100.00')
  control('payment/pay', order)
  control('payment/pay', order)
  // The 50.00 paid and 5.00 on top make 155.00; the second notice adds nothing, since isPaid is
  // already set.
  expect(await buyer.call('user.userData')).toMatchObject({ ptb_balance: '155.00' })
  expect(control('payment/pay', { order_info: 'made up' })).toMatchObject({ code: 0 })
})

test('the balance pays with the right password and enough money only, and once', async () => {
  const { buyer, control, order, balances } = start()
  const { order_sn } = await order()
  const attempt = async (paypass: string) => (await buyer.ask('money.prepay_v5', { order_sn, payment: 'wallet', paypass })).msg
  control('balances', { username: 'zhangsan1', VT: '9.99' })
  // 9.99 is too little for this order of 10.00, yet the wrong passwords are reported: the password
  // is checked before the money.
  expect([await attempt('000000'), await attempt(''), await attempt('246810')]).toEqual(['交易密码错误', '交易密码错误', '余额不足'])
  // Leaves 10.10 after one payment, enough for another, so the second refusal can't come from a
  // lack of money.
  control('balances', { username: 'zhangsan1', VT: '20.10' })
  expect([await attempt('246810'), await attempt('246810')]).toEqual(['支付成功', '订单已支付'])
  expect(balances()).toEqual(['10.10', '100.0000'])
})

test('coins that paid come back to the last digit, in parts and after their price has moved', async () => {
  const { world, buyer, order, balances } = start()
  const bought = await order()
  await buyer.call('money.prepay_v5', { order_sn: bought.order_sn, payment: 'wallet', paypass: '246810', score_pay_coin: 'VQC' })
  expect(balances()).toEqual(['100.00', '96.6666'])
  // At 4 the 10.00 would be worth only 2.5 VQC, less than the 3.33 or so it took, so a refund at
  // the current price would fail the last check.
  coinNamed(world, 'VQC').price = '4'
  const receipt = bought.receipt!
  refund(world, receipt, '退款', '3.33')
  // With 3.33 of 10.00 given back, 6.67 is left: 6.68 is one cent too many.
  expect(() => refund(world, receipt, '退款', '6.68')).toThrow('退款金额超过实付金额')
  // Without an amount the whole rest goes back, so the repeated call finds nothing to add.
  refund(world, receipt, '退款')
  refund(world, receipt, '退款')
  expect(balances()).toEqual(['100.00', '100.0000'])
})

test('money that a provider brings for an order that has expired goes into the wallet', async () => {
  const { world, buyer, control, order, orderInfo, balances } = start()
  const { id, order_sn } = await order()
  const payment = orderInfo(await buyer.call('money.prepay_v5', { order_sn, payment: 'wechat' }))
  // An hour outlasts the order, so the notice comes too late for it and the 10.00 is credited
  // instead.
  world.advance(3600)
  control('payment/pay', payment)
  expect(await buyer.call('order.detail', { id })).toMatchObject({ status: -2 })
  expect(balances()[0]).toBe('110.00')
})

test('a transfer arrives whole or not at all', () => {
  const { world } = start()
  const send = (amount: string) => () =>
    transfer(world, { coin: 'VT', amount, from: { userId: 7, note: '转给王五' }, to: { userId: 9, note: '来自张三' } })
  expect(send('100.01')).toThrow('余额不足')
  expect(send('-5')).toThrow('金额不正确')
  send('0.1')()
  send('0.2')()
  // As binary fractions 0.1 + 0.2 comes out slightly above 0.3; the ledger's sums are exact.
  expect([7, 9].map(userId => balanceOf(world, userId, 'VT'))).toEqual(['99.70', '0.30'])
  expect(recordsOf(world, 7, 'VT')[0]).toMatchObject({ amount: '-0.20', note: '转给王五' })
})

// Zero is refused here although the ledger accepts it, and 1e3 although Big can read it.
test.each(['', '0', '0.00', '-1', '1e3', '0.001', '1,5', 'NaN'])('"%s" is no amount', text => {
  expect(() => readAmount(text)).toThrow('金额不正确')
})
