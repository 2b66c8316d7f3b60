import type { App } from '../app'

/** With the password that everybody of the sample server has. */
export async function signIn(app: App, username = 'zhangsan1'): Promise<void> {
  await app.tap('账号密码登录')
  await app.tap('账号登录')
  await app.type('请输入账号', username)
  await app.type('请输入密码', 'tovami888')
  await app.tap('我已阅读并同意')
  await app.tap('登录')
}
