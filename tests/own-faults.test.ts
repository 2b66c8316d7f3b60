/*
 * Plants errors in the app's own code and checks that the page calls them faults of the app, while
 * the console still gets them.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from './app'

/** The fault has reached the console, where whoever looks for it finds it. */
async function expectReported(app: App, fault: string): Promise<void> {
  await expect.poll(() => app.errors.join()).toContain(fault)
  expect(await app.page.getByText('网络').count()).toBe(0)
  // Empties the list, so that the planted fault doesn't count as an unexpected one later.
  app.errors.length = 0
}

test('nobody is sent to check their network when the app fails to make a call', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  await app.sends('order.index_v3')
  await app.page.evaluate(() => {
    // Replaced only after the order list has made its request, so the fault hits the next page's
    // call.
    AbortSignal.timeout = () => {
      throw new TypeError('planted in a call')
    }
  })
  await app.open('/pages/order/detail?id=1')
  await app.sees('应用出错了')
  await app.sees('重新加载')
  await expectReported(app, 'planted in a call')
})

test('a page whose script arrives and fails does not blame the network', async () => {
  const app = await openApp('/pages/public/404')
  await app.arrives('/pages/public/404')
  // The request itself succeeds, so only running the script can fail.
  await app.page.route('**/assets/faq-*.js', route => route.fulfill({ contentType: 'text/javascript', body: 'throw new TypeError("planted in a page")' }))
  await app.page.evaluate(() => void (location.hash = '/pages/public/faq'))
  await app.sees('应用出错了，页面没有打开')
  await expectReported(app, 'planted in a page')
})
