/*
 * Drives the back office of a shop through a real page, from rights and application to accounts,
 * categories, bills and shipping. Each test opens the app with its own sign-in and, where needed,
 * its own server replies, then taps through the texts on the screen and checks what is shown, sent
 * and stored. Replies can be held, late or lost, which makes the order of events part of the test.
 * Two sessions that are given the same world see each other's changes.
 */
import { expect, test } from 'vitest'
import { catalogue } from '@/kavero/request/catalogue'
import { heldReply, lateReply, openApp, person } from '../../../../tests/app'
import { buy, company, seller } from '../../../../tests/scenes/company'

const packer = { signedIn: 'zhoumo124', storage: { USER_COMPANY: 4 } }

test('a sub-account is greeted by its post and sees only what that allows', async () => {
  // Holding the rights back makes the time before them visible: goods management is shown then,
  // and 秒杀 is not. Only the release takes goods management away, so its absence further down is
  // due to the answer.
  const auth = heldReply()
  const app = await openApp(`${company}/shop_background`, { ...packer, replies: { 'company.auth': auth } })
  await app.sees('发货员：周墨')
  await app.sees('商品管理')
  await app.seesNot('秒杀')
  auth.release()
  await app.seesNot('商品管理')
  await app.sees('常用工具 订单管理 发货模板 经营活动')
  expect(await app.stored('user_auth')).toMatchObject({ order_fahuo: true, goods: false })
  await app.tap('我的')
  await app.sees('主营类目')
  await app.seesNot('编辑')
})

test('a right that is refused with the text "0" is refused', async () => {
  // In JavaScript the text "0" is truthy, so a plain truth test would grant these rights. The "1"
  // for orders shows that texts as such aren't refused.
  const replies = { 'company.auth': { code: 1, data: { order: '1', goods: '0', activity: '0', goods_add: '0', mine: '0' } } }
  const app = await openApp(`${company}/shop_background`, { ...seller, replies })
  await app.sees('常用工具 订单管理 经营活动 当前岗位暂无活动权限')
  await app.tap('我的')
  await app.sees('主营类目')
  await app.seesNot('编辑')
  await app.open(`${company}/goods_manage/manage_index`)
  await app.sees('在售中')
  await app.seesNot('发布商品')
})

test('a right that is given with another number, or with an id, is given', async () => {
  // A comparison with 1 would refuse all five of these, and one with numbers only would refuse "7"
  // and "12".
  const replies = { 'company.auth': { code: 1, data: { order: 2, goods: '7', activity: 3, goods_add: 2, mine: '12' } } }
  const app = await openApp(`${company}/shop_background`, { ...seller, replies })
  await app.sees('常用工具 商品管理 订单管理 经营活动 拼团')
  await app.tap('我的')
  await app.sees('点击图片可更新店铺LOGO')
  await app.open(`${company}/goods_manage/manage_index`)
  await app.sees('发布商品')
})

test('the rights of one person are gone when another signs in', async () => {
  const app = await openApp(`${company}/shop_background`, { ...seller, replies: { 'company.statistics': { code: 401 } } })
  await app.sends('user.logout')
  // Polled, because the logout request may be seen before the rights have left the storage.
  await expect.poll(() => app.stored('user_auth')).toBeNull()
})

test('rights that arrive after the session has ended aren’t kept', async () => {
  // The order is the point: the rights are asked for, the 401 ends the session, and only on the
  // login page does the answer with the rights come in.
  const [rights, expiry] = [lateReply(), heldReply({ code: 401 })]
  const app = await openApp(`${company}/shop_background`, { ...seller, replies: { 'company.auth': rights, 'company.statistics': expiry } })
  await app.sends('company.auth')
  await app.sees('店长')
  expiry.release()
  await app.sends('user.logout')
  await app.arrives('/pages/user/login/login')
  // The wait is set up before the release; afterwards the request might already have finished
  // unnoticed.
  const arrival = app.page.waitForEvent('requestfinished', request => request.url().includes(catalogue['company.auth'].url))
  rights.release()
  await arrival
  // A request can finish before the app has dealt with its answer. Typing comes in between, so
  // that the storage isn't read too early.
  await app.type('请输入', 'wangwu3')
  expect(await app.stored('user_auth')).toBeNull()
})

test('an applicant is refused, applies again, and enters the back office of the new company', async () => {
  const app = await openApp(`${company}/settle`, { signedIn: true, now: new Date() })
  // Runs twice and ends with a reload, after which the verdict is read: the first name is refused
  // for its wording, the second is accepted.
  async function apply(name: string): Promise<void> {
    await app.type('请填写店铺名称', name)
    await app.type('请填写店铺联系人姓名', '张三')
    await app.type('请填写联系人的手机号', '13800138000')
    await app.type('详细地址', '东直门1号')
    for (const text of ['请选择店铺分类', '确认选择', '请选择店铺地址', '确认']) await app.tap(text)
    await app.choosePictures('添加图片')
    await app.tap('申请入驻')
    await app.sees('审核中')
    await app.skip(60)
    await app.reload()
  }
  await apply('天下第一铺')
  await app.sees('绝对化用语')
  await app.tap('重新申请入驻')
  await apply('张三的小铺')
  await app.tap('进入商家后台')
  await app.sees('店长：张三')
  // The licence has to go out as a path that begins with a slash, not as a full address or a local
  // file.
  expect(await app.sends('company.apply')).toMatchObject({ region_id: 1, area: '北京市-市辖区-东城区', license: [expect.stringMatching(/^\//)] })
  expect(await app.sends('company.order_count')).toEqual({ store_id: 5 })
})

test('whoever has never applied can do so, also where the server writes that as an empty status', async () => {
  const replies = { 'company.info': { code: 1, data: { status: '', status_msg: '' } }, 'company.apply': { code: 1 } }
  const app = await openApp(`${company}/settle`, { signedIn: true, now: new Date(), replies })
  await app.pass(1)
  await app.tap('申请入驻')
  await app.sees('申请成功')
  await app.pass(1)
  await app.arrives(`${company}/settle_check`)
  await app.seesNot('审核中')
})

// A refusal changes nothing, so the switch stays off. When only the answer is lost, the server has
// made the change, and the switch has to end up on.
test.each([
  ['refused', { code: 0, msg: '操作失败' }, false],
  ['lost on its way back', 'lost', true],
] as const)('the reminder and its sound follow the server when the switch is %s', async (_, reply, isOn) => {
  const app = await openApp(`${company}/shop_center/index`, { ...seller, replies: { 'company.apply_save_reminder': reply } })
  await app.tap('[role=switch]')
  await app.sends('company.apply_save_reminder')
  // While the switch is still loading, its state isn't settled, and the check could read the one
  // from before the answer.
  await expect.poll(() => app.page.locator('.van-switch--loading').count()).toBe(0)
  expect([await app.page.getByRole('switch').getAttribute('aria-checked'), await app.stored('open_music2')]).toEqual([String(isOn), isOn])
})

test('a second phone whose switch shows the reminder on gives its sound, too, and a late answer turns nothing back', async () => {
  const first = await openApp(`${company}/shop_center/index`, seller)
  await first.tap('[role=switch]')
  await first.sends('company.apply_save_reminder')
  // The shared world carries the setting over, but not the first phone's storage: open_music2 has
  // to be set here merely because the switch is shown as on.
  const app = await openApp(`${company}/shop_center/index`, { ...seller, world: first.world })
  await app.find('[role=switch][aria-checked=true]').waitFor()
  expect(await app.stored('open_music2')).toBe(true)

  // This answer is asked for before the switch is turned off and arrives after it. If the page
  // took over its state, the sound would be on again.
  const late = lateReply()
  await app.reply('company.store_info', late)
  await app.tap('联系信息')
  await app.back()
  await app.tap('[role=switch]')
  late.release()
  await app.sees('店铺介绍')
  expect(await app.stored('open_music2')).toBe(false)
})

test('the shop editor sends only its own part, with the region that nobody touched', async () => {
  const app = await openApp(`${company}/shop_center/index`, seller)
  await app.tap('联系信息')
  await app.type('请输入联系人', '李小四')
  await app.tap('保存')
  await app.sees('李小四 13900139000')
  // The list is compared in full, so a further field of the shop would fail the test, and so would
  // a missing area, although only the contact's name was changed.
  expect(Object.keys(await app.sends('company.apply_save'))).toEqual(['id', 'realname', 'phone', 'area', 'address'])
  await app.sees('广东省 深圳市 南山区')
})

test('a sub-account keeps its post unless another is chosen', async () => {
  const app = await openApp(`${company}/children_account/account_manage`, seller)
  await app.tap('周墨')
  await app.type('填写员工姓名', '周小墨')
  await app.tap('保存修改')
  const fields = { id: 4, admin_id: 71, username: 'nuanyu01', password: '', nickname: '周小墨', mobile: '13500000124' }
  // No group_id is sent as long as no post was chosen; the second request below differs from this
  // one by that field alone.
  expect(await app.sends('company.editAccount')).toEqual(fields)
  await app.sees('账号概况')
  for (const text of ['.van-cell:has-text("子账户管理")', '周小墨', '选择岗位', '财务', '确认岗位', '保存修改']) await app.tap(text)
  expect(await app.sends('company.editAccount', 2)).toEqual({ ...fields, group_id: 4 })
})

test('categories: the parent stays chosen and named, and one with children is not deleted', async () => {
  const app = await openApp(`${company}/taxonomies`, seller)
  for (const text of ['添加二级分类', '请选择一级分类', '确认选择']) await app.tap(text)
  await app.type('不超过八个字符', '收纳')
  await app.reload()
  // Nothing is chosen or typed again after the reload, so parent and name must have outlasted it
  // for the category to be added.
  for (const text of ['添加二级分类', '添加分类']) await app.tap(text)
  await app.sees('家纺日用 收纳')
  await app.tap('添加二级分类')
  await app.sees('请选择一级分类 家居日用')

  for (const text of ['家居日用', '.first', '删除分类', '确认删除']) await app.tap(text)
  await app.sees('该分类下含有二级分类')
  for (const text of ['我知道了', '返回', '收纳', '删除分类', '确认删除']) await app.tap(text)
  // Another category is awaited first, so that 收纳 is missing from a list that has loaded and not
  // from an empty page.
  await app.sees('餐厨用品')
  await app.seesNot('收纳')
})

test('the accounts open on this month, go on with further pages, and take a single day', async () => {
  const app = await openApp(`${company}/check_center`, { ...seller, now: '2030-03-15T04:00:00Z' })
  await app.sees('2030-03')
  // Day 0 asks for the whole month. The opening request has numbers, while a day chosen in the
  // picker is sent as texts such as "03".
  expect(await app.sends('company.reconciliation_center')).toEqual({ id: 4, year: 2030, month: 3, day: 0 })
  await app.sees('暂无数据')
  // With last_page 2, scrolling to the end has to ask for page 2. That is the third request, after
  // those for the month and the day, and it must keep the chosen day.
  const bills = Array.from({ length: 10 }, (_, place) => ({ order_sn: `A${place}` }))
  await app.reply('company.reconciliation_center', { code: 1, data: { info: {}, list: { last_page: 2, data: bills } } })
  for (const text of ['按日', '确认']) await app.tap(text)
  await app.sees('订单号：A0')
  await app.scrollToEnd()
  expect(await app.sends('company.reconciliation_center', 3)).toEqual({ id: 4, year: '2030', month: '03', day: '15', page: 2 })
})

test('a day that was never chosen isn’t marked over the month’s figures, and can still be chosen', async () => {
  const app = await openApp(`${company}/check_center`, { ...seller, now: '2030-03-15T04:00:00Z' })
  // Closing the picker without a choice must leave 按月 marked, since the figures are still those of
  // the month.
  for (const text of ['按日', '关闭']) await app.tap(text)
  await app.seesNot('选择对账时间')
  expect(await app.find('.chip[aria-pressed=true]').innerText()).toBe('按月')
  for (const text of ['按日', '确认']) await app.tap(text)
  await app.sees('2030-03-15')
  expect(await app.find('.chip[aria-pressed=true]').innerText()).toBe('按日')
  await app.seesNot('选择对账时间')
  // 按日 is already marked here, and a tap on it must still open the picker, or no other day could
  // be chosen.
  await app.tap('按日')
  await app.sees('选择对账时间')
})

test('a packer looks the address up, ships once although the answer is lost, and follows the parcel', async () => {
  const buyer = await person()
  await buy(buyer, [26, 2600])
  // The packer works in the buyer's world and so finds the order that was just placed there.
  const app = await openApp(`${company}/shop_background`, { ...packer, world: buyer.world })
  await app.sees('常用工具 订单管理 发货模板 经营活动')
  for (const text of ['订单管理', '查看地址']) await app.tap(text)
  await app.sees('张三 13800138000')
  // The browser lets the test read the clipboard only with this permission.
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.tap('复制姓名和电话')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe('张三13800138000')
  for (const text of ['我知道了', '去发货', '确认发货']) await app.tap(text)
  await app.sees('请选择快递公司 单号')
  await app.type('请填写快递单号', 'ZT123456')
  await app.tap('快递公司')
  // The parcel number isn't typed again after this, so it has to outlast the reload.
  await app.reload()
  await app.reply('company.delivery_item', 'lost')
  for (const text of ['中通快递', '确认选择', '确认发货']) await app.tap(text)
  await app.sees('网络')
  // The first confirmation has reached the server and only its answer was lost. The second one
  // therefore meets an order that is already shipped, and must lead on to the parcel.
  for (const text of ['确认发货', '查看物流']) await app.tap(text)
  await app.sees('ZT123456')
})
