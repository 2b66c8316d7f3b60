/*
 * How fast the app starts on a mid-range phone: processor slowed 4 times, 1.6 Mbit/s, 150 ms round trips.
 * Prints the median of five cold starts, up to the first goods on the home tab, and what was received by then.
 */
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { chromiumOptions } from './chromium.mjs'
import { buildForTests } from './test-build.mjs'

const outDir = await buildForTests()
const server = await preview({ build: { outDir }, preview: { port: 0 }, logLevel: 'warn' })
const address = server.httpServer.address()
const port = address && typeof address === 'object' ? address.port : 0
const browser = await chromium.launch(chromiumOptions())

async function coldStart() {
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

  /** @type {Map<string, { name: string, bytes: number }>} */
  const received = new Map()
  phone.on('Network.requestWillBeSent', ({ requestId, request }) => {
    received.set(requestId, { name: new URL(request.url).pathname, bytes: 0 })
  })
  phone.on('Network.dataReceived', ({ requestId, encodedDataLength }) => {
    const file = received.get(requestId)
    if (file) file.bytes += encodedDataLength
  })
  await page.addInitScript(() => {
    const watch = () => {
      // Places that still wait for their goods have no price, and goods below the screen don't count.
      const price = document.querySelector('#app .price')
      if (price && price.getBoundingClientRect().top < innerHeight) Object.assign(window, { firstGoods: performance.now() })
      else requestAnimationFrame(watch)
    }
    requestAnimationFrame(watch)
  })
  await page.goto(`http://127.0.0.1:${port}/`, { waitUntil: 'commit' })
  const time = await page.waitForFunction(() => /** @type {any} */ (window).firstGoods, undefined, { polling: 20 })
  const files = [...received.values()].filter(({ bytes }) => bytes > 0)
  const result = { ms: Number(await time.jsonValue()), kb: files.reduce((sum, { bytes }) => sum + bytes, 0) / 1000, files }
  await context.close()
  return result
}

const starts = []
for (let round = 0; round < 5; round++) starts.push(await coldStart())
starts.sort((a, b) => a.ms - b.ms)
const { ms, kb, files } = starts[2]
console.log(`First goods after ${(ms / 1000).toFixed(2)} s (goal 1.30), with ${kb.toFixed(0)} KB received (goal 130).`)
if (process.argv.includes('--files')) {
  for (const { name, bytes } of files.sort((a, b) => b.bytes - a.bytes)) console.log(`${(bytes / 1000).toFixed(1).padStart(7)} KB  ${name}`)
}
await browser.close()
await server.close()
