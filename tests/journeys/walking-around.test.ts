/*
 * Walks between pages with the app's own arrow, the browser's history and the phone's back button,
 * and checks which page is in front and what lies beneath it. Many tests use the `articles`
 * replies, whose text carries the page's id, so that the text seen tells which page is open.
 * Others abort or delay script files and expect the way back to survive that. Each test opens an
 * app of its own, so no history is carried over.
 */
import { expect, test } from 'vitest'
import { App, openApp } from '../app'
import { articles, openArticle } from '../scenes/articles'

test('whoever starts the app sees goods to buy', async () => {
  const app = await openApp()
  await app.sees('烟台红富士苹果')
  expect(app.route()).toBe('/pages/index/index')
})

test('ten opened pages close one by one, down to the home tab', async () => {
  const app = await openApp('', { replies: articles })
  await app.sees('为你推荐')
  for (let id = 1; id <= 10; id++) await openArticle(app, id)
  // Page 10 is in front at first, so the first round taps once and expects text 9 without text 10.
  // The tenth tap, after the loop, leads to the home tab.
  for (let id = 9; id >= 1; id--) {
    await app.tap('返回')
    await app.sees(`第${id}篇正文`)
    await app.seesNot(`第${id + 1}篇正文`)
  }
  await app.tap('返回')
  await app.arrives('/pages/index/index')
  await app.sees('为你推荐')
})

test('a reload brings back the page in front and the way back to those beneath', async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  await openArticle(app, 2)
  await app.page.reload()
  await app.sees('第2篇正文')
  await app.back()
  await app.sees('第1篇正文')
  await app.back()
  await app.sees('为你推荐')
})

test("the browser's back and forward buttons walk through the pages", async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  await openArticle(app, 2)
  await app.page.goBack()
  await app.sees('第1篇正文')
  await app.page.goForward()
  await app.sees('第2篇正文')
  await app.page.goBack()
  await app.sees('第1篇正文')
})

test('the phone’s back button closes a picture, then its goods, and asks before it leaves the home tab', async () => {
  const app = await openApp()
  // The first tap opens the goods and the second their picture, so two presses lead home again.
  for (const target of ['烟台红富士苹果 脆甜多汁 5斤装', '.van-swipe-item img']) await app.tap(target)
  await app.pressBack(2)
  await app.arrives('/pages/index/index')
  await app.pressBack(3)
  await app.sees('您确定要退出应用吗？')
})

test('whoever confirms that they leave an app that was opened from the home screen is out with the next press', async () => {
  const { page: other, origin, world } = await openApp()
  const phone = other.context()
  const { targetInfo } = await (await phone.newCDPSession(other)).send('Target.getTargetInfo')
  const browser = await phone.browser()!.newBrowserCDPSession()
  // The wait begins before the page is created, or its event could be missed.
  const opened = phone.waitForEvent('page')
  // Unlike a page of Playwright's, this one has nothing before it.
  await browser.send('Target.createTarget', { url: origin, browserContextId: targetInfo.browserContextId })
  const app = await App.in(await opened, world, {})
  await app.tap('为你推荐')
  await app.pressBack(1)
  await app.tap('确定')
  const history = await phone.newCDPSession(app.page)
  // Index 0 is the first entry of this page's history. Nothing of the app lies before it, so the
  // next press leaves.
  await expect.poll(async () => (await history.send('Page.getNavigationHistory')).currentIndex).toBe(0)
})

test('a picture that back has closed stays closed after a reload, and the next press leads to the page before', async () => {
  const app = await openApp()
  for (const target of ['烟台红富士苹果 脆甜多汁 5斤装', '.van-swipe-item img']) await app.tap(target)
  await app.pressBack(1)
  // Waiting for a quiet network gives the reloaded page time to bring the picture back, if it
  // wrongly would.
  await app.page.reload({ waitUntil: 'networkidle' })
  expect(app.route()).toBe('/pages/goods/detail?id=1')
  // A history entry left over from the picture would use up this press, and the goods would stay
  // in front.
  await app.pressBack(1)
  await app.arrives('/pages/index/index')
})

test('two open pages of one kind keep their own text and place', async () => {
  const app = await openApp('', { replies: articles })
  // Both articles stay in the document under the same `data-route`. The page beneath is `inert`,
  // so this finds the one in front.
  const scrolled = () =>
    app.page.locator('[data-route="/pages/public/richtext"]:not([inert]) .scroll-box').evaluate(box => box.scrollTop)
  await openArticle(app, 1)
  await app.scrollToEnd()
  const place = await scrolled()
  expect(place).toBeGreaterThan(500)

  await openArticle(app, 2)
  expect(await scrolled()).toBe(0)
  await app.back()
  await app.sees('第1篇正文')
  expect(await scrolled()).toBe(place)
  // Each article was fetched once. Fetching again on the way back would add a second "1".
  expect(app.sent('common.richText').map(({ id }) => id)).toEqual(['1', '2'])
})

test('a wrong link leads to a page that says so and shows the way home', async () => {
  const app = await openApp('/pages/no/such/page')
  await app.sees('页面走丢了')
  await app.tap('去首页逛逛')
  await app.sees('为你推荐')
})

test('a page that the network has lost opens when the network is back, and the pages beneath are still there', async () => {
  const app = await openApp('', { replies: articles })
  // What the home tab fetches later is here too.
  await app.page.waitForLoadState('networkidle')
  // The page's script can't arrive now, while the app that is already running goes on.
  await app.page.route('**/assets/*', route => route.abort())
  await app.open('/pages/public/richtext?id=1')
  await app.sees('页面没有打开')
  await app.page.unroute('**/assets/*')
  // The button loads the whole app anew. The wait starts together with the tap so that the `load`
  // event isn't missed.
  await Promise.all([app.page.waitForEvent('load'), app.tap('重新加载')])
  await app.sees('第1篇正文')
  await app.back()
  await app.sees('为你推荐')
})

test('whoever turns back from a slow page opens another one with the next tap', async () => {
  const app = await openApp()
  await app.sees('烟台红富士苹果')
  await app.holdsUp(/assets/)
  await app.tap('烟台红富士苹果 脆甜多汁 5斤装')
  await app.arrives('/pages/goods/detail')
  await app.back()
  await app.arrives('/pages/index/index')
  await app.tap('我的')
  // Nobody is signed in here, so this tab leads to the login page.
  await app.arrives('/pages/user/login/login')
})

test('a double tap on the arrow closes one page, not two', async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  await openArticle(app, 2)
  await app.page.evaluate(async () => {
    // A browser counts the clicks of a double tap in `detail`, so the second has 2. The arrow is
    // looked up anew each time, because after the first click that of the page beneath may be at
    // this point. If both clicks counted, the home tab would be in front instead of article 1.
    for (const detail of [1, 2]) {
      const arrow = document.elementFromPoint(20, 20)!
      arrow.dispatchEvent(new MouseEvent('click', { detail, bubbles: true, cancelable: true }))
      await new Promise(done => setTimeout(done))
    }
  })
  await app.sees('第1篇正文')
  expect(app.route()).toBe('/pages/public/richtext?id=1')
})

test('a tab opened by its address stands alone, and back asks before the app closes', async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  await app.open('/pages/index/index')
  await app.sees('为你推荐')
  // Article 1 was open before, yet back must ask here and not return to it.
  await app.back()
  await app.sees('您确定要退出应用吗？')
  await app.tap('取消')
  await app.seesNot('您确定要退出应用吗？')
  expect(app.route()).toBe('/pages/index/index')
})

test('the app stays open in a browser tab that has seen many pages before', async () => {
  const app = await openApp()
  await app.page.goto(`${app.origin}/favicon.ico`)
  await app.page.evaluate(() => {
    // Chromium keeps 50 entries for a tab, so 60 fill it, and `history.length` no longer grows
    // when the app opens a page.
    for (let page = 0; page < 60; page++) history.pushState(null, '', `?${page}`)
  })
  await app.page.goto(`${app.origin}/#/pages/public/richtext?id=1`)
  await app.arrives('/pages/public/richtext')
  await app.open('/pages/index/idc')
  // `arrives` alone could pass at once. The pause gives a mistaken step back time to happen before
  // the route is checked.
  await app.page.waitForTimeout(300)
  await app.arrives('/pages/index/idc')
})

test('a part whose script was lost on its way is brought by the new start that is offered', async () => {
  const app = await openApp('/pages/goods/list')
  await app.arrives('/pages/goods/list')
  // Only this part fails. The home tab itself still opens and offers the new start.
  await app.page.route('**/assets/home-extras-*.js', route => route.abort())
  await app.back()
  await app.sees('为你推荐')
  await app.sees('部分内容没有加载')
  await app.page.unroute('**/assets/home-extras-*.js')
  await app.tap('重新加载')
  await app.page.getByRole('button', { name: '福袋' }).waitFor()
  // Exactly one error is expected, and `splice` takes it out of the list while comparing.
  expect(app.errors.splice(0)).toEqual([expect.stringContaining('home-extras')])
})
