/*
 * Follows people who arrive by a link with an spm parameter, or who register on their way to a
 * purchase. The parameter's parts are stored on arrival and wait there until the visitor signs in
 * or registers; then they are sent to the server. After a shared link is credited, they are
 * cleared.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { signIn } from '../scenes/signing-in'

const stored = (app: App) => Promise.all(['spm', 'spm_invite_code', 'spm_position'].map(key => app.stored(key)))

test('a shared link opens its goods, and its sharer is credited once the visitor signs in', async () => {
  const app = await openApp('/pages/index/index?spm=8.2.25.4.CD34.1')
  await app.arrives('/pages/goods/detail')
  expect(app.route()).toContain('id=25')
  // The parts are separated by dots. In 8.2.25.4.CD34.1 the third, 25, selects the goods, the
  // fifth is the invite code and the sixth the position.
  expect(await stored(app)).toEqual(['8.2.25.4.CD34.1', 'CD34', '1'])
  expect(app.sent('common.shareAdd')).toEqual([])

  await app.open('/pages/user/login/login')
  await signIn(app)
  expect(await app.sends('common.shareAdd')).toEqual({ spm: '8.2.25.4.CD34.1', invite_code: 'CD34', position: '1' })
  // Polled, because the values may be cleared only some time after the call was sent.
  await expect.poll(() => stored(app)).toEqual([null, null, null])
})

test('an invited newcomer gets the promised place, also after a look at another way in', async () => {
  const app = await openApp('/pages/user/login/registered?spm=8.0..4.CD34.1&is=0')
  await app.type('账号由6-12位字母+数字组成', 'xiaohong7')
  await app.open('/pages/user/login/login')
  await app.tap('注册')
  await app.arrives('/pages/user/login/registered')
  // Two steps back lead through the login page to the first registration page. The name typed
  // there isn't typed again, yet it has to be in what is sent.
  await app.back()
  await app.arrives('/pages/user/login/login')
  await app.back()
  await app.arrives('/pages/user/login/registered')

  await app.type('6-20位字母+数字组成', 'first111')
  await app.type('请输入手机号', '13600136001')
  await app.tap('获取验证码')
  await app.sends('common.smsSend')
  await app.type('请输入验证码', await app.smsCode('13600136001'))
  await app.tap('我已阅读并同意')
  await app.tap('注册')
  // The position goes out as a number here, but as text in common.shareAdd.
  expect(await app.sends('user.registerV2')).toMatchObject({ username: 'xiaohong7', position_invite_code: 'CD34', position: 1 })
})

test('a newcomer who registers in order to buy comes back to the goods', async () => {
  const app = await openApp('/pages/goods/detail?id=25')
  await app.tap('立即购买')
  await app.tap('注册')
  await app.type('账号由6-12位字母+数字组成', 'xiaohong7')
  await app.type('6-20位字母+数字组成', 'first111')
  await app.type('请输入手机号', '13600136001')
  await app.tap('获取验证码')
  await app.sends('common.smsSend')
  await app.type('请输入验证码', await app.smsCode('13600136001'))
  await app.tap('我已阅读并同意')
  await app.tap('注册')
  await app.tap('忽略')
  await app.arrives('/pages/goods/detail')
  // A single step back reaches the home tab, so login and registration have left the history.
  await app.back()
  await app.arrives('/pages/index/index')
})
