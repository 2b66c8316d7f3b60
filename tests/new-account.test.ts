/*
 * Takes one account through registration, sign-out and a forgotten password in a single test,
 * where each step needs what the one before has left on the server.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from './app'

const loginPage = '/pages/user/login/login'
const mobile = '13600136000'

/**
 * Calls the store through the Vue app mounted on `#app`, so no page has to be opened for it.
 */
const signOut = (app: App) =>
  app.page.evaluate(() => {
    const root = document.querySelector('#app') as unknown as {
      __vue_app__: { config: { globalProperties: { $store: { user: { logout(): void } } } } }
    }
    root.__vue_app__.config.globalProperties.$store.user.logout()
  })

test('a new user registers, signs out, signs in again, and sets a new password after forgetting the old one', { timeout: 40_000 }, async () => {
  const app = await openApp(loginPage)
  await app.tap('注册')
  await app.type('账号由6-12位字母+数字组成', 'xiaoming7')
  await app.type('6-20位字母+数字组成', 'first111')
  await app.type('请输入手机号', mobile)
  await app.tap('获取验证码')
  expect(await app.sends('common.smsSend')).toEqual({ mobile, event: 'register' })
  await app.type('请输入验证码', await app.smsCode(mobile))
  await app.tap('我已阅读并同意')
  await app.tap('注册')
  await app.tap('忽略')
  await app.arrives('/pages/index/index')
  // The number was typed bare, but is sent with its country code in front: `+86|13600136000`.
  expect(app.sent('user.registerV2')).toMatchObject([{ mobile: `+86|${mobile}`, position: '', position_invite_code: '' }])
  // The phone remembers exactly one account, with an avatar and a token that aren't empty.
  expect(await app.page.evaluate(() => localStorage.getItem('accountList'))).toMatch(/^\{"list":\[\{"username":"xiaoming7","avatar":"[^"]+","token":"[^"]+"\}\]\}$/)

  await signOut(app)
  await app.open('/pages/user/login/password_back')
  await app.type('请输入用户名', 'xiaoming8')
  await app.tap('立即找回')
  await app.sees('账号不存在，请重新输入')
  await app.type('请输入用户名', 'xiaoming7')
  await app.tap('立即找回')
  await app.sees('账号已与136****6000绑定')
  await app.tap('获取验证码')
  // The page shows only `136****6000`, yet the code is requested for the whole number, here with
  // the country code, unlike at registration.
  expect(await app.sends('common.smsSend', 2)).toEqual({ mobile: `+86|${mobile}`, event: 'resetpwd' })
  await app.type('请输入验证码', await app.smsCode(mobile))
  await app.type('82-20位大小写字母/数字/符号', 'second222')
  await app.type('请在此输入新密码', 'second223')
  await app.sees('两次输入的密码不一致')
  await app.type('请在此输入新密码', 'second222')
  await app.tap('确定')

  await app.arrives(loginPage)
  await app.tap('账号密码登录')
  await app.type('请输入手机号', mobile)
  // The old password must fail first, which proves that the new one replaced it.
  await app.type('请输入密码', 'first111')
  await app.tap('我已阅读并同意')
  await app.tap('登录')
  await app.sees('账号或密码错误')
  await app.type('请输入密码', 'second222')
  await app.tap('登录')
  await app.arrives('/pages/index/index')
})
