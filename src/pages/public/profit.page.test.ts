/*
 * Plays a refusal and then a grant of the phone number on one page, ending at the profile with the
 * bound number.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('a number that WeChat grants is bound; after a refusal the page offers the profile', async () => {
  const app = await openApp('/pages/user/info', { signedIn: 'wangwu3' })
  await app.sees('交易密码')
  await app.open('/pages/public/profit')
  await app.tap('获取手机号')
  await app.tap('拒绝')
  await app.sees('去个人信息绑定手机号')
  // A refusal has to stay without any request for a session key.
  expect(app.sent('user.getWxMiniProgramSessionKey')).toEqual([])

  await app.tap('获取手机号')
  await app.tap('允许')
  await app.arrives('/pages/user/info')
  await app.sees('6888')
})
