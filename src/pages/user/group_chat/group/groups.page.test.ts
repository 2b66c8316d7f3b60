/*
 * Walks through the group pages as a signed-in person, tapping and typing by visible text, then
 * checks the words on screen, the route and the requests sent. Replies can be replaced by request
 * key, which plays out refusals, lost answers and empty data. The group ids carry the roles: the
 * default person is a member of 41, the owner of 42 and an administrator of 43. Each test opens
 * its own app, and some let a second person act on the same world.
 */
import { expect, test } from 'vitest'
import { openApp, person } from '../../../../../tests/app'

const pages = '/pages/user/group_chat/group'
const refusal = { code: 0, msg: '暂时不行', data: null }
const signedIn = true

/**
 * The order counts: the rows found are compared as a list, with these before the owner's.
 */
const forThoseInCharge = ['移除', '邀请进群申请', '全员禁言']
const forTheOwner = ['群管理员', '转让群主', '仅群主/管理员修改群名称', '解散群聊']

test.for([
  ['a member', 41, []],
  ['an administrator', 43, forThoseInCharge],
  ['the owner', 42, [...forThoseInCharge, ...forTheOwner]],
] as const)('%s finds the rows of that role', async ([, id, rows]) => {
  const app = await openApp(`${pages}/group_set?list_id=${id}`, { signedIn })
  await app.sees('退出群聊')
  const screen = await app.screen()
  // Filtering the full set of rows catches both mistakes, a row that is missing and one that the
  // role shouldn't see. For a member the result must be empty.
  expect([...forThoseInCharge, ...forTheOwner].filter(row => screen.includes(row))).toEqual(rows)
})

test('a member renames the group only while its name isn’t locked', async () => {
  const app = await openApp(`${pages}/group_set?list_id=41`, { signedIn })
  await app.tap('群聊名称')
  await app.type('最多16个字', '新名字')
  await app.tap('完成')
  await app.arrives(`${pages}/group_set?list_id=41`)
  await app.sees('群聊设置')
  // The lock is set from outside the open page, after a first rename has gone through, so the
  // reload is what brings it to the page.
  await app.control('chat/group', { list_id: 41, settings: { isNameLocked: true } })
  await app.reload()
  await app.tap('新名字')
  await app.sees('当前群聊仅群主/群管理员可修改群聊名称')
})

test('an administrator can remove people from the whole member list', async () => {
  // This account is an administrator of 41, where the default person is only a member.
  const app = await openApp(`${pages}/group_set?list_id=41`, { signedIn: 'lisi2024' })
  await app.tap('查看更多群成员')
  await app.sees('群成员(12)')
  await app.type('搜索', '曹')
  // Seeing this name vanish shows that the search has taken effect before anybody is ticked for
  // removal.
  await app.seesNot('安然')
  await app.tap('移除')
  await app.tap('曹阳')
  await app.tap('完成')
  await app.arrives(`${pages}/group_set?list_id=41`)
  await app.seesNot('曹阳')
})

test('a switch shows what holds: back after a refusal, on after a lost answer', async () => {
  const replies = { 'imchat.setGroupUserData': refusal, 'imchat.groupIsMsg': 'lost' } as const
  const app = await openApp(`${pages}/group_set?list_id=42`, { signedIn, replies })
  // Polled for up to five seconds, because the attribute changes only after the answer has been
  // dealt with.
  const state = (label: string) => expect.poll(() => app.find(`[aria-label="${label}"]`).getAttribute('aria-checked'), { timeout: 5000 })
  await app.tap('[aria-label="信息免打扰"]')
  await app.sees('暂时不行')
  await state('信息免打扰').toBe('false')
  await app.tap('[aria-label="全员禁言"]')
  // The switch is judged after the details have been requested again, so it shows the server's
  // state and not just the tap.
  await app.sends('imchat.getChatDetails', 3)
  await state('全员禁言').toBe('true')
  // One entry in each list also proves that neither request was repeated, not even the one whose
  // answer was lost.
  expect(app.sent('imchat.setGroupUserData')).toEqual([{ list_id: '42', type: 'is_refuse_msg', content: 1 }])
  expect(app.sent('imchat.groupIsMsg')).toEqual([{ list_id: '42', value: '1' }])
})

test('a cleared history is gone from the conversation beneath', async () => {
  const app = await openApp(`${pages}/group_message?list_id=41`, { signedIn, livedIn: true })
  // The message must be seen first; otherwise its absence at the end would prove nothing.
  await app.sees('花园的月季开了')
  await app.tap('群设置')
  await app.tap('清除聊天记录')
  await app.tap('清空')
  await app.sees('清除成功')
  await app.tap('返回')
  await app.arrives(`${pages}/group_message`)
  await app.seesNot('花园的月季开了')
})

test('a refused notice stays in its field, and shows once it is taken', async () => {
  const app = await openApp(`${pages}/group_notice?list_id=42`, { signedIn, replies: { 'imchat.setGroupData': refusal } })
  await app.tap('编辑')
  // The tags are typed on purpose. If the notice were rendered as markup, they would be missing
  // from the text expected at the end.
  await app.type('请输入群公告', '<b>周六</b>集合')
  await app.tap('完成')
  await app.sees('暂时不行')
  // Undefined takes the replacement away, so the second try gets the ordinary reply. The text
  // isn't typed again, which shows that the field kept it.
  await app.reply('imchat.setGroupData', undefined)
  await app.tap('完成')
  await app.arrives(`${pages}/group_notice`)
  await app.sees('<b>周六</b>集合')
  await app.sees('张三')
})

test('administrators stay what they are when the list of members arrives without data', async () => {
  const app = await openApp(`${pages}/add_manager?list_id=42`, { signedIn })
  await app.tap('邓杰')
  // Replaced only after the page has opened and a person is ticked, so it is the saving that meets
  // the missing data.
  await app.reply('imchat.getGroupAdmin', { code: 1, data: null })
  await app.tap('完成')
  await app.sees('请求出错')
  // Nothing may be sent: the request carries the administrators as a whole list, and the present
  // ones are unknown here.
  expect(app.sent('imchat.setGroupAdmin')).toEqual([])
})

test('an administrator whom the search hides stays one, until he is taken off', async () => {
  const app = await openApp(`${pages}/add_manager?list_id=42`, { signedIn })
  await app.sees('高飞')
  await app.type('搜索手机号/UID账号', '10107')
  await app.seesNot('高飞')
  await app.tap('邓杰')
  await app.tap('完成')
  // Both ids go out, although the search leaves only one of the two people visible.
  expect(await app.sends('imchat.setGroupAdmin')).toEqual({ list_id: '42', type: 1, _agent_id: 0, users: [107, 110] })
  await app.tap('移除')
  await app.tap('高飞')
  await app.tap('删除')
  await app.arrives(`${pages}/group_manager`)
  await app.seesNot('高飞')
  await app.sees('邓杰')
})

test('a group without administrators has a list without them, and no failure', async () => {
  // Success with null data has to be read as an empty list; a retry button would mean that it was
  // taken for a failure.
  const app = await openApp(`${pages}/group_manager?list_id=42`, { signedIn, replies: { 'imchat.groupMember': { code: 1, data: null } } })
  await app.sees('可发布群公告')
  await app.seesNot('重试')
})

test('the strip holds those who are ticked, and a lost answer founds one group', async () => {
  const app = await openApp(`${pages}/invite_friend`, { signedIn, replies: { 'imchat.addGroup': 'lost' } })
  // The first name is tapped twice, which ticks and unticks it. Two people remain, and the request
  // below carries just 102 and 103.
  for (const name of ['安然', '白雪', '包宇', '安然']) await app.tap(name)
  expect(await app.find('.strip img').evaluateAll(faces => faces.map(face => face.getAttribute('alt')))).toEqual(['白雪', '包宇'])
  await app.tap('完成')
  await app.arrives('/pages/index/chat')
  expect(app.sent('imchat.addGroup')).toEqual([{ list_id: 0, users: [102, 103], agent_id: 0 }])
})

test('a group that was never founded isn’t taken for founded when nobody knows how many there were', async () => {
  let asked = 0
  // Only the second request for the list gets a reply without a total; undefined leaves the others
  // their ordinary reply.
  const countless = () => (++asked === 2 ? { code: 1, data: { data: [] } } : undefined)
  const replies = { 'imchat.addGroup': 'offline', 'imchat.bookList': countless } as const
  const app = await openApp(`${pages}/invite_friend`, { signedIn, replies })
  await app.tap('安然')
  await app.tap('完成')
  await app.sees('网络')
  // The list is asked for three times in all, and the form stays open because without a total to
  // compare, success can't be concluded.
  expect([asked, app.route()]).toEqual([3, expect.stringContaining('invite_friend')])
})

test('a member’s invitation waits, and who is in the group can’t be ticked', async () => {
  const app = await openApp(`${pages}/invite_friend?from=jia&list_id=41&userType=0`, { signedIn })
  // A forced click skips Playwright's check that the element can be clicked. The person is already
  // in the group, and the request below must name only 103.
  await app.page.getByText('安然', { exact: true }).click({ force: true })
  await app.tap('包宇')
  await app.tap('完成')
  await app.sees('等待群主或管理员确认')
  expect(app.sent('imchat.addChat')).toEqual([{ list_id: '41', users: [103] }])
})

test('a request that another administrator has settled shows as settled', async () => {
  const zhang = await person()
  await zhang.call('imchat.addChat', { list_id: 41, users: [103] })
  // Opened on the same world, so the invitation made by the first person is there to be settled.
  const app = await openApp(`${pages}/group_require?list_id=41`, { signedIn: 'lisi2024', world: zhang.world })
  await app.sees('想邀请包宇')
  const owner = await app.person('anran101')
  const [request] = (await owner.call('imchat.applyGroup', { list_id: 41 }))!
  // Refused by the owner while the administrator's page still shows the request as open; the tap
  // on agreeing then meets a settled one.
  await owner.call('imchat.refuseGroupAllow', { id: request!.id })
  await app.tap('同意')
  await app.sees('已拒绝')
})

// An empty array in place of a notice and an outright refusal both have to end in the page's words
// for nothing to show.
test.for([
  ['group_notice', 'imchat.getGroupData', { code: 1, msg: '', data: [] }, '暂无群公告'],
  ['group_require', 'imchat.applyGroup', refusal, '暂未收到任何信息~'],
] as const)('%s without anything to show is empty, not broken', async ([name, key, reply, words]) => {
  const app = await openApp(`${pages}/${name}?list_id=42`, { signedIn, replies: { [key]: reply } })
  await app.sees(words)
})

test('whoever can’t leave a group reads why, whatever the code', async () => {
  // Code 2 is neither the usual success nor the usual refusal, so the message has to show for
  // other codes too.
  const app = await openApp(`${pages}/group_set?list_id=42`, { signedIn, replies: { 'imchat.outGroup': { code: 2, msg: '请先转让群主' } } })
  await app.tap('退出群聊')
  await app.tap('退出')
  await app.sees('请先转让群主')
})

test('a dissolved group leaves the list', async () => {
  const app = await openApp(`${pages}/group_set?list_id=42`, { signedIn })
  await app.tap('解散群聊')
  await app.tap('解散')
  // Another group is awaited first, so that the dissolved one is missing from a filled list and
  // not from one still loading.
  await app.sees('烘焙同好会')
  await app.seesNot('周末徒步小队')
})
