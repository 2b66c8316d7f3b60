/*
 * Walks through online and offline recharges in a running app, from the choice of an amount to the
 * balance that results. The offline tests cover the picture upload, the voucher and the page where
 * the payment ends.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { balancesOf, enterPassword } from '../../../../tests/scenes/wallet'

const account = '/pages/wallet/jifen/consume?id=701'
const recharge = '.van-button--primary:has-text("充值")'

// Both start from 100.00 and add 50; `chongzhi` brings 5 more on top, `chongzhi2` nothing.
test.each([
  ['chongzhi', '155.00'],
  ['chongzhi2', '150.00'],
])('%s: a cancelled payment can be tried again, and the paid one arrives', async (page, VT) => {
  const app = await openApp(`/pages/wallet/operate/${page}`, { signedIn: true })
  await app.tap('50元')
  await app.tap(recharge)
  // Opening the choice of methods must not select one, so confirming at once only brings the
  // reminder.
  await app.seesNot('扫码支付')
  await app.tap('确定')
  await app.sees('请选择充值方式')
  await app.tap('支付宝支付')
  await app.tap('确定')
  await app.tap('取消')
  await app.tap(recharge)
  await app.tap('确定')
  await app.tap('确认支付')
  await app.arrives('/pages/user/wallet/index')
  expect(await balancesOf(app)).toMatchObject({ VT })
})

test('an offline payment shows its real amount, ends on the account, and arrives after its review', async () => {
  const app = await openApp(account, { signedIn: true, now: new Date() })
  await app.tap('充值')
  await app.tap('100元')
  await app.tap(recharge)
  await app.tap('银行卡转账')
  await app.tap('确定')
  await app.sees('银行卡 支付宝 收款人')
  await app.sees('招商银行深圳科技园支行')
  await app.back()
  await app.tap('已付款，下一步')
  await app.sees('充值金额 ￥100.00')
  await app.tap('上传')
  await app.sees('请先上传图片')
  await app.choosePictures('添加图片')
  await app.tap('上传')
  await enterPassword(app)
  // The voucher carries `amount` 3 although the page shows ￥100.00; the two must not be mixed up.
  expect(await app.sends('wallet.within_voucher')).toMatchObject({ amount: '3', bank_id: '1', pay_pass: '246810', path: [expect.any(String)] })
  await app.arrives(account)
  // Sending the voucher credits nothing yet. After the review the balance grows by 112, of which
  // the list shows 100 as the recharge.
  expect(await balancesOf(app)).toMatchObject({ VT: '100.00' })
  await app.skip(60)
  await app.reload()
  await app.sees('线下充值 成功 +100')
  expect(await balancesOf(app)).toMatchObject({ VT: '212.00' })
})

test('a payment’s picture that comes back without its address is uploaded again before the voucher goes out', async () => {
  // Has `url` but no `fullurl`. Only the latter counts as uploaded, and it is what goes into
  // `path`.
  const noAddress = { code: 1, data: { url: '/uploads/1.png' } }
  const app = await openApp('/pages/wallet/operate/up_load?order_no=R1&bank_id=1&price=3', { signedIn: true, replies: { 'common.upload': noAddress } })
  await app.choosePictures('添加图片')
  await app.tap('上传')
  await app.sees('有图片未能上传')
  const fullurl = 'https://pictures.example/1.png'
  await app.reply('common.upload', { code: 1, data: { fullurl } })
  await app.tap('重新上传')
  await app.tap('.van-button--primary')
  await enterPassword(app)
  expect(await app.sends('wallet.within_voucher')).toMatchObject({ path: [fullurl] })
})

test('who leaves an offline payment that began without an account is asked, and ends on the wallet home', async () => {
  // With an empty `sid`, `roadsEnd` yields the wallet home instead of an account.
  const app = await openApp('/pages/wallet/operate/mony_way?amount=1&sid=', { signedIn: true })
  await app.tap('返回')
  await app.tap('确认返回')
  await app.arrives('/pages/user/wallet/index')
})
