/*
 * Follows a goods page from the first tap to the checkout, the sign-in or an error message. Most
 * purchases end in `handedOver`, which reads from the checkout's address what the page passed on,
 * so price, spec and quantity are checked as they leave the page. Goods with unusual prices,
 * missing lists or a running promotion are built in the test itself and given as the reply to the
 * detail call.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'
import { signIn } from '../../../tests/scenes/signing-in'

/** What the checkout got, as it stands in the address. */
async function handedOver(app: App): Promise<Record<string, unknown>> {
  // The address may be read only after the checkout has opened. Its values are all strings, and
  // `goodsList` has one character in front of its JSON, which must be cut off before parsing.
  await app.arrives('/pages/order/confirm')
  const query = Object.fromEntries(new URLSearchParams(app.route().split('?')[1]))
  return { ...query, goodsList: JSON.parse(query.goodsList!.slice(1)) }
}

test('buying takes the chosen spec and quantity to the checkout', async () => {
  const app = await openApp('/pages/goods/detail?id=22', { signedIn: true })
  await app.tap('立即购买')
  await app.find('.sku').waitFor()
  // No size is chosen yet, so this tap must bring up the request for one and leave the sheet open.
  await app.tap('.sku .van-button')
  await app.sees('请选择尺寸')
  await app.tap('24寸')
  await app.tap('.sku .van-stepper__plus')
  await app.tap('.sku .van-button')
  const line = { goods_id: 22, sku_price_id: 2202, goods_price: '389.00', goods_num: 2, shopId: 2, shopName: '素日衣橱' }
  expect(await handedOver(app)).toEqual({ goodsList: [line], from: 'goods', orderType: 'goods', grouponBuyType: 'alone' })
})

test('nobody orders without a mobile, also where the server writes that as null, and WeChat can then be tied, too', async () => {
  // The casts get null past types that don't allow it. The stored user and the server's reply are
  // the same record, so a refresh doesn't change the case.
  const userInfo = { id: 7, username: 'zhangsan1', mobile: null as never, oauth_id: null as never }
  const replies = { 'user.info': { code: 1, data: userInfo } }
  const app = await openApp('/pages/goods/detail?id=25', { signedIn: true, android: true, storage: { userInfo }, replies })
  await app.tap('立即购买')
  await app.tap('暂不绑定')
  await app.tap('.sku .van-button')
  await app.tap('提交订单')
  await app.sees('暂未绑定手机号')
  await app.arrives('/pages/user/info')
  // The order must be stopped before it is sent, not refused by the server.
  expect(app.sent('order.createOrderV4')).toEqual([])
  await app.tap('绑定')
  await app.sees('手机上此时会打开微信')
})

test('of goods whose record lists just its specs, nobody buys one they haven’t chosen', async () => {
  // Gives spec 1 a price of 19.00 and a stock of 1, and spec 2 a price of 29.00 and a stock of 2.
  // The sheet's 3 is their sum, although the goods' own stock says 0.
  const sku_price = [1, 2].map(id => ({ id, goods_id: 7, price: `${id}9.00`, stock: id }))
  const data = { id: 7, title: '围巾', price: '19.00', stock: 0, is_sku: 1, sku_price }
  const app = await openApp('/pages/goods/detail?id=7', { signedIn: true, replies: { 'goods.detail': { code: 1, data } } })
  await app.tap('立即购买')
  await app.sees('库存 3 件')
  // Nothing is chosen yet, so this tap may not lead on to the checkout. Only the spec picked next,
  // the last one, may arrive there.
  await app.tap('.sku .van-button')
  await app.tap('.sku .chip:last-child')
  await app.tap('.sku .van-button')
  expect(await handedOver(app)).toMatchObject({ goodsList: [{ sku_price_id: 2, goods_price: '29.00' }] })
})

test('opening a team buys at the price of the team', async () => {
  const app = await openApp('/pages/goods/detail?id=12', { signedIn: true })
  await app.tap('我要开团')
  await app.tap('.sku .van-button')
  expect(await handedOver(app)).toMatchObject({ goodsList: [{ goods_id: 12, goods_price: '59.90' }], grouponBuyType: 'groupon' })
})

test('who has looked at the neighbours’ price and buys alone pays the price on the button', async () => {
  const activity = { type: 'groupon_shequ', status_code: 'ing', rules: {} }
  // 8.80 is the group's price and 12.50 the price for buying alone. Having opened and closed the
  // group's sheet must not leave 8.80 behind for the ordinary purchase.
  const prices = { price: '12.50', currentprice: '8.80', sku_price: [{ id: 1, goods_id: 3, price: '12.50', stock: 5 }] }
  const data = { id: 3, title: '草莓', is_vip_goods: 1, activity_type: 'groupon_shequ', activity, ...prices }
  const app = await openApp('/pages/goods/detail?id=3', { signedIn: true, replies: { 'goods.detail': { code: 1, data } } })
  await app.tap('参与团购')
  await app.sees('8.80')
  await app.tap('关闭')
  await app.seesNot('距离团购结束')
  await app.tap('立即购买')
  await app.tap('.sku .van-button')
  expect(await handedOver(app)).toMatchObject({ goodsList: [{ goods_price: '12.50' }], grouponBuyType: 'alone' })
})

test('points goods cost in the spec sheet what their page and the checkout say', async () => {
  const app = await openApp('/pages/goods/detail?id=60&type=score', { signedIn: true })
  await app.tap('立即兑换')
  await app.sees('490积分+￥5.00')
  await app.tap('.sku .van-button')
  await app.arrives('/pages/order/confirm')
  await app.sees('490积分+')
  await app.sees('5.00')
})

test('points goods that name no points for their specs cost in the sheet what the chosen spec does', async () => {
  const sku = [{ id: 1, name: '规格', children: [{ id: 11, name: '单只' }, { id: 12, name: '一对' }] }]
  const spec = { goods_id: 60, stock: 5 }
  // Neither spec has a field for points, so the sheet has to show the price as points: 490.00 at
  // first, and 900.00 once the pair is chosen.
  const sku_price = [{ ...spec, id: 1, goods_sku_ids: '11', price: '490.00' }, { ...spec, id: 2, goods_sku_ids: '12', price: '900.00' }]
  const goods = { code: 1, data: { id: 60, title: '粗陶杯', price: '490.00', is_sku: 1, sku, sku_price } }
  const app = await openApp('/pages/goods/detail?id=60&type=score', { signedIn: true, replies: { 'goods.scoreDetail': goods } })
  await app.tap('立即兑换')
  await app.sees('490.00积分 库存')
  await app.tap('一对')
  await app.sees('900.00积分 库存')
})

test('a flash sale that ends while the page is open can no longer be bought', async () => {
  const noon = new Date('2026-05-01T12:00:00+08:00')
  // Promotion times are in Unix seconds, hence the division. The sale runs from 10 to 70 seconds
  // after noon.
  const starttime = noon.getTime() / 1000 + 10
  const activity = { type: 'seckill', status_code: 'waiting', starttime, endtime: starttime + 60, rules: { limit_buy: 0 } }
  const sku_price = [{ id: 1, goods_id: 3, price: '1.00', stock: 5 }]
  const goods = { id: 3, title: '草莓', price: '1.00', stock: 5, sku_price, activity_type: 'seckill', activity }
  const app = await openApp('/pages/goods/detail?id=3', {
    signedIn: true,
    now: noon,
    replies: { 'goods.detail': { code: 1, data: goods } },
  })
  await app.sees('暂未开始')
  // Five seconds into the sale.
  await app.pass(15)
  await app.tap('立即秒杀')
  await app.sees('立即购买')
  // Now 75 seconds after noon, five past the end. The spec sheet is still open, so its buy button
  // has to go as well as the one in the foot bar.
  await app.pass(60)
  await app.sees('活动已结束')
  await app.seesNot('立即购买')
  await app.seesNot('立即秒杀')
})

test.for([
  { from: '', button: '立即购买', to: 'did=25' },
  { from: '&subregion_id=5', button: '立即购买', to: 'did=25&subregion_id=5' },
  { from: '&type=score', button: '立即兑换', to: 'did=25&type=score' },
])('a visitor signs in before buying, and comes back to the same goods ($to)', async ({ from, button, to }) => {
  const app = await openApp(`/pages/goods/detail?id=25${from}`)
  await app.tap(button)
  await app.arrives(`/pages/user/login/login?${to}`)
})

// From the spec sheet, signing in leads back with the sheet open. The other two ways closed it
// before, so `afterwards` opens it again to show that the chosen size was kept.
test.for([
  { way: 'the spec sheet', taps: ['.sku .van-button'], afterwards: [] },
  { way: 'the foot bar', taps: ['关闭', '立即购买'], afterwards: ['立即购买'] },
  { way: 'the favourite', taps: ['关闭', '收藏'], afterwards: ['加入购物车'] },
])('who signs in from $way is back at the chosen spec, one step from the list', async ({ taps, afterwards }) => {
  const app = await openApp('/pages/goods/list')
  await app.arrives('/pages/goods/list')
  await app.open('/pages/goods/detail?id=22')
  for (const target of ['请选择规格', '24寸', ...taps]) await app.tap(target)
  await signIn(app)
  await app.arrives('/pages/goods/detail?id=22')
  for (const target of afterwards) await app.tap(target)
  await app.sees('已选：24寸')
  await app.tap('关闭')
  await app.seesNot('已选：24寸')
  // A single step back must reach the list, so signing in may leave neither its own page nor a
  // second goods page in between.
  await app.back()
  await app.arrives('/pages/goods/list')
})

test('somebody whose cart is refused can still buy at once', async () => {
  const app = await openApp('/pages/goods/detail?id=22', { signedIn: true, replies: { 'cart.add': { code: 0, msg: '购物车已满' } } })
  await app.tap('请选择规格')
  await app.tap('24寸')
  await app.tap('.sku .van-button')
  await app.sees('购物车已满')
  // The sheet has two buttons here: the first fills the cart, the last buys.
  await app.tap('.sku .van-button:last-child')
  await app.arrives('/pages/order/confirm')
})

test('goods that are gone say why, and lead back', async () => {
  const app = await openApp('/pages/goods/detail?id=999')
  await app.sees('商品已下架或不存在')
  await app.tap('返回上一页')
  // The goods page was the first one opened, so there is nothing to go back to and the home page
  // takes its place.
  await app.arrives('/pages/index/index')
})

test('without network the goods page offers another try', async () => {
  const app = await openApp('/pages/goods/detail?id=25', { replies: { 'goods.detail': 'offline' } })
  await app.sees('重新加载')
  await app.reply('goods.detail', undefined)
  await app.tap('重新加载')
  await app.sees('手作粗陶马克杯')
})

test('a goods whose lists are null can still be bought', async () => {
  const lists = { images: null, images_v2: null, params: null, coupons: null, service: null, sku: null, activity: null, company: [] }
  // Mixes the forms a number can take: the price is a number and the stock a string.
  const sku_price = [{ id: 9, goods_id: 25, price: 10, stock: '4', goods_sku_ids: null }]
  const goods = { code: 1, data: { id: 25, title: '粗陶杯', price: 10, sku_price, ...lists } }
  const comments = { code: 1, data: { total: '0', data: null } }
  const app = await openApp('/pages/goods/detail?id=25', { signedIn: true, replies: { 'goods.detail': goods, 'goods.commentList': comments } })
  await app.tap('立即购买')
  await app.tap('.sku .van-button')
  expect(await handedOver(app)).toMatchObject({ goodsList: [{ sku_price_id: 9, goods_num: 1 }] })
})

test('a description doesn’t cover what the page offers above it', async () => {
  // The second paragraph moves itself up by 900 pixels and to the front. Unless the description is
  // kept within its own box, it would lie over the row tapped below and catch the tap.
  const content = '<p>草莓</p><p style="position: relative; top: -900px; height: 900px; z-index: 9999"></p>'
  const data = { id: 3, title: '草莓', price: '12.50', sku_price: [], content, params: [{ title: '产地', content: '丹东' }] }
  const app = await openApp('/pages/goods/detail?id=3', { replies: { 'goods.detail': { code: 1, data } } })
  await app.sees('商品详情')
  await app.tap('规格参数')
  await app.sees('丹东')
})
