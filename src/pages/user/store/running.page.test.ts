/*
 * Walks through the pages that run the restaurant: the hub and its tour, shop settings, dishes,
 * categories, promotions, staff and reviews. Each test opens its page with openOffice, works it by
 * its visible texts and compares the calls that went out with what the screen then shows. Scripted
 * replies stand in where a call should fail or carry special data; the rest is answered by the
 * test server.
 */
import { expect, test } from 'vitest'
import type { App } from '../../../../tests/app'
import { office, openOffice, owner } from '../../../../tests/scenes/restaurant'

const shop_id = 9

/**
 * Without a year the picker is confirmed as it opens. End dates pass next year, so that they lie
 * after the start.
 */
async function pickTime(app: App, row: string, year?: number): Promise<void> {
  await app.tap(row)
  if (year) await app.page.getByRole('button', { name: String(year) }).click()
  await app.tap('确认')
}

test('the tour comes back until it has been followed to its end', async () => {
  const app = await openOffice('parlour?id=9', { storage: {} })
  await app.tap('下一步')
  // Back closes the tour without storing the mark, so it returns when the hub shows again after
  // the ledger. It then starts at step 1: two taps reach step 3, and the third one stores the
  // mark.
  await app.back()
  await app.tap('对账中心')
  await app.arrives(office('ledger'))
  await app.back()
  for (const button of ['下一步', '下一步', '我知道了']) await app.tap(button)
  expect(await app.stored('showInputModal2')).toBe(1)
})

test('a shop is never saved blank, and its hidden settings go along', async () => {
  const app = await openOffice('info?id=9', { replies: { 'take.shop_info': 'offline' } })
  await app.sends('take.shop_info')
  // Saving before the settings have loaded would overwrite the shop with blanks, so the button
  // must be absent.
  await app.seesNot('保存')
  await app.reply('take.shop_info', undefined)
  await app.reload()
  await app.type('请填写店铺联系人', '李师傅')
  await app.tap('平台骑手配送')
  // A detour to another page and back must not reload the form over what was typed.
  await app.open(office('ledger?id=9'))
  await app.back()
  await app.tap('保存')
  // Besides the contact's name, fields that this test never types have to be in the request.
  const settings = { realname: '李师傅', ssq: '广东省-深圳市-南山区', store: 2, min_expend: '20', is_free_delivery: 1 }
  expect(await app.sends('take.shop_info_set')).toMatchObject(settings)
  await app.arrives(office('parlour?id=9'))
  await app.sees('平台骑手配送')
})

test('the header tells the restaurant’s own grade', async () => {
  const lisi = await owner()
  const info = await lisi.call('take.shop_info', { shop_id })
  // Spreads the real answer so that the grade alone differs.
  const replies = { 'take.shop_info': { code: 1, data: { ...info, shop: { ...info.shop, grade: '3.7' } } } }
  const app = await openOffice('parlour?id=9', { replies })
  await app.sees('3.7 · 外卖商家')
})

test('an empty logo is no picture', async () => {
  const { shop } = await (await owner()).call('take.shop_info', { shop_id })
  const app = await openOffice('storeImg?id=9', { replies: { 'take.shop_info': { code: 1, data: { shop: { ...shop, logo: '' } } } } })
  // This tap must send nothing, as there is no logo yet; the single call counted at the end is the
  // one made after the upload.
  await app.tap('保存')
  await app.choosePictures('[aria-label="1.店铺LOGO"] .add')
  await app.tap('完成')
  await app.tap('保存')
  expect(await app.sends('take.shop_image')).toMatchObject({ logo: [expect.stringMatching(/^http/)], poster: shop.poster_arr })
  expect(app.sent('take.shop_image')).toHaveLength(1)
})

test('an edited dish keeps its minimum purchase, and its list the chosen category', async () => {
  const lisi = await owner()
  const { goods } = await lisi.call('take.goods_detail', { shop_id, goods_id: 907 })
  // The minimum is raised to 3 beforehand because a new dish starts with '1', which couldn't be
  // told from a value that was lost.
  await lisi.call('take.goods', { ...goods, shop_id, id: 907, min_num: 3 })
  // The page has to share the world in which the dish was just changed.
  const app = await openOffice('manage?id=9', { world: lisi.world })
  await app.tap('小菜')
  await app.tap('拍黄瓜')
  await app.type('请输入售价', '5.5')
  await app.tap('立即修改')
  expect(await app.sends('take.goods')).toMatchObject({ id: '907', min_num: '3', price: '5.5' })
  await app.arrives(office('manage'))
  // The dish belongs to 小菜, so seeing its new price on return shows that this category is still
  // the chosen one.
  await app.sees('5.50')
})

test('a new dish whose answer was lost isn’t made twice', async () => {
  const app = await openOffice('addGoogs?s_id=9', { replies: { 'take.goods': 'lost' } })
  const typed = { 商品名称: '阳春面', 特色: '清汤', 商品单位: '碗', 售价: '9', 原价: '9', 成本价: '6', 打包费用: '0', 商品排序: '0' }
  for (const [field, text] of Object.entries(typed)) await app.type(field, text)
  for (const target of ['选择分类', '招牌面', '确认分类']) await app.tap(target)
  await app.choosePictures('[aria-label="商品主图："] .add')
  await app.tap('完成')
  await app.tap('立即添加')
  await app.sends('take.goods')
  // The button has to finish loading first, or the second tap could be ignored for that reason
  // alone. That tap must then lead to the list without a second take.goods, since the server
  // already made the dish.
  await app.page.locator('.van-button--loading').waitFor({ state: 'detached' })
  await app.tap('立即添加')
  await app.arrives(office('manage?id=9'))
  await app.sees('阳春面')
  expect(app.sent('take.goods')).toHaveLength(1)
})

test('a refused category keeps its name, and after the first one is deleted the new first one is chosen', async () => {
  const app = await openOffice('manage_type?shop_id=9')
  const name = () => app.page.getByLabel('分类名称').inputValue()
  await app.type('分类名称', '小菜')
  await app.tap('添加分类')
  await app.sees('已有同名分类')
  expect(await name()).toBe('小菜')
  await app.type('分类名称', '新品')
  // The sort value 9 puts the new category first, so deleting it makes 招牌面 the first again.
  await app.type('分类排序', '9')
  for (const target of ['添加分类', '新品', '删除分类']) await app.tap(target)
  // Polled, because the field changes only after the deletion has been answered.
  await expect.poll(name).toBe('招牌面')
})

test('a full reduction keeps what was typed while its goods are picked, and can be ended', async () => {
  const app = await openOffice('fullDiscount?id=9')
  await app.tap('添加满减活动')
  await app.type('请输入活动名称', '周年庆')
  // Only the name is filled in here, so the check stops at the end date, which it asks for before
  // the start.
  await app.tap('确认添加')
  await app.sees('请选择结束日期')
  await app.type('消费满', '30')
  await app.type('.tier label:nth-child(2) input', '6')
  await pickTime(app, '请选择开始日期')
  await pickTime(app, '请选择结束日期', new Date().getFullYear() + 1)
  // The goods are picked from two categories, and their ids go out in the order of picking: 909,
  // then 901. Name, tier and dates must survive the trip to the picker.
  for (const target of ['部分商品可用', '添加商品', '小菜', '选择卤蛋', '招牌面', '选择红烧牛肉面', '确认选择', '确认添加']) await app.tap(target)
  expect(await app.sends('take.coupons_edit')).toMatchObject({
    name: '周年庆',
    rules: [{ enough: '30', amount: '6' }],
    is_fit: 1,
    goods_ids: '909,901',
    usetimestart: expect.stringMatching(/^\d{4}\/\d\d\/\d\d {2}\d\d:\d\d$/),
  })
  await app.arrives(office('fullDiscount'))
  await app.tap('周年庆')
  await app.sees('已选取2种商品')
  await app.tap('结束活动')
  await app.arrives(office('fullDiscount'))
  await app.sees('周年庆 已结束')
})

// No threshold is sent as enough '0' with is_enough 0. Choosing 有门槛 and typing 25 then turns the
// same offer into one from 25元.
test('an offer for newcomers is sent with the threshold "0", changed and ended', async () => {
  const app = await openOffice('instant?id=9')
  await app.tap('立即添加')
  await app.type('新客减', '3')
  await pickTime(app, '请选择开始日期')
  await pickTime(app, '请选择结束日期', new Date().getFullYear() + 1)
  await app.tap('保存并发布')
  expect(await app.sends('take.coupons_edit')).toMatchObject({ type: 'newcomer', name: '', enough: '0', is_enough: 0 })
  await app.tap('修改')
  await app.tap('有门槛')
  await app.type('[name="enough"]', '25')
  await app.tap('保存并发布')
  await app.sees('满25元可用')
  await app.tap('结束立减')
  await app.seesNot('结束立减')
})

// Three lists share one course of adding and deleting. Only the courier's row has a name, which
// decides whether that field is filled in.
test.each([
  ['salesgirl?store_id=21', '店员', 'take.store_user_add', { store_id: '21', mobile: '13800138000' }],
  ['salesgirl2?id=9', '店员', 'take.store_user_add', { store_id: '9', mobile: '13800138000' }],
  ['storeCourier?id=9', '配送员', 'take.courier_add', { shop_id: '9', id: '', name: '张三', phone: '13800138000' }],
] as const)('somebody is added to %s and taken off it again', async (list, word, key, fields) => {
  const app = await openOffice(list)
  await app.tap(`添加${word}`)
  if ('name' in fields) await app.type('配送员姓名', fields.name)
  // A number beginning with 128 is refused with a message, and the form stays open for the
  // corrected one.
  await app.type(`${word}手机号`, '12800138000')
  await app.tap('保存')
  await app.sees('请检查手机号')
  await app.type(`${word}手机号`, '13800138000')
  await app.tap('保存')
  expect(await app.sends(key)).toMatchObject(fields)
  await app.arrives(office(list))
  await app.tap('13800138000')
  await app.tap('删除')
  await app.arrives(office(list))
  await app.seesNot('13800138000')
})

test('an answer to a review stands under it', async () => {
  const app = await openOffice('discuss?id=9')
  await app.tap('去回复')
  // The tags are typed on purpose: they have to appear as plain characters under the review, not
  // as bold text.
  await app.type('请认真回复客人评价', '<b>欢迎再来</b>')
  await app.tap('发布')
  await app.sees('商家回复<b>欢迎再来</b>')
})

test('without a query the members are those of the company', async () => {
  // The company's id comes from storage and goes out as store_id, together with type 2.
  const app = await openOffice('franchisee', { storage: { USER_COMPANY: 4 } })
  await app.sees('zhangsan1')
  expect(app.sent('take.join_user')[0]).toMatchObject({ store_id: 4, type: 2 })
})

test('a link with picked goods opens the editor of a full reduction with them', async () => {
  const pick = { id: 9, goosList: [{ id: 901, title: '红烧牛肉面', price: '18.00' }] }
  // The picked goods travel as JSON, encoded because its quotes and braces would break the query.
  // The id 9 inside it must also reach the picker's address.
  const app = await openOffice(`fullDiscount2?query=${encodeURIComponent(JSON.stringify(pick))}`)
  await app.sees('已选取1种商品')
  await app.tap('添加商品')
  await app.arrives(office('manage2?id=9'))
})

test('a courier whose record is refused can still be deleted', async () => {
  const app = await openOffice('courierDetail?s_id=9&id=91', { replies: { 'take.courier_detail': { code: 0, msg: '系统繁忙' } } })
  await app.sees('系统繁忙')
  await app.tap('删除')
  // The courier's id has to come from the query, since no record was loaded to take it from.
  expect(await app.sends('take.courier_del')).toMatchObject({ courier_id: '91' })
})

test('a tab without dishes leaves the others to choose from', async () => {
  const app = await openOffice('manage?id=9')
  await app.sees('红烧牛肉面')
  // The empty answer stays in force over the reload, so the page starts without a single dish and
  // must still show its tabs.
  await app.reply('take.shop_goods', { code: 1, data: [] })
  await app.tap('.van-tab:has-text("已下架")')
  await app.reload()
  await app.sees('暂无商品')
  await app.reply('take.shop_goods', undefined)
  await app.tap('.van-tab:has-text("出售中")')
  await app.sees('红烧牛肉面')
})

test('while nobody knows whether a dish was taken off, there is no button that would put it back', async () => {
  // The server takes the dish off, but its answer is lost and the list can't be fetched either. A
  // card left standing would offer a button whose effect nobody can foresee, so it has to go.
  const app = await openOffice('manage?id=9', { replies: { 'take.goods_down': 'lost' } })
  await app.sees('红烧牛肉面')
  await app.reply('take.shop_goods', 'offline')
  await app.tap('下架')
  await app.seesNot('红烧牛肉面')
})
