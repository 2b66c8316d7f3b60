/*
 * Drives the frame around the pages: history and address, scroll places over reloads, the slide
 * between pages, focus and keys. Pages lie stacked in the document under a data-route, and those
 * beneath are inert, so inFront finds an element of the page on top and scrolled reads that page's
 * place. What settles late is polled for, since a reload or a slide gives no single moment to wait
 * for.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../app'
import { articles, openArticle } from '../scenes/articles'
import { checkoutPage } from '../scenes/orders'

const inFront = (app: App, selector: string) => app.page.locator(`[data-route]:not([inert]) ${selector}`)
/**
 * Rounded, because scrollTop can be a fraction and a place is later compared with toBe.
 */
const scrolled = (app: App) => inFront(app, '.scroll-box').evaluate(box => Math.round(box.scrollTop))
const focusIsIn = (app: App, selector: string) => app.page.evaluate(within => Boolean(document.activeElement?.closest(within)), selector)

test('the phone’s back button leads out of more pages than a browser remembers, also after a reload', { timeout: 120_000 }, async () => {
  const app = await openApp('', { replies: articles })
  // Chromium keeps 50 history entries for a tab, so 53 articles on top of the start page push the
  // oldest ones out.
  for (let id = 1; id <= 53; id++) await openArticle(app, id)
  await app.page.reload()
  // Text and address are both checked before each step back, so a page that shows under the wrong
  // address is caught. The step from article 1 ends on the start page.
  for (let id = 53; id >= 1; id--) {
    await app.sees(`第${id}篇正文`)
    await app.arrives(`/pages/public/richtext?id=${id}`)
    await app.back()
  }
  await app.sees('为你推荐')
})

test('a step back that the browser never takes doesn’t stop the address from following the pages', async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  // With history.go doing nothing, a step asked of it never brings a popstate, so the address
  // can't depend on that event.
  await app.page.evaluate(() => void (history.go = () => {}))
  await app.tap('返回')
  await app.arrives('/pages/index/index')
})

test('a reload brings a list back to its place, though the rows come late and page by page', async () => {
  const app = await openApp('/pages/goods/list')
  await app.sends('goods.lists')
  // Each poll scrolls to the end again, and a second goods.lists call shows that more rows were
  // asked for.
  await expect.poll(() => app.scrollToEnd().then(() => app.sent('goods.lists').length)).toBeGreaterThan(1)
  await expect.poll(() => app.scrollToEnd().then(() => scrolled(app))).toBeGreaterThan(1500)
  const place = await scrolled(app)
  await app.page.reload()
  // The rows may not come back to the exact pixel: for a place of 1800, anything from 1651 to 1949
  // passes.
  await expect.poll(async () => Math.abs((await scrolled(app)) - place), { timeout: 8000 }).toBeLessThan(150)
})

test('a page beneath comes back at its place after a reload; a new visit begins at the top', async () => {
  const app = await openApp('', { replies: articles })
  await openArticle(app, 1)
  await app.scrollToEnd()
  const place = await scrolled(app)
  await openArticle(app, 2)
  await app.page.reload()
  await app.sees('第2篇正文')
  // The second reload starts from a document in which article 1 was never in front, so its place
  // must have been carried over and can't have been measured anew.
  await app.page.reload()
  await app.sees('第2篇正文')
  await app.back()
  await app.sees('第1篇正文')
  await expect.poll(() => scrolled(app)).toBe(place)
  await app.tap('返回')
  await app.arrives('/pages/index/index')
  await openArticle(app, 1)
  // Article 1 was last left further down, at the place checked above; a new visit must not inherit
  // it.
  expect(await scrolled(app)).toBe(0)
})

test('the back arrow works while a page waits behind its mask, and the mask goes with the page', async () => {
  // The order's reply is held back, so the mask is still up when the arrow is tapped.
  const app = await openApp('', { signedIn: true, replies: { 'order.createOrderV4': heldReply() } })
  await app.open(checkoutPage('confirm', { goods_id: 25, sku_price_id: 9, goods_num: 1 }))
  await app.sees('备注')
  await app.tap('提交订单')
  await app.page.locator('.mask[role="status"]').waitFor()
  await app.tap('返回')
  // This tap gets through only if no mask is left lying over the tab bar.
  await app.tap('我的')
  await app.arrives('/pages/index/user')
})

test('pages slide in from the right and out again with their bars, except for people who want less motion', async () => {
  const app = await openApp('', { replies: articles })
  await app.sees('为你推荐')
  await app.page.evaluate(() => {
    const { animate } = Element.prototype
    // Writes down each animation and still plays it. A first keyframe with an offset is noted as a
    // way out, one without as a way in. Opening article 2 thus adds "|from translateX(100%)", and
    // leaving it adds "|to translateX(100%) 公告2", with the heading of the page that goes.
    Element.prototype.animate = function (frames, options) {
      const [{ transform, offset }] = frames as [Keyframe]
      document.body.dataset.played += `|${offset ? 'to' : 'from'} ${transform}${offset ? ` ${this.querySelector('h1')?.textContent}` : ''}`
      return animate.call(this, frames, options)
    }
    // The record needs an empty start, because += on an unset value would begin with "undefined".
    document.body.dataset.played = ''
  })
  // Article 1 opens before motion is allowed, and the expected record has no entry for it: with
  // less motion nothing slides.
  await openArticle(app, 1)
  await app.page.emulateMedia({ reducedMotion: 'no-preference' })
  await openArticle(app, 2)
  await app.tap('返回')
  await app.seesNot('第2篇正文')
  await app.sees('第1篇正文')
  expect(await app.page.locator('body').getAttribute('data-played')).toBe('|from translateX(100%)|to translateX(100%) 公告2')
})

test('while a page slides in, neither a finger nor a key opens a second one', async () => {
  const app = await openApp('/pages/goods/list')
  const cardLink = app.page.locator('[data-route="/pages/goods/list"] .card-link').first()
  await cardLink.waitFor()
  // The slide stands still at its beginning.
  const phone = await app.page.context().newCDPSession(app.page)
  await app.page.emulateMedia({ reducedMotion: 'no-preference' })
  await phone.send('Animation.setPlaybackRate', { playbackRate: 0 })
  await cardLink.press('Enter')
  await app.sends('goods.detail')

  // With the playback rate at 0, the key and the finger fall within the slide however slow the
  // machine is. A page opened by either would show in the count at the end.
  await app.page.keyboard.press('Enter')
  await app.page.touchscreen.tap(290, 300)
  await phone.send('Animation.setPlaybackRate', { playbackRate: 1 })
  // Waits for the list to be attached rather than visible, since a page beneath may be hidden by
  // then.
  await app.find('[data-route="/pages/goods/list"][inert]').waitFor({ state: 'attached' })
  expect(await app.find('[data-route="/pages/goods/detail"]').count()).toBe(1)
})

test('an open sheet has the keyboard to itself, and hands the focus back', async () => {
  const app = await openApp('/pages/goods/detail?id=25', { signedIn: true })
  const buy = app.page.getByRole('button', { name: '立即购买' }).first()
  await buy.press('Enter')
  await expect.poll(() => focusIsIn(app, '[role="dialog"]')).toBe(true)
  for (let press = 0; press < 15; press++) {
    await app.page.keyboard.press('Shift+Tab')
    // Checked after every press: focus that slips out to the page behind and returns would go
    // unnoticed at the end.
    expect(await focusIsIn(app, '.stage')).toBe(false)
  }
  await app.page.keyboard.press('Escape')
  await expect.poll(() => app.page.evaluate(() => document.activeElement?.textContent)).toContain('立即购买')
})

test('the arrow keys choose among a page’s tabs and walk along the tab bar', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  await app.page.getByRole('tab', { name: '全部' }).press('ArrowRight')
  await app.page.getByRole('tab', { name: '待付款', selected: true }).waitFor()
  await app.back()
  // The arrow takes the focus from 首页 to the tab of the user page, and Enter opens it.
  await app.page.getByRole('button', { name: '首页', exact: true }).press('ArrowLeft')
  await app.page.keyboard.press('Enter')
  await app.arrives('/pages/index/user')
})

test('the end of a page lies above its foot bar', async () => {
  const app = await openApp()
  await app.sees('为你推荐')
  const [box, bar] = await Promise.all([inFront(app, '.scroll-box').boundingBox(), inFront(app, '.page-foot').boundingBox()])
  // toBeCloseTo tolerates less than 0.005 pixels, enough for sums of fractions but not for a gap
  // or an overlap.
  expect(box!.y + box!.height).toBeCloseTo(bar!.y)
  expect(bar!.y + bar!.height).toBeCloseTo(844)
})
