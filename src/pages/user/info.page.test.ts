/*
 * Drives the page on which users change their own data: trading and login password, mobile,
 * picture, nickname, and signing out. The tests work the visible form, then compare the requests
 * that went out with what the phone has stored. SMS codes are read back through `app.smsCode`, so
 * a code has to be requested before it can be typed.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'

const page = '/pages/user/info'

/** Which of the buttons in sight, by their text, can't be used. */
const isDisabled = (app: App, text: string): Promise<boolean> =>
  app.page.getByRole('button', { name: text, exact: true }).filter({ visible: true }).isDisabled()

test('a trading password is six digits typed twice, with the code sent to the bound mobile', async () => {
  // The device has last used another calling code than that of the bound mobile.
  const app = await openApp(page, { signedIn: true, storage: { area_code: '+852' } })
  await app.tap('交易密码')
  await app.tap('获取验证码')
  // The calling code has to come from the user's record: the +852 in the device's storage would
  // send the SMS to another number.
  expect(await app.sends('common.smsSend')).toEqual({ mobile: '+86|13800138000', event: 'change_pay_pass' })
  const code = await app.smsCode('+86|13800138000')

  // Each row breaks one rule: too short, a letter among the digits, two entries that differ, no
  // code.
  const attempts = [
    ['12345', '12345', code],
    ['12345a', '12345a', code],
    ['135790', '135791', code],
    ['135790', '135790', ''],
  ] as const
  for (const [first, second, sms] of attempts) {
    await app.type('6位数字', first)
    await app.type('请再次输入密码', second)
    await app.type('请输入验证码', sms)
    expect(await isDisabled(app, '确定'), `${first} ${second} ${sms}`).toBe(true)
  }

  // Picks a code that is sure to be wrong, even if the real one happens to be 1111. The passwords
  // still stand from the last row above, 135790 twice, so only the code decides.
  await app.type('请输入验证码', code === '1111' ? '2222' : '1111')
  await app.tap('确定')
  await app.sees('验证码不正确')
  await app.type('请输入验证码', code)
  await app.tap('确定')
  await app.sees('交易密码已设置')
  expect(app.sent('user.changePayPass').at(-1)).toEqual({ password: '135790', code })
})

test('after a new login password the session goes on with its new token', async () => {
  const app = await openApp(page, { signedIn: true, storage: { area_code: '+852' } })
  const before = await app.stored('token')
  await app.tap('登录密码')
  await app.tap('获取验证码')
  expect(await app.sends('common.smsSend')).toEqual({ mobile: '+86|13800138000', event: 'change_password' })
  await app.type('含有字母和数字', 'fresh2025')
  await app.type('请再次输入密码', 'fresh2025')
  await app.type('请输入验证码', await app.smsCode('13800138000'))
  await app.tap('确定')
  await app.sees('登录密码已修改')
  // The server has ended the old session: only the new one still reads the user.
  await app.sends('user.info')
  // Polled because the new token is stored some time after the message appears. The reload then
  // proves that the stored token is a working one.
  await expect.poll(() => app.stored('token')).not.toBe(before)
  await app.page.reload()
  await app.sees('zhangsan1')
  await app.arrives(page)
})

test('whoever has no mobile binds one first, under the calling code just picked', async () => {
  const app = await openApp(page, { signedIn: 'wangwu3', now: '2025-06-01T10:00:00+08:00' })
  await app.tap('交易密码')
  await app.sees('请选绑定手机号码')
  await app.tap('暂未绑定手机号')
  await app.type('请输入手机号', '5123')
  expect(await isDisabled(app, '获取验证码')).toBe(true)

  await app.tap('国际区号 +86')
  await app.arrives('/pages/user/phone/select_phone')
  // Storage holds JSON, hence the quotes within the quotes. The value is changed while the chooser
  // lies on top, so the page has to read it again when it is back in front.
  await app.page.evaluate(() => localStorage.setItem('area_code', '"+852"'))
  await app.back()
  await app.arrives(page)
  await app.sees('+852')
  await app.type('请输入手机号', '51234567')
  await app.tap('获取验证码')
  expect(await app.sends('common.smsSend')).toEqual({ mobile: '+852|51234567', event: 'changemobile' })
  await app.type('请输入验证码', await app.smsCode('51234567'))
  await app.tap('立即绑定')
  await app.sees('绑定成功')
  await expect.poll(() => app.stored('userInfo')).toMatchObject({ mobile: '51234567', area_code: '+852' })
  await app.pass(2)
  await app.arrives('/pages/index/user')
})

test('on a phone that doesn’t tell of a closed chooser, the next one opens, and the first one’s late photo is taken', async () => {
  const app = await openApp(page, { signedIn: true, now: new Date() })
  const opens = async () => {
    const chooser = app.page.waitForEvent('filechooser')
    await app.tap('头像')
    return chooser
  }
  // The second tap comes while the first chooser is still unanswered. Only the first is held on
  // to, because the late photo is given to that one.
  const [first] = [await opens(), await opens()]
  await app.pass(4)
  // The person leaves the app and comes back, which it notices again.
  const count = app.sent('common.chat').length
  await app.looksElsewhere()
  await app.sends('common.chat', count + 1)
  await first.setFiles({ name: 'late.png', mimeType: 'image/png', buffer: Buffer.from('late') })
  await app.sees('上传成功')
})

test('a new picture shows at once, but reaches the profile only with 保存', async () => {
  const app = await openApp(page, { signedIn: true })
  await app.sees('zhangsan1')
  expect(await isDisabled(app, '保存')).toBe(true)
  await app.choosePictures('头像')
  await app.sees('上传成功')
  expect(app.sent('user.profile')).toEqual([])
  // A name that is typed back to what it was takes nothing from the picture.
  await app.type('昵称', '小张')
  await app.type('昵称', '张三')

  await app.tap('保存')
  const { avatar, nickname } = await app.sends('user.profile')
  // The avatar goes out as a path with exactly one leading slash, neither a full address nor one
  // that starts with two. The stored user then holds a value that contains this path.
  expect({ avatar, nickname }).toEqual({ avatar: expect.stringMatching(/^\/(?!\/)/), nickname: '张三' })
  await app.sees('保存成功')
  expect(await isDisabled(app, '保存')).toBe(true)
  expect(await app.stored('userInfo')).toMatchObject({ avatar: expect.stringContaining(String(avatar)) })

  await app.type('昵称', '')
  await app.tap('保存')
  await app.sees('昵称不能为空')
  await app.type('昵称', '小张')
  await app.tap('保存')
  // The second request is already this one, so the empty nickname was never sent. It has no avatar
  // either, since the picture was saved before.
  expect(await app.sends('user.profile', 2)).toEqual({ nickname: '小张', birthday: '1995-06-18' })
})

test('signing out asks first, then leaves nothing of the user on the phone', async () => {
  const app = await openApp(page, { signedIn: true })
  await app.tap('退出登录')
  await app.tap('取消')
  expect(app.sent('user.logout')).toEqual([])
  await app.tap('退出登录')
  await app.tap('确定')
  await app.arrives('/pages/index/index')
  expect(app.sent('user.logout')).toHaveLength(1)
  expect([await app.stored('token'), await app.stored('userInfo')]).toEqual([null, null])
})
