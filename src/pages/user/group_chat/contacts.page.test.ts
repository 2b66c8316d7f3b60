/*
 * Drives the contacts, search, profile and friend request pages as a person would, by taps, typing
 * and the back button. What the server would say can be replaced per call, and second persons act
 * through calls of their own in the same world. The checks look at what the screen shows, which
 * address is reached and what was sent, so a wrong request fails a test even where the page looks
 * right.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp, person } from '../../../../tests/app'

const pages = '/pages/user/group_chat'
const refusal = { code: 0, msg: '暂时不行', data: null }
/**
 * The person signed in this way has the id 7: requests and groups made for user 7 reach this app,
 * and the card of user 7 is their own.
 */
const signedIn = true

test('the contacts stay on the phone’s back button, tell of waiting groups, and end a refused pull-down', async () => {
  const app = await openApp(`${pages}/book_list`, { signedIn })
  await app.sees('安然')
  await (await app.person('lisi2024')).call('imchat.addGroup', { users: [7] })
  await app.sees('[有新加入的群聊]')
  await (await app.person('lisi2024')).call('imchat.addChat', { list_id: 42, users: [106] })
  await app.sees('[有新请求待审核]')
  await app.back()
  // The list has already loaded once, so the refusal meets only the pull-down: its message must
  // show and the spinner must still go away.
  await app.reply('imchat.bookList', refusal)
  await app.pullDown()
  await app.sees('暂时不行')
  await app.find('.pull .spinner').waitFor({ state: 'detached' })
  expect(app.route()).toBe(`${pages}/book_list`)
  await app.tap('返回')
  await app.arrives('/pages/index/chat')
})

test('of a code scanned in the contacts only the text before the comma counts', async () => {
  const app = await openApp(`${pages}/book_list`, { signedIn, camera: 'tovami-shop-21,more' })
  await app.tap('更多')
  await app.tap('扫一扫')
  await app.arrives('/pages/user/citys/payment?shop_hash=tovami-shop-21')
})

test('a search shows three of each kind until more are asked for, and never an older answer', async () => {
  // Four rows of each kind are one more than the three shown at first, which is what makes the
  // offer of more appear.
  const rows = (name: string, id: string) => [1, 2, 3, 4].map(n => ({ [id]: n, photo_path: '', show_name: name + n }))
  const many = { code: 1, msg: '', data: { friend: rows('友', 'friend_id'), group: rows('群', 'list_id') } }
  const app = await openApp(`${pages}/search?from=index`, { signedIn, replies: { 'imchat.searchFriend': many } })
  await app.type('搜索好友/群聊', 'x')
  await app.tap('更多群聊')
  // Asking for more groups opens only that kind: the friends still end at 友3 with their own offer
  // below.
  await app.sees('友3 更多联系人 群聊 群1 群2 群3 群4')
  await app.seesNot('更多群聊')

  const late = lateReply()
  await app.reply('imchat.searchFriend', late)
  await app.type('搜索好友/群聊', '安')
  // The third request is the one for 安, after two for x. Waiting for it makes sure that the held
  // reply belongs to a search already under way when the field is cleared.
  await app.sends('imchat.searchFriend', 3)
  await app.tap('清空')
  await app.seesNot('联系人')
  await app.reply('imchat.searchFriend', undefined)
  await app.type('搜索好友/群聊', '烘焙')
  await app.sees('烘焙同好会')
  // The held answer comes only now, after the newer one is on the screen. The tap that follows
  // finds its group only if the old answer was dropped.
  late.release()
  await app.tap('烘焙同好会')
  await app.arrives(`${pages}/group/group_message?list_id=43`)
  // The second x comes from asking for more groups. Clearing the field sends nothing.
  expect(app.sent('imchat.searchFriend').map(({ search }) => search)).toEqual(['x', 'x', '安', '烘焙'])
})

test('a visitor who won’t sign in for a card is left in peace', async () => {
  const app = await openApp(`${pages}/add/add_detail?back=index&user_id=8`)
  await app.arrives('/pages/user/login/login?from=friend&user_id=8')
  // Being sent to sign in once must be remembered across a reload of the login page; otherwise
  // going back would lead straight there again.
  await app.reload()
  await app.back()
  await app.sees('登录后添加好友')
  expect(app.sent('imchat.userDetails')).toEqual([])
  await app.tap('去登录')
  await app.arrives('/pages/user/login/login')
})

test('nobody asks themselves', async () => {
  const app = await openApp(`${pages}/add/add_detail?user_id=7`, { signedIn })
  await app.tap('添加好友')
  await app.sees('您不能添加自己')
})

test('requests are refused, swiped away, and accepted under the sender’s name', async () => {
  const cao = await person('caoyang106')
  await cao.call('imchat.friendAdd', { user_id: 7, content: '你好' })
  const app = await openApp(`${pages}/add/new_require`, { signedIn, world: cao.world })
  await app.tap('拒绝')
  await app.sees('已拒绝')
  // Moved 120 to the left and let go, the row offers its delete button.
  const finger = await app.hold('你好')
  await finger.move({ x: -120 })
  await finger.release()
  await app.tap('删除')
  await app.sees('暂未收到任何信息~')

  await cao.call('imchat.friendAdd', { user_id: 7, content: '再试一次' })
  await app.pullDown()
  await app.tap('通过')
  await app.tap('完成')
  // Nobody typed a remark: the sender's name was filled in, and the quiet switch left off goes out
  // as 0.
  expect(await app.sends('imchat.friendAddAction')).toMatchObject({ ramarks: '曹阳', is_refuse_msg: 0 })
  await app.sees('已通过')
})

test('a link can’t pass a stranger off as somebody from the family', async () => {
  const app = await openApp('/pages/user/group_chat/add/add_send?user_id=8', { signedIn: 'wangwu3' })
  await app.tap('发送')
  await app.sends('imchat.friendAdd')
  const lisi = await openApp('/pages/user/group_chat/add/new_require', { signedIn: 'lisi2024', world: app.world })
  const { data } = (await (await lisi.person('lisi2024')).call('imchat.applyFriend', { page: 1 }))
  const { id, nickname } = data[0]!
  // The link claims the name 妈妈, but page and request must both carry the nickname that the server
  // lists for this request.
  await lisi.open(`/pages/user/group_chat/add/pass?apply_id=${id}&nickname=${encodeURIComponent('妈妈')}`)
  await lisi.sees(nickname)
  await lisi.tap('完成')
  expect(await lisi.sends('imchat.friendAddAction')).toMatchObject({ apply_id: String(id), ramarks: nickname })
})

test('a friend met in a group is written to in private, and a refused switch goes back', async () => {
  const app = await openApp(`${pages}/friend_detail?from=qun&user_id=8&list_id=41`, { signedIn, replies: { 'imchat.setFriend': refusal } })
  await app.sees('安然 邀请进群')
  await app.tap('[role="switch"]')
  await app.sees('暂时不行')
  // The address names group 41, yet the switch and the message page use 31, the private
  // conversation with user 8.
  expect(app.sent('imchat.setFriend')).toEqual([{ user_id: '8', field: 'is_refuse_msg', value: 1, list_id: 31 }])
  // Polled, because the switch may turn back only after the message of the refusal is seen.
  await expect.poll(() => app.find('[role="switch"]').getAttribute('aria-checked')).toBe('false')
  await app.tap('发消息')
  await app.arrives(`${pages}/message?user_id=8&list_id=31`)
})

test('a remark shows at once, and a deleted friend leaves the contacts', async () => {
  const app = await openApp(`${pages}/book_list`, { signedIn })
  await app.tap('安然')
  await app.tap('设置备注')
  await app.type('最多16个字', '阿安')
  await app.tap('完成')
  await app.sees('阿安 昵称：安然')
  await app.tap('删除好友')
  await app.sees('您是否将好友“安然”删除')
  await app.tap('删除')
  await app.arrives(`${pages}/book_list`)
  await app.sends('imchat.bookList', 2)
  // Both the name 安然 and the remark 阿安 contain this character, so one check covers either; it
  // waits for the second request of the list.
  await app.seesNot('安')
})
