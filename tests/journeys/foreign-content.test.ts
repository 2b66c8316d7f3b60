/*
 * Checks how the app treats content it didn't write itself: rich text from the server, addresses
 * handed to its web view, and another site that puts the app into a frame. The tests open such
 * content in a real browser and look at what it managed to do. Where nothing is supposed to
 * happen, they first wait for something visible, or for some time, so that an early look can't
 * pass for a good result.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { openApp } from '../app'

test('a text from the server cannot act in the name of its reader', async () => {
  // Each element tries another way to set `harm`: a script, an error handler, a plain script link,
  // one with its scheme partly written as a character reference, and a nested frame.
  const content = `
    <h2 style="color: red">活动规则</h2>
    <script>window.harm = 'script'</script>
    <img src="/no-such-picture" onerror="window.harm = 'handler'">
    <a href="javascript:window.harm = 'link'">领取奖励</a>
    <a href="&#106;avascript:window.harm = 'hidden link'">查看详情</a>
    <iframe srcdoc="<script>parent.harm = 'frame'</script>"></iframe>`
  const app = await openApp('/pages/public/richtext?id=1', {
    replies: { 'common.richText': { code: 1, data: { title: '公告', content } } },
  })
  await app.tap('领取奖励')
  await app.tap('查看详情')
  await app.sees('活动规则')
  // Gives false when nothing was set, and otherwise the name of the way that worked, so a failure
  // shows for instance 'link'.
  expect(await app.page.evaluate(() => 'harm' in window && window.harm)).toBe(false)
  // The inline colour has to survive: removing the scripts must not cost the text its formatting.
  expect(await app.page.getByText('活动规则').evaluate(title => getComputedStyle(title).color)).toBe('rgb(255, 0, 0)')
})

// The last address has a leading space and mixed case, which browsers ignore when they read the
// scheme.
test.for(['javascript:parent.harm=1', 'data:text/html,<b>hello</b>', 'file:///etc/passwd', ' JavaScript:alert(1)'])(
  'a link to %s opens nothing',
  async address => {
    const app = await openApp(`/pages/public/webview?webviewPath=${encodeURIComponent(address)}`)
    // Waiting for the notice comes first, since a page that isn't drawn yet has no frame either.
    await app.sees('这个链接无法打开')
    expect(await app.page.locator('iframe').count()).toBe(0)
  },
)

test('a link to a web page opens it within the app', async () => {
  const app = await openApp()
  await app.open(`/pages/public/webview?webviewPath=${encodeURIComponent(`${app.origin}/norvic/index/init`)}`)
  await app.page.frameLocator('iframe').getByText('Tovami').waitFor()
})

test('whose site a page belongs to can be read, however long its name; and no link from outside puts a site into the app', async () => {
  const host = `tovami.shop.safe-payment.${'account-'.repeat(6)}check.evil.test`
  const webView = `/pages/public/webview?webviewPath=${encodeURIComponent(`https://${host}/`)}`
  const app = await openApp(webView)
  const title = app.page.getByRole('heading', { name: host })
  // What is cut off is the beginning.
  const [bar, text] = await Promise.all([title, title.locator('bdi')].map(async part => (await part.boundingBox())!))
  // The text starts to the left of its heading and ends within it, so the end of the host name,
  // which tells whose site it is, stays in view.
  expect(bar!.x).toBeGreaterThan(text!.x)
  expect(text!.x + text!.width).toBeLessThanOrEqual(bar!.x + bar!.width)

  for (const query of [`page=${encodeURIComponent(webView)}`, `launch=${encodeURIComponent(`test://path=${webView}`)}`]) {
    await app.page.goto(`${app.origin}/?${query}`)
    await app.sees('为你推荐')
    // A navigation that doesn't happen sends no event, so the test gives it time to show up before
    // reading the route.
    await app.page.waitForTimeout(700)
    expect(app.route()).not.toContain('/webview')
  }
})

test('in a frame of another site the app shows nothing to press but the way to a window of its own', async () => {
  const app = await openApp('/pages/user/info', { signedIn: true })
  const route = app.page.url()
  const frame = `<iframe src="${route}" style="width: 100%; height: 600px"></iframe>`
  const site = createServer((_, answer) => void answer.setHeader('content-type', 'text/html').end(frame))
  // Port 0 lets the system choose a free one, which is read back below for the address.
  await new Promise<void>(resolve => site.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => void site.close())
  await app.page.goto(`http://127.0.0.1:${(site.address() as AddressInfo).port}`)
  const framed = app.page.frameLocator('iframe')
  // The wait starts before the click, otherwise the new window could open unnoticed.
  const opening = app.page.waitForEvent('popup')
  await framed.getByRole('link', { name: '打开 Tovami' }).click()
  expect(await framed.getByText('退出登录').count()).toBe(0)
  const own = await opening
  await own.getByText('退出登录').waitFor()
  expect(own.url()).toBe(route)
})
