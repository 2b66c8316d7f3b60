/*
 * Exercises the home tab as a whole: the queue of pop-ups, the blocks of the shop's template, the
 * goods under its tabs, and the ways out by scanning or by picture. A test usually supplies its
 * own template and promotions as replies, then checks both the screen and the requests. Several
 * pop-up cases leave the tab and come back, because a new visit asks the server again while turns
 * already taken stay closed.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, pagedReply, type App } from '../../../tests/app'
import { signIn } from '../../../tests/scenes/signing-in'

const goods = (id: number, title: string) => ({ id, title, image: '', price: '9.90', original_price: '12.00' })
/**
 * Builds a template with a banner on top and the goods tabs at the bottom; further blocks go
 * between them, so their ids should differ from 1 and 9.
 */
const home = (content: object, ...blocks: object[]) => ({
  code: 1,
  data: { home: [{ id: 1, type: 'banner', content: { list: [{ image: '/imgs/banner/fresh.png', path: '' }] } }, ...blocks, { id: 9, type: 'tabs', content }] },
})
const tabs = home({ style: 1, category_arr: [{ id: 1, name: '水果' }, { id: 2, name: '鞋子' }] })
/**
 * Makes a new visit to the tab without reloading the app, so the page asks for offers and notices
 * again while what it remembers stays.
 */
const backToHome = async (app: App) => {
  await app.open('/pages/public/richtext?id=1')
  await app.back()
  await app.arrives('/pages/index/index')
}

test('pop-ups take turns, past what the server refuses, and none comes twice in a visit', async () => {
  const app = await openApp('', {
    signedIn: true,
    storage: { avtivityPop: true, notic: true },
    replies: {
      'common.template': tabs,
      'goods.homeGrouponSheQuList': { code: 0, msg: '活动已结束' },
      'goods.homeSeckillList': { code: 1, data: [goods(3, '秒杀草莓')] },
      'goods.homeGrouponList': { code: 1, data: [goods(12, '拼团坚果')] },
      'common.pop_list': { code: 1, data: { list: [{ id: 5, title: '放假通知', content: '<p>初八开门</p>' }] } },
      'common.pop_detail': { code: 0, msg: '稍后再试' },
      'common.getStatus': { code: 1, data: { coupons_show: 1, red_packet_show: '1' } },
    },
  })
  // The neighbourhood promotion comes first but is refused, which ends its turn, so the flash sale
  // opens the queue.
  await app.sees('秒杀草莓')
  await app.seesNot('放假通知')
  // Closing one promotion asks for the next. The two earlier ones have had their turn, so 拼团坚果
  // follows, still ahead of the notice.
  await app.tap('关闭')
  await app.sees('拼团坚果')
  await app.tap('关闭')
  await app.sees('初八开门')
  await app.tap('我知道了')
  await app.sees('代金券福利')
  await app.tap('关闭')
  await app.sees('分享领红包')
  await app.back()
  await app.sees('您的推送通知还未开启')
  await app.tap('下次再说')
  await app.seesNot('您的推送通知还未开启')

  await backToHome(app)
  await app.sends('common.getStatus', 2)
  await app.sends('common.pop_list', 2)
  // The absence of a pop-up can't be awaited. After both replies were asked for, a short pause
  // gives an unwanted one time to open before the count.
  await app.page.waitForTimeout(200)
  expect(await app.page.getByRole('dialog').count()).toBe(0)
  expect(app.sent('goods.homeGrouponSheQuList')).toHaveLength(1)
  const kept = await app.page.evaluate(() => ['avtivityPop', 'notic', 'propelling'].map(key => localStorage.getItem(key)))
  // `avtivityPop` turned false once the last promotion was closed and none remained to ask for.
  // `propelling` was never written, because the push question was declined.
  expect(kept).toEqual(['false', 'false', null])
})

test('adverts are shown whole: an upright one leaves the rest of the tab in sight, and a missing one has a sign of our own', async () => {
  const advert = (id: number, image: string) => ({ id, type: 'adv', content: { style: 1, list: [{ image, name: '夏日特卖', path: '' }] } })
  // The drawing is 600 by 400, so its shape is 1.5 when it is shown uncropped.
  const photo = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="600" height="400"/>')}`
  const template = home({ style: 1, category_arr: [] }, advert(2, '/imgs/upright/mat.png'), advert(3, '/imgs/lost/advert.png'), advert(4, photo))
  const app = await openApp('', { signedIn: true, replies: { 'common.template': template } })
  const pictures = app.page.locator('.kv-adv .picture')
  const states = () => pictures.evaluateAll(found => found.map(one => (one as HTMLElement).dataset.state))
  await expect.poll(states).toEqual(['loaded', 'missing', 'loaded'])
  const shapes = await pictures.locator('img').evaluateAll(all => all.map(one => [one.clientWidth / one.clientHeight, getComputedStyle(one).objectFit]))
  // The pictures are compared by width over height, to within 0.05. For the missing one in the
  // middle, the state checked above is enough.
  expect(shapes).toEqual([[expect.closeTo(1, 1), 'contain'], expect.anything(), [expect.closeTo(1.5, 1), 'contain']])
})

test('what the shop does with personal data is told once on a phone, before anything else', async () => {
  // With `privacySeen` false the agreement is owed. It is also the one pop-up that needn't wait
  // for the other answers.
  const app = await openApp('', {
    storage: { avtivityPop: true, privacySeen: false },
    replies: { 'common.template': tabs, 'goods.homeGrouponSheQuList': { code: 1, data: [goods(3, '社区团鸡蛋')] } },
  })
  await app.sees('用户隐私协议概况')
  await app.tap('《Tovami隐私协议》')
  await app.arrives('/pages/public/richtext?id=2')
  await app.back()
  // The neighbourhood promotion is due by now, but what already shows keeps its place until it is
  // closed.
  await app.seesNot('社区团鸡蛋')
  await app.tap('知道了')
  await app.sees('社区团鸡蛋')
  // The agreement is remembered beyond the reload. The promotion wasn't closed, so its turn isn't
  // over and it shows again.
  await app.page.reload()
  await app.sees('社区团鸡蛋')
  await app.seesNot('用户隐私协议概况')
})

test('the privacy agreement is not missed on a first start whose configuration comes late', async () => {
  // The agreement depends on the shop's name. While the configuration is held there is no name,
  // and the pop-up can't be due.
  const config = heldReply({ code: 1, data: { shop: { name: 'Tovami', privacy_protocol: 2 } } })
  const app = await openApp('', { storage: { privacySeen: false }, replies: { 'common.template': tabs, 'common.init': config } })
  // The template's content is in sight by now, so the missing agreement isn't due to a page that
  // hasn't loaded.
  await app.sees('福')
  await app.seesNot('用户隐私协议概况')
  config.release()
  await app.sees('用户隐私协议概况')
})

test('a notice waits for its turn, closes without waiting for the server, and the next person gets it too', async () => {
  const notice = (id: number, title: string) => ({ id, title, content: '' })
  const app = await openApp('', {
    signedIn: true,
    now: '2027-01-05 10:00',
    replies: {
      'common.template': tabs,
      'common.getStatus': { code: 1, data: { coupons_show: 1 } },
      'common.pop_list': { code: 1, data: { list: [notice(5, '初八开门'), notice(6, '停车场维修')] } },
      'common.pop_detail': heldReply({ code: 1, data: null }),
    },
  })
  await app.sees('初八开门')
  await app.tap('我知道了')
  await app.sees('代金券福利')
  // The next notice comes while the coupons are in sight.
  await app.pass(2)
  // The second request goes out after the pause of 1500 ms that follows a read notice, although
  // `common.pop_detail` has still not answered.
  await app.sends('common.pop_list', 2)
  // Notices rank before coupons, but a pop-up that is open isn't replaced. 停车场维修 has to wait until
  // the coupons are closed.
  await app.sees('代金券福利')
  await app.tap('关闭')
  await app.sees('停车场维修')
  await app.tap('我知道了')

  await app.open('/pages/user/info')
  await app.tap('退出登录')
  await app.tap('确定')
  await app.tap('关闭')
  await app.tap('我的')
  await signIn(app, 'lisi2024')
  // The first person read this notice on the same phone. That mark must not hold for whoever signs
  // in next.
  await app.sees('初八开门')
})

test("a visitor's coupon is still offered once they have signed in", async () => {
  const app = await openApp('', { replies: { 'common.template': tabs, 'common.getStatus': { code: 1, data: { coupons_show: '1' } } } })
  await app.sees('代金券福利')
  await app.tap('领取')
  // Being sent to the login page must not end the turn of the coupons, or the offer would be gone
  // after signing in.
  await app.arrives('/pages/user/login/login')
  await signIn(app)
  await app.sees('代金券福利')
  await app.tap('领取')
  await app.sees('领取成功')
  await app.seesNot('代金券福利')
  await backToHome(app)
  // The three requests are the first visit, the return after signing in, and this one. The server
  // still offers coupons, but their turn ended when they were taken.
  await app.sends('common.getStatus', 3)
  await app.seesNot('代金券福利')
})

test('a line that breaks down while the page is pulled does not lock the tabs', async () => {
  const app = await openApp('', { signedIn: true, now: '2027-01-05 10:00', replies: { 'common.template': tabs } })
  // The reload gets a reply that isn't released in this test, so the page has to give up waiting
  // by itself.
  await app.reply('common.template', heldReply(tabs))
  await app.pullDown()
  await app.tap('聊天')
  // While the reload is pending a tab refuses the tap and says why; after the wait the same tap
  // goes through.
  await app.sees('数据加载中，请稍后')
  await app.pass(3)
  await app.tap('聊天')
  await app.arrives('/pages/index/chat')
})

test('a sale that has taken the place of another shows its own goods, also where the phone knew the old one', async () => {
  // Both sales sit in a block with the id 2 and differ in the `id` of their content alone. A block
  // that is kept when the template changes must therefore notice the new content and load again.
  const sale = (id: number) => [{ id: 2, type: 'seckill', content: { id, style: 1 } }]
  const app = await openApp('', {
    storage: { template: { home: sale(1) } },
    replies: {
      'common.template': { code: 1, data: { home: sale(2) } },
      'goods.activity': ({ activity_id }) => ({
        code: 1,
        data: { status_code: 'ing', endtime: 4e9, goods: pagedReply([goods(1, activity_id === '1' ? '旧草莓' : '新樱桃')]).data },
      }),
    },
  })
  await app.sees('新樱桃')
  await app.seesNot('旧草莓')
})

test('a slow answer to one tab never shows under another, and a lost one comes with the next visit', async () => {
  const fruit = heldReply(pagedReply([goods(1, '慢到的苹果')]))
  const app = await openApp('', { replies: { 'common.template': tabs, 'goods.lists': fruit } })
  await app.sends('goods.lists')
  await app.reply('goods.lists', pagedReply([goods(2, '跑步鞋')]))
  await app.tap('鞋子')
  await app.sees('跑步鞋')
  // The apples arrive while the shoes are chosen. They must not appear there, nor later stand in
  // for the failed request of their own tab.
  fruit.release()
  await app.reply('goods.lists', 'offline')
  await app.tap('水果')
  await app.sees('加载失败')
  await app.seesNot('慢到的苹果')

  await app.reply('goods.lists', pagedReply([goods(4, '芒果')]))
  await backToHome(app)
  await app.sees('芒果')
  // Category 1 is asked for three times: the held request, the one that was lost offline, and the
  // one of the new visit.
  expect(app.sent('goods.lists').map(({ category_id }) => category_id)).toEqual(['1', '2', '1', '1'])
})

test('the end of the page brings the next goods until there are no more', async () => {
  // Page 1 starts at 10 and ends with 商品17; page 2 runs from 20 to 27.
  const rows = (first: number) => Array.from({ length: 8 }, (_, place) => goods(first + place, `商品${first + place}`))
  const app = await openApp('', { replies: { 'common.template': tabs, 'goods.lists': ({ page: asked }) => pagedReply(rows(Number(asked) * 10), 2) } })
  await app.sees('商品17')
  await app.scrollToEnd()
  await app.sees('商品27')
  await app.scrollToEnd()
  await app.sees('没有更多了')
  expect(app.sent('goods.lists').map(({ page: asked }) => asked)).toEqual(['1', '2'])
})

test('all goods that the owner has picked show, also after a page of them was lost; a block without any asks for none', async () => {
  const picked = (id: number, ids: string) => ({ id, type: 'goods-list', content: { ids } })
  // Ten goods a page, numbered from ten times the page: 精选39 is the last on page 3, so seeing it
  // means that the block has fetched its three pages.
  const rows = (first: number) => Array.from({ length: 10 }, (_, place) => goods(first + place, `精选${first + place}`))
  const lists = ({ page: asked }: Record<string, unknown>) => pagedReply(rows(Number(asked) * 10), 3)
  const app = await openApp('', {
    replies: { 'common.template': home({}, picked(2, '10,11'), picked(3, '')), 'goods.lists': lists },
  })
  await app.sees('精选39')
  await app.reply('goods.lists', fields => (fields.page === '2' ? 'offline' : lists(fields)))
  await app.pullDown()
  await app.sees('加载失败')
  await app.reply('goods.lists', lists)
  await app.tap('加载失败，点击重试')
  await app.sees('精选39')
  // The first load takes pages 1 to 3. After the pull, page 1 arrives and page 2 is lost; the
  // retry goes on from 2 and then takes 3. The block without ids adds no request.
  expect(app.sent('goods.lists').map(({ goods_ids, page: asked }) => `${goods_ids}/${asked}`)).toEqual(['1', '2', '3', '1', '2', '2', '3'].map(asked => `10,11/${asked}`))
})

test('a coupon that was taken in the coupon centre is no longer offered on the home tab', async () => {
  const app = await openApp('', { signedIn: true, replies: { 'common.template': home({}, { id: 2, type: 'coupons', content: {} }) } })
  const offered = () => app.page.locator('.kv-coupon button:enabled').count()
  // The coupons load after the page, so counting before one is there would give 0 as the starting
  // value.
  await expect.poll(offered).toBeGreaterThan(0)
  const before = await offered()
  await app.open('/pages/app/coupon/list')
  await app.tap('周末囤货券')
  await app.tap('立即领取')
  await app.back()
  await app.back()
  // The block is polled until it has caught up with the coupon centre: exactly one button fewer
  // can still be pressed.
  await expect.poll(offered).toBe(before - 1)
})

test('blocks of promotions that are over disappear, the rest of the page stays', async () => {
  const sale = { id: 2, type: 'seckill', content: { id: 1, style: 2, name: '今晚秒杀' } }
  const team = { id: 3, type: 'groupon', content: { id: 2, style: 1, name: '两人成团' } }
  const links = { id: 4, type: 'nav-list', content: { list: [{ name: '联系客服', image: '', path: '' }] } }
  // The two promotions end differently: the sale still gets a good reply that says `end`, while
  // the team offer is refused with code 0. Both blocks have to go.
  const over = { status_code: 'end', endtime: 1, goods: pagedReply([goods(3, '昨天的草莓')]).data }
  const app = await openApp('', {
    replies: {
      'common.template': home({}, sale, team, links),
      'goods.activity': ({ activity_id }) => (activity_id === '1' ? { code: 1, data: over } : { code: 0, msg: '活动已结束' }),
    },
  })
  await app.sees('联系客服')
  await app.seesNot('今晚秒杀')
  await app.seesNot('两人成团')
})

test('a shop without a template and a phone without a network say so, and recover', async () => {
  const app = await openApp('', { replies: { 'common.template': { code: 0 } } })
  await app.sees('暂未找到模板，请前往装修~')
  await app.reply('common.template', tabs)
  await app.pullDown()
  await app.sees('鞋子')
  // This cuts the browser's own connection, unlike the `offline` replies elsewhere, which concern
  // one request.
  await app.page.context().setOffline(true)
  await app.sees('网络好像断开了')
  await app.page.context().setOffline(false)
  await app.sees('鞋子')
})

/** A QR code that says "shop-7". */
const shopCode = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAHQAAAB0AQAAAAB84SuKAAAAlUlEQVR42uXVQQrEMAwDQP1A//+lfqBF7u7SHK0eGwphcgjYcih8LOF9BkCY2S' +
    'rTpsxsncFZ4APLjww+8Hw+6ts4jUw59/5uPDnyzHdjwNOQXz1bW5QSqVubSFUqTYtEjiunk4YmlMa+rrTReYKkMlOVv4N0zuPGIAXD6A1LKak1' +
    'pWlo5RyJ0O19bTzvSfzft/Wr/x8fgIum3SdMjHoAAAAASUVORK5CYII=',
  'base64',
)

test("a shop's code out of a picture leads to its payment; visitors sign in first", async () => {
  const visitor = await openApp()
  await visitor.tap('扫一扫')
  await visitor.arrives('/pages/user/login/login')

  const app = await openApp('', { signedIn: true })
  await app.tap('扫一扫')
  // The wait for the file chooser has to begin before the tap that opens it.
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('相册')
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer: shopCode })
  await app.arrives('/pages/user/citys/payment?shop_hash=shop-7')
})

test('a picture finds goods that look like it', async () => {
  // The name found contains spaces and `&`. Unescaped, the `&` would end the `keywords` parameter
  // after 咖啡.
  const app = await openApp('', { replies: { 'wallet.recognition': { code: 1, data: '咖啡 & 茶' } } })
  await app.choosePictures('拍照找货')
  await app.arrives(`/pages/goods/list?keywords=${encodeURIComponent('咖啡 & 茶')}`)
  // Base64 of a JPEG begins with `/9j/`, so the picture is sent as bare data without a `data:`
  // prefix.
  expect((await app.sends('wallet.recognition')).ImageBase64).toMatch(/^\/9j\//)
})

test('a broken template neither takes the place of a sound one nor blanks the next start', async () => {
  const links = { id: 4, type: 'nav-list', content: { list: [null, { name: '联系客服' }] } }
  // Three damaged blocks surround nothing usable, and the fourth is sound apart from a null in its
  // list. The page has to skip the broken parts and still show 联系客服.
  const damaged = [null, { id: 1, type: 'banner', content: null }, { id: 2, type: 'menu', content: { list: 'none' } }, links]
  const app = await openApp('', {
    storage: { template: { home: damaged } as never },
    replies: { 'common.template': { code: 1, data: { home: 'under repair' } } },
  })
  await app.sees('联系客服')
  await app.reply('common.template', 'offline')
  // With the server offline the page has just its stored template to start from. The link shows
  // again, so the unusable reply, a text where a list belongs, wasn't stored over it.
  await app.page.reload()
  await app.sees('联系客服')
})

test('the lucky bag keeps clear of the cart buttons, at either edge', async () => {
  const app = await openApp()
  const bag = app.page.getByRole('button', { name: '福袋' })
  const cartButton = (await app.page.getByLabel('加入购物车').nth(1).boundingBox())!
  const { x, y } = (await bag.boundingBox())!
  // The left edge of the bag lies at or beyond the right edge of the button. Rounding allows for
  // fractions of a pixel.
  expect(Math.round(x)).toBeGreaterThanOrEqual(Math.floor(cartButton.x + cartButton.width))
  await app.drag({ x: x + 10, y: y + 20 }, { x: 100, y })
  // Let go near the left, the bag moves on to that edge and rests with its centre at 0, so half of
  // it is outside the screen.
  await expect.poll(() => bag.boundingBox().then(box => Math.round(box!.x + box!.width / 2))).toBe(0)
})
