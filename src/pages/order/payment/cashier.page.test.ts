/*
 * Tries the storefront cashier from the first look at an order to its result, with the wallet and
 * with outside providers. Orders come from another phone in the same world, while canned, held or
 * lost replies stand in for single requests. Many tests count the requests to money.prepay_v5 or
 * read what was sent, because the screen alone can't show that a payment started once or took the
 * right coin.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App, type AppOptions } from '../../../../tests/app'
import { otherPhone, payFromWallet } from '../../../../tests/scenes/orders'
import { tapPassword } from '../../../../tests/scenes/wallet'

/**
 * Every call places a fresh unpaid order, which the tests expect to cost 10.00. The options are
 * spread last, so a test can override the signed-in state or the world.
 */
async function openCashier(options: AppOptions = {}) {
  const phone = await otherPhone()
  const order = await phone.order()
  const app = await openApp(`/pages/order/payment/method?orderId=${order.id}`, { signedIn: true, world: phone.world, ...options })
  return { app, order }
}

async function payWith(app: App, provider: string, answer: string): Promise<void> {
  await app.tap('确认支付')
  await app.sees(`手机上此时会打开${provider}`)
  await app.tap(answer)
}

test('a wrong password is said in the keyboard, the right one pays', async () => {
  const { app, order } = await openCashier()
  await app.sees('余额：100.00')
  await payFromWallet(app, '111111')
  await app.sees('您的支付密码不正确')
  await tapPassword(app)
  await app.arrives('/pages/order/payment/result')
  await app.sees('支付成功 ￥10.00')
  // Both attempts reach the server: the wrong password is refused there, not on the page.
  expect(app.sent('money.prepay_v5').map(({ paypass }) => paypass)).toEqual(['111111', '246810'])
  await app.tap('查看订单')
  await app.arrives(`/pages/order/detail?id=${order.itemId}`)
  await app.sees('支付方式：余额支付')
})

test('at a desktop the trading password can be typed', async () => {
  const { app } = await openCashier()
  await app.tap('Tovami钱包')
  await app.tap('确认支付')
  await app.tap('继续支付')
  await app.sees('请输入支付密码')
  await app.page.keyboard.type('2469')
  await app.page.keyboard.press('Backspace')
  // 2469 less its last digit is 246, and 810 completes 246810. The sixth digit submits; nothing is
  // tapped afterwards.
  await app.page.keyboard.type('810')
  await app.sees('支付成功')
})

test('an outside provider: cancelled stays, failed offers to pay again, paid is paid', async () => {
  const { app } = await openCashier()
  await app.tap('展开全额支付方式')
  await app.tap('微信支付')
  await payWith(app, '微信', '取消')
  // That 确认支付 can be tapped again here is the proof that cancelling stayed at the cashier.
  await payWith(app, '微信', '模拟失败')
  await app.sees('支付失败')
  await app.tap('重新支付')
  await app.sees('手机上此时会打开微信')
  await app.tap('确认支付')
  await app.sees('支付成功')
})

test('however often the button is tapped, one payment starts', async () => {
  const held = heldReply()
  const { app } = await openCashier({ replies: { 'money.prepay_v5': held } })
  await app.tap('展开全额支付方式')
  await app.tap('支付宝')
  const button = app.page.getByRole('button', { name: '确认支付' })
  // Three clicks within one call leave the page no time to redraw between them, so a button that
  // is merely disabled on the next redraw would let all three through.
  await button.evaluate(element => [1, 2, 3].forEach(() => (element as HTMLElement).click()))
  await app.sees('支付中...')
  held.release()
  await app.sees('手机上此时会打开支付宝')
  expect(app.sent('money.prepay_v5')).toHaveLength(1)
})

test('whoever has no trading password yet is led to where it is set', async () => {
  // The same record is put in storage and in the reply to user.info, so that fetching the user
  // again can't bring back one whose password is set.
  const userInfo = { id: 7, username: 'zhangsan1', paypass_status: 0 }
  const { app } = await openCashier({ storage: { userInfo }, replies: { 'user.info': { code: 1, data: userInfo } } })
  await app.tap('Tovami钱包')
  await app.tap('确认支付')
  await app.tap('继续支付')
  await app.sees('请先设置交易密码')
  await app.arrives('/pages/user/info')
})

test('an order lost on the way to the cashier is fetched again, and then paid', async () => {
  const { app, order } = await openCashier({ replies: { 'order.detail': 'offline', 'money.orderPayTypeV5': 'offline' } })
  await app.sees('加载失败，点击重试')
  // Passing undefined lifts the canned failure, and the world answers for the order again.
  await app.reply('order.detail', undefined)
  await app.reply('money.orderPayTypeV5', undefined)
  await app.tap('加载失败，点击重试')
  await app.sees('10.00')
  await payFromWallet(app, '246810')
  await app.sees('支付成功')
  expect(app.sent('money.prepay_v5')).toMatchObject([{ order_sn: order.order_sn }])
})

test('whoever hesitates too long reads that the order has expired, and pays nothing', async () => {
  // Starts the app 29 minutes after the order was placed. Less than a minute is then left to pay,
  // and the 61 seconds below use it up.
  const lastMinute = new Date(Date.now() + 29 * 60_000)
  const { app } = await openCashier({ now: lastMinute })
  await app.sees('支付剩余时间 00:00:')
  await app.pass(61)
  await app.sees('订单已过期!')
  // Moves the world's clock on by 30 minutes as well, so that the attempt to pay is answered with
  // a closed order.
  await app.control('clock', { seconds: 1800 })
  await payFromWallet(app, '246810')
  await app.sees('订单已关闭')
})

test('a balance that is too short is said before the password, also after a look elsewhere', async () => {
  const { app } = await openCashier()
  await app.tap('Tovami钱包')
  // 5 is less than the 10.00 due. The balance drops after the cashier has loaded, so only a fresh
  // look on return can notice it.
  await app.control('balances', { username: 'zhangsan1', VT: '5' })
  await app.open('/pages/order/list')
  await app.back()
  await app.sees('余额不足，抵扣失败')
  await app.tap('确认支付')
  await app.sees('不足，请充值')
  await app.seesNot('是否使用Tovami支付')
})

test('a payment whose answer is lost ends as the order says', async () => {
  const { app } = await openCashier({ replies: { 'money.prepay_v5': 'lost' } })
  await payFromWallet(app, '246810')
  await app.sees('支付成功 ￥10.00')
  // The address still says paying, so the success on screen was read from the order and not from
  // an answer to the payment. The single request below shows that nothing was charged a second
  // time.
  expect(app.route()).toContain('payState=paying')
  expect(app.sent('money.prepay_v5')).toHaveLength(1)
})

test('ways to pay that arrive empty leave the amount standing, and can be fetched again', async () => {
  const { app } = await openCashier({ replies: { 'money.orderPayTypeV5': { code: 1, data: [] } } })
  // The amount comes from order.detail, so it doesn't depend on the ways to pay.
  await app.sees('10.00')
  await app.reply('money.orderPayTypeV5', undefined)
  await app.tap('重新加载')
  await app.sees('展开全额支付方式')
})

const coins = ['A', 'B', 'C'].map(shortname => ({ shortname, coin_name: `${shortname}币`, balance: '9' }))
/**
 * Only pay_amount differs between two of these answers, so the deduction on screen tells which
 * answer is being shown. The coins are offered on the wallet's deduction row, which makes a pick
 * here a score_pay_coin.
 */
const priced = (pay_amount: string) => ({
  code: 1,
  data: {
    pay_type: [
      { type: 'wallet', name: '余额', shortname: 'A', info: [{ name: 'A币', shortname: 'A', balance: '9', pay_amount, pay_coin: coins }] },
      { type: 'xfpay', name: '消费积分' },
      { type: 'alipay', name: '支付宝' },
      { type: 'wechat', name: '微信支付' },
    ],
  },
})

test('neither a look at another way to pay nor a call changes the coin that is shown and taken', async () => {
  const { app } = await openCashier({ replies: { 'money.orderPayTypeV5': ({ score_pay_coin }) => priced(score_pay_coin === 'B' ? '2' : '1') } })
  await app.tap('A币')
  await app.tap('B币')
  await app.tap('余额支付')
  await app.looksElsewhere()
  // Opening, picking B and coming back ask once each. Waiting for the third request makes sure
  // that the price below is the one fetched after the return.
  await app.sends('money.orderPayTypeV5', 3)
  await app.sees('B币 余额：9 抵扣2')
  await payFromWallet(app, '246810')
  // The wallet is among the storefront's ignoresPayCoin, hence the empty pay_coin; the pick
  // travels as score_pay_coin.
  expect(await app.sends('money.prepay_v5')).toMatchObject({ payment: 'wallet', pay_coin: '', score_pay_coin: 'B' })
})

test('the wallet takes the coin that its own balance line shows, also after a call', async () => {
  // Here the coins are in pay_coin_2, so the pick belongs to the entry's own balance and not to a
  // deduction row. It is sent as pay_coin when prices are fetched and as money_payment when
  // paying.
  const line = { type: 'wallet', name: 'A币', balance: '9', pay_list: [], pay_coin_2: coins, pay_coin_2_count: 3 }
  const inCoin = (pay_coin: unknown) => ({ ...line, ...(pay_coin === 'B' ? { pay_coin, pay_amount: '2' } : { pay_coin: 'A', pay_amount: '6' }) })
  const { app } = await openCashier({
    replies: { 'money.orderPayTypeV5': ({ pay_coin }) => ({ code: 1, data: { pay_type: [inCoin(pay_coin)] } }) },
  })
  await app.tap('A币')
  await app.tap('B币')
  await app.tap('Tovami钱包')
  await app.looksElsewhere()
  await app.sees('B币 余额：9 抵扣2')
  await payFromWallet(app, '246810')
  expect(await app.sends('money.prepay_v5')).toMatchObject({ payment: 'wallet', money_payment: 'B' })
})

test('the coin picked last sets the price, also when an earlier answer comes late', async () => {
  const { app } = await openCashier({ replies: { 'money.orderPayTypeV5': priced('1') } })
  await app.sees('将扣除：1')
  // The price for B is held back until C has been picked and priced. If answers counted in order
  // of arrival, its 2 would replace the 3.
  const late = heldReply(priced('2'))
  await app.reply('money.orderPayTypeV5', late)
  await app.tap('A币')
  await app.tap('B币')
  await app.sends('money.orderPayTypeV5', 2)
  await app.reply('money.orderPayTypeV5', priced('3'))
  await app.tap('B币')
  await app.tap('C币')
  await app.sees('将扣除：3')
  late.release()
  // Nothing visible marks an answer that is ignored, so the test gives it a moment to do harm
  // before looking again.
  await app.page.waitForTimeout(100)
  await app.sees('C币 余额：9 抵扣3')
  // Only the row's coin was picked. The entry keeps its own A as pay_coin.
  expect(app.sent('money.orderPayTypeV5').at(-1)).toMatchObject({ pay_coin: 'A', score_pay_coin: 'C' })
})

test('a picked coin whose price is lost takes nothing before the price is here; others are paid without it', async () => {
  const { app } = await openCashier({ replies: { 'money.orderPayTypeV5': priced('1') } })
  await app.sees('将扣除：1')
  await app.reply('money.orderPayTypeV5', 'offline')
  await app.tap('A币')
  await app.tap('B币')
  await app.tap('展开全额支付方式')
  await app.tap('微信支付')
  // WeChat is listed under both ignoresPayCoin and ignoresScoreCoin, so the missing price for B
  // must not hold it up.
  await payWith(app, '微信', '取消')
  await app.tap('Tovami钱包')
  await app.reply('money.orderPayTypeV5', priced('3'))
  // This tap only fetches the missing price: 3 appears, but no question about paying. The person
  // sees the amount before a further tap takes it.
  await app.tap('确认支付')
  await app.sees('B币 余额：9 抵扣3')
  await app.seesNot('是否使用Tovami支付')
  await payFromWallet(app, '246810')
  // The cancelled WeChat attempt was the first request, so the wallet's is the second.
  expect(await app.sends('money.prepay_v5', 2)).toMatchObject({ payment: 'wallet', score_pay_coin: 'B' })
})
