/*
 * Opens both pages unconfigured and expects each to say what isn't set, with no transfer record
 * requested, even after a pull-down.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test("without their settings the developers' pages read nobody's records and push to nobody", async () => {
  const app = await openApp('/pages/user/demo', { signedIn: true })
  await app.sees('未设置演示账户')
  await app.pullDown()
  await app.open('/pages/user/test/test')
  await app.tap('打开与服务空间')
  await app.sees('未设置推送对象')
  expect(app.sent('wallet.transfer_record')).toEqual([])
})
