/*
 * Drives the user page in a browser against replies that each test sets for itself. The tests
 * cover visitors, the counts of orders and favourites, sellers with shops or a company, and a
 * template that is refused, late or has a banner on top. Several of them change a reply halfway
 * and then return to the page or pull it down, since that is when it asks again.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../tests/app'

const page = '/pages/index/user'
const paged = (total: number) => ({ code: 1, data: { total, data: [] } })

test('a visitor is asked to sign in once, and may look around after that', async () => {
  const app = await openApp(page)
  await app.arrives('/pages/user/login/login')
  await app.back()
  await app.arrives(page)
  await app.sees('未登录')
  await app.seesNot('邀请码')
  // A second redirect to the login page would need a moment to happen, so the address is looked at
  // again only after a pause.
  await app.page.waitForTimeout(200)
  await app.arrives(page)
  // No request for the person's details goes out for a visitor, and the page asks for the view
  // list once although it is reached twice.
  expect(app.sent('user.info')).toHaveLength(0)
  expect(app.sent('user.viewList')).toHaveLength(1)
  await app.tap('待付款')
  await app.arrives('/pages/user/login/login')
})

test('the orders that wait are counted, and each count opens its own list', async () => {
  const app = await openApp(page, {
    signedIn: true,
    replies: { 'user.userData': { code: 1, data: { order_num: { nopay: 2, noget: '120', nocomment: 0 } } } },
  })
  // The string '120' is capped to 99+, while a count of 0 and a count that the reply lacks show no
  // number.
  await app.sees('2 待付款 待发货 99+ 待收货 待评价')
  await app.tap('待收货')
  await app.arrives('/pages/order/list?type=noget')
  await app.back()
  await app.tap('全部订单')
  await app.arrives('/pages/order/list')
})

test('each visit and each pull brings new counts; what the server refuses stays as it was', async () => {
  const app = await openApp(page, { signedIn: true, replies: { 'user.favoriteList': paged(3), 'user.viewList': paged(8) } })
  await app.sees('3收藏 8足迹')
  await app.reply('user.favoriteList', paged(4))
  // The favourites change and the view list is refused in the same visit, so one count must move
  // to 4 while the other keeps its 8, without an error message.
  await app.reply('user.viewList', { code: 0 })
  await app.tap('足迹')
  await app.arrives('/pages/user/view-log')
  await app.back()
  await app.sees('4收藏 8足迹')
  await app.seesNot('请求出错,稍后重试')
  await app.reply('user.favoriteList', paged(5))
  await app.pullDown()
  await app.sees('5收藏 8足迹')
})

test('with several shops a seller chooses which one to run', async () => {
  const shops = [
    { id: 21, type: 1 },
    { id: 22, type: 2 },
  ]
  const app = await openApp(page, { signedIn: 'lisi2024', replies: { 'user.userData': { code: 1, data: { shopnearby: shops, store_id: '' } } } })
  await app.tap('商家运营管理 >')
  await app.sees('请选择登录店铺类型')
  // This choice leads to shop 22, the one of type 2. The choice further down has no shop in the
  // reply and leads to the application page instead.
  await app.tap('外卖商家')
  await app.arrives('/pages/user/store/index?id=22')
  await app.back()
  await app.seesNot('请选择登录店铺类型')
  await app.tap('社区服务')
  await app.arrives('/pages/app/merchant/apply')
})

test('on a bad line a seller’s company opens as on a good one', async () => {
  const app = await openApp(page, { signedIn: 'lisi2024', replies: { 'user.userData': 'offline' } })
  await app.tap('企业联盟')
  await app.sees('网络不给力')
  await app.arrives(page)
  // The held reply keeps the roles on their way while the button is pressed. The page must say
  // that it is loading and then go on by itself after the release, without another tap.
  const roles = heldReply()
  await app.reply('user.userData', roles)
  await app.tap('企业联盟')
  await app.sees('数据加载中，请稍后')
  roles.release()
  await app.arrives('/pages/user/company/shop_background')
})

test('whoever turns back from a page that is slow to come can open another one at once', async () => {
  const app = await openApp(page, { signedIn: 'lisi2024' })
  // Only the script of the target page is held up, so the address has already changed while its
  // content is still to come.
  await app.holdsUp(/assets\/consume-/)
  await app.tap('参与平台任务可获取收益')
  await app.arrives('/pages/wallet/jifen/consume')
  await app.pressBack(1)
  await app.tap('企业联盟')
  await app.arrives('/pages/user/company/shop_background')
})

test('without a template of the shop the person and the tabs are still there', async () => {
  const app = await openApp(page, { signedIn: true, replies: { 'common.template': { code: 0 } } })
  await app.sees('zhangsan1')
  await app.seesNot('我的订单')
  await app.tap('首页')
  await app.arrives('/pages/index/index')
})

test('the orders are back once the template that was lost arrives', async () => {
  const app = await openApp(page, { signedIn: true, replies: { 'common.template': 'offline' } })
  await app.sees('加载失败，点击重试')
  // The offline reply is taken away before the pull, which therefore brings the template.
  await app.reply('common.template', undefined)
  await app.pullDown()
  await app.sees('我的订单')
  await app.seesNot('加载失败')
})

test("the shop's own picture never hides the name and the settings", async () => {
  // The banner is the template's first block, which `drawnBlocks` leaves out on this page.
  const list = [{ image: '/imgs/banner/linen.png', path: '' }]
  const app = await openApp(page, {
    signedIn: true,
    replies: { 'common.template': { code: 1, data: { user: [{ id: 1, type: 'banner', content: { list } }, { id: 2, type: 'order-card', content: {} }] } } },
  })
  await app.sees('我的订单')
  // `count()` answers at once without waiting, so the order card has to be on screen first;
  // otherwise 0 would prove nothing.
  expect(await app.page.locator('img[src*="banner"]').count()).toBe(0)
})
