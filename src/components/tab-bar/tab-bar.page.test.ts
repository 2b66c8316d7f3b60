/*
 * Opens the app with a stored chat_num and looks the chat tab up by its accessible name, so the
 * number in front of the label is part of what must match. The last test follows taps to the pages
 * they lead to.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

/**
 * Anchored at both ends, so '' matches only a tab without a number; a shown 0 would fail. The text
 * goes in as a pattern, hence the escaped plus of 99+.
 */
const chatTab = (text: string) => new RegExp(`^${text}\\s*聊天$`)

test.for([
  { unread: 0, shown: '' },
  { unread: 99, shown: '99' },
  { unread: 100, shown: '99\\+' },
])('$unread unread messages show on the chat tab as "$shown"', async ({ unread, shown }) => {
  const app = await openApp('', { signedIn: true, storage: { chat_num: unread } })
  await app.page.getByRole('button', { name: chatTab(shown) }).waitFor()
})

test('a message that arrives while the app is open raises the number', async () => {
  const app = await openApp('', { signedIn: true, storage: { chat_num: 1 } })
  await app.page.getByRole('button', { name: chatTab('1') }).waitFor()
  // Carries the new total, not an increase, so sending it several times still ends at 2.
  const frame = { code: 1, type: 'message', data: { type: 'chat_num', message: { chat_num: 2 } } }
  // Sent again until the chat connection stands.
  const isRaised = async () => {
    await app.control('push', { username: 'zhangsan1', frame })
    return app.page.getByRole('button', { name: chatTab('2') }).isVisible()
  }
  await expect.poll(isRaised).toBe(true)
})

test('the tabs change the page for a signed-in user and ask a visitor to sign in', async () => {
  const visitor = await openApp()
  await visitor.tap('我的')
  await visitor.arrives('/pages/user/login/login')

  const user = await openApp('', { signedIn: true })
  await user.tap('我的')
  await user.arrives('/pages/index/user')
  await user.tap('首页')
  await user.arrives('/pages/index/index')
})
