/*
 * Plays a seller who creates, edits and reopens shop activities, mainly flash sales and full
 * reductions. The form, the goods picker and the list are separate pages, so the tests follow a
 * draft through storage, the picker's answer and reloads. Failing replies are set per call, and
 * what was sent is compared with what the screen shows. Where the outcome matters to others, a
 * second person in the same world is asked.
 */
import { expect, test } from 'vitest'
import { openApp, person } from '../../../../../tests/app'
import { company, panSale, seller } from '../../../../../tests/scenes/company'
import { emptyActivity } from './activity-form'
import { activityKinds } from './activity-kinds'

/**
 * Limited to what is visible, so that a closed sheet still in the page isn't tapped.
 */
const confirmSheet = '[role=dialog]:visible .van-button--primary'

/**
 * Stores a sale through a separate session first and hands its world to the page, which then finds
 * the activity in its list. The change overrides fields of that sale, such as its start.
 */
async function withSale(change = {}) {
  const lisi = await person('lisi2024')
  await lisi.call('company.seckill_add', panSale(5, change))
  return { ...seller, world: lisi.world }
}

test('the form outlives the goods picker, and the choice outlives its searches', async () => {
  const app = await openApp(`${company}/seckill/index`, seller)
  await app.tap('添加秒杀活动')
  await app.type('输入活动名称', '午间秒杀')
  // The date sheet is confirmed as it opens, without choosing a day. The end time stays empty on
  // purpose.
  for (const text of ['请选择开始日期', confirmSheet, '+添加商品']) await app.tap(text)
  await app.type('输入商品名称', '绘本')
  await app.page.keyboard.press('Enter')
  await app.sees('商品列表（1）')
  await app.tap('.pick-row')
  await app.type('输入商品名称', '抱枕')
  await app.tap('商品列表（1）')
  await app.seesNot('睡前故事')
  await app.sees('亚麻抱枕')
  await app.tap('.pick-row')
  await app.tap('确认选择')

  await app.tap('睡前故事绘本 全10册')
  await app.type('请输入价格', '39')
  await app.type('[role=dialog] [placeholder="0"]', '3')
  await app.tap(confirmSheet)
  // The picker is left once by going back and once by confirming. Neither may drop the price
  // already typed for the first goods.
  for (const text of ['+添加商品', '返回', '+添加商品', '确认选择']) await app.tap(text)
  await app.reload()
  await app.sees('秒杀价39')
  await app.tap('.van-button:has-text("添加秒杀活动")')
  await app.sees('请选择结束时间')
  // The ids follow the order of choosing, 52 before 29. The first goods has price 39 and quantity
  // 3, which turns its spec "up"; the second was never priced, so just its id is checked. Date and
  // time are separated by two spaces.
  expect(await app.sends('company.seckill_add')).toMatchObject({
    id: 0,
    title: '午间秒杀',
    starttime: expect.stringMatching(/^\d{4}\/\d\d\/\d\d {2}\d\d:\d\d$/),
    goods_ids: '52,29',
    goods_list: [{ sku_price: [{ price: '39', stock: '3', status: 'up' }] }, { id: 29 }],
  })
})

test('a running activity changes only its quantities, and is not saved without its goods', async () => {
  const app = await openApp(`${company}/seckill/index`, { ...(await withSale()), replies: { 'company.activity_goods': 'offline' } })
  await app.tap('锅具秒杀')
  await app.sends('company.activity_goods')
  await app.sees('网络')
  await app.seesNot('保存修改')
  // Passing undefined lifts the prepared failure, so the reload gets the real goods.
  await app.reply('company.activity_goods', undefined)
  await app.reload()
  await app.tap('麦饭石不粘平底锅 28cm')
  await app.seesNot('+添加商品')
  for (const field of ['输入活动名称', '限购件数', '请输入价格']) expect(await app.page.getByPlaceholder(field).isDisabled()).toBe(true)
  await app.type('[role=dialog] [placeholder="0"]', '8')
  await app.tap(confirmSheet)
  await app.tap('保存修改')
  await app.sees('秒杀列表(1)')
  // Asked as another user, which shows that the quantity reached the shop and not just the
  // seller's screen.
  expect((await (await app.person('zhangsan1')).call('goods.detail', { id: 26 })).stock).toBe(8)
})

// A refusal clears the awaited ids, so there is nothing to retry. After a failed connection they
// are kept for the retry line, hence the counts 0 and 1.
test.each([
  ['refused', { code: 0, msg: '商品已下架' }, 0],
  ['lost', 'offline', 1],
] as const)('when newly picked goods are %s, the earlier ones stay and can be saved', async (_, reply, retries) => {
  const app = await openApp(`${company}/full_reduce/add?chose_list=26`, seller)
  await app.sees('平底锅')
  await app.reply('company.activity_goods', reply)
  for (const text of ['+ 添加商品', '.pick-row:has-text("绘本")', '确认选择']) await app.tap(text)
  await app.sends('company.activity_goods', 2)
  await app.seesNot('确认选择')
  await app.sees('平底锅')
  expect(await app.find('加载失败，点击重试').count()).toBe(retries)
  await app.tap('添加满减活动')
  // Ids and goods are written together when the answer arrives, so a failed call leaves both at
  // 26.
  expect(await app.sends('company.full_reduce_add')).toMatchObject({ goods_ids: '26', goods_list: [{ id: 26 }] })
})

test('an activity whose goods are refused can be renamed, and keeps the goods that it came with', async () => {
  const goods_list = [{ id: 26, note: null }]
  const detail = { title: '旧名', starttime_text: '', endtime_text: '', status_code: 'waiting', goods_ids: '26', goods_list, rules: {} }
  const refusal = { code: 0, msg: '商品已下架' }
  const replies = { 'company.activity_detail': { code: 1, data: detail }, 'company.activity_goods': refusal, 'company.seckill_edit': refusal }
  const app = await openApp(`${company}/seckill/add_active?activity_id=3`, { ...seller, replies })
  await app.type('输入活动名称', '新名')
  await app.tap('.van-button:has-text("编辑秒杀活动")')
  // The form has no loaded goods here, so goods_list goes back just as the detail brought it, down
  // to the null note.
  expect(await app.sends('company.seckill_edit')).toMatchObject({ title: '新名', goods_ids: '26', goods_list })
  await app.reply('company.activity_goods', { code: 1, data: [{ id: 26, title: '平底锅', is_sku: 0, sku_price: [{ price: '49', stock: 5 }] }] })
  await app.tap('加载失败，点击重试')
  await app.sees('平底锅')
  // The retry fetches the record again, and the typed title must win over the stored "旧名".
  await app.sees('新名')
})

test('an activity whose answer was lost is found, not sent again', async () => {
  const rules = { type: 'money', discounts: [{ full: '50', discount: '5' }] }
  // A finished draft, placed where the form looks for it when the address has chose_list. This
  // saves the test from typing it.
  const full_reduce_info = { ...emptyActivity(activityKinds.full_reduce, 4, 0), ...panSale(0), goods_list: [], rules }
  const storage = { ...seller.storage, full_reduce_info }
  const replies = { 'company.full_reduce_add': 'lost' } as const
  const app = await openApp(`${company}/full_reduce/add?chose_list=26`, { ...seller, storage, replies })
  await app.sees('平底锅')
  await app.tap('添加满减活动')
  await app.sees('网络')
  await app.tap('添加满减活动')
  await app.sees('添加成功')
  // The second tap recognises the activity in the list by its title and start, and reports success
  // without another call.
  expect(app.sent('company.full_reduce_add')).toHaveLength(1)
})

test('a coming activity is still a coming one after the picker', async () => {
  // A start far ahead keeps the sale in its waiting state, where goods may still be exchanged.
  const app = await openApp(`${company}/seckill/index`, await withSale({ starttime: '2098/01/01  00:00' }))
  for (const text of ['锅具秒杀', '+添加商品', '.pick-row', '确认选择']) await app.tap(text)
  await app.sees('磁力片积木')
  await app.seesNot('麦饭石')
  await app.seesNot('活动进行中')
})

test('without the rights, an activity neither opens nor is added', async () => {
  // The storage stands after the spread and replaces the seller's whole, leaving the company
  // without the rights.
  const app = await openApp(`${company}/seckill/index`, { ...(await withSale()), storage: { USER_COMPANY: 4 } })
  await app.tap('锅具秒杀')
  await app.seesNot('添加秒杀活动')
  expect(app.route()).toBe(`${company}/seckill/index`)
})

test('a full reduction takes chosen goods into an empty form, all their specs, and its tiers in order', async () => {
  const app = await openApp(`${company}/full_reduce/add?chose_list=51`, seller)
  await app.sees('240ml')
  for (const _ of [1, 2]) await app.tap('+ 添加优惠')
  // An empty form begins with one tier, so two taps make three. Removing the second leaves 50 and
  // 70.
  for (const [place, full] of ['50', '60', '70'].entries()) await app.page.getByLabel('消费满').nth(place).fill(full)
  await app.tap('删除优惠2')
  await app.tap('添加满减活动')
  expect(await app.sends('company.activity_goods')).toEqual({ goods_ids: '51', store_id: 4, activity_id: 0, type: 'full_reduce' })
  expect(await app.sends('company.full_reduce_add')).toMatchObject({
    rules: { type: 'money', discounts: [{ full: '50' }, { full: '70' }] },
    goods_list: [{ sku_price: [{ status: 'up' }, { status: 'up' }] }],
  })
})
