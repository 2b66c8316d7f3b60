/*
 * Plays a phone's keyboard against the running app and checks what chats, forms and searches make
 * of a word that is still underlined. `app.underline` types such a word in steps and leaves it
 * open; the function it answers with ends it, with another text if one is given. What counts
 * afterwards is the text in the focused box, read by `typed`, and the requests that the app has
 * sent.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'
import { bubbles, eventually, openChat, withLisi } from '../../../tests/scenes/chat'
import { checkoutPage } from '../../../tests/scenes/orders'

test('the keyboard doesn’t push what somebody types beneath the foot bar', async () => {
  const app = await openApp(checkoutPage('confirm', { goods_id: 25, sku_price_id: 9, goods_num: 1 }), { signedIn: true })
  await app.sees('备注')
  const remark = app.page.getByPlaceholder('建议留言前先于卖家沟通确认').last()
  await remark.tap()
  // A lower window plays the opened keyboard. Its resize is what makes `keepTypingInSight` scroll
  // the focused box to the middle.
  await app.page.setViewportSize({ width: 390, height: 420 })
  const isInSight = () =>
    remark.evaluate(box => {
      const { left, top, width, height } = box.getBoundingClientRect()
      // The topmost element at the box's centre: a foot bar lying over it would be found instead.
      return document.elementFromPoint(left + width / 2, top + height / 2) === box
    })
  await expect.poll(isInSight).toBe(true)
})

const typed = (app: App): Promise<string> => app.page.locator('input:focus, textarea:focus').inputValue()

/** Presses a button, and the keyboard acts at once: however busy the machine is, no time goes by in between. */
async function press(app: App, button: string, keyboard: () => Promise<void>): Promise<void> {
  // `dropEcho` takes a word for an echo only within 500 ms of the press. With the clock standing
  // still, a slow machine can't outlast that and let the word through.
  await app.page.clock.setFixedTime(Date.now())
  await app.tap(button)
  await keyboard()
  await app.page.clock.setSystemTime(Date.now())
}

test.each(['finishes', 'repeats'])('a chat message has its last, underlined word, and a keyboard that %s it late doesn’t bring it back', async way => {
  const app = await openChat(withLisi)
  await app.type('输入消息', '我的手机是 ')
  const finish = await app.underline('iPhone')
  await press(app, '发送', async () => {
    // Here the emptied box gets the whole word anew before it is finished; otherwise only the late
    // finish arrives.
    if (way === 'repeats') await app.underline('iPhone')
    await finish()
  })
  expect(await typed(app)).toBe('')
  // The second "k" follows the first without a wait. Single letters are exempt from the echo
  // check, or it would be swallowed.
  for (const word of ['OK', 'k', 'k']) {
    await app.underline(word)
    await app.tap('发送')
  }
  await eventually(() => bubbles(app)).toEqual(['我的手机是 iPhone', 'OK', 'k', 'k'])
  expect(await typed(app)).toBe('')
  expect(app.sent('imchat.textMsgV2').map(({ content }) => content)).toEqual(['我的手机是 iPhone', 'OK', 'k', 'k'])
})

test('a word that was just sent can be swiped again', async () => {
  const app = await openChat(withLisi, { now: '2026-05-20T12:00:00+08:00' })
  await app.page.getByLabel('输入消息').tap()
  for (const word of ['哈哈', '哈哈']) {
    await app.underline(word)
    await app.tap('发送')
    // From 500 ms after the press the same word counts as typed anew; without this wait it could
    // be dropped as an echo.
    await app.pass(0.5)
  }
  await eventually(() => bubbles(app)).toEqual(['哈哈', '哈哈'])
})

test('a question to the assistant has its underlined word, which doesn’t stay behind', async () => {
  const app = await openApp('/pages/public/chat/ai-chat', { signedIn: true })
  await app.type('请输入...', '推荐 ')
  const finish = await app.underline('iPhone')
  await press(app, '发送', finish)
  expect(await app.sends('user.chat_pelio')).toEqual({ prompt: '推荐 iPhone' })
  expect(await typed(app)).toBe('')
})

test('a button that waits for a text takes an underlined word, and its form the whole of it', async () => {
  const app = await openApp('/pages/user/group_chat/group/edit_groupname?list_id=42', { signedIn: true })
  await app.page.getByPlaceholder('最多16个字').tap()
  await app.underline('W', 'We', 'Weekend')
  await app.tap('完成')
  expect(await app.sends('imchat.setGroupData')).toMatchObject({ content: 'Weekend' })
})

test('a person is looked for by an underlined name, and the cross takes it away', async () => {
  const app = await openApp('/pages/user/group_chat/search?from=add', { signedIn: true })
  await app.page.getByPlaceholder('搜索手机号/UID账号').tap()
  const finish = await app.underline('lisi2025')
  await press(app, '清空', finish)
  expect(await typed(app)).toBe('')
  // This name differs from the cleared one, so it can't be mistaken for its echo.
  await app.underline('lisi2024')
  await app.tap('查找手机号/UID：lisi2024')
  expect(await app.sends('imchat.searchUser')).toEqual({ sf_field: 'lisi2024' })
})

test('half-typed pinyin searches nothing and meets no limit', async () => {
  const app = await openApp('/pages/goods/list', { signedIn: true })
  await app.page.getByPlaceholder('请输入搜索关键字').tap()
  const lists = app.sent('goods.lists').length
  let finish = await app.underline('m', 'ma', 'mak', 'make', 'makeb', 'makebei')
  // Six steps of pinyin have added no request to those counted before.
  expect(app.sent('goods.lists')).toHaveLength(lists)
  await finish('马克杯')
  expect(await app.sends('goods.lists', lists + 1)).toMatchObject({ keywords: '马克杯' })

  await app.open('/pages/user/group_chat/group/edit_groupname?list_id=42')
  // Ten of the 16 characters allowed. The eight letters of pinyin make it 18 for a while, which
  // must not be cut; the three final characters make 13.
  await app.type('最多16个字', '幸福里小区三号楼邻居')
  await app.page.getByPlaceholder('最多16个字').press('End')
  finish = await app.underline('h', 'hu', 'huz', 'huzhu', 'huzhuq', 'huzhuqun')
  expect(await typed(app)).toBe('幸福里小区三号楼邻居huzhuqun')
  await finish('互助群')
  await app.tap('完成')
  expect(await app.sends('imchat.setGroupData')).toMatchObject({ content: '幸福里小区三号楼邻居互助群' })
})

test('at the end of a counted text, the characters that fit take the place of their pinyin', async () => {
  const app = await openApp('/pages/user/group_chat/add/add_send?user_id=5', { signedIn: true })
  // 49 characters leave room for one more, so of the two that replace "nihao" only the first
  // stays.
  const start = '好'.repeat(49)
  await app.type('介绍一下自己吧', start)
  const finish = await app.underline('n', 'ni', 'nihao')
  await finish('你好')
  expect(await typed(app)).toBe(`${start}你`)
  await app.tap('发送')
  expect(await app.sends('imchat.friendAdd')).toMatchObject({ content: `${start}你` })
})

test('the space that a keyboard adds to a chosen word stays out of a user name', async () => {
  const app = await openApp('/pages/user/login/registered')
  await app.page.locator('[name="username"]').tap()
  const finish = await app.underline('zhangsan')
  await finish('zhangsan ')
  // Typed straight after the word, the digit shows that the space is gone from the box already,
  // not just from what is sent later.
  await app.page.keyboard.press('1')
  expect(await typed(app)).toBe('zhangsan1')
})
