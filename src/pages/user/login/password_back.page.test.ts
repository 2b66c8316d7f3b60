/*
 * Goes through password recovery with both requests offline, then with only the second one.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('whoever forgot a password in a place without network is told so, not that their account is gone', async () => {
  const app = await openApp('/pages/user/login/password_back', { replies: { 'user.userByUsername': 'offline', 'user.forgotPwd': 'offline' } })
  await app.type('请输入用户名', 'zhangsan1')
  await app.tap('立即找回')
  await app.sees('网络不给力')
  expect(await app.screen()).not.toContain('账号不存在')

  await app.reply('user.userByUsername', undefined)
  await app.tap('立即找回')
  await app.type('请输入验证码', '1234')
  await app.type('82-20位', 'second222')
  await app.type('请在此输入新密码', 'second222')
  // The first message has to be gone, or the last check would be met by it and not by the failure
  // of 确定.
  await app.seesNot('网络不给力')
  await app.tap('确定')
  await app.sees('网络不给力')
})
