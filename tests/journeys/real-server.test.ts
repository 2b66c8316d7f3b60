/*
 * Plays a purchase and a chat on the built app, served from a folder by a site that is opened once
 * for the file. openPhone opens a phone at a full address and notes its requests in asked and its
 * failed replies in missing; the test reads both lists along the way and at the end. Buyer and
 * seller come by different hosts and meet in the same data. The order of steps counts: the address
 * must be saved before the checkout, and both must be signed in before they chat.
 */
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { control } from '../../sample-server/control'
import { App } from '../app'
import { newPhone, newWindow, type PhoneOptions } from '../harness/phone'
import { folder, openRealSite } from '../harness/real-site'
import { eventually, sendPictures, withLisi, withZhangsan, write } from '../scenes/chat'
import { payFromWallet } from '../scenes/orders'
import { signIn } from '../scenes/signing-in'

/** Browsers hold the first for secure, as they do https, and the second for plain http. */
const [secure, plain] = ['http://app.localhost', 'http://app.example.com']
const slow = 180_000

let site: Awaited<ReturnType<typeof openRealSite>>
beforeAll(async () => void (site = await openRealSite()), slow)
// If opening the site failed, site is still unset and there is nothing to close.
afterAll(() => site?.close())

/** All that the phones have asked for, and what of it didn't come. */
const asked: URL[] = []
const missing: string[] = []
const pathsAskedOf = (host: string): string[] => asked.filter(url => url.host === host).map(url => url.pathname)

async function openPhone(address: string, options: PhoneOptions = {}): Promise<App> {
  const phone = await newPhone('', options, site.browser)
  onTestFinished(() => phone.close())
  // Both listeners are in place before the window goes to the address, so that the requests of the
  // first load are noted too.
  phone.on('request', request => asked.push(new URL(request.url())))
  phone.on('response', response => response.status() >= 400 && missing.push(response.url()))
  const app = await App.in(await newWindow(phone, { entries: [['privacySeen', 'true']], isVisiting: true }, options), '', options)
  // With commit, goto returns once the reply has begun to arrive. Whoever calls this has to wait
  // for the page's content.
  await app.page.goto(address, { waitUntil: 'commit' })
  return app
}

async function signInAndWait(app: App, username: string): Promise<void> {
  await signIn(app, username)
  // Waits until the sign-in is stored, so that a page opened next can find it.
  await eventually(() => app.stored('isLogin')).toBe(true)
}

async function openConversation(app: App, route: string): Promise<void> {
  await app.open(route)
  await app.page.locator('.chat-scroller').waitFor({ timeout: slow })
}

/**
 * naturalWidth is 0 until a picture has loaded, so pending and broken ones don't count.
 */
const picturesFrom = (app: App, host: string) =>
  app.page.locator(`.entry .content img[src^="http://${host}/"]`).evaluateAll((all: HTMLImageElement[]) => all.filter(one => one.naturalWidth).length)

test('built as the README tells and served from a folder, the app signs in, picks a place, orders and chats', { timeout: slow }, async () => {
  // A plain path, as in an invitation.
  const buyer = await openPhone(`${secure}${folder}pages/goods/detail?id=25`, { position: { latitude: 22.5431, longitude: 113.935 } })
  await buyer.sees('手作粗陶马克杯')
  // Though opened as a plain path, the page now has its route behind the hash, with the query
  // kept.
  expect(buyer.page.url()).toBe(`${secure}${folder}#/pages/goods/detail?id=25`)
  // toContain would look for the matcher object itself; toContainEqual applies it to each path.
  expect(asked.map(url => url.pathname)).toContainEqual(expect.stringMatching(/^\/h5\/assets\/.+\/pages\/goods\/detail\.json$/))
  await buyer.open('/pages/user/login/login')
  await signInAndWait(buyer, 'zhangsan1')
  await buyer.arrives('/pages/goods/detail')

  // The map services are answered by the site. Routed requests still raise the request event, so
  // their keys can be read from asked below.
  await buyer.page.route(/^https:\/\/(restapi\.amap\.com\/v3|apis\.map\.qq\.com\/ws)\//, site.answerMap)
  await buyer.open('/pages/user/address/edit')
  await buyer.type('请填写收货人姓名', '张三丰')
  await buyer.type('请输入收货人手机号', '13712345678')
  await buyer.tap('国内(含港澳台)')
  await buyer.tap('点击选择地理位置')
  await buyer.type('搜索小区', '春熙路')
  await buyer.tap('春熙路步行街')
  await buyer.tap('使用此位置')
  await buyer.sees('四川省-成都市-锦江区')
  await buyer.type('例26栋', '3栋')
  await buyer.tap('[role="switch"]')
  await buyer.tap('保存收货地址')
  await buyer.seesNot('保存收货地址')
  // A Set counts repeated calls once, so the expected list holds one key for each service, in the
  // order of the two hosts.
  const keyAt = (host: string) => new Set(asked.filter(url => url.host === host).map(url => url.searchParams.get('key')))
  expect([...keyAt('restapi.amap.com'), ...keyAt('apis.map.qq.com')]).toEqual(['your-amap-key', 'your-tencent-key'])
  // A route slows every request down.
  await buyer.page.unrouteAll({ behavior: 'ignoreErrors' })

  await buyer.open('/pages/index/cart')
  await buyer.tap('结算')
  await buyer.sees('春熙路步行街3栋')
  await buyer.tap('提交订单')
  await payFromWallet(buyer, '246810')
  await buyer.sees('支付成功')

  const seller = await openPhone(`${plain}${folder}#/pages/user/login/login`)
  await signInAndWait(seller, 'lisi2024')
  await seller.arrives('/pages/index/index')
  await openConversation(seller, withZhangsan)
  await openConversation(buyer, withLisi)
  await write(buyer, '货什么时候发？')
  await seller.sees('货什么时候发？')
  await sendPictures(buyer)
  await eventually(() => picturesFrom(seller, 'shop.example.com')).toBe(1)
  expect(pathsAskedOf('media.example.com')).not.toEqual([])
  await sendPictures(seller)
  await buyer.reload()
  // Two after the reload: the picture the buyer sent and the one received, both now loaded from
  // the shop's host.
  await eventually(() => picturesFrom(buyer, 'shop.example.com')).toBe(2)

  // A payment of 5 from the server's side must make the seller's app fetch tts_5.mp3; the file's
  // name follows the amount, and the host is the one the seller came by.
  control('payment', { username: 'lisi2024', amount: '5', coin: 'VT' }, site.world)
  await eventually(() => pathsAskedOf('app.example.com')).toContain(`${folder}static/video/tts_5.mp3`)
  await seller.open('/pages/user/set')
  await seller.sees('APP备案编号:your-icp-number')
  await seller.open('/pages/index/index')
  await seller.sees('为你推荐')
  // Playwright has no call of its own for the manifest, so the DevTools protocol is asked for it
  // as the browser has understood it.
  const installed = await (await seller.page.context().newCDPSession(seller.page)).send('Page.getAppManifest')
  const home = plain + folder
  // All three must be host plus folder; a scope of just / would claim the whole host.
  expect(installed.manifest).toMatchObject({ id: home, startUrl: home, scope: home })

  // Unlike a real server, the sample data name their pictures without a host.
  const isOwn = (url: string) => !/^http:\/\/app\.[\w.]+\/(imgs|goods)\//.test(url)
  const strays = asked.filter(({ host, pathname }) => host.startsWith('app.') && !pathname.startsWith(folder))
  expect([...strays.map(url => url.href), ...missing].filter(isOwn)).toEqual([])
})
