/*
 * Follows the `spm` of a shared link from the address into local storage, and from there into the
 * one call that credits the sharer. Storage bridges the time until the visitor signs in, so the
 * tests look at it before and after.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from './app'

const stored = (app: App) =>
  app.page.evaluate(() => ['spm', 'spm_invite_code', 'spm_position'].map(key => JSON.parse(localStorage.getItem(key) ?? 'null') as unknown))

async function signIn(app: App): Promise<void> {
  await app.tap('账号密码登录')
  await app.tap('账号登录')
  await app.type('请输入账号', 'zhangsan1')
  await app.type('请输入密码', 'tovami888')
  await app.tap('我已阅读并同意')
  await app.tap('登录')
}

test('a shared link opens its goods, and its sharer is credited once the visitor signs in', async () => {
  // Split at the dots, the third part (25) is the id of the goods, the fifth (CD34) the invite
  // code and the sixth (1) the position.
  const app = await openApp('/pages/index/index?spm=8.2.25.4.CD34.1')
  await app.arrives('/pages/goods/detail')
  expect(app.route()).toContain('id=25')
  expect(await stored(app)).toEqual(['8.2.25.4.CD34.1', 'CD34', '1'])
  expect(app.sent('common.shareAdd')).toEqual([])

  await app.open('/pages/user/login/login')
  await signIn(app)
  expect(await app.sends('common.shareAdd')).toEqual({ spm: '8.2.25.4.CD34.1', invite_code: 'CD34', position: '1' })
  // Storage is emptied at some point after the call has gone out, hence the polling.
  await expect.poll(() => stored(app)).toEqual([null, null, null])
})

test('a page without a link takes no invitation from somebody who is registering', async () => {
  // The third part is empty here, yet code and position must be found in their places.
  const app = await openApp('/pages/user/share/down?spm=8.0..4.CD34.1')
  await app.open('/pages/user/phone/select_phone')
  expect(await stored(app)).toEqual(['8.0..4.CD34.1', 'CD34', '1'])
})
