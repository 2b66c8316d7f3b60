/*
 * Works the list of saved accounts: changing to another one, and removing one by a swipe. The list
 * is put into storage beforehand, and the stored token tells whose session is in use. A change
 * counts only once `user.info` has accepted the other account.
 */
import { expect, test } from 'vitest'
import { openApp, person } from '../../../../tests/app'

const page = '/pages/user/login/select_account'
/**
 * These tokens are made up, so a row that has to work on the server needs a real one, as in the
 * last test.
 */
const saved = (...names: string[]) => ({ accountList: { list: names.map(username => ({ username, avatar: '', token: `old-${username}` })) } })

test.each([
  ['refused', { code: 0, msg: '账号已停用' }, '账号已停用', page],
  ['expired', { code: 401 }, '该账号登录已过期，请重新登录', '/pages/user/login/login'],
])('whoever changes to an account whose session is %s stays signed in as before', async (_name, reply, message, next) => {
  const app = await openApp(page, { signedIn: true, storage: saved('zhangsan1', 'lisi2024') })
  const before = await app.stored('token')
  await app.tap('lisi2024')
  await app.reply('user.info', reply)
  await app.tap('确定')
  await app.sees(message)
  await app.arrives(next)
  // Both failures leave the token alone. They differ in where the person ends up: a refusal stays
  // on the list, an expired session leads to the sign-in.
  expect(await app.stored('token')).toBe(before)
  expect(app.sent('user.logout')).toEqual([])
})

test('the account about to be used can’t be removed from the list, another one can', async () => {
  const app = await openApp(page, { signedIn: 'lisi2024', storage: saved('zhangsan1', 'lisi2024') })
  await app.sees('lisi2024')
  const remove = async (name: string) => {
    const row = app.page.locator('.van-swipe-cell', { hasText: name })
    const { x, y } = (await row.boundingBox())!
    // Drags 150 pixels to the left, which uncovers the 删除 button of the row.
    await app.drag({ x: x + 250, y: y + 20 }, { x: x + 100, y: y + 20 })
    await row.getByText('删除').tap()
  }
  await remove('lisi2024')
  await app.sees('当前账号正在登录中,不可删除')
  await remove('zhangsan1')
  await app.seesNot('zhangsan1')
  expect(await app.stored('accountList')).toEqual(saved('lisi2024').accountList)
})

test('after a change of account the person shown is the one whom requests act as, whatever is refused afterwards', async () => {
  // A session that the server knows, or its next call would end it.
  const { world, token } = await person('lisi2024')
  const list = [...saved('zhangsan1').accountList.list, { username: 'lisi2024', avatar: '', token }]
  const app = await openApp(page, { world, signedIn: true, storage: { accountList: { list } } })
  const answers = [{ code: 1, data: { id: 8, username: 'lisi2024', nickname: '李四' } }]
  await app.tap('lisi2024')
  const refused = { code: 0, msg: '系统繁忙' }
  for (const key of ['user.userData', 'cart.index'] as const) await app.reply(key, refused)
  // The first call names Lisi, each later one is refused. What the first has stored must outlast
  // those refusals.
  await app.reply('user.info', () => answers.shift() ?? refused)
  await app.tap('确定')
  await app.sends('user.userData')
  await expect.poll(() => app.stored('token')).toBe(token)
  expect(await app.page.evaluate(() => localStorage.getItem('userInfo'))).toContain('李四')
})
