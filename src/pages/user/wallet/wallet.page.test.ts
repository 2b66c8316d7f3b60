/*
 * Drives the wallet pages through the whole app against a test server. Several tests replace a
 * reply with one that is held back, so that they can look at the page, or tap it again, while a
 * request is still running.
 */
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp } from '../../../../tests/app'

test('the total is the sum of the accounts that are shown, and only it can be hidden', async () => {
  const app = await openApp('/pages/user/wallet/index', { signedIn: true })
  await app.sees('≈440.00元')
  await app.tap('添加')
  await app.tap('在钱包中显示金积分')
  await app.sees('已从钱包隐藏')
  await app.back()
  // Hiding the coin takes its 40.00 out of the sum: 440.00 becomes 400.00.
  await app.sees('≈400.00元')
  await app.tap('隐藏金额')
  await app.sees('≈***元')
  // Only the total is masked; the amount of a single account stays readable.
  await app.sees('≈￥300.00')
  await app.tap('生态积分')
  await app.arrives('/pages/wallet/jifen/ecology?id=703')
})

test('coins can be shown and hidden quickly one after the other, and no tap counts twice', async () => {
  const app = await openApp('/pages/wallet/asset/index', { signedIn: true })
  const late = lateReply()
  await app.reply('newadd.coin_show', late)
  await app.tap('在钱包中显示金积分')
  // The first request is still unanswered, so this second tap on the same coin must be dropped,
  // while the tap on another coin goes through: two requests, not three.
  await app.tap('在钱包中显示金积分')
  await app.tap('在钱包中显示生态积分')
  await app.sends('newadd.coin_show', 2)
  late.release()
  await app.sees('已从钱包隐藏')
  expect(app.sent('newadd.coin_show')).toEqual([{ coin_id: 4, show_status: 0 }, { coin_id: 3, show_status: 0 }])
})

test('an account shows what it knew at once, but never under a filter or from one', async () => {
  const app = await openApp('/pages/wallet/jifen/consume?id=701', { signedIn: true })
  await app.sees('期初余额')
  const filtered = heldReply()
  await app.reply('wallet.transfer_record', filtered)
  await app.tap('筛选')
  await app.tap('支出')
  // The filtered answer is still held, so a remembered, unfiltered record showing here would be
  // wrong.
  await app.seesNot('期初余额')
  filtered.release()
  await app.sees('暂无数据~')

  // With both answers held, whatever shows after the reload can only come from what was
  // remembered.
  await app.reply('wallet.transfer_record', heldReply())
  await app.reply('wallet.account_info', heldReply())
  await app.reload()
  await app.sees('我的消费积分 100.00')
  await app.sees('期初余额')
})

test('after a look at another app a long list of records is as long as before, with what has come in since', async () => {
  let latest = '早餐'
  // Ten rows a page, and only the first page carries the changing note. The two notes stand side
  // by side only where row 10 meets row 11, which proves that both pages are in the list.
  const records = ({ page }: Record<string, unknown>) => ({ code: 1, data: { list: Array(10).fill({ note: Number(page) === 1 ? latest : '期初余额' }), last_page: 2 } })
  const app = await openApp('/pages/wallet/jifen/ecology?id=703', { signedIn: true, replies: { 'wallet.transfer_record': records } })
  await app.sees('早餐')
  await app.scrollToEnd()
  await app.sees('早餐 期初余额')
  latest = '午餐'
  // Coming back must read both pages again, not just the first, or the list would shrink to ten
  // rows.
  await app.looksElsewhere()
  await app.sees('午餐 期初余额')
})

test('a shopkeeper finds the shop’s income apart from their own', async () => {
  const app = await openApp('/pages/wallet/jifen/consume?id=801', { signedIn: 'lisi2024' })
  await app.tap('营收记录')
  // The id comes from the page's query and so stays text, while the coin is a number.
  expect(await app.sends('take.shop_income_log')).toMatchObject({ id: '801', coin_id: 1 })
  await app.tap('提现/划转')
  await app.arrives('/pages/user/wallet/withdraw?id=0&coin_id=1')
})
