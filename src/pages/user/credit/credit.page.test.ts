/*
 * Plays through buying quota for a pool and reading its log, on the purchase page and the credit
 * page. The tests choose a pool and an amount, confirm, and then compare the requests sent, since
 * the pool id and the channel in them decide what is paid. Replaced replies bring in the odd
 * cases: no pool id, no rows, an unusable channel, a closed pool.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../../tests/app'

const purchase = '/pages/user/credit/recharge'

test('quota is bought for the chosen pool, also after a cancelled payment, and its record shows it', async () => {
  const app = await openApp(purchase, { signedIn: true })
  await app.sees('50元')
  const held = heldReply()
  await app.reply('v2.quota.quota_list', held)
  await app.tap('消费授信池')
  await app.tap('推广授信池')
  // The new pool's amounts are still held, so the old pool's 50 must be gone already; otherwise it
  // could be bought for the wrong pool.
  await app.seesNot('50元')
  held.release()
  await app.tap('50元')
  for (const answer of ['取消', '确认支付']) {
    await app.tap('确认购买')
    await app.tap('确定')
    await app.tap(answer)
  }
  await app.sees('可用额度 150.00')
  // The first request belongs to the cancelled payment. The second, at index 1, must still carry
  // the chosen pool 2 and the amount.
  expect(app.sent('v2.quota.quota_pay')[1]).toEqual({ pool_id: 2, pay_id: 2, money: '50', type: 'wechat' })

  await app.open('/pages/user/credit/index')
  await app.sees('开户授信')
  await app.tap('消费授信池')
  await app.tap('推广授信池')
  await app.sees('购买授信额度 已到账 +150.00')
  await app.tap('减少')
  await app.sees('暂无数据~')
})

test('figures without a pool’s id and a log without rows end in the empty state', async () => {
  const replies = { 'user.user_credit_info': { code: 1, data: { available_amount: '7.00' } }, 'user.user_quota_log': { code: 1, data: {} } }
  const app = await openApp('/pages/user/credit/index', { signedIn: true, replies })
  await app.sees('可用额度 7.00')
  await app.sees('暂无数据~')
  expect(app.sent('user.user_quota_log')).toEqual([{ pool_id: 0, type: 0, tab: 'increase', page: 1 }])
})

test('a channel that the app can’t pay with is not paid with, and an unknown pool is sent as 0', async () => {
  // The channel that can't be used stands first, so the first confirmation ends in a message, and
  // alipay has to be picked by hand.
  const data = { pool_name: '别的池', recharge_money: [{ id: 1, quota: '10', react_num: '30' }], pay_type: { bank: '', alipay: '' } }
  const app = await openApp(purchase, { signedIn: true, replies: { 'v2.quota.quota_list': { code: 1, data } } })
  await app.sees('10元')
  await app.tap('确认购买')
  await app.tap('确定')
  await app.sees('当前无可用支付方式')
  await app.tap('确认购买')
  await app.tap('支付宝支付')
  await app.tap('确定')
  expect(await app.sends('v2.quota.quota_pay')).toEqual({ pool_id: 0, pay_id: 1, money: '10', type: 'alipay' })
})

test('the chosen pool and amount outlast a reload, and a pool that has closed since isn’t paid into', async () => {
  const app = await openApp(purchase, { signedIn: true })
  for (const target of ['消费授信池', '推广授信池', '50元']) await app.tap(target)
  await app.reload()
  await app.sees('推广授信池')
  for (const target of ['确认购买', '确定', '取消']) await app.tap(target)
  expect(await app.sends('v2.quota.quota_pay')).toMatchObject({ pool_id: 2, money: '50' })
  // Pool 2 was chosen and kept, but this list holds only pool 1, so after the reload the second
  // payment request must name pool 1.
  await app.reply('user.salary_list', { code: 1, data: { list: [{ id: 1, pool_name: '消费授信池' }] } })
  await app.reload()
  await app.sees('消费授信池')
  for (const target of ['确认购买', '确定', '取消']) await app.tap(target)
  expect(await app.sends('v2.quota.quota_pay', 2)).toMatchObject({ pool_id: 1 })
})
