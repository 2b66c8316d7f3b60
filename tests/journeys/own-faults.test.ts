/*
 * Plants a TypeError in three places (in a call, in signing an upload and in a page's script) and
 * checks that the app then speaks of its own fault. The tests open the app first, then plant the
 * fault and set it off. They end in expectReported, which wants the fault's text among the
 * collected errors and no 网络 on the page.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { openChat, withLisi } from '../scenes/chat'

/** The fault has reached the console, where whoever looks for it finds it. */
async function expectReported(app: App, fault: string): Promise<void> {
  await expect.poll(() => app.errors.join()).toContain(fault)
  expect(await app.page.getByText('网络').count()).toBe(0)
  // Setting the length empties the shared array itself, so the expected fault is gone for whatever
  // reads it next.
  app.errors.length = 0
}

test('nobody is sent to check their network when the app fails to make a call', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  // The list's own call must have gone out before the timeout is replaced, or the fault could
  // strike there instead of on the detail page.
  await app.sends('order.index_v3')
  await app.page.evaluate(() => {
    AbortSignal.timeout = () => {
      throw new TypeError('planted in a call')
    }
  })
  await app.open('/pages/order/detail?id=1')
  await app.sees('应用出错了')
  await app.sees('重新加载')
  await expectReported(app, 'planted in a call')
})

test('a chat picture that the app fails to sign says so, instead of turning as on a bad line', async () => {
  const app = await openChat(withLisi)
  await app.page.evaluate(() => void (crypto.subtle.importKey = () => Promise.reject(new TypeError('planted in an upload'))))
  await app.tap('更多')
  await app.choosePictures('图片 / 拍摄')
  await app.sees('有消息未发送：应用出错了')
  await expectReported(app, 'planted in an upload')
})

test('a page whose script arrives and fails does not blame the network', async () => {
  const app = await openApp('/pages/public/404')
  await app.arrives('/pages/public/404')
  // The reply has status 200 and a script's type, so loading succeeds and only running the module
  // throws.
  await app.page.route('**/assets/faq-*.js', route => route.fulfill({ contentType: 'text/javascript', body: 'throw new TypeError("planted in a page")' }))
  await app.page.evaluate(() => void (location.hash = '/pages/public/faq'))
  await app.sees('应用出错了，页面没有打开')
  await expectReported(app, 'planted in a page')
})
