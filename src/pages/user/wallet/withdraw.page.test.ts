/*
 * Plays withdrawals and transfers from the form to the balances, with the test server keeping the
 * accounts. Most tests follow one path: choose a method, enter an amount, submit, give the
 * password, then compare the request sent and the balances left. Replies are delayed, lost or
 * refused on the way to show that money leaves only for the account in sight and that a failure is
 * told.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp, type App } from '../../../../tests/app'
import { balancesOf, enterPassword, valueOf } from '../../../../tests/scenes/wallet'

const coinAccount = '/pages/user/wallet/withdraw?id=701&coin_id=1'
/**
 * Matches the button only while it is enabled.
 */
const submit = '.van-button--primary:not([disabled]):has-text("提现")'

async function chooseMethod(app: App, method: string): Promise<void> {
  await app.tap('提现方式')
  await app.tap(`.van-radio:has-text("${method}")`)
  await app.tap('确定')
}

test('a withdrawal takes the amount and its fee, and the account’s log follows its review', async () => {
  const app = await openApp('/pages/wallet/jifen/consume?id=701', { signedIn: true, now: new Date() })
  await app.tap('提现')
  await chooseMethod(app, '银行卡')
  await app.sees('6225880012345677 [张三]')
  // Typed key by key, so that the field's own handling of input runs; the leading zeros are gone
  // from the amount sent below.
  await app.page.getByLabel('提现金额').pressSequentially('0010.05')
  await app.sees('0.10050000 生态积分')
  await app.tap(submit)
  await enterPassword(app)
  await app.sees('您的申请提现已提交')
  expect(app.sent('money.withdraw_v2')).toEqual([{ type: 'bank', amount: '10.05', paypass: '246810', bank_id: 70, account_id: 701, coin_id: '1' }])
  // 100 less 10.05 leaves 89.95. The fee of 1%, 0.1005, is taken from the other account: 100 less
  // 0.1005 is 99.8995.
  expect(await balancesOf(app)).toMatchObject({ VT: '89.95', VQC: '99.8995' })
  await app.tap('查看记录')
  await app.sees('提现到银行卡 待审核 -10.05')
})

test('a late answer about the former method never sends the money to that account', async () => {
  const app = await openApp('/pages/user/wallet/withdraw2?sid=703', { signedIn: true })
  await app.sees('可用')
  const late = lateReply()
  await app.reply('wallet.withdraw_data', late)
  await chooseMethod(app, '银行卡')
  // The first request came with the page, the second with the choice of the bank card. Waiting for
  // it makes sure that the delayed answer is the one about the bank.
  await app.sends('wallet.withdraw_data', 2)
  // The former figures are still in sight and fill in the amount, yet submitting must fail,
  // because the bank account isn't known yet.
  await app.tap('全部')
  await app.tap(submit)
  await app.sees('提现信息尚未加载')
  await app.reply('wallet.withdraw_data', undefined)
  await chooseMethod(app, '支付宝')
  await app.sees('user7@tovami.example')
  // The bank's answer arrives after the one for 支付宝 and must not replace it: the request below has
  // to carry bank_id 71.
  late.release()
  await app.tap('全部')
  await app.tap(submit)
  await enterPassword(app)
  await app.sees('申请成功')
  expect(app.sent('money.act_withdraw')).toEqual([{ type: 'alipay', amount: '100.0000', paypass: '246810', bank_id: 71 }])
  // Here the accounts swap roles: the 100 leaves VQC, and the fee of 2 comes out of VT.
  expect(await balancesOf(app)).toMatchObject({ VT: '98.00', VQC: '0.0000' })
})

test('a lost answer shows the balance that holds, and a fee that can’t be paid leads to the market', async () => {
  // 0.5 covers the fee for one withdrawal of 40, which is 0.4, but the remaining 0.1 can't cover a
  // second.
  const before = (app: App) => app.control('balances', { username: 'zhangsan1', VQC: '0.5' })
  const app = await openApp(coinAccount, { signedIn: true, replies: { 'money.withdraw_v2': 'lost' }, before })
  await chooseMethod(app, '银行卡')
  await app.type('提现金额', '40')
  await app.tap(submit)
  await enterPassword(app)
  await app.sees('结果尚未确认')
  // The server did carry out the withdrawal, 100 less 40; only its answer was lost, so the form
  // has to read the balance again.
  await app.sees('60.00 消费积分')
  await app.tap(submit)
  await app.tap('立即前往')
  await app.arrives('/pages/wallet/pool?from=other')
})

test('without the figures the form says what is missing, and a refusal of any code is told', async () => {
  const replies = { 'wallet.withdraw_data': { code: 0, msg: '维护中' }, 'money.withdraw_v2': { code: 2, msg: '今日次数已用完' } }
  const app = await openApp(coinAccount, { signedIn: true, replies })
  await app.sees('可用 0.00')
  // With no figures at all, the missing method is named before the server's refusal.
  await app.tap(submit)
  await app.sees('请选择提现方式')
  await app.reply('wallet.withdraw_data', undefined)
  await chooseMethod(app, '银行卡')
  await app.sees('修改')
  await app.type('提现金额', '20')
  await app.tap(submit)
  await enterPassword(app)
  await app.sees('今日次数已用完')
  // A refusal keeps the amount for another try; only a success empties the field.
  expect(await valueOf(app, '提现金额')).toBe('20')
})

test('only the rule’s methods are offered, and a missing account is added on the way', async () => {
  // The rule names a single method, so the others must vanish from the choice.
  const app = await openApp(coinAccount, { signedIn: true, replies: { 'money.walletRule': { code: 1, data: { methods: ['wechat'] } } } })
  await app.tap('提现方式')
  await app.sees('微信')
  await app.seesNot('银行卡')
  await app.tap('确定')
  await app.tap('添加')
  await app.sees('绑定微信收款')
  await app.type('真实姓名', '张三')
  await app.type('微信账号', 'zs_wx')
  await app.tap('绑定')
  // A picture is required as well, and no password is asked for until it is there.
  await app.sees('请上传图片')
  await app.choosePictures('添加图片')
  await app.tap('绑定')
  await enterPassword(app)
  await app.sees('zs_wx [张三]')
})

// The coin decides the request: 6 goes without a coin_id, 1 uses the v2 key and sends it. Both end
// up in the same balance.
test.each([
  ['6', 'company.shop_income_transfer', {}],
  ['1', 'company.shop_income_transfer_v2', { coin_id: '1' }],
] as const)('a shop’s income in coin %s moves into its account', async (coin, key, fields) => {
  const before = (app: App) => app.control('funds/earn', { username: 'lisi2024', purse: 'store', amount: '36.50' })
  const app = await openApp(`/pages/user/wallet/withdraw?id=0&coin_id=${coin}`, { signedIn: 'lisi2024', before })
  await app.tap('划转')
  // One hundredth more than the 36.50 earned.
  await app.type('输入划转金额', '36.51')
  await app.tap('确认转出')
  await app.sees('请检查划转金额')
  await app.tap('全部')
  await app.reply(key, { code: 2, msg: '结算中，请稍后划转' })
  await app.tap('确认转出')
  await enterPassword(app)
  await app.sees('结算中，请稍后划转')
  await app.reply(key, undefined)
  await app.tap('确认转出')
  await enterPassword(app)
  await app.sees('划转成功')
  // The first request was the refused one, so the second is compared; after a refusal the password
  // has to be given again.
  expect(app.sent(key)[1]).toEqual({ ...fields, paypass: '246810', amount: '36.50' })
  expect(await balancesOf(app, 'lisi2024')).toMatchObject({ VT: '536.50' })
})

test('share money below the minimum is raised, needs a second tap, and then stands in its log', async () => {
  const app = await openApp('/pages/user/wallet/wechat', { signedIn: true })
  await app.tap(submit)
  // An empty balance is told before the missing method, since none has been chosen yet.
  await app.sees('余额不足，快去邀请好友注册')
  await app.tap('我知道了')
  await app.control('funds/earn', { username: 'zhangsan1', purse: 'share', amount: '30' })
  await chooseMethod(app, '支付宝')
  await app.type('提现金额', '5')
  await app.tap(submit)
  await app.sees('满10元可转出')
  expect(await valueOf(app, '提现金额')).toBe('10')
  // The tap that raised the amount must not go on to the payment as well.
  await app.seesNot('Tovami安全键盘')
  await app.tap(submit)
  await enterPassword(app)
  await app.tap('查看记录')
  await app.sees('10.00 元 审核中')

  await app.back()
  await app.tap('转出')
  // 30 earned less the 10 withdrawn.
  await app.sees('红包余额 20.00')
  await app.tap('全部')
  await app.tap('.van-button--primary:has-text("转出")')
  await enterPassword(app)
  await app.sees('您的转出申请已提交')
  // The remaining 20 moves into VT, making 120.00. VQC has fallen by 0.1 in all, which is 1% of
  // the 10 withdrawn.
  expect(await balancesOf(app)).toMatchObject({ VT: '120.00', VQC: '99.9000' })
})

test('who opens the form anew after a lost answer is warned before the money leaves again', async () => {
  const app = await openApp(coinAccount, { signedIn: true, replies: { 'money.withdraw_v2': 'lost' } })
  async function withdraw(phone: typeof app): Promise<void> {
    await chooseMethod(phone, '银行卡')
    await phone.type('提现金额', '40')
    await phone.tap(submit)
  }
  // The first attempt goes straight to the password, without a warning.
  await withdraw(app)
  await enterPassword(app)
  await app.sees('结果尚未确认')
  // A new window has none of the first form's state, so the warning must rest on something that
  // outlives the page.
  const second = await app.secondWindow(coinAccount)
  await withdraw(second)
  await second.tap('仍要提交')
  await enterPassword(second)
  await second.sees('申请成功')
})

test.each([
  ['withdraw?id=701&coin_id=1', 'wallet.withdraw_data', '2%', '满十元可提'],
  ['withdraw2?sid=703', 'wallet.withdraw_data', '2%', '满十元可提'],
  ['wechat', 'wallet.withdraw_data2', '2%', '次日到账'],
  ['transfer_out', 'wallet.share_money_transfer_info', '7%', undefined],
] as const)('%s shows its own fee and words, whatever else the server sends', async (route, key, rate, words) => {
  // One reply holds every field that the four pages might read, with different values, so a page
  // that picks the wrong one shows the wrong rate or words.
  const data = { balance: '100', fee: '2', fee_ratio: '7', note: '满十元可提', tips: '次日到账', fee_coin_name: '生态积分', fee_coin_price: '1' }
  const app = await openApp(`/pages/user/wallet/${route}`, { signedIn: true, replies: { [key]: { code: 1, data } } })
  await app.sees(`手续费 ${rate}`)
  // This reads the page at once, without waiting; the fee seen just before shows that the figures
  // have arrived. Comparing the whole list also rules out extra words.
  expect(await app.page.locator('.explanation').allTextContents()).toEqual(words ? [words] : [])
})

test.each([
  ['withdraw?id=701&coin_id=1', 'wallet.withdraw_data', '银行卡', '添加', '/pages/user/card/addCard'],
  ['withdraw2?sid=703', 'wallet.withdraw_data', '支付宝', '添加', '/pages/user/card/detail'],
  ['wechat', 'wallet.withdraw_data2', '微信', '去绑定', '/pages/user/info'],
] as const)('whoever %s refuses for want of an account can bind one', async (route, key, method, button, target) => {
  const app = await openApp(`/pages/user/wallet/${route}`, { signedIn: true, replies: { [key]: { code: 0, msg: '请先绑定收款账户' } } })
  await chooseMethod(app, method)
  await app.sees(`暂无信息 ${button}`)
  await app.tap(button)
  // Only the start of the hash is compared, because the target may carry a query.
  await app.page.waitForURL(url => url.hash.startsWith(`#${target}`))
})
