/*
 * Takes visitors through the sign-in page by SMS code and by password, and checks where they end
 * up. Many tests replace the answer to `user.info`, because the page moves on only after it has
 * asked who has signed in. The stored token and the list of sent requests show whether a session
 * has really changed. Others follow the address parameters to the page that was wanted, or the
 * question for an inviter.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../../tests/app'

const loginPage = '/pages/user/login/login'
const mobile = '13800138000'

/**
 * Fills in everything but leaves the 登录 tap to the caller, who can still set up replies before it.
 * It also taps the agreement, so a retry on the same page should only type the password anew, as a
 * second call would tap the agreement again.
 */
async function fillInPassword(app: App, password = 'tovami888'): Promise<void> {
  await app.tap('账号密码登录')
  await app.tap('账号登录')
  await app.type('请输入账号', 'zhangsan1')
  await app.type('请输入密码', password)
  await app.tap('我已阅读并同意')
}

test('an SMS code signs in, a wrong one doesn’t, and a second one is a minute away', async () => {
  const app = await openApp(loginPage)
  await app.tap('获取验证码')
  await app.sees('请输入手机号')
  await app.type('请输入手机号', mobile)
  await app.tap('获取验证码')
  await app.sees('验证码已发送，请注意查收短信')
  expect(app.sent('common.smsSend')).toEqual([{ mobile: `+86|${mobile}`, event: 'mobilelogin' }])
  // A look at the other way in doesn't shorten the wait.
  await app.tap('账号密码登录')
  await app.tap('快捷登录')
  await app.type('请输入手机号', mobile)
  await app.tap('.sms-code')
  await app.sees('请稍后再试')

  await app.type('请输入验证码', '0000')
  await app.tap('登录')
  await app.sees('请同意用户协议')
  expect(app.sent('user.smsLogin')).toEqual([])
  await app.tap('我已阅读并同意')
  await app.tap('登录')
  await app.sees('验证码错误或已过期')

  await app.type('请输入验证码', await app.smsCode(mobile))
  await app.tap('登录')
  await app.arrives('/pages/index/index')
  await app.sends('user.info')
  // One request in the whole test: neither the tap without a number nor the one within the waiting
  // time sent an SMS.
  expect(app.sent('common.smsSend')).toHaveLength(1)
})

test('a wrong password signs nobody in, the right one does', async () => {
  const app = await openApp(loginPage)
  await fillInPassword(app, 'wrong')
  await app.tap('登录')
  await app.sees('账号或密码错误')
  // The page may ask who the user is only once the password has been accepted.
  expect(app.sent('user.info')).toEqual([])
  await app.type('请输入密码', 'tovami888')
  await app.tap('登录')
  await app.arrives('/pages/index/index')
})

// The rows follow `nextPage`: `did` is looked at first and becomes the `id` of the goods page,
// with `type` or `subregion_id` passed along. Only without it does `from` decide.
test.each([
  ['did=25&subregion_id=3', '/pages/goods/detail?id=25&subregion_id=3'],
  ['did=25&type=score', '/pages/goods/detail?id=25&type=score'],
  ['from=group&list_id=4&user_id=8', '/pages/user/group_chat/group/add_group?list_id=4&user_id=8'],
  ['from=chat', '/pages/index/chat'],
])('whoever had to sign in on the way (%s) gets to where they were going, and only there', async (query, next) => {
  const app = await openApp(`${loginPage}?${query}`)
  await fillInPassword(app)
  await app.tap('登录')
  await app.arrives(next)
  // The tab pages end here, as the way back is checked only for pages that open on top of the home
  // tab.
  if (next.startsWith('/pages/index')) return
  // Neither a second page nor the sign-in stands in the way back.
  await app.back()
  await app.arrives('/pages/index/index')
})

test('a user without an inviter is asked for one on a bad line too, may decline, and then shops', async () => {
  const app = await openApp(`${loginPage}?did=25`, {
    replies: {
      'user.info': 'offline',
      'common.bindInvites': ({ invite_code }) => (invite_code ? { code: 0, msg: '邀请码不存在' } : { code: 1 }),
    },
  })
  await fillInPassword(app)
  // `need_bind` comes as 1 here and as a text in the next test. Either one has to bring up the
  // question.
  await app.reply('user.accountLogin', { code: 1, data: { token: 'T1', need_bind: 1 } })
  await app.tap('登录')
  await app.type('输入邀请码', 'ZZ99')
  await app.tap('提交')
  await app.sees('邀请码不存在')
  await app.tap('忽略')
  await app.arrives('/pages/index/index')
  // Declining is a request too, with an empty code, and the reply set up above accepts it.
  expect(app.sent('common.bindInvites')).toEqual([{ invite_code: 'ZZ99' }, { invite_code: '' }])
})

test('the question who has invited a newcomer outlasts a reload, but locks nobody out whose session has ended', async () => {
  const app = await openApp(loginPage)
  const { token, call } = await app.person('wangwu3')
  await fillInPassword(app)
  await app.reply('user.accountLogin', { code: 1, data: { token, need_bind: 'inviter' } })
  await app.tap('登录')
  await app.type('输入邀请码', 'ZZ99')
  await app.page.reload()
  await expect.poll(() => app.page.getByLabel('邀请码', { exact: true }).inputValue()).toBe('ZZ99')
  // Ends the session on the server without the page's knowledge. After the reload the kept
  // question has to go, since `useEntry` clears it when there is no token or the user is no longer
  // signed in.
  await call('user.logout')
  await app.page.reload()
  await app.tap('账号密码登录')
  await app.seesNot('填写邀请码')
})

test('a mobile abroad goes out with the calling code that was picked', async () => {
  const app = await openApp(loginPage)
  await app.tap('+86')
  await app.arrives('/pages/user/phone/select_phone')
  await app.type('搜索', '日本')
  await app.seesNot('阿富汗')
  await app.tap('日本')
  await app.sees('暂未开通，当前开通的有+86')
  await app.type('搜索', '香港')
  await app.tap('中国香港')
  await app.arrives(loginPage)
  await app.type('请输入手机号', '91234567')
  await app.tap('获取验证码')
  expect(await app.sends('common.smsSend')).toEqual({ mobile: '+852|91234567', event: 'mobilelogin' })
})

test('who signs in over a goods page is back on that very page, one step from the list', async () => {
  const app = await openApp('/pages/goods/list')
  await app.arrives('/pages/goods/list')
  await app.open('/pages/goods/detail?id=25')
  // The goods page beneath has the id 25, the same as `did`, which is the case that
  // `returnsToGoods` accepts. A second copy of the page on top would make the first step back end
  // on goods again, not on the list.
  await app.open(`${loginPage}?did=25`)
  await fillInPassword(app)
  await app.tap('登录')
  await app.arrives('/pages/goods/detail?id=25')
  await app.back()
  await app.arrives('/pages/goods/list')
})

test('a second person who signs in, but whose record is refused, doesn’t act under the first one’s name', async () => {
  const app = await openApp(loginPage, { signedIn: 'lisi2024' })
  const token = () => app.stored('token')
  await fillInPassword(app)
  const before = await token()
  await app.reply('user.info', { code: 0, msg: '系统繁忙' })
  await app.tap('登录')
  await app.sees('系统繁忙')
  // The first person's token stays in use, so requests and the name on the screen still belong
  // together.
  expect(await token()).toBe(before)
})

test.each(['lost', { code: 0, msg: '系统繁忙' }] as const)('whoever signs in gets in also when the first answer to who they are is %j', async first => {
  // Only the first call gets the bad answer. Later ones get undefined from the empty array, and
  // with it the ordinary reply.
  const answers = [first]
  const app = await openApp(loginPage, { now: new Date(), replies: { 'user.info': () => answers.shift() } })
  await fillInPassword(app)
  await app.tap('登录')
  await app.arrives('/pages/index/index')
  await app.open('/pages/index/user')
  await app.pass(3)
  await app.sees('zhangsan1')
})

test('on a slow line whoever has just signed in isn’t asked to sign in again', async () => {
  const whoItIs = heldReply()
  const app = await openApp(loginPage, { replies: { 'user.info': whoItIs } })
  await fillInPassword(app)
  await app.tap('登录')
  await app.sends('user.info')
  // Still on the sign-in page: `goIn` runs `goOn` only after the held answer has come.
  await app.arrives(loginPage)
  whoItIs.release()
  await app.arrives('/pages/index/index')
  await app.open('/pages/order/list')
})
