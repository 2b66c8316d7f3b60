/*
 * Guards the app's support for older phones from two sides. The first tests run whole journeys in
 * a browser opened as `older`, where newer functions are absent. The others feed small pieces of
 * script and CSS to the two checkers, which name each feature that is used without a guard or a
 * fallback.
 */
import { describe, expect, test } from 'vitest'
import { newerInScript } from '../../scripts/newer/in-scripts.mjs'
import { newerInStyles } from '../../scripts/newer/in-styles.mjs'
import { openApp } from '../app'
import { connected, say, withLisi, write } from '../scenes/chat'
import { payFromWallet } from '../scenes/orders'

test('on the oldest phone one buys, pays, writes to a friend and follows an outside link', async () => {
  const app = await openApp('', { signedIn: true, older: true })
  await app.sees('一站式囤生活好物')
  // Proves first that the newer functions are really gone; in an up-to-date browser the journey
  // would pass without showing anything.
  expect(await app.page.evaluate(() => ['structuredClone' in window, 'toSorted' in [], 'locks' in navigator])).toEqual([false, false, false])

  await app.open('/pages/index/cart')
  await app.tap('结算')
  await app.tap('提交订单')
  await app.arrives('/pages/order/payment/method')
  await payFromWallet(app, '246810')
  await app.tap('查看订单')
  await app.sees('买家已付款，等待卖家发货')

  await app.open(withLisi)
  await connected(app)
  await write(app, '到了吗')
  await app.sends('imchat.textMsgV2')
  await say(app, 'lisi2024', 31, ['马上到'])
  await app.sees('马上到')

  // Answers for the outside site, so the test needs no network. It must stand before the page with
  // the frame opens.
  await app.page.route('https://example.com/**', route => route.fulfill({ contentType: 'text/html', body: 'outside' }))
  await app.open(`/pages/public/webview?webviewPath=${encodeURIComponent('https://example.com/help')}`)
  await app.page.frameLocator('iframe').getByText('outside').waitFor()
})

test('on the oldest phone neither a finger nor a screen reader gets at the page beneath a sheet', async () => {
  const app = await openApp('/pages/goods/detail?id=25', { signedIn: true, older: true })
  const stage = app.page.locator('[data-route="/pages/goods/detail"] .stage')
  await app.tap('加入购物车')
  await app.find('.sku').waitFor()
  expect(await stage.getAttribute('aria-hidden')).toBe('true')
  // aria-hidden stops a screen reader but not a finger, so both are checked. The style is read
  // from a button inside, because that is what a finger would hit.
  expect(await stage.evaluate(box => getComputedStyle(box.querySelector('button')!).pointerEvents)).toBe('none')

  await app.page.keyboard.press('Escape')
  // The attribute has to go when the sheet closes, or the page would stay closed to a screen
  // reader. The second tap shows that fingers get through again.
  await expect.poll(() => stage.getAttribute('aria-hidden')).toBeNull()
  await app.tap('加入购物车')
  await app.find('.sku').waitFor()
})

describe('the check for what older phones lack', () => {
  // Each piece must yield exactly one name, also when the call goes through window or the pattern
  // is built from a template.
  test.each([
    ['rows.toSorted()', '.toSorted'],
    ['Object.groupBy(rows, kindOf)', 'Object.groupBy'],
    ['Promise.withResolvers()', 'Promise.withResolvers'],
    ['structuredClone(row)', 'structuredClone'],
    ['new window.BroadcastChannel("app")', 'BroadcastChannel'],
    ['crypto.randomUUID()', 'crypto.randomUUID'],
    ['navigator.locks.request(name, work)', 'navigator.locks'],
    ['pen.roundRect(0, 0, 9, 9, 2)', '.roundRect'],
    ['text.split(/(?<=,)/)', 'look-behind in a pattern'],
    ['new RegExp(`(?<!${sign})x`)', 'look-behind in a pattern'],
    ['await start()', 'await outside a function'],
    ['box.matches(":has(a)")', ':has'],
    ['h("i", { style: normalizeStyle({ rotate: angle }) })', 'rotate'],
    ['box.style.translate = shift', 'translate'],
  ])('finds %s', (code, feature) => {
    expect(newerInScript(code)).toEqual([feature])
  })

  // The first row uses nothing too new; the others ask whether the feature exists before they use
  // it, by `?.`, `in`, a plain condition or typeof.
  test.each([
    'rows.flatMap(row => row.name.replaceAll(" ", ""))',
    'box.checkVisibility?.()',
    'if ("requestIdleCallback" in window) requestIdleCallback(task)',
    'if (navigator.locks) navigator.locks.request(name, work)',
    'typeof BroadcastChannel === "function" && new BroadcastChannel("app")',
  ])('lets %s pass', code => {
    expect(newerInScript(code)).toEqual([])
  })

  test.each([
    ['a:has(b) { color: red }', [':has']],
    ['a { translate: 1px }', ['translate']],
    ['a { overflow: clip }', ['overflow: clip']],
    ['a { height: 100dvh }', ['dvh']],
    ['@layer base { a { color: red } }', ['@layer']],
    ['a { display: flex; justify-content: end }', ['justify-content: end']],
    ['a { color: red; color: color-mix(in srgb, var(--ink), red) }', ['color-mix()']],
    ['a { height: 100vh; height: 100dvh }', []],
    ['@supports selector(:has(*)) { a:has(b) { color: red } }', []],
    ['a { contain: layout } @supports not (contain: layout) { a { transform: translate(0) } }', []],
  ])('finds in %s %j', (css, features) => {
    expect(newerInStyles(css).map(({ feature }) => feature)).toEqual(features)
  })
})
