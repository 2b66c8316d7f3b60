/*
 * How fast the app is on a mid-range phone: processor slowed 4 times, 1.6 Mbit/s, 150 ms round trips.
 * Prints the median of five rounds: cold starts of the home tab and of links, the late frames of a long list, and a tap.
 * Nothing is switched off that runs on people's phones.
 * `npm run speed -- link --files` measures one kind only (home, link, scroll, tap), and lists what a start received;
 * `--once` makes do with one round.
 */
import { randomUUID } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { sep } from 'node:path'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { chromiumOptions } from './chromium.mjs'
import { packedFiles } from './packed-files.mjs'
import { buildForTests } from './test-build.mjs'

const goodsPrice = '[data-route="/pages/goods/detail"] .price'
const starts = [
  { kind: 'home', name: 'Home tab', address: '', shows: '.price', goal: '1.30 s, 130 KB' },
  { kind: 'link', name: 'Link to a goods', address: '#/pages/goods/detail?id=25', shows: goodsPrice, goal: '1.80 s' },
  { kind: 'link', name: 'Shared goods', address: '?spm=8.2.25.4', shows: goodsPrice, goal: '1.80 s' },
  { kind: 'link', name: 'Link to a list', address: '#/pages/goods/list', shows: '.price', goal: '1.80 s' },
  { kind: 'link', name: 'Link to the shops nearby', address: '#/pages/user/nearby', shows: '.shop-card', goal: '1.80 s' },
]

const roundCount = process.argv.includes('--once') ? 1 : 5
const kinds = process.argv.slice(2).filter(word => !word.startsWith('--'))
const isWanted = (/** @type {string} */ kind) => kinds.length === 0 || kinds.includes(kind)

const outDir = await buildForTests()
const server = await preview({ plugins: [packedFiles()], build: { outDir }, preview: { port: 0 }, logLevel: 'warn' })
const origin = server.resolvedUrls?.local[0] ?? ''
const browser = await chromium.launch(chromiumOptions())

async function newPhone() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const phone = await context.newCDPSession(page)
  await phone.send('Network.enable')
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1_600_000 / 8,
    uploadThroughput: 750_000 / 8,
  })
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { context, page, phone }
}

/**
 * @template {{ figure: number }} Round
 * @param {() => Promise<Round>} measure
 */
async function median(measure) {
  const rounds = []
  for (let round = 0; round < roundCount; round++) rounds.push(await measure())
  const all = rounds.map(({ figure }) => figure.toFixed(0)).join(', ')
  return { ...rounds.sort((a, b) => a.figure - b.figure)[Math.floor(roundCount / 2)], all }
}

/** @param {{ address: string, shows: string }} start */
async function coldStart({ address, shows }) {
  const { context, page } = await newPhone()
  await page.addInitScript(selector => {
    const watch = () => {
      // Places that still wait for their goods have no price, and goods below the screen don't count.
      const price = document.querySelector(selector)
      if (price && price.getBoundingClientRect().top < innerHeight) Object.assign(window, { shownAt: performance.now() })
      else requestAnimationFrame(watch)
    }
    requestAnimationFrame(watch)
  }, shows)
  await page.goto(origin + address, { waitUntil: 'commit' })
  const ms = Number(await (await page.waitForFunction('window.shownAt', undefined, { polling: 100 })).jsonValue())
  const received = await page.evaluate(() =>
    ['navigation', 'resource']
      .flatMap(type => /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType(type)))
      .map(({ name, startTime, responseEnd, transferSize }) => ({ name, startTime, responseEnd, kb: transferSize / 1000 })),
  )
  await context.close()
  return { figure: ms, files: received.filter(({ responseEnd }) => responseEnd <= ms) }
}

/** Scrolls 1,000 goods, each with a picture of its own, by 120 px a frame: three seconds after the first ones show. */
async function scroll() {
  const { context, page, phone } = await newPhone()
  const sample = await (await fetch(`${origin}norvic/goods/lists`)).json()
  const data = Array.from({ length: 1000 }, (_, place) => {
    const goods = sample.data.data[place % sample.data.data.length]
    return { ...goods, id: place + 1, image: `${goods.image}?goods=${place}` }
  })
  // Playwright's own `route` would turn the phone's cache off.
  const body = Buffer.from(JSON.stringify({ ...sample, data: { ...sample.data, last_page: 1, data } })).toString('base64')
  phone.on('Fetch.requestPaused', ({ requestId }) => void phone.send('Fetch.fulfillRequest', { requestId, responseCode: 200, body }))
  await phone.send('Fetch.enable', { patterns: [{ urlPattern: '*/goods/lists*' }] })
  await page.goto(`${origin}#/pages/goods/list`, { waitUntil: 'commit' })
  await page.waitForFunction(() => document.querySelector('.price'))
  await page.waitForTimeout(3000)
  const late = await page.locator('[data-route="/pages/goods/list"] .scroll-box').evaluate(async box => {
    let count = 0
    for (let frame = 0, last = await new Promise(requestAnimationFrame); frame < 300; frame++) {
      box.scrollTop += 120
      const now = await new Promise(requestAnimationFrame)
      if (now - last > 25) count++
      last = now
    }
    return count
  })
  await context.close()
  return { figure: late }
}

/** @param {string} route */
function scriptOf(route) {
  const list = readdirSync(outDir, { recursive: true, encoding: 'utf8' }).find(file => file.replaceAll(sep, '/').endsWith(`${route}.json`))
  return JSON.parse(readFileSync(`${outDir}/${list}`, 'utf8'))[0]
}

/** From the finger leaving an order in the list until that order's page is drawn: its first opening, once it was fetched ahead. */
async function tap() {
  const { context, page } = await newPhone()
  const world = randomUUID()
  await context.addCookies([{ name: 'world', value: world, url: origin }])
  const control = async (/** @type {string} */ name, data = {}) => (await context.request.post(`${origin}sample/${name}`, { data })).json()
  await control('seed')
  const { token } = (await control('session', { username: 'zhangsan1' })).data
  await page.addInitScript(stored => {
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, JSON.stringify(value))
  }, { token, isLogin: true, privacySeen: true })
  await page.goto(`${origin}#/pages/order/list`, { waitUntil: 'commit' })
  await page.waitForResponse(origin + scriptOf('/pages/order/detail'), { timeout: 60_000 })
  // The person reads the list, while further pages are fetched.
  await page.waitForTimeout(2000)
  const order = await page.locator('.order-card img').first().boundingBox()
  await page.evaluate(() => {
    const time = async (/** @type {Event} */ { timeStamp }) => {
      do await new Promise(requestAnimationFrame)
      while (!document.querySelector('[data-route="/pages/order/detail"] article'))
      // A message gets its turn when the frame is drawn.
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => Object.assign(window, { shownAfter: performance.now() - timeStamp })
      port2.postMessage('')
    }
    addEventListener('pointerup', time, { capture: true, once: true })
  })
  if (!order) throw new Error('The list shows no order.')
  await page.touchscreen.tap(order.x + order.width / 2, order.y + order.height / 2)
  const figure = Number(await (await page.waitForFunction('window.shownAfter', undefined, { polling: 500 })).jsonValue())
  await context.close()
  return { figure }
}

for (const start of starts.filter(({ kind }) => isWanted(kind))) {
  const { figure: ms, files } = await median(() => coldStart(start))
  const total = files.reduce((sum, { kb }) => sum + kb, 0)
  console.log(`${start.name}: ${(ms / 1000).toFixed(2)} s, ${files.length} files, ${total.toFixed(0)} KB (goal ${start.goal}).`)
  if (!process.argv.includes('--files')) continue
  for (const { name, startTime, responseEnd, kb } of files) {
    const span = [startTime, responseEnd].map(time => time.toFixed(0).padStart(5)).join(' to')
    console.log(`${span} ms ${kb.toFixed(1).padStart(6)} KB  ${new URL(name).pathname}`)
  }
}
if (isWanted('scroll')) {
  const { figure, all } = await median(scroll)
  console.log(`1,000 goods: ${figure} of 300 frames late (goal 15; rounds: ${all}).`)
}
if (isWanted('tap')) {
  const { figure, all } = await median(tap)
  console.log(`Tap on an order: ${figure.toFixed(0)} ms (goal 100 ms; rounds: ${all}).`)
}
await browser.close()
await server.close()
