/*
 * How fast the app is on a mid-range phone: processor slowed 4 times, 1.6 Mbit/s, 150 ms round trips.
 * Prints the median of five cold starts for the home tab and for links, and the late frames of a long list.
 * `npm run speed -- link --files` measures one kind only (home, link, scroll), and lists what was received;
 * `--once` makes do with one start.
 */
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
]

const roundCount = process.argv.includes('--once') ? 1 : 5
const kinds = process.argv.slice(2).filter(word => !word.startsWith('--'))
const isWanted = (/** @type {string} */ kind) => kinds.length === 0 || kinds.includes(kind)

const server = await preview({ plugins: [packedFiles()], build: { outDir: await buildForTests() }, preview: { port: 0 }, logLevel: 'warn' })
const origin = server.resolvedUrls?.local[0] ?? ''
const browser = await chromium.launch(chromiumOptions())

async function newPhone() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const phone = await context.newCDPSession(page)
  const slowDown = () => phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { context, page, phone, slowDown }
}

/** @param {{ address: string, shows: string }} start */
async function coldStart({ address, shows }) {
  const { context, page, phone, slowDown } = await newPhone()
  await phone.send('Network.enable')
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1_600_000 / 8,
    uploadThroughput: 750_000 / 8,
  })
  await slowDown()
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
  return { ms, files: received.filter(({ responseEnd }) => responseEnd <= ms) }
}

/** Scrolls 1,000 goods, each with a picture of its own, by 120 px a frame. */
async function scroll() {
  const { context, page, slowDown } = await newPhone()
  const sample = await (await fetch(`${origin}norvic/goods/lists`)).json()
  const data = Array.from({ length: 1000 }, (_, place) => {
    const goods = sample.data.data[place % sample.data.data.length]
    return { ...goods, id: place + 1, image: `${goods.image}?goods=${place}` }
  })
  await page.route('**/goods/lists?*', route => route.fulfill({ json: { ...sample, data: { ...sample.data, last_page: 1, data } } }))
  await page.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
  await page.goto(`${origin}#/pages/goods/list`, { waitUntil: 'networkidle' })
  await page.unrouteAll()
  // The person looks at the first goods before scrolling.
  await page.waitForTimeout(3000)
  await slowDown()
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
  return late
}

for (const start of starts.filter(({ kind }) => isWanted(kind))) {
  const rounds = []
  for (let round = 0; round < roundCount; round++) rounds.push(await coldStart(start))
  const { ms, files } = rounds.sort((a, b) => a.ms - b.ms)[Math.floor(roundCount / 2)]
  const total = files.reduce((sum, { kb }) => sum + kb, 0)
  console.log(`${start.name}: ${(ms / 1000).toFixed(2)} s, ${files.length} files, ${total.toFixed(0)} KB (goal ${start.goal}).`)
  if (!process.argv.includes('--files')) continue
  for (const { name, startTime, responseEnd, kb } of files) {
    const span = [startTime, responseEnd].map(time => time.toFixed(0).padStart(5)).join(' to')
    console.log(`${span} ms ${kb.toFixed(1).padStart(6)} KB  ${new URL(name).pathname}`)
  }
}
if (isWanted('scroll')) console.log(`1,000 goods: ${await scroll()} of 300 frames late (goal 10).`)
await browser.close()
await server.close()
