/*
 * Takes a seller through publishing and editing goods, the spec editor and the quick change of
 * price and stock. Drafts travel between the form and the spec editor, so much is checked after a
 * visit, a reload or a new sign-in. Replies are held, delayed or lost on purpose to bring answers
 * back in an awkward order. The final check is usually the request that was sent or what another
 * person in the same world sees.
 */
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp, person, type App, type Reply } from '../../../../../tests/app'
import { company, seller } from '../../../../../tests/scenes/company'
import { signIn } from '../../../../../tests/scenes/signing-in'
import { fillIn } from '../../../../../tests/scenes/wallet'
import { emptyGoods } from './goods-form'

const form = `${company}/goods_manage/publish_goods`
/**
 * The same label can stand on the page behind the sheet, so the search stays within the open
 * dialog.
 */
const sheetButton = (text: string) => `[role=dialog]:visible .van-button:has-text("${text}")`

const robe = { title: '睡袍', images: ['/a.png'], contentimages: ['/b.png'], price: '59', in_price: '40', stock: '7' }
/**
 * The draft waits in storage under form2, so the form opens filled in and the tests needn't upload
 * pictures.
 */
const withRobe = { ...seller, storage: { ...seller.storage, form2: { ...emptyGoods(4, 0), ...robe } } }

/** Once the form has its first categories and template. */
async function publish(app: App): Promise<void> {
  // Categories and template arrive by separate calls. Tapping before all three texts are there
  // would race with them.
  for (const text of ['生鲜果蔬/', '家居日用/', '全国包邮']) await app.sees(text)
  await app.tap('立即上架')
}

test('a stored goods is saved only once it is here, and keeps a category that the tree lacks', async () => {
  const detail = heldReply()
  // Three full levels, but without category 431, so no path to it is found and the page shows
  // "请选择类目".
  const tree = [{ id: 1, name: '甲', children: [{ id: 2, name: '乙', children: [{ id: 3, name: '丙' }] }] }]
  const app = await openApp(`${form}?id=29`, { ...seller, replies: { 'company.detail': detail, 'company.goods_cate': { code: 1, data: tree } } })
  await app.sends('company.dispatch_list')
  await app.sends('company.goods_cate', 2)
  // The templates and categories have been asked for by now, and just the record is held back. The
  // missing button therefore depends on the record.
  await app.seesNot('立即上架')
  detail.release()
  await app.sees('请选择类目')
  await app.tap('立即上架')
  await app.sees('保存成功')
  // The untouched category goes back as it came. listData is empty because the spec groups are not
  // copied from the record; the purchase price is taken from its first spec.
  expect(await app.sends('company.goods')).toMatchObject({ id: '29', category_ids: 431, is_sku: 1, listData: [], in_price: '28.00' })
})

test('an edited goods keeps its id and its company, whatever its record says of them', async () => {
  const data = { title: '抱枕', company_id: 9, order_type: 'score', sku_price: [{ in_price: '3.00' }] }
  const app = await openApp(`${form}?id=29`, { ...seller, replies: { 'company.detail': { code: 1, data } } })
  await app.tap('立即上架')
  // The record claims company 9 and the type "score". Neither is copied into the form, which keeps
  // what it was created with.
  expect(await app.sends('company.goods')).toMatchObject({ id: '29', company_id: 4, order_type: 'goods', in_price: '3.00' })
})

test.each([
  ['lost', 1],
  ['offline', 2],
] as const)('a new goods is published once when the first call is %s', async (reply, calls) => {
  const app = await openApp(`${form}?type=add`, { ...withRobe, replies: { 'company.goods': reply } })
  await publish(app)
  await app.sees('网络')
  await app.reply('company.goods', undefined)
  await app.tap('立即上架')
  await app.sees('成功')
  // A lost answer means the goods had arrived, so one call is enough. Offline it never got there,
  // and the second tap has to send it again.
  expect(app.sent('company.goods')).toHaveLength(calls)
})

test('whoever signs in again over a half-written goods publishes it for their company, and keeps their rights', async () => {
  const { world, token, call } = await person('lisi2024')
  const app = await openApp(`${form}?type=add`, { ...withRobe, world, storage: { ...withRobe.storage, token } })
  await app.type('请填写商品标题', '浴袍')
  // Signing out in the other session ends the token that the page is still using; the page notices
  // when the user returns to it.
  await call('user.logout')
  await app.looksElsewhere()
  await app.arrives('/pages/user/login/login')
  await signIn(app, 'lisi2024')
  await app.arrives(form)
  await publish(app)
  await app.sees('发布成功')
  expect(await app.sends('company.goods')).toMatchObject({ company_id: 4, title: '浴袍' })
  await app.arrives(`${company}/goods_manage/manage_index`)
  await app.sees('发布商品')
})

test('a reload while a new goods is on its way does not publish it again', async () => {
  const replies = { 'company.goods': lateReply() }
  const app = await openApp(`${form}?type=add`, { ...withRobe, replies })
  await publish(app)
  const lisi = await app.person('lisi2024')
  // The reload must wait until the shop has the goods while the answer is still under way. Any
  // earlier, and there would be nothing for the second attempt to find.
  await expect.poll(async () => (await lisi.call('company.shop_goods2', { status: 'saleOut' })).goods_list.data).toHaveLength(1)
  await app.reload()
  await publish(app)
  await app.sees('添加成功')
})

test('what was typed survives the spec editor, whose second visit goes on from the first', async () => {
  const app = await openApp(`${form}?id=51`, seller)
  await app.type('请填写商品标题', '改过的奶瓶')
  for (const text of ['2个规格', '160ml']) await app.tap(text)
  // Three decimals are cut to two: 99.999 becomes 99.99, where rounding would make it 100.00.
  await app.type('[role=dialog] [placeholder=售卖价格]', '99.999')
  await app.tap(sheetButton('确认'))
  await app.tap('240ml')
  await app.type('[role=dialog] [placeholder=售卖价格]', '1')
  // The price 1 was typed for 240ml and then cancelled, so it must not turn up in the result.
  await app.tap('取消')
  await app.tap('[placeholder=请输入规格值]')
  await app.tap('确认')
  await app.tap('2个规格')
  await app.sees('160ml 售价 99.99')
  await app.tap('返回')
  await app.tap('立即上架')
  await app.sees('保存成功')
  expect(await app.sends('company.goods')).toMatchObject({ title: '改过的奶瓶', priceData: [{ id: 5101, price: '99.99' }, { id: 5102 }] })
  // The sizes stayed the same, so no new combinations were asked for. The stored specs were
  // fetched once although the editor was opened twice.
  expect([app.sent('company.goods_sku'), app.sent('company.goods_edit_detail_sku').length]).toEqual([[], 1])
})

test('the combinations that go back belong to the values on the screen, not to an earlier form or a late answer', async () => {
  // A combination left in storage by an earlier form, which must not be offered or sent with this
  // one.
  const stale = { image: '', goods_sku_text: ['旧'], id: 0, price: 1, in_price: 1, stock: 1 }
  const slow = lateReply()
  const app = await openApp(form, { ...seller, storage: { ...seller.storage, zuheendlist: [stale] }, replies: { 'company.goods_sku': slow } })
  await app.tap('+ 新增规格')
  await app.type('请输入规格值', '红')
  await app.tap('添加颜色')
  expect((await app.sends('company.goods_sku')).listData).toMatchObject([{ name: '颜色' }, { children: [] }])
  await app.sees('填写规格值后')

  await app.reply('company.goods_sku', 'offline')
  await app.page.getByPlaceholder('请输入规格值').last().fill('蓝')
  await app.tap('确认')
  await app.sends('company.goods_sku', 2)
  // The first answer knows only the values before "蓝". Arriving now, it must not pass for the
  // answer that just failed, so the editor stays open.
  slow.release()
  await app.sees('网络')
  expect(app.route()).toContain('add_size')

  await app.reply('company.goods_sku', undefined)
  await app.tap('确认')
  await app.sees('2个规格')
})

test('prices and stocks stay with their combination, whatever changes around it and whenever the answers come', async () => {
  const app = await openApp(`${form}?id=51`, seller)
  const values = app.page.getByPlaceholder('请输入规格值', { exact: true })
  const rows = () => app.page.locator('.media-row:visible', { hasText: '售价' }).allInnerTexts()
  async function price(row: string, amount: string, stock: string): Promise<void> {
    await app.tap(`.media-row:has-text("${row}")`)
    await app.type('[role=dialog] [placeholder=售卖价格]', amount)
    await app.type('[role=dialog] [placeholder="0"]', stock)
    await app.tap(sheetButton('确认'))
  }
  // Just the price and stock are typed; the supply price of 63.20 has to survive from the record.
  const small = '160ml\n售价 81　供货价 63.20　库存 6'
  const large = '240ml\n售价 92　供货价 71.20　库存 7'

  for (const text of ['2个规格', '设置价格库存']) await app.tap(text)
  let upload = () => {}
  // Holds the upload and keeps a function that lets it go, so both prices are typed while the new
  // picture is still on its way.
  await app.holdsUp(/index\/upload/, route => void (upload = () => void route.continue()))
  await app.tap('删除图片1')
  await app.choosePictures('图片')
  await price('160ml', '81', '6')
  await price('240ml', '92', '7')
  upload()
  // The combinations are asked for after the prices were typed, and the rows must still show them
  // afterwards.
  await app.sends('company.goods_sku')
  expect(await rows()).toEqual([small, large])

  await app.reply('company.goods_sku', 'lost')
  await app.tap('删除160ml')
  await app.sends('company.goods_sku', 2)
  const late = lateReply()
  // This answer belongs to the request with 330ml. It is released after the one that adds 160ml
  // again, so the older answer comes last and must not replace the newer rows.
  await app.reply('company.goods_sku', late)
  await app.tap('添加容量')
  await values.last().fill('330ml')
  await values.last().blur()
  await app.reply('company.goods_sku', undefined)
  await app.tap('添加容量')
  await values.last().fill('160ml')
  await values.last().blur()
  late.release()
  await app.sees('330ml')
  // 330ml is new and starts at 0, while the 160ml that was removed and typed again gets its 81 and
  // 6 back.
  expect(await rows()).toEqual([large, expect.stringContaining('售价 0'), small])

  await app.reload()
  await app.tap('删除330ml')
  await app.seesNot('售价 0')
  await app.tap('确认')
  await app.tap('立即上架')
  await app.sees('保存成功')
  expect((await app.sends('company.goods')).priceData).toMatchObject([{ price: '92', stock: '7' }, { price: '81', stock: '6' }])
})

test('a size that gets another name keeps its prices and its stock, and a new one takes none from a removed one', async () => {
  const app = await openApp(`${form}?id=51`, seller)
  for (const text of ['2个规格', '设置价格库存']) await app.tap(text)
  const rows = () => app.page.locator('.media-row:visible', { hasText: '售价' }).allInnerTexts()
  // Leaving the field is what applies the name, and the rows are read once the app has come to
  // rest.
  async function callLast(name: string): Promise<void> {
    const field = app.page.getByPlaceholder('请输入规格值', { exact: true }).last()
    await field.fill(name)
    await field.blur()
    await app.rests()
  }
  const [small, large] = await rows()
  await app.tap('删除240ml')
  await app.tap('添加容量')
  await callLast('330ml')
  // The new size stands where 240ml was, yet it must start from zero and not inherit by position.
  expect(await rows()).toEqual([small, '330ml\n售价 0　供货价 0　库存 0'])
  await callLast('240ml')
  // Given the name of the removed size, the row takes up that size's old prices again.
  expect(await rows()).toEqual([small, large])
  // An empty name in between must not cut the row off from its prices: "大瓶" still has those of
  // 240ml.
  await callLast('')
  await callLast('大瓶')
  expect(await rows()).toEqual([small, large!.replace('240ml', '大瓶')])
  // Whoever taps on the price next has not left the field before.
  await app.page.getByPlaceholder('请输入规格值', { exact: true }).last().fill('特大瓶')
  // The row still carries the old name while the field already says "特大瓶". The tap itself leaves
  // the field, and the price must reach the renamed size.
  await app.tap('.media-row:has-text("大瓶")')
  await app.type('[role=dialog] [placeholder=售卖价格]', '95')
  for (const text of [sheetButton('确认'), '确认', '立即上架']) await app.tap(text)
  expect((await app.sends('company.goods')).priceData).toMatchObject([{ goods_sku_text: ['160ml'] }, { goods_sku_text: ['特大瓶'], price: '95' }])
})

test('5 typed into a price of 0 is 5, the first size leaves it there, and who prices all at once sees the zeros', async () => {
  const app = await openApp(`${company}/goods_manage/add_size`, seller)
  await fillIn(app, '请输入规格值', '红')
  await app.tap('.media-row:has-text("红")')
  await app.tap('[role=dialog] [placeholder=售卖价格]')
  await app.page.keyboard.type('5')
  // Whoever looks up in the middle of 0.05 goes on with a tap behind it.
  await app.tap('[role=dialog] [placeholder=供货价]')
  await app.page.keyboard.type('0.0')
  const field = (await app.page.locator('[role=dialog] [placeholder=供货价]').boundingBox())!
  // A tap at the right edge puts the cursor behind "0.0", and the 5 completes 0.05. Clearing or
  // selecting the text on this tap would lose the beginning.
  await app.page.touchscreen.tap(field.x + field.width - 1, field.y + field.height / 2)
  await app.page.keyboard.type('5')
  await app.tap(sheetButton('确认'))
  await app.sees('红 售价 5 供货价 0.05 库')
  // The first value of a second group turns "红" into "红/均码", which has to take over the price of
  // 5.
  await app.page.getByPlaceholder('请输入规格', { exact: true }).fill('均码')
  await app.tap('批量设置')
  await app.sees('红/均码 售价 5 供')
  expect(await app.page.locator('[role=dialog] input').evaluateAll(fields => fields.map(field => (field as HTMLInputElement).value))).toEqual(['0', '0', '0'])
})

/** The specs of a goods in two colours and two sizes, right after the size "L" was typed. */
async function addSize(skuReply?: Reply): Promise<App> {
  // Ids count up from the first: 2 and 3 for the colours, 5 and 6 for the sizes.
  const valuesOf = (first: number, names: string[]) => names.map((name, place) => ({ temp_id: first + place, name, id: first + place }))
  const listData = [{ id: 1, temp_id: 0, name: '颜色', children: valuesOf(2, ['红', '蓝']) }, { id: 2, temp_id: 1, name: '尺码', children: valuesOf(5, ['S', 'M']) }]
  const priceData = ['红,S', '红,M', '蓝,S', '蓝,M'].map((text, id) => ({ id, image: '', name: text, goods_sku_text: text.split(','), price: '1', in_price: '1', stock: 1 }))
  const replies = { 'company.goods_edit_detail_sku': { code: 1, data: { listData, priceData } }, ...(skuReply && { 'company.goods_sku': skuReply }) }
  const app = await openApp(`${company}/goods_manage/add_size?id=51`, { ...seller, replies })
  await app.tap('添加尺码')
  // The field is not left here, so the next tap of a test is what applies the new size.
  await app.page.getByPlaceholder('请输入规格', { exact: true }).last().fill('L')
  return app
}

async function priceBlueS(app: App, price: string): Promise<void> {
  await app.tap('.media-row:has-text("蓝/S")')
  await app.type('[role=dialog] [placeholder=售卖价格]', price)
  await app.tap(sheetButton('确认'))
}

test.each([
  ['comes', undefined],
  ['stays away', heldReply()],
])('a price typed right after a new size belongs to the tapped row when the answer %s', async (_, skuReply) => {
  const app = await addSize(skuReply)
  await priceBlueS(app, '95')
  skuReply?.release()
  await app.sees('蓝/L')
  const priced = await app.page.locator('.media-row:visible', { hasText: '售价 95' }).allInnerTexts()
  // Exactly one row may have the price. Going by position would miss it: 蓝/S is third of four
  // rows, but with L after each colour's sizes it is fourth of six.
  expect(priced).toEqual([expect.stringMatching(/^蓝\/S\n/)])
})

test('a price stays when the answer arrives that an older one has waited for', async () => {
  const late = heldReply()
  const app = await addSize(late)
  await priceBlueS(app, '95')
  // Only the request for L stays held; the one after L is removed is answered at once. The held
  // answer then arrives last, and must bring back neither L's rows nor the price 95.
  await app.reply('company.goods_sku', undefined)
  await app.tap('删除L')
  await priceBlueS(app, '96')
  late.release()
  await app.rests()
  await app.sees('蓝/S 售价 96')
})

test('a price typed for one goods does not wait in the sheet of another', async () => {
  const app = await openApp(`${company}/goods_manage/manage_index`, seller)
  await app.tap('改价格/改库存')
  await app.type('￥请输入价格', '1')
  await app.tap('取消')
  await app.tap('.section-card:has-text("睡前故事") .van-button')
  // Confirming at once shows that the sheet is empty: had the cancelled 1 remained, there would be
  // no prompt for a price.
  await app.tap(sheetButton('确认'))
  await app.sees('请输入价格')
  await app.type('￥请输入价格', '66')
  await app.type('[role=dialog] [placeholder="0"]', '0')
  await app.tap(sheetButton('确认'))
  await app.sees('库存 0')
  // A stock of 0 is a valid entry, and the first goods was never sent.
  expect(app.sent('company.goods_save_kucun')).toEqual([{ id: 52, price: '66', stock: '0' }])
})

test('the price of one spec changes for buyers, and a goods taken down is gone although the answer was lost', async () => {
  const buyer = await person()
  const app = await openApp(`${company}/goods_manage/manage_index`, { ...seller, world: buyer.world, replies: { 'company.goods_down': 'lost' } })
  await app.tap('.section-card:has-text("奶瓶") .van-button')
  await app.type('[aria-label="160ml"] [inputmode=decimal]', '70')
  await app.tap('保存修改')
  await app.sees('修改成功')
  expect((await app.sends('company.goods_save_kucun')).priceData).toMatchObject([{ price: '70' }, { stock: expect.any(Number) }])
  // Asked as a buyer in the same world, where the changed spec now sets the price of the goods.
  expect((await buyer.call('goods.detail', { id: 51 })).price).toBe('70.00')

  await app.tap('下架')
  await app.tap('确认下架')
  await app.sees('已下架(1)')
  // Here the whole reply is needed, not its data, because the refusal shows in the code 0.
  expect((await buyer.ask('goods.detail', { id: 53 })).code).toBe(0)
})
