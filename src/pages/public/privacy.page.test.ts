/*
 * Walks through the agreement page in a running app: stepping back doesn't get past it,
 * `common.getStatus` isn't requested until the person agrees, and the stored answer sends a later
 * visit straight to the home page.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('nobody gets past the agreements without an answer, and whoever has agreed is not asked again', async () => {
  const app = await openApp('/pages/public/privacy', { storage: { privacySeen: false } })
  await app.tap('《用户协议》')
  await app.arrives('/pages/public/richtext?id=1')
  await app.back()
  await app.sees('隐私保护政策')
  await app.back()
  await app.sees('隐私保护政策')
  expect(app.sent('common.getStatus')).toEqual([])
  await app.tap('同意并继续')
  await app.arrives('/pages/index/index')
  await app.sends('common.getStatus')
  await app.seesNot('隐私')
  expect(await app.stored('agree_on')).toBe(1)

  // Changing the hash moves the running app without a reload.
  await app.page.evaluate(() => void (location.hash = '/pages/public/privacy'))
  await app.arrives('/pages/index/index')
  await app.seesNot('隐私')
})
