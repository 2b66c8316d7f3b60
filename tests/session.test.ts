/*
 * Checks how the app guards pages that need a session, by the route at which it ends and the calls
 * it has sent. Two tests open the order list, once without a session and once with one; the third
 * lets several calls fail together and then counts login pages by going back.
 */
import { expect, test } from 'vitest'
import type { ApiKey } from '@/kavero/request/catalogue'
import { openApp, type App } from './app'

const loginPage = '/pages/user/login/login'

/** Calls the server from within the app, as several parts of a page do at once. */
const callTogether = (app: App, keys: ApiKey[]) =>
  app.page.evaluate(async calls => {
    // Vue keeps the mounted app on its root element, which gives a way to the global `$http` from
    // outside any component.
    const root = document.querySelector('#app') as unknown as {
      __vue_app__: { config: { globalProperties: { $http(key: ApiKey): Promise<{ code: number }> } } }
    }
    const { $http } = root.__vue_app__.config.globalProperties
    return (await Promise.all(calls.map(key => $http(key)))).map(({ code }) => code)
  }, keys)

test('a visitor who opens a page of their own is asked to sign in first', async () => {
  const app = await openApp('/pages/order/list')
  await app.arrives(loginPage)
  // The guard has to act before the page loads its orders, so not even a refused call may show up.
  expect(app.sent('order.index_v2')).toEqual([])
})

test('a signed-in user gets to their own pages', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  await app.arrives('/pages/order/list')
})

test('when a session has expired, however many calls notice it, one login page opens', async () => {
  const app = await openApp('', { signedIn: true, storage: { token: 'expired' } })
  await app.sees('为你推荐')
  expect(await callTogether(app, ['user.info', 'user.userData', 'cart.index'])).toEqual([401, 401, 401])
  await app.arrives(loginPage)
  // A single step back must reach the home page; a second login page in the history would turn up
  // here instead.
  await app.back()
  await app.arrives('/pages/index/index')
})
