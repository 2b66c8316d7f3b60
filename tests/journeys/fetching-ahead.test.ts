/*
 * Checks when the app may load a page before anybody asks for it: not while the person is busy,
 * and never at the price of a page without styles. The first two tests share `whileFetchingAhead`,
 * which catches the goods page's script and style sheet on their way and lets the test decide when
 * they arrive. A marker added to the script shows whether it has run, and the count of style
 * sheets whether the styles were applied. The last test loses the style sheet once and opens the
 * page all the same.
 */
import type { Request } from 'playwright-core'
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../app'

/** The goods page is the first to be fetched ahead. */
const goodsFiles = /\/assets\/detail-[^/]+\.(js|css)$/

/** Opens a list, and holds the goods page's files back on their way. Its script will tell when it runs. */
async function whileFetchingAhead() {
  // Holding back the goods keeps the list waiting, which gives time to set up the interception
  // below before the first file is asked for.
  const goods = heldReply()
  const app = await openApp('/pages/goods/list', { fetchesAhead: true, now: new Date(), replies: { 'goods.lists': goods } })
  // Nothing is fetched ahead while the list waits for its goods.
  await app.sends('goods.lists')
  const line = heldReply()
  const held: Request[] = []
  await app.holdsUp(goodsFiles, async route => {
    held.push(route.request())
    const response = await route.fetch()
    // The added line sets a global when the script is executed, so a file that was merely
    // downloaded can be told from one that ran. Style sheets pass unchanged.
    const body = `${await response.text()}${response.url().endsWith('.js') ? '\n;globalThis.hasRun = true' : ''}`
    await line.released
    await route.fulfill({ response, body })
  })
  goods.release()
  // Two files are expected, the script and the style sheet. Both must be held before the page's
  // time is stopped.
  await expect.poll(() => held.length, { timeout: 30_000 }).toBe(2)
  // From here on only the test lets time go by, however busy the machine is.
  await app.page.clock.pauseAt(Date.now() + 60_000)

  return {
    app,
    state: () => app.page.evaluate(() => ({ hasRun: 'hasRun' in globalThis, styles: document.styleSheets.length })),
    async letFilesArrive() {
      line.release()
      // Waits until the browser has received the whole of each file. What happens later is then up
      // to the app and no longer to the network.
      for (const request of held) await (await request.response())?.finished()
    },
  }
}

/** Begins something. `again` keeps it going, `end` ends what doesn't end by itself. */
type Doing = (app: App) => Promise<{ again?(): Promise<unknown>; end?(): Promise<unknown> }>

const doings: Record<string, Doing> = {
  'a finger rests on the screen': async app => {
    // The raw protocol can put a finger down without lifting it, which an ordinary tap can't do.
    const phone = await app.page.context().newCDPSession(app.page)
    await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 195, y: 400 }] })
    // What it rests on may be gone by the time it is lifted.
    await app.page.evaluate(() => document.elementFromPoint(195, 400)!.remove())
    return { end: () => phone.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] }) }
  },
  'a list rolls on by itself': async app => ({
    again: () =>
      app.find('[data-route="/pages/goods/list"] .scroll-box').evaluate(box => {
        // Moves on by 5 pixels and waits for the scroll event this causes, so the page has noticed
        // the movement before time goes on.
        box.scrollTop += 5
        return new Promise(resolve => box.addEventListener('scroll', () => resolve(true), { once: true }))
      }),
  }),
  'somebody types': async app => {
    await app.page.locator('input').first().focus()
    return { again: () => app.page.keyboard.insertText('茶') }
  },
  'a page slides': async app => {
    const phone = await app.page.context().newCDPSession(app.page)
    await app.page.emulateMedia({ reducedMotion: 'no-preference' })
    // At rate 0 the slide stands still halfway, so the page change lasts as long as the test
    // needs. `end` sets the rate back to 1.
    await phone.send('Animation.setPlaybackRate', { playbackRate: 0 })
    await app.open('/pages/goods/list?keywords=tea')
    return { end: () => phone.send('Animation.setPlaybackRate', { playbackRate: 1 }) }
  },
}

test.each(Object.keys(doings))('no page that is fetched ahead takes the phone’s time while %s', async name => {
  const { app, state, letFilesArrive } = await whileFetchingAhead()
  const { again, end } = await doings[name]!(app)
  await again?.()
  // Taken after the doing has begun, because opening another page may change the number of style
  // sheets by itself.
  const before = await state()

  await letFilesArrive()
  // 15 rounds of 0.2 let 3 seconds of page time go by, with the activity renewed in each round so
  // that it never looks finished.
  for (let moment = 0; moment < 15; moment++) {
    await again?.()
    await app.pass(0.2)
  }
  expect(await state()).toEqual({ ...before, hasRun: false })

  await end?.()
  await app.page.clock.resume()
  // The script must run once the person is done. Without this check, an app that never fetched
  // ahead properly would pass as well.
  await expect.poll(state).toMatchObject({ hasRun: true })
})

test('a page that was fetched ahead opens with its styles when the network has gone', async () => {
  const { app, state, letFilesArrive } = await whileFetchingAhead()
  await letFilesArrive()
  await app.page.clock.resume()
  await expect.poll(state).toMatchObject({ hasRun: true })

  await app.page.context().setOffline(true)
  await app.tap('.price')
  // The first element of the page's content must be something other than the notice for a missing
  // page.
  await app.find('[data-route="/pages/goods/detail"] .content > :not(.missing)').first().waitFor({ state: 'attached' })
  const styles = await app.page.evaluate(() => [...document.styleSheets].map(({ href }) => href ?? ''))
  // Exactly one: none would mean a page without styles, two that they were applied again on
  // opening.
  expect(styles.filter(address => goodsFiles.test(address))).toHaveLength(1)
})

test('a page whose styles were lost while it was fetched ahead still opens, with its styles', async () => {
  const goodsStyles = /\/assets\/detail-[^/]+\.css$/
  let isLost = false
  const app = await openApp('/pages/goods/list', {
    fetchesAhead: true,
    // Only the first request for the style sheet fails. The next one goes through, so the app can
    // recover if it asks again.
    before: ({ page }) => page.route(goodsStyles, route => route.abort().then(() => (isLost = true)), { times: 1 }),
  })
  await expect.poll(() => isLost, { timeout: 30_000 }).toBe(true)

  await app.tap('.price')
  await app.sees('加入购物车')
  const styles = await app.page.evaluate(() => [...document.styleSheets].map(({ href }) => href ?? ''))
  expect(styles.filter(address => goodsStyles.test(address))).toHaveLength(1)
})
