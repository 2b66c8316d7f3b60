/*
 * Follows an invitation from the share page through the picker and the tree to the landing page
 * where a newcomer registers. Replies are lost, refused or held back to see what stays on the
 * screen and what the next request carries. A place belongs to one salary pool, so several tests
 * change the pool while a place, a branch or a link of the earlier one is still about.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp, type App } from '../../../../tests/app'

const signedIn = true
const tree = '/pages/user/share/node_team'
const picker = '/pages/user/share/select_position'
const landing = '/pages/user/share/down?spm=7.0..4.TV112.0'

/**
 * Taps the name of the pool on show and then the other one. Calling it twice in a row works only
 * if the first change failed and left the old name standing.
 */
async function switchPool(app: App): Promise<void> {
  await app.tap('消费授信池')
  await app.tap('推广授信池')
}

test('a picked place is taken over once, and automatic placement takes it out of the link again', async () => {
  const app = await openApp('/pages/user/share', { signedIn })
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  const copiedLink = async (): Promise<string> => {
    await app.tap('生成邀请链接')
    await app.tap('复制')
    await app.sees('已复制到剪贴板')
    await app.back()
    return app.page.evaluate(() => navigator.clipboard.readText())
  }
  await app.tap('指定排位')
  // Confirming with nothing picked must be turned down before the real choice is made.
  await app.tap('确认并锁定排位')
  await app.sees('请先选择挂靠空位')
  await app.tap('可挂靠 陈晨的右位')
  await app.tap('确认并锁定排位')
  await app.tap('生成分享链接')
  await app.sees('点击复制链接')
  await app.back()
  await app.seesNot('点击复制链接')
  await app.back()
  // The place adds the inviter's code and 1 for the right slot; the $ makes sure that nothing
  // follows.
  expect(await copiedLink()).toMatch(/spm=7\.0\.\.4\.TV104\.1$/)

  await app.tap('自动滑落')
  // Leaving and coming back shows the share page again, which must not take over the earlier place
  // a second time.
  await app.open('/pages/public/faq')
  await app.back()
  expect(await copiedLink()).toMatch(/spm=7\.0\.\.4$/)
})

test('who has no mobile is asked to bind one before inviting', async () => {
  const app = await openApp('/pages/user/share', { signedIn: 'wangwu3' })
  await app.tap('生成邀请链接')
  await app.tap('立即绑定')
  await app.arrives('/pages/user/info')
})

test("the picker begins with the server's pool, and a pool that didn't answer can be chosen again", async () => {
  const app = await openApp(picker, { signedIn })
  await app.tap('可挂靠 陈晨的右位')
  await app.reply('user.invite_designate', 'offline')
  await switchPool(app)
  await app.sends('user.invite_designate', 2)
  await app.seesNot('选择工资池')
  // The new pool gave no answer, so the old one and the place chosen in it both stay.
  await app.sees('已选: 陈晨 右位')
  await app.reply('user.invite_designate', undefined)
  await switchPool(app)
  await app.seesNot('已选')
  // The first request names no pool and leaves the choice to the server. Pool 2 is asked for twice
  // because its first answer never came.
  expect(app.sent('user.invite_designate')).toEqual([{}, { pool_id: 2 }, { pool_id: 2 }])
})

test('of two siblings the one opened last shows its branch, and the other comes back as it was', async () => {
  const app = await openApp(tree, { signedIn })
  await app.tap('安然')
  await app.tap('包宇')
  await app.sees('邓杰')
  await app.tap('白雪')
  await app.sees('程曦')
  await app.seesNot('包宇')
  await app.tap('白雪')
  await app.seesNot('程曦')
  // The branch beneath 包宇 is open again without a tap.
  await app.sees('邓杰')
})

test("fast taps ask once, and a branch of the pool before doesn't grow into the new tree", async () => {
  const app = await openApp(tree, { signedIn })
  await app.tap('安然')
  const branch = lateReply()
  await app.reply('user.user_node_data', branch)
  await app.tap('包宇')
  await app.tap('包宇')
  await app.sees('待占卡')
  await app.reply('user.user_node_data', undefined)
  await switchPool(app)
  // The new tree has to be there before the old branch is let go, or the test would prove nothing
  // about the two meeting.
  await app.page.locator('.van-loading').waitFor({ state: 'detached' })
  // The wait begins before the release, since an answer that came earlier would be missed.
  const arrival = app.page.waitForResponse(/user_node_data/)
  branch.release()
  await arrival
  await app.tap('陈晨')
  await app.sees('方圆')
  await app.tap('陈晨')
  await app.sees('折叠8人')
  // The undefined entries are the whole trees of the two pools. Two taps on 包宇 gave one request
  // for 103, and closing 陈晨 again asked for nothing.
  expect(app.sent('user.user_node_data').map(fields => fields.node_user_id)).toEqual([undefined, 103, undefined, 104])
})

test('a root without children is still the own node after it was loaded again', async () => {
  const app = await openApp(tree, { signedIn: 'wangwu3' })
  await app.sees('待占卡')
  await app.sees('王五')
  // An empty list stands where a child is lacking, and normalizeNode reads it as no child. Merging
  // at the root keeps the self mark, which the answer doesn't carry.
  await app.reply('user.user_node_data', { code: 1, data: { tree_data: { uid: 9, name: '王五', left: { uid: 1, name: '小新' }, right: [] } } })
  await app.tap('王五')
  await app.sees('小新')
  expect(await app.find('.self').innerText()).toMatch(/^我\s+王五/)
})

test('a person who has an account gets no code, but the way to the app', async () => {
  const app = await openApp(landing, { now: new Date(), android: true })
  await app.type('请输入手机号', '13900139000')
  await app.tap('获取验证码')
  await app.sees('该账号已注册')
  await app.pass(2)
  await app.tap('立即前往')
  await app.sees('Android版本下载')
  // The account is noticed before any code is requested.
  expect(app.sent('common.smsSend')).toEqual([])
})

test.each([
  ['lost', 'lost', { invite_code: 'AB12', position_invite_code: 'TV112', position: 0 }],
  ['refused', { code: 0, msg: '邀请已失效' }, { invite_code: '', position_invite_code: '', position: '' }],
] as const)('the promised place outlasts a lost look-up and the calling codes, but no refusal: %s', async (_, reply, fields) => {
  const app = await openApp(landing, { replies: { 'user.get_invite': reply } })
  await app.tap('+86')
  await app.arrives('/pages/user/phone/select_phone')
  await app.back()
  // The look-up works from here on. After the lost reply it is tried again on sending and yields
  // AB12; after the refusal the place is already forgotten and the fields stay empty.
  await app.reply('user.get_invite', undefined)
  await app.type('请输入手机号', '13600136001')
  await app.type('请输入验证码', '1234')
  await app.tap('注册下载')
  expect(await app.sends('user.registerV2')).toMatchObject({ ...fields, mobile: '+86|13600136001' })
})

test('a pool without a tree or a summary is named, and no failure is shown', async () => {
  // One answer succeeds but has no tree in it, and the other is refused outright.
  const replies = { 'user.user_node_data': { code: 1, data: {} }, 'user.track_node_info': { code: 0, msg: '统计中' } }
  const app = await openApp(tree, { signedIn, replies })
  await app.sees('消费授信池')
  await app.sends('user.user_node_data')
  await app.page.locator('.van-loading').waitFor({ state: 'detached' })
  await app.seesNot('加载失败')
})

test('no link is handed out for a place of the pool before', async () => {
  const app = await openApp(picker, { signedIn })
  await app.tap('可挂靠 陈晨的右位')
  const late = lateReply()
  await app.reply('user.invite_designate', late)
  // The answer for the new pool is still out, so the place of the old one can be confirmed and its
  // link opened.
  await switchPool(app)
  await app.tap('确认并锁定排位')
  await app.tap('生成分享链接')
  await app.sees('点击复制链接')
  late.release()
  // The arrival of the new pool takes away the sheet that was opened for the old one.
  await app.seesNot('点击复制链接')
})

test('members without a number can be seen before a place is chosen', async () => {
  // Without a uid a place has no nodeId, and must still be shown and picked.
  const member = { nickname: '林晓', invite_code: 'TV1', empty_slot_count: 1, empty_slots: [{ position: 0, position_label: '左位' }] }
  const data = { user_info: {}, placeable_users: [member] }
  const app = await openApp(picker, { signedIn, replies: { 'user.invite_designate': { code: 1, data } } })
  await app.tap('可挂靠 林晓的左位')
  await app.sees('已选: 林晓 左位')
})
