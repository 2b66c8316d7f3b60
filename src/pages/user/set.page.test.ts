/*
 * Covers the settings page: the agreements, the check for a newer version and the copying of the
 * filing number.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('a visitor reads the agreements, and hears whether the app is up to date', async () => {
  // The 2 in privacy_protocol is the id under which the agreement is opened below.
  const app = await openApp('/pages/user/set', { storage: { config: { shop: { name: '好物街', version: '3.8', privacy_protocol: 2 } } } })
  await app.tap('隐私协议')
  await app.arrives('/pages/public/richtext?id=2')
  await app.back()
  await app.tap('当前版本')
  await app.sees('已经是最新版本啦~')
})

test('an answer without a newer version says that the app is up to date', async () => {
  // An answer with code 1 but null data must count as no newer version, not as a failure.
  const app = await openApp('/pages/user/set', { replies: { 'common.version': { code: 1, data: null } } })
  await app.tap('当前版本')
  await app.sees('已经是最新版本啦~')
})

test('the filing number is copied alone', async () => {
  const app = await openApp('/pages/user/set')
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.page.getByText('APP备案编号:').tap()
  await app.sees('已复制到剪切板')
  // The pattern is anchored at the start, so a copied label in front of the number would fail.
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/^示例ICP备/)
})
