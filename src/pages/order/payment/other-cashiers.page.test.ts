/*
 * Takes the takeaway, AI and nearby-shop cashiers through the running app, from an unpaid order to
 * the payment or the refusal. Most tests begin with a shared opener that makes the order, sets a
 * low VT balance and only then opens the cashier. They then tap as a buyer would and compare the
 * texts, the requests sent and the balances left.
 */
import { expect, test } from 'vitest'
import { openApp, person, type App, type AppOptions } from '../../../../tests/app'
import { tapPassword } from '../../../../tests/scenes/wallet'

type Unpaid = { id: number; sn: string }

/**
 * The route is a function because the address needs numbers that exist only once the order is
 * made.
 */
async function openCashier(domain: string, route: (order: Unpaid) => string, options: AppOptions = {}) {
  const app = await openApp('', { signedIn: true, ...options })
  const order = await app.control<Unpaid>(`${domain}/unpaid`, { username: 'zhangsan1' })
  await app.control('balances', { username: 'zhangsan1', VT: '5' })
  // The start page has to stand first, as it is what lies beneath the cashier when a test goes
  // back.
  await app.sees('为你推荐')
  await app.open(route(order))
  return { app, order }
}

/**
 * The takeaway cashier needs both numbers: orderId carries the sn, id the order's id.
 */
const takeaway = ({ id, sn }: Unpaid): string => `/pages/order/payment/payone?orderId=${sn}&id=${id}&shop_id=9`
/**
 * Without a change it only reads the balances.
 */
const balances = (app: App, change = {}) => app.control('balances', { username: 'zhangsan1', ...change })

/**
 * Works only with a way to pay that asks for the password, since "继续支付" stands on the dialog that
 * comes before it.
 */
async function payWithPassword(app: App): Promise<void> {
  await app.tap('确认支付')
  await app.tap('继续支付')
  await tapPassword(app)
}

test('takeaway: a short balance stops the pre-chosen wallet; another coin pays once the way is chosen again', async () => {
  const { app, order } = await openCashier('takeaway', takeaway)
  // Once: a second line would read as a second deduction.
  await app.sees('36.00 消费积分 消费积分 余额：5.00 抵扣36.00 展开')
  await app.tap('确认支付')
  await app.sees('消费积分余额不足')

  await app.tap('余额：5.00')
  await app.tap('生态积分')
  expect(await app.sends('take.order_pay_type_v2', 2)).toEqual({ id: order.sn, pay_coin: 'VQC' })
  await app.sees('抵扣12.0000')
  // Picking a coin for the whole list sets the chosen type to an empty string, not to undefined,
  // so the pre-chosen wallet doesn't come back.
  await app.tap('确认支付')
  await app.sees('请选择支付方式')

  await app.tap('生态积分')
  await payWithPassword(app)
  await app.arrives('/pages/order/payment/result_one')
  await app.sees('支付成功')
  expect(await balances(app)).toMatchObject({ VT: '5.00', VQC: '88.0000' })
})

test('takeaway: where two balances share a payment, each shows its part, and the short one stops it', async () => {
  // The row is short because 3 < 4: its pay_amount is tested, while the page shows its amount of
  // 12.
  const points = { name: '生态积分', balance: '3', amount: '12', pay_amount: '4', pay_coin: [{ shortname: 'VQC' }, { shortname: 'VT' }] }
  // The entry's 99 would cover its 24, but with rows present only the rows are tested.
  const wallet = { type: 'wallet', name: '消费积分', balance: '99', pay_amount: '24', pay_coin: 'VT', pay_list: [], info: [points] }
  const { app } = await openCashier('takeaway', takeaway, { replies: { 'take.order_pay_type_v2': { code: 1, data: { pay_type: [wallet] } } } })
  await app.sees('消费积分 余额：99 抵扣24 生态积分 抵扣12 余额不足，抵扣失败')
  await app.tap('确认支付')
  await app.sees('生态积分余额不足')
})

test("takeaway: a pre-chosen way that isn't on offer counts as none, and giving up leads to the shop", async () => {
  const onlyAlipay = { code: 1, data: { pay_type: [{ type: 'alipay', name: '支付宝' }] } }
  const { app } = await openCashier('takeaway', takeaway, { replies: { 'take.order_pay_type_v2': onlyAlipay } })
  await app.sees('支付宝')
  await app.tap('确认支付')
  await app.sees('请选择支付方式')
  await app.tap('返回')
  await app.tap('退出')
  // The shop_id of the cashier's address comes back as cate_id.
  await app.arrives('/pages/user/takeAway/takeaway-detail?cate_id=9')
  await app.back()
  await app.arrives('/pages/index/index')
})

test('AI cards: the server refuses a short balance, a sufficient one pays and leads back', async () => {
  const { app, order } = await openCashier('assistant', ({ sn }) => `/pages/order/payment/chat_method?order_sn=${sn}`)
  await app.sees('9.90')
  await app.tap('钱包余额')
  // 5 is less than 9.90, yet the password is asked for: this cashier tests no balance, so the
  // refusal comes after it.
  await payWithPassword(app)
  await app.sees('不足')

  // The wallet stays chosen after the refusal, so paying again needs no new tap on it.
  await balances(app, { VT: '10' })
  await payWithPassword(app)
  await app.arrives('/pages/index/index')
  expect(await app.sends('user.chat_prepay', 2)).toMatchObject({ order_sn: order.sn, payment: 'wallet', money_payment: '' })
  expect(await balances(app)).toMatchObject({ VT: '0.10' })
})

test('nearby shop: a short row stops the wallet, the coin picked for it pays, and the order keeps its source', async () => {
  const me = await person()
  // The order is made by the same person in the same world that the app then opens.
  const orderId = await me.call('user.customer_order', { goods_id: 2201, goods_num: 1 })
  const app = await openApp('', { signedIn: true, world: me.world })
  await balances(app, { VT: '5' })
  await app.sees('为你推荐')
  await app.open(`/pages/order/payment/pay?orderId=${orderId}&source=cart`)
  await app.tap('余额支付')
  await app.tap('确认支付')
  await app.sees('消费积分余额不足')
  await app.tap('余额：5.00')
  await app.tap('生态积分')
  // Waits for the new price, because confirming before it has arrived would only load the list
  // again.
  await app.sees('将扣除：8.33')
  await payWithPassword(app)
  // A coin picked for a row travels as score_pay_coin and leaves pay_coin empty.
  expect(await app.sends('shops.prepay_v4')).toMatchObject({ order_sn: orderId, source: 'cart', pay_coin: '', score_pay_coin: 'VQC' })
  await app.arrives('/pages/order/payment/result_new')
  await app.sees('支付成功')
})
