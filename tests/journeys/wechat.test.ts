/*
 * Follows WeChat's consent step on an Android phone, for binding an account and for signing in,
 * including a refusal and a second visit.
 */
import { expect, test } from 'vitest'
import { openApp } from '../app'

test('a WeChat account is bound only after the person has allowed it there', async () => {
  const app = await openApp('/pages/user/info', { signedIn: true, android: true })
  await app.tap('绑定')
  await app.sees('手机上此时会打开微信')
  await app.tap('拒绝')
  // Refusing must send nothing to the server, not even a failed attempt.
  expect(app.sent('user.wxOpenPlatformOauthV2')).toEqual([])
  await app.tap('绑定')
  await app.tap('允许')
  expect(await app.sends('user.wxOpenPlatformOauthV2')).toMatchObject({ type: 'bind' })
  await app.sees('小满')
  await expect.poll(() => app.find('绑定').count()).toBe(0)
})

test('WeChat signs a newcomer in, and asks for an inviter once', async () => {
  const signIn = async (world?: string) => {
    const app = await openApp('/pages/user/login/login', { android: true, world })
    await app.tap('我已阅读并同意')
    await app.tap('微信登录')
    await app.tap('允许')
    return app
  }
  const app = await signIn()
  await app.sees('填写邀请码')
  await app.tap('忽略')
  await app.arrives('/pages/index/index')
  // The same world already knows this account, so the phone gets home without `忽略` being tapped.
  const again = await signIn(app.world)
  await again.arrives('/pages/index/index')
})
