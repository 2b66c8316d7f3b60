/*
 * Plays purchases at local shops: picking a place, buying set meals, paying a cart from the
 * wallet, refunding a voucher and paying by a scanned code. The tests read amounts on the screen
 * and compare them with the balances that the server holds afterwards. The last test runs two apps
 * on one world, so that what the guest pays reaches the owner.
 */
import { expect, test } from 'vitest'
import { openApp } from '../app'
import { payFromWallet } from '../scenes/orders'
import { tapPassword } from '../scenes/wallet'

/**
 * Stored before the app starts, so the list of shops nearby has a place to begin with.
 */
const here = { lat: 22.54, lng: 113.94 }

test('a place picked in another city brings its shops as soon as the person is back', async () => {
  const app = await openApp('', { signedIn: true, storage: here })
  await app.tap('附近商家')
  await app.sees('李记茶楼')
  await app.tap('.place-line')
  // Each list depends on the choice before it, so province, city and district must be tapped in
  // this order.
  for (const step of ['请选择', '广东省', '广州市', '越秀区']) await app.tap(step)
  await app.sees('广州市越秀区北京路')
  await app.type('输入位置信息', '步行街')
  await app.tap('北京路步行街')
  await app.arrives('/pages/user/nearby')
  await app.sees('北京路步行街')
  await app.sees('西关茶居')
  await app.seesNot('李记茶楼')
})

test('three of one set meal, paid from the wallet, give a code', async () => {
  const app = await openApp('/pages/user/nearby', { signedIn: true, storage: here })
  for (const step of ['巷子口面馆', '抢购', '立即抢购', '增加数量']) await app.tap(step)
  // Waits for the first increase to show before tapping again.
  await app.sees('共 2 件')
  await app.tap('增加数量')
  await app.sees('共 3 件')
  await app.tap('.total-foot .van-button')
  await payFromWallet(app, '246810', '余额支付')
  await app.sees('支付成功 ￥75.00')
  await app.tap('查看订单')
  await app.sees('X3')
  await app.find('.qr-code img').waitFor()
  // 75.00 for three is 25.00 each. With 25.00 left, the wallet held 100.00 before.
  expect(await app.control('balances', { username: 'zhangsan1' })).toMatchObject({ VT: '25.00' })
})

test('a cart of two shops is paid at once, and one of its vouchers is given back', async () => {
  const app = await openApp('/pages/user/food/merchants_store?cate_id=21', { signedIn: true, now: new Date() })
  await app.tap('把一盅两件单人餐加入购物车')
  await app.sees('添加成功')
  await app.open('/pages/user/food/merchants_store?cate_id=22')
  for (const step of ['把牛肉面单人餐加入购物车', '购物车 2', '全选', '结算( 2 )']) await app.tap(step)
  await app.arrives('/pages/user/food/order_ti')
  await app.tap('.total-foot .van-button')
  await payFromWallet(app, '246810', '余额支付')
  await app.sees('支付成功 ￥64.90')
  await app.tap('查看订单')
  await app.sees('实付￥39.90')

  await app.tap('巷子口面馆')
  await app.tap('申请退款')
  await app.tap('.bottom-sheet .van-button--primary')
  expect(await app.sends('shops.aftersale')).toMatchObject({ refund_msg: '计划有变，没时间消费' })
  await app.sees('退款中')
  // The code must be gone while the refund is still under way, so that it can't be used any more.
  expect(await app.page.locator('img[alt="券码"]').count()).toBe(0)
  await app.skip(60)
  await app.back()
  await app.sees('已退款')
  // 100.00 less 64.90 leaves 35.10. The refunded voucher cost 64.90 less 39.90, which is 25.00,
  // and that makes 60.10.
  expect(await app.control('balances', { username: 'zhangsan1' })).toMatchObject({ VT: '60.10' })
})

test('a guest pays a scanned code with points, and the owner hears the amount', async () => {
  const owner = await openApp('', { signedIn: 'lisi2024', now: new Date() })
  const clips: string[] = []
  // Attached before the guest pays, so no clip is missed. A request for /static/video/tts_8.mp3
  // adds "tts_8"; a request for anything else adds an empty string.
  owner.page.on('request', request => clips.push(/\/static\/video\/(.+)\.mp3$/.exec(request.url())?.[1] ?? ''))
  const { shop_hash } = await (await owner.person('lisi2024')).call('user.userData')

  // The guest shares the owner's world, and their camera sees the code of the owner's shop.
  const guest = await openApp('', { signedIn: true, world: owner.world, camera: shop_hash })
  await guest.tap('扫一扫')
  await guest.sees('李记茶楼')
  await guest.type('输入数量', '8')
  await guest.tap('确认付款')
  await guest.tap('确认交易')
  await tapPassword(guest)
  await guest.arrives('/pages/user/citys/pay_sus')
  await guest.sees('李四(*四) 8 消费积分')
  await guest.tap('完成')
  await guest.arrives('/pages/index/index')

  await owner.pass(3)
  // arrayContaining ignores the empty strings and the order, so this proves that both clips were
  // fetched, not which came first.
  await expect.poll(() => clips, { timeout: 8000 }).toEqual(expect.arrayContaining(['tts_8', 'VT']))
  // The result has gone with "完成": its page leads home.
  await guest.page.goto(`${guest.page.url().split('#')[0]}#/pages/user/citys/pay_sus`)
  await guest.arrives('/pages/index/index')
})
