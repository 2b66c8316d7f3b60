/*
 * Drives the pool, the market, the point packages and their income through a running app, and
 * checks what a person sees, how balances change and which requests go out. Where two people meet,
 * the second is given the `world` of the first, so that both work on the same data. Replies made
 * with `heldReply` or `lateReply` keep a page waiting until `release`, which lets a test act in
 * between. The expected figures hang together: a price of 3, a fee of 2% for minting and 5% for
 * smashing or selling, and balances of 100 for the default user.
 */
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp, person, type App } from '../../../tests/app'
import { otherPhone } from '../../../tests/scenes/orders'
import { balancesOf, enterPassword, fillIn, valueOf } from '../../../tests/scenes/wallet'

/**
 * Minting on this page spends VT and brings VQC; smashing goes the other way. In the trade data
 * `out_coin` is the coin that is given away.
 */
const tradePage = '/pages/wallet/pool2?in_coin=VQC&out_coin=VT'
/**
 * Has to equal what `enterPassword` types, because the order that is sent gets compared with it.
 */
const paypass = '246810'

test('minting and smashing bring what the page has promised, and a trade under way can’t be sent again', async () => {
  const app = await openApp('/pages/wallet/pool?index=1', { signedIn: true, now: new Date() })
  await app.tap('去交易')
  await app.sees('余额 100.00')
  await fillIn(app, '铸造数量', '3')
  await fillIn(app, '铸造数量', '200')
  // Still the result of the 3 typed before, 3 × 0.98 / 3: the 200 exceeds the balance of 100 and
  // is not reckoned.
  expect(await valueOf(app, '预计得到')).toBe('0.9800')
  await fillIn(app, '铸造数量', '12.345678')
  // Digits past the second are cut, not rounded. The fee goes off before the division: 12.34 ×
  // 0.98 = 12.0932, and 12.0932 / 3 is cut to 4.0310.
  expect([await valueOf(app, '铸造数量'), await valueOf(app, '预计得到')]).toEqual(['12.34', '4.0310'])
  const slow = lateReply()
  await app.reply('newadd.pool_buy_v2', slow)
  await app.tap('确认铸造')
  await enterPassword(app)
  await app.sends('newadd.pool_buy_v2')
  await app.back()
  // The reply is still held here, so this tap hits a button whose trade is under way. The
  // comparison with a list of one request below would fail if it sent a second.
  await app.tap('.van-button--loading')
  slow.release()
  await app.sees('铸造成功')
  await app.pass(2)
  await app.sees('余额 104.0310')
  expect(app.sent('newadd.pool_buy_v2')).toEqual([{ buy_money: '12.34', out_coin: 'VT', in_coin: 'VQC', paypass }])

  await app.tap('切换打碎')
  await app.sees('手续费 5%')
  await fillIn(app, '打碎数量', '0.29')
  // 0.29 × 0.95 × 3 = 0.8265.
  expect(await valueOf(app, '预计得到')).toBe('0.8265')
  await app.tap('确认打碎')
  await enterPassword(app)
  await app.sees('打碎成功')
  // VT: 100 − 12.34 + 0.8265. VQC: 100 + 4.0310 − 0.29.
  expect(await balancesOf(app)).toMatchObject({ VT: '88.4865', VQC: '103.7410' })
})

/**
 * Text of the password keypad; whether it is in sight tells if a password is being asked for.
 */
const asking = 'Tovami安全键盘'

// The first tap only puts a bad figure right: down to the balance, to two decimals, or up to the
// lowest price. Nobody should confirm with a password a figure they haven't seen, so it takes a
// second tap. The corrected field has to be the last one in each row.
test.each([
  ['a transfer', '/pages/wallet/jifen/instation?id=1', [['输出账户', 'lisi2024'], ['数量', '500']], '100.00'],
  ['minting', tradePage, [['铸造数量', '12.345']], '12.34'],
  ['a buy order', '/pages/wallet/otc/index?type=buy', [['购买金额', '60'], ['购买价格', '1']], '2.70'],
] as const)('the tap that changes the amount of %s asks for no password yet, and the next one does', async (_, route, fields, corrected) => {
  const app = await openApp(route, { signedIn: true })
  for (const [field, text] of fields) await app.type(field, text)
  await app.tap('.page-foot .van-button')
  await app.seesNot(asking)
  expect(await valueOf(app, fields.at(-1)![0])).toBe(corrected)
  await app.tap('.page-foot .van-button')
  await app.sees(asking)
})

test('no cap and no price is taken from data that isn’t there, and a swap keeps the amounts', async () => {
  const first = heldReply()
  const app = await openApp(tradePage, { signedIn: true, replies: { 'newadd.pool_trade_data_v2': first } })
  await fillIn(app, '铸造数量', '50')
  // With the trade data held back there is no limit yet, and an unknown one must not count as zero
  // and wipe the entry.
  expect(await valueOf(app, '铸造数量')).toBe('50')
  first.release()
  await app.sees('手续费 2%')
  for (const typed of ['1001', '10009']) {
    await app.type('铸造数量', typed)
    // Polled, since the field may show the typed text for a moment before it is put back to the
    // cap. The second entry proves that the cap works again when the value it restores is the one
    // already there.
    await expect.poll(() => valueOf(app, '铸造数量')).toBe('1000')
  }
  await app.tap('确认铸造')
  await app.sees('消费积分不足')

  const swapped = heldReply()
  await app.reply('newadd.pool_trade_data_v2', swapped)
  await app.tap('切换打碎')
  await app.tap('全部')
  // Until the data of the new side arrives, "全部" must not fall back on the balance or price of the
  // old side.
  expect([await valueOf(app, '打碎数量'), await valueOf(app, '预计得到')]).toEqual(['', ''])
  swapped.release()
  await app.sees('手续费 5%')
  await app.tap('全部')
  // Half of the balance of 100 may be smashed at once, and 50 × 0.95 × 3 = 142.5.
  expect([await valueOf(app, '打碎数量'), await valueOf(app, '预计得到')]).toEqual(['50.0000', '142.5000'])
  await app.tap('切换铸造')
  expect(await valueOf(app, '铸造数量')).toBe('1000')
})

test('one person’s sale fills another’s buy order, and the rest of the money comes back', async () => {
  const buyer = await openApp('/pages/wallet/otc/index?type=buy', { signedIn: 'lisi2024' })
  await buyer.tap('按市场价')
  await buyer.type('购买金额', '60')
  // 60 at the market price of 3.
  await buyer.sees('交易数量 20.00 生态积分')
  await buyer.tap('.van-button--primary')
  await enterPassword(buyer)
  await buyer.sees('待成交数量: 20.0000')

  const seller = await openApp('/pages/wallet/otc/index?shortname=VQC', { signedIn: true, world: buyer.world })
  await seller.tap('出售')
  await seller.type('按数量出售', '500')
  await seller.tap('确认出售')
  // 500 is more than the seller owns, so the sale stops before the password.
  await seller.seesNot(asking)
  await seller.type('按数量出售', '0.299')
  // 0.299 is cut to 0.29. The fee of 5% comes on top in the same coin, 0.29 × 1.05 = 0.3045, while
  // the income is 0.29 × 3.
  await seller.sees('交易数量 0.3045 生态积分 预计收入 0.8700')
  await seller.tap('确认出售')
  await enterPassword(seller)
  await seller.arrives('/pages/wallet/otc/list')
  expect(await balancesOf(seller)).toMatchObject({ VT: '100.87', VQC: '99.6955' })

  await buyer.tap('撤销')
  await enterPassword(buyer)
  await buyer.sees('已撤销')
  // Of the 60 set aside, 0.87 went to the seller and 59.13 come back: 500 − 60 + 59.13. The 0.29
  // bought stay with the buyer.
  expect(await balancesOf(buyer, 'lisi2024')).toMatchObject({ VT: '499.13', VQC: '200.2900' })
})

test('opened for one coin the zone shows that coin’s orders and chart, and an offer ends with its time', async () => {
  const lisi = await person('lisi2024')
  await lisi.call('wallet.place_order2', { type: 'buy', shortname: 'GOLD', price: '0.5', num: '40', buy_type: '2', paypass })
  const app = await openApp('/pages/wallet/otc/index?shortname=GOLD', { signedIn: true, world: lisi.world, now: new Date() })
  await app.sees('0.5000')
  await app.tap('出售')
  await app.sees('出售金积分')
  await app.pass(61)
  await app.seesNot('确认出售')
  // The match also fixes the length: one request for the chart and one for the orders, with none
  // for another coin before them.
  expect([...app.sent('wallet.otc_kline'), ...app.sent('wallet.otc_order_list2')]).toMatchObject([{ coin_id: 4 }, { coin_id: 4 }])
})

test('the time axis of the price chart names its days as the server does', async () => {
  const createlist = Array.from({ length: 40 }, () => ({ open: 3, close: 3.1, high: 3.2, low: 2.9, volume: 9 }))
  const data = { info: { price_now: '3.10', bili: '1.00' }, datelist: createlist.map((_, place) => `第${place + 1}日`), createlist }
  // Held until `fillText` has been replaced, or the chart could be drawn before anything listens.
  const chart = heldReply({ code: 1, data })
  const app = await openApp('/pages/wallet/otc/index', { signedIn: true, replies: { 'wallet.otc_kline': chart } })
  // Text on a canvas leaves no trace in the DOM, so each drawn string is noted on `window`, where
  // a later `evaluate` can read it.
  await app.page.evaluate(() => {
    const drawn: string[] = []
    const { fillText } = CanvasRenderingContext2D.prototype
    Object.assign(window, { drawn })
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
      drawn.push(text)
      fillText.call(this, text, ...place)
    }
  })
  chart.release()
  const drawn = () => app.page.evaluate(() => (window as unknown as { drawn: string[] }).drawn.join())
  // The axis needn't show all 40 labels; one in the server's wording is enough.
  await expect.poll(drawn).toMatch(/第\d+日/)
})

test('an activated package runs, and its income is asked for by the key of its type', async () => {
  const before = (app: App) => app.control('market/package', { username: 'zhangsan1', worth: '60.00' })
  const app = await openApp('/pages/user/wallet/index', { signedIn: true, now: new Date(), before })
  await app.tap('积分包')
  await app.tap('资格激活')
  await app.tap('立即激活')
  await enterPassword(app)
  await app.sees('激活成功')
  await app.pass(2)
  await app.sees('执行中')
  await app.skip(24 * 3600)
  await app.tap('查看收益')
  await app.sees('+0.8000')
  await app.tap('全部')
  await app.tap('广告收益')
  await app.sees('暂无数据~')
  // The key that belongs to the chosen type has to be sent, not its place in the menu. `Number`
  // lets it go out as text or as a number.
  expect(Number(app.sent('wallet.release_log').at(-1)!.type)).toBe(5)
})

test('the market doesn’t wait for the coin list, and a pull-down renews its orders alone', async () => {
  const coins = heldReply()
  const app = await openApp('/pages/wallet/otc/index', { signedIn: true, replies: { 'wallet.transaction_coin': coins } })
  // The coin list is still held, so the orders are asked for without a coin.
  expect(await app.sends('wallet.otc_order_list2')).toEqual({ page: 1, coin_id: '' })
  coins.release()
  await app.sees('金积分')
  await app.drag({ x: 300, y: 130 }, { x: 300, y: 400 })
  expect(await app.sends('wallet.otc_order_list2', 2)).toEqual({ page: 1, coin_id: 3 })
  expect(app.sent('wallet.otc_kline')).toHaveLength(1)
})

test('types of income that come as a list can be chosen', async () => {
  const replies = { 'wallet.release_log': { code: 1, data: { types: ['全部', '释放'], log_list: [], last_page: 1 } } }
  const app = await openApp('/pages/wallet/pool/income', { signedIn: true, replies })
  await app.tap('全部')
  await app.tap('释放')
  // A plain list has no keys, so the place counts: "释放" stands at 1.
  expect(await app.sends('wallet.release_log', 2)).toEqual({ type: 1, page: 1 })
})

test('a pair that is closed can be looked at, but neither reckoned nor traded', async () => {
  const me = await person()
  // A real reply with one field changed, which keeps the rest of the data as the page expects it.
  const data = { ...(await me.call('newadd.pool_trade_data_v2', { type: 'buy', in_coin: 'VQC' })), trade_status: '0' }
  const app = await openApp(tradePage, { signedIn: true, replies: { 'newadd.pool_trade_data_v2': { code: 1, data } } })
  await app.sees('余额 100.00')
  await app.type('铸造数量', '5')
  await app.tap('确认铸造')
  await app.sees('当前币种不可交易')
  await app.seesNot(asking)
  expect(await valueOf(app, '预计得到')).toBe('')
})

test('whoever mints more than they have is told so once', async () => {
  const me = await person()
  // `out_coin` is what minting spends, so 9 exceeds the 5 at hand.
  const data = { ...(await me.call('newadd.pool_trade_data_v2', { type: 'buy', in_coin: 'VQC' })), out_coin: { shortname: 'GOLD', balance: '5' } }
  const app = await openApp(tradePage, { signedIn: true, replies: { 'newadd.pool_trade_data_v2': { code: 1, data } } })
  await app.type('铸造数量', '9')
  await app.tap('确认铸造')
  await app.tap('暂不前往')
  await app.seesNot('资产不足')
})

test('goods that promise a package bring it once they are paid', async () => {
  const { world, order, pay } = await otherPhone()
  const app = await openApp('/pages/wallet/pool/index', { signedIn: true, world })
  // The page is opened before the purchase, so the package can only appear through the pull-down.
  await app.sees('暂无数据~')
  await app.control('balances', { username: 'zhangsan1', VT: '9000' })
  const me = await app.person('zhangsan1')
  const { sku_price } = await me.call('goods.detail', { id: 34 })
  const bought = await order([{ goods_id: 34, sku_price_id: Number(sku_price![0]!.id), goods_num: 1 }])
  await pay(bought)
  expect(await me.call('order.detail_v2', { id: bought.id })).toMatchObject({ is_mill_order: 1 })
  await app.pullDown()
  await app.sees('购物积分包')
})
