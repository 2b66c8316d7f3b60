/*
 * Opens the scan payment page in a running app and checks its fee line, its guard against paying
 * twice and its refusal of an unknown code. State has to outlast a visit elsewhere, so two tests
 * leave the page and return before they look again.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { tapPassword } from '../../../../tests/scenes/wallet'

const page = '/pages/user/citys/payment?shop_hash=tovami-shop-21'

test('another coin empties the amount, and its price sets the fee, also after a look elsewhere', async () => {
  const app = await openApp(page, { signedIn: true })
  await app.type('输入数量', '10.123456')
  // Surplus decimals are cut off, not rounded, which would give 10.1235.
  expect(await app.find('.amount input').inputValue()).toBe('10.1234')
  await app.tap('消费积分')
  await app.tap('生态积分')
  await app.sees('将扣除约 0.00消费积分')
  await app.type('输入数量', '20')
  await app.open('/pages/user/food/allFood')
  await app.back()
  expect(await app.sends('user.scan_info', 3)).toMatchObject({ pay_coin: null })
  await app.sees('将扣除约 0.30消费积分')
})

test('who scans and pays again after a lost answer is told first that the points may have gone', async () => {
  const app = await openApp(page, { signedIn: true, replies: { 'user.scan_score_transfer': 'lost' } })
  await app.type('输入数量', '5')
  await app.tap('确认付款')
  await app.tap('确认交易')
  await tapPassword(app)
  await app.sees('结果尚未确认')
  await app.open('/pages/user/food/allFood')
  await app.open(page)
  // The mark of the lost answer is stored by user and code, so the reopened page still asks before
  // its confirmation sheet.
  await app.tap('确认付款')
  await app.sees('积分可能已经扣除')
  await app.tap('暂不付款')
  await app.seesNot('确认交易')
})

test('a code that belongs to no shop offers no payment', async () => {
  const app = await openApp('/pages/user/citys/payment?shop_hash=hello', { signedIn: true })
  await app.sees('无法识别该收款码')
  await app.seesNot('确认付款')
})
