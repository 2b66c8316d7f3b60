/*
 * Tests how pages lie over one another: opening, closing, reloading, the browser's own buttons,
 * and a link that leads nowhere. Most of them open numbered articles from canned replies, whose
 * text tells which page is in front.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from './app'

/**
 * The 80 extra paragraphs make the page long enough to scroll, which the test of kept places
 * needs.
 */
const article = (id: number) => ({ title: `公告${id}`, content: `<p>第${id}篇正文</p>${'<p>…</p>'.repeat(80)}` })
const articles = {
  'common.richText': ({ id }: Record<string, unknown>) => ({ code: 1, data: article(Number(id)) }),
}
/**
 * Waits for the text, so the next step never starts on a page still loading.
 */
const openArticle = async (app: App, id: number) => {
  await app.open(`/pages/public/richtext?id=${id}`)
  await app.sees(`第${id}篇正文`)
}

test('whoever starts the app sees goods to buy', async () => {
  const app = await openApp()
  await app.sees('烟台红富士苹果')
  expect(app.route()).toBe('/pages/index/index')
})

test('ten opened pages close one by one, down to the home tab', async () => {
  const app = await openApp('', { replies: articles })
  await app.sees('为你推荐')
  for (let id = 1; id <= 10; id++) await openArticle(app, id)
  // Closing article 10 uncovers 9, so the loop starts there; its ninth tap uncovers 1, and the
  // tenth, below, leads home.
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

test('two open pages of one kind keep their own text and place', async () => {
  const app = await openApp('', { replies: articles })
  // Both articles match the route while the second lies over the first. Leaving out the inert one
  // keeps a single match, which evaluate insists on.
  const scrolled = () =>
    app.page.locator('[data-route="/pages/public/richtext"]:not([inert]) .scroll-box').evaluate(box => box.scrollTop)
  await openArticle(app, 1)
  await app.scrollToEnd()
  const place = await scrolled()
  // Without this, a page that never scrolled would pass the comparison below with 0 on both sides.
  expect(place).toBeGreaterThan(500)

  await openArticle(app, 2)
  expect(await scrolled()).toBe(0)
  await app.back()
  await app.sees('第1篇正文')
  expect(await scrolled()).toBe(place)
  // Two requests in all: going back showed article 1 without asking for it again. The ids are
  // strings, as they come from the address.
  expect(app.sent('common.richText').map(({ id }) => id)).toEqual(['1', '2'])
})

test('a wrong link leads to a page that says so and shows the way home', async () => {
  const app = await openApp('/pages/no/such/page')
  await app.sees('页面走丢了')
  await app.tap('去首页逛逛')
  await app.sees('为你推荐')
})
