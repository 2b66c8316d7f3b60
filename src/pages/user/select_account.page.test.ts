/*
 * Changes from one account to another that shares its mobile, with the other account's real token
 * as the answer. Both sessions live in the same world, so the token is valid after the change.
 */
import { expect, test } from 'vitest'
import { openApp, pagedReply } from '../../../tests/app'

/**
 * The first account gets id 7 and is the own one; the second gets id 8, the login_uid expected
 * below.
 */
const accounts = ['zhangsan1', 'lisi2024'].map((uid_title, place) => ({ id: 7 + place, nickname: `第${place + 1}个`, avatar: '', uid_title, is_self: place ? 0 : 1 }))

test('a user with two accounts on one mobile changes to the other without a password', async () => {
  const other = await openApp('', { signedIn: 'lisi2024' })
  const token = await other.stored('token')
  const app = await openApp('/pages/user/select_account', {
    signedIn: true,
    world: other.world,
    replies: {
      'user.mobile_user_list': pagedReply(accounts),
      'user.switch_account': { code: 1, data: { token } },
    },
  })
  await app.tap('账号：zhangsan1')
  await app.tap('账号：lisi2024')
  await app.sees('是否切换账号？')
  await app.tap('确定')
  await app.arrives('/pages/index/user')
  expect(app.sent('user.switch_account')).toEqual([{ login_uid: 8 }])
  expect(await app.page.evaluate(() => localStorage.getItem('userInfo'))).toContain('lisi2024')
})
