/*
 * Covers what happens around the start of the app: the advert, update offers, links from outside
 * and the chat connection. The server's answers are replaced through `replies` and `reply`, and
 * most waits are skipped by moving the page's clock instead of sitting them out. `control` asks
 * the gateway who is connected, which shows the connection from the server's side rather than the
 * page's.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'

const popup = '/pages/public/popup/popup'
const now = '2026-05-20T10:00:00+08:00'

const connections = (app: App) => app.control<{ connected: string[]; opened: number }>('gateway')
/**
 * The comparison is with the whole list, so calling this without users waits until nobody is
 * connected.
 */
const isConnected = (app: App, ...users: string[]) =>
  expect.poll(async () => (await connections(app)).connected, { message: 'who is connected' }).toEqual(users)
/**
 * `force_update` comes as a string or as a number; the tests below use '0' for an optional update
 * and 1 for a forced one.
 */
const updateTo = (ver_nod: string, force_update: number | string) => ({
  'common.version': { code: 1, data: { is_update: '1', ver_nod, content: '<p>更快更稳</p>', url: 'https://shop.test/app', force_update } },
})

test('the advert of a start goes by itself, and does not come back with a reload', async () => {
  const app = await openApp('', { freshStart: true, now })
  await app.sees('跳过')
  await app.pass(4)
  await app.seesNot('跳过')
  await app.sees('已经是最新版本啦~')
  await app.page.reload()
  // Waiting for the home page first makes sure that the missing advert isn't just a page still
  // loading.
  await app.sees('为你推荐')
  await app.seesNot('跳过')
})

test('whoever is in a hurry skips the advert', async () => {
  const app = await openApp('', { now })
  await app.sees('为你推荐')
  // The advert must not run out before a slow machine has found the button.
  await app.page.clock.pauseAt('2026-05-20T12:00:00+08:00')
  // This mark in the session storage is what tells a reload from a start. Without it the reload
  // shows the advert again.
  await app.page.evaluate(() => sessionStorage.removeItem('visiting'))
  await app.page.reload()
  await app.tap('跳过')
  await app.seesNot('跳过')
})

test('an optional update is offered after the advert, and can wait', async () => {
  const app = await openApp('', { freshStart: true, now, replies: updateTo('3.9.0', '0') })
  await app.sees('跳过')
  // The offer has to wait its turn: as long as the advert is up, the popup's route must not be
  // open.
  expect(app.route()).not.toBe(popup)
  await app.pass(4)
  await app.sees('发现新版本V3.9.0')
  await app.sees('更快更稳')
  await app.tap('暂不更新')
  await app.arrives('/pages/index/index')
  // Even when the popup is opened directly, an update that was put off isn't offered again.
  await app.open(popup)
  await app.seesNot('发现新版本')
})

test('a forced update holds the app until it is installed', async () => {
  const app = await openApp('', { freshStart: true, now, replies: updateTo('4.0.0', 1) })
  await app.sees('跳过')
  await app.pass(4)
  await app.sees('发现新版本V4.0.0')
  await app.seesNot('暂不更新')
  // Going back must not be a way out. The checks at the end still find the same popup.
  await app.back()
  const opened = app.page.context().waitForEvent('page')
  await app.tap('立即更新')
  await opened
  await app.sees('发现新版本V4.0.0')
  expect(app.route()).toBe(popup)
})

test('the reload that brings the new version opens the app again', async () => {
  const app = await openApp('', { freshStart: true, now, replies: updateTo('4.0.0', 1) })
  await app.sees('跳过')
  await app.pass(4)
  await app.sees('发现新版本V4.0.0')
  await app.reload()
  await app.sees('发现新版本V4.0.0')
  // A check that fails says nothing about the version, so the forced update has to stay in force
  // after this reload too.
  await app.reply('common.version', 'offline')
  await app.reload()
  await app.sees('发现新版本V4.0.0')
  // Now the server answers as usual and no longer reports the update. Returning to the app is
  // enough to make it ask again and let the person in.
  await app.reply('common.version', undefined)
  await app.looksElsewhere()
  await app.arrives('/pages/index/index')
  await app.sees('已经是最新版本啦~')
})

test('the update leads to an app store, too, but runs no script and opens no other app', async () => {
  const led: string[] = []
  for (const url of ['javascript:document.body.remove()', 'intent://pay#Intent;end', 'market://details?id=shop', 'itms-apps://itunes.apple.com/app/id1']) {
    // The offer is put into storage under the key `updata`, with only its address exchanged, so
    // the popup shows it without asking the server.
    const app = await openApp(popup, { storage: { updata: { ...updateTo('4.0.0', 1)['common.version'].data, url } } })
    const browser = await app.page.context().newCDPSession(app.page)
    // The event reports that the page asked for a navigation, even where the browser has no
    // program for such an address. That makes store links observable here.
    browser.on('Page.frameRequestedNavigation', navigation => void led.push(navigation.url))
    await browser.send('Page.enable')
    await app.tap('立即更新')
    // The offer must still stand after the tap. The first address would have emptied the page if
    // it had run.
    await app.sees('发现新版本V4.0.0')
  }
  expect(led).toEqual(['market://details?id=shop', 'itms-apps://itunes.apple.com/app/id1'])
})

test('a link from outside opens its page once, and nothing but pages of the app', async () => {
  const app = await openApp('')
  await app.sees('为你推荐')
  const link = (text: string) => app.page.evaluate(detail => void dispatchEvent(new CustomEvent('newintent', { detail })), text)
  await link('test://path=/pages/public/richtext?id=1')
  await app.arrives('/pages/public/richtext?id=1')
  await link('test://path=https://shop.test/harm')
  // Nothing visible marks a link that is ignored, so the test waits a while before checking that
  // the route is unchanged.
  await app.page.waitForTimeout(700)
  expect(app.route()).toBe('/pages/public/richtext?id=1')

  // Here the parameter is joined with & although no ? comes before it. The app has to mend that:
  // richtext&id=2 arrives as richtext?id=2.
  await app.page.goto(`${app.origin}/?launch=${encodeURIComponent('test://path=/pages/public/richtext&id=2')}`)
  await app.arrives('/pages/public/richtext?id=2')
  await app.back()
  await app.arrives('/pages/index/index')
})

test('a message raises the badge while the app is open, also after the chat gateway was away', async () => {
  const app = await openApp('', { signedIn: true, now })
  // A push reaches connected users only, so the connection must stand before the first message is
  // sent.
  await isConnected(app, 'zhangsan1')
  const receive = (chat_num: number) =>
    app.control('push', { username: 'zhangsan1', frame: { code: 1, type: 'message', data: { type: 'chat_num', message: { chat_num } } } })
  const badge = async (count: string) => {
    // The page's clock is moved by a second before the badge is read, as its number may be drawn
    // with a delay.
    await app.page.clock.runFor(1000)
    await expect.poll(() => app.page.locator('.tab-bar .van-badge').first().textContent()).toBe(count)
  }
  await receive(41)
  await expect.poll(() => app.stored('chat_num')).toBe(41)
  await badge('41')

  await app.control('gateway', { away: true })
  await isConnected(app)
  await app.page.clock.runFor(60_000)
  await app.control('gateway', { away: false })
  await expect
    .poll(async () => {
      // Each look moves the clock by another 5 seconds, so it doesn't matter how long the app
      // waits between its tries after a minute of failures.
      await app.page.clock.runFor(5000)
      return (await connections(app)).connected
    })
    .toEqual(['zhangsan1'])
  await receive(42)
  await expect.poll(() => app.stored('chat_num')).toBe(42)
  await badge('42')
})

test('the chat connection follows whoever is signed in', async () => {
  const app = await openApp('', { signedIn: true })
  await isConnected(app, 'zhangsan1')
  const { token } = await app.control<{ token: string }>('session', { username: 'lisi2024' })
  const user = (act: (store: { getUserInfo(token: string): void; logout(): void }, token: string) => void) =>
    app.page.evaluate(`(${act})(document.querySelector('#app').__vue_app__.config.globalProperties.$store.user, '${token}')`)
  await user((store, newToken) => void store.getUserInfo(newToken))
  await isConnected(app, 'lisi2024')
  // One connection for zhangsan1 and one for lisi2024. A higher number would mean that the change
  // of user connected more often than needed.
  expect((await connections(app)).opened).toBe(2)
  await user(store => store.logout())
  await isConnected(app)
})
