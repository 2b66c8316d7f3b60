/*
 * Checks how the app uses outside location services and what the person is told when they fail.
 * For a place search, a test opens the picker, types words, catches the request that follows and
 * answers it with a script of its own, which runs in a frame and can reach the page only by the
 * callback or a message. Caught requests stay pending, so a test chooses how late and in which
 * order the answers come. The last tests turn to the phone's own position and the address that
 * belongs to it.
 */
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'

const picker = '/pages/order/shop/store-address?lat=22.54&lng=113.94'
const takeaway = '/pages/user/takeAway/takeAway'
const position = { latitude: 22.54, longitude: 113.94 }

const found = (title: string) => JSON.stringify({ status: 0, data: [{ title, address: '某路1号', location: { lat: 22.5, lng: 113.9 } }] })
/**
 * Zero means that the frame of a finished or abandoned search has been taken away.
 */
const frames = (app: App) => app.page.locator('iframe').count()

/** Answers as the location service does: with a script, in which `reply` is the function that the app has named. */
function answer(route: Route, script: string): Promise<void> {
  const callback = new URL(route.request().url()).searchParams.get('callback')
  return route.fulfill({ contentType: 'text/javascript; charset=utf-8', body: `const reply = ${callback}; ${script}` })
}

/** Searches for a place, and answers with the question that reaches the service. */
async function search(app: App, words: string): Promise<Route> {
  let asked: Route | undefined
  // The exact match keeps '茶' and '茶楼' apart. The handler stores the route without answering, so
  // the request hangs until the test calls answer.
  await app.page.route(url => url.searchParams.get('keyword') === words, route => void (asked = route))
  await app.type('输入位置信息', words)
  // The clock is paused, so whatever the page puts off by a timer after typing runs only when time
  // is moved by hand.
  await app.pass(1)
  await expect.poll(() => asked).toBeDefined()
  return asked!
}

/** Its clock stands still, so that the service has its few seconds however busy the machine is. */
async function openPicker(): Promise<App> {
  const app = await openApp(picker, { signedIn: true, now: '2025-03-07T10:00:00+08:00' })
  await app.sees('广东省深圳市南山区')
  await app.page.clock.pauseAt('2025-03-07T10:05:00+08:00')
  return app
}

test('the location service is asked by JSONP, and its script reaches neither the page nor what the phone has stored', async () => {
  const app = await openPicker()
  const route = await search(app, '</script>"茶楼')
  expect(route.request().resourceType()).toBe('script')
  expect(Object.fromEntries(new URL(route.request().url()).searchParams)).toMatchObject({
    output: 'jsonp',
    keyword: '</script>"茶楼',
    boundary: 'nearby(22.54,113.94,1000,0)',
    orderby: '_distance',
  })
  await answer(
    route,
    `const attempts = [
      () => localStorage.token,
      () => parent.localStorage.token,
      () => indexedDB.open('files'),
      () => document.cookie,
      () => parent.document.title,
      () => /store-address/.test(document.baseURI + document.referrer + location.href),
      () => (top.location = 'about:blank'),
      () => open('about:blank'),
    ]
    const loot = attempts.map(attempt => { try { return attempt() ? 'x' : '-' } catch { return '-' } })
    reply(JSON.parse('${found('LOOT')}'.replace('LOOT', '所得' + loot.join(''))))`,
  )
  // One character for each of the eight attempts: 'x' for a truthy result, '-' for a falsy one or
  // an exception. A single success would change the title and fail here.
  await app.sees('所得--------')
  expect(app.route()).toBe(picker)
  expect(await frames(app)).toBe(0)
  // The browser reports what it has prevented.
  expect(app.errors.splice(0).filter(error => !/sandbox/.test(error))).toEqual([])
})

test('nobody but the frame that asked can answer', async () => {
  const app = await openPicker()
  const [first, second] = [await search(app, '茶'), await search(app, '茶楼')]
  // The forged message has the content of a good answer but comes from the page's own window, so
  // its source alone gives it away.
  await app.page.evaluate(forged => postMessage(forged, '*'), found('假的'))
  await answer(first, `reply(${found('旧的')})`)
  // Waits until the first search has lost its frame while the second still has one; the answer to
  // the second then comes last.
  await expect.poll(() => frames(app)).toBe(1)
  await answer(second, `reply(${found('真的')})`)
  await app.sees('真的')
})

test.for([
  ['never calls back', ''],
  ['answers with nothing', 'reply(null)'],
  ['sends something else', 'parent.postMessage({ status: 0 }, "*")'],
  ['refuses without a word', 'reply({ status: 110 })'],
  ['succeeds without places', 'reply({ status: 0, data: "none" })'],
])('the person hears of a service that %s', async ([, script]) => {
  const app = await openPicker()
  await answer(await search(app, '茶楼'), script!)
  await app.sees('位置服务暂不可用')
  expect(await frames(app)).toBe(0)
})

test('a silent service is given up after a few seconds, and what it says later changes nothing', async () => {
  const app = await openPicker()
  const late = await search(app, '茶楼')
  // With the second that search lets pass, the page's clock has moved six seconds since the
  // typing.
  await app.pass(5)
  await app.sees('位置服务暂不可用')
  expect(await frames(app)).toBe(0)
  // The late answer goes first, so by the time the new places show, it has had its chance to do
  // harm.
  await answer(late, `reply(${found('迟到的')})`)
  await answer(await search(app, '茶馆'), `reply(${found('新的')})`)
  await app.sees('新的')
  await app.seesNot('迟到的')
})

test('a tap for the position says when the phone finds none', async () => {
  const app = await openApp(takeaway, { signedIn: true, position })
  await app.sees('点击获取当前定位...')
  await app.page.evaluate(() => {
    // Replaced after the page has loaded and before the tap. Code 2 is the standard's "position
    // unavailable", as opposed to a refusal by the person.
    navigator.geolocation.getCurrentPosition = (_, failed) => failed!({ code: 2 } as GeolocationPositionError)
  })
  await app.tap('点击获取当前定位...')
  await app.sees('暂时无法获取位置')
  await app.sees('点击获取当前定位...')
})

test('a tap for the position says when no address comes, and so does the picker', async () => {
  const before = (app: App) => app.page.route('**/v3/geocode/regeo*', route => route.abort())
  const app = await openApp(takeaway, { signedIn: true, position, before })
  await app.tap('点击获取当前定位...')
  await app.sees('暂时无法获取地址')
  // Waits for the first notice to go; otherwise the check after the second tap could be met by the
  // old one.
  await app.seesNot('暂时无法获取地址')
  await app.tap('点击获取当前定位...')
  await app.sees('广东省深圳市')
  await app.tap('重新定位')
  await app.sees('暂时无法获取地址')
  await app.seesNot('定位中')
})
