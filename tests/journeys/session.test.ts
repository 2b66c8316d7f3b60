import { expect, test } from 'vitest'
import { openApp } from '../app'

const loginPage = '/pages/user/login/login'

test('a visitor who opens a page of their own is asked to sign in first', async () => {
  const app = await openApp('/pages/order/list')
  await app.arrives(loginPage)
  expect(app.sent('order.index_v2')).toEqual([])
})

test('a signed-in user gets to their own pages', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  await app.arrives('/pages/order/list')
})

test('when a session has expired, however many calls notice it, one login page opens', async () => {
  const app = await openApp('', { signedIn: true, storage: { token: 'expired' } })
  await app.arrives(loginPage)
  expect(app.sent('cart.index')).toHaveLength(1)
  expect(app.sent('imchat.user_join_official')).toHaveLength(1)
  await app.back()
  await app.arrives('/pages/index/index')
  await app.sees('为你推荐')
})

test.each([
  ['the app', '/pages/user/takeAway/order-detail?id=1'],
  ['only the server', '/pages/user/shop/info'],
])('a visitor who declines the login that %s asks for can leave a page that loads each time it shows', async (_, page) => {
  const app = await openApp(page)
  await app.arrives(loginPage)
  await app.back()
  await app.tap('重新加载')
  await app.arrives(loginPage)
  await app.back()
  await app.sees('重新加载')
  await app.back()
  await app.arrives('/pages/index/index')
})
