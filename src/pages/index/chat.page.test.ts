/*
 * Plays conversations on the chat tab, with other people of the sample world writing from outside.
 * Messages arrive while the list is hidden, while an older reply is still under way, or after a
 * row was deleted, and the list has to reflect the newest state. The remaining cases cover the
 * visitor's way to the login page and a friend who answers.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp } from '../../../tests/app'
import { bubbles, eventually, openChat, say, write } from '../../../tests/scenes/chat'

const page = '/pages/index/chat'

test('the list follows new messages while it is hidden, and a late reply does not take them back', async () => {
  const app = await openChat(page)
  await app.sees('王五')
  const late = lateReply()
  await app.reply('imchat.chatListV2', late)
  await app.pullDown()
  await app.tap('我的')
  // Ninety-nine short messages and a long one make 100, which the row shows as 99+.
  await say(app, 'wangwu3', 32, [...Array<string>(99).fill('在吗'), '<b>一二三四五<br/>六七八九十一二三四五六七八'])
  // The `<br/>` is dropped while `<b>` stays as plain text. Its 3 characters and the next 17 make
  // 20, and the dots replace the rest.
  await eventually(() => app.find('.row').first().textContent()).toMatch(/^99\+王五.*<b>一二三四五六七八九十一二三四五六七\.\.\.$/)
  late.release()
  await app.reply('imchat.chatListV2', 'offline')
  await app.open(page)
  await app.sees('99+ 王五')
  await app.tap('王五')
  await app.arrives('/pages/user/group_chat/message?user_id=9&list_id=32')
  expect(await app.sends('imchat.cancel_group_chat_reminder')).toEqual({ list_id: 32 })
})

test('a swiped conversation can be deleted, and comes back with its next message', async () => {
  const app = await openChat(page)
  const { y } = (await app.find('李四').boundingBox())!
  await app.drag({ x: 300, y }, { x: 100, y })
  await app.tap('删除')
  await app.seesNot('李四')
  await say(app, 'lisi2024', 31, ['还在吗'])
  await app.sees('还在吗')
})

test('a visitor is asked to sign in, and can leave the login page again', async () => {
  const app = await openApp(page)
  await app.arrives('/pages/user/login/login')
  await app.back()
  await app.sees('登录后查看消息')
  expect(app.sent('imchat.chatListV2')).toEqual([])
})

test('a friend of the sample world answers within seconds', async () => {
  const app = await openChat(page, { livedIn: true })
  await app.tap('安然')
  await write(app, '你好')
  await app.pass(3)
  await eventually(async () => (await bubbles(app)).slice(-2)).toEqual(['你好', '在呢'])
})
