/*
 * Drives the takeaway pages from the list of shops to the cart in a running app, against a scene
 * whose replies can be replaced one by one. The tests check both what the screen shows and which
 * requests went out, since a wrong count can hide behind a right screen. Held and failed replies
 * stand in for a slow or broken connection. In the shop's address both `cate_id` and `id` can name
 * the shop.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp, person } from '../../../../tests/app'
import { fillCart, takeaway } from '../../../../tests/scenes/takeaway'

const openShop = (query: string) => openApp(takeaway(`takeaway-detail?${query}`), { signedIn: true })

test('the home lists the shops around the chosen place, and hands that place on', async () => {
  const shop_info = { title: '海岸城', location: { lat: 22.52, lng: 113.93 } }
  // The stored `lat` and `lng` differ from the place in `shop_info`, so the address expected below
  // shows that the chosen place wins.
  const app = await openApp(takeaway('takeAway'), { signedIn: true, storage: { shop_info, lat: 30, lng: 120 } })
  await app.sees('湘邻小炒')
  await app.tap('1km内')
  await app.seesNot('湘邻小炒')
  await app.sees('20元起送')

  await app.tap('美食')
  await app.arrives(takeaway('takeaway-type?cate_id=1&lat=22.52&lng=113.93'))
  await app.tap('综合排序')
  await app.tap('评分最高')
  await app.tap('包子粥店')
  await app.seesNot('湘邻小炒')
  expect(app.sent('take.shop_list').at(-1)).toMatchObject({ cate_id: 14, sort_type: 'grade', page: 1 })
  await app.tap('阿婆粥铺')
  await app.arrives(takeaway('takeaway-detail?cate_id=14&cId=1&lat=22.52&lng=113.93'))
})

test('a search finds shops by their dishes, or says that there are none', async () => {
  const app = await openApp(takeaway('takeAway'), { signedIn: true })
  await app.sees('点击获取当前定位...')
  await app.type('香酥炸鸡', '披萨')
  await app.tap('搜索')
  await app.sees('小石窑披萨')
  await app.seesNot('一碗好面')
  await app.type('香酥炸鸡', '满汉全席')
  await app.tap('搜索')
  await app.sees('暂无商家~')
})

test('below the minimum the bar tells what is missing; a shared link opens the same shop', async () => {
  const app = await openShop('id=9')
  await app.sees('￥20起送')
  await app.tap('添加番茄鸡蛋面')
  // The minimum of 20 less 7.5 means goods for 12.50. A second portion makes 25, and the bar turns
  // to the checkout.
  await app.sees('差￥7.5起送')
  await app.tap('购物车')
  await app.tap('.bottom-sheet [aria-label="添加番茄鸡蛋面"]')
  await app.sees('去结算')
  // `goods_num` is the new count of the dish and not the number added: the second tap sends 2.
  expect(app.sent('take.cart_add').at(-1)).toMatchObject({ from: 'takeaway', goods_list: [{ goods_id: 902, goods_num: 2 }] })
})

test('a dish and the checkout wait for the new counts, so a quick − and + orders no portion too many', async () => {
  const app = await openShop('cate_id=10')
  await app.tap('添加蜜汁鸡翅')
  await app.tap('添加香酥炸鸡')
  await app.sees('33.90')
  // The counts of both dishes must be in before the next reply is held back, or the held reply
  // could answer one of these reads instead.
  await expect.poll(() => app.page.locator('.portions[aria-busy="true"]').count()).toBe(0)

  const counts = lateReply()
  await app.reply('take.takeaway_goods', counts)
  await app.tap('减少香酥炸鸡')
  await app.sees('已更新购物车')
  await app.tap('添加香酥炸鸡')
  await app.tap('去结算')
  // Three calls are the two first portions and the −. The + has sent nothing, and the checkout
  // hasn't left the page, because the new counts are still held back.
  expect([app.sent('take.cart_add').length, app.route()]).toEqual([3, takeaway('takeaway-detail?cate_id=10')])
  counts.release()
  await app.arrives(takeaway('submit-order'))
  await app.sees('蜜汁鸡翅')
  await app.seesNot('香酥炸鸡')
})

test('a dish with a dividend is explained before it is added, and a limit holds', async () => {
  const app = await openShop('cate_id=10')
  await app.tap('添加招牌双人餐')
  await app.sees('每天分红比例')
  expect(app.sent('take.cart_add')).toEqual([])
  await app.tap('加入购物车')
  await app.sees('去结算')

  // This goes to the server beside the page, which is why the page's own calls still number one at
  // the end. The reload makes the page read the new count.
  await (await app.person('zhangsan1')).call('take.cart_add', { shop_id: 10, goods_list: [{ goods_id: 1003, goods_num: 2 }] })
  await app.reload()
  await app.tap('添加黄金鸡块')
  await app.sees('超出可购买数量')
  expect(app.sent('take.cart_add')).toHaveLength(1)
})

test('a closed shop sells nothing, but shows its reviews and licences', async () => {
  const app = await openShop('cate_id=16')
  await app.sees('暂时无法下单')
  await expect.poll(() => app.page.getByLabel('添加羊肉串').isDisabled()).toBe(true)
  await app.tap('评价')
  await app.sees('配送满意度')
  await app.tap('到店评价')
  await app.sees('到店评价(')
  await app.seesNot('配送满意度')
  await app.tap('商家')
  await app.tap('查看商家安全档案')
  await expect.poll(() => app.page.locator('.licence').count()).toBe(2)
})

test('a count that could not be read is read before the next portion is reckoned from it', async () => {
  const guest = await person()
  await fillCart(guest, 10)
  const app = await openApp(takeaway('takeaway-detail?cate_id=10'), { signedIn: true, world: guest.world })
  await app.sees('香酥炸鸡')
  await app.reply('take.takeaway_goods', 'offline')
  await app.tap('减少香酥炸鸡')
  // The first read came with the opening of the page, the second follows the − and fails.
  await app.sends('take.takeaway_goods', 2)
  await expect.poll(() => app.page.locator('.portions[aria-busy="true"]').count()).toBe(0)
  await app.reply('take.takeaway_goods', undefined)
  await app.tap('添加香酥炸鸡')
  // The − sent 1 and the + sends 2. Reckoned from the old count of 2 that the page still had, it
  // would have sent 3.
  expect(await app.sends('take.cart_add', 2)).toMatchObject({ goods_list: [{ goods_num: 2 }] })
})

test('an anonymous review doesn’t show the real name that comes with it', async () => {
  // The reply carries both names, so hiding the real one is up to the page.
  const review = { is_anonymous: 1, content: '面很筋道', user: [{ nickname: '王小明', nickname_hide: '王**' }] }
  const replies = { 'take.comment_list': { code: 1, data: { list: { data: [review] } } } }
  const app = await openApp(takeaway('takeaway-detail?cate_id=9'), { signedIn: true, replies })
  await app.tap('评价')
  await app.sees('王**')
  await app.seesNot('王小明')
})
