/*
 * Plays the service centre's desk and its application form against a simulated server. The tests
 * that need goods on the desk first let `waitingOrder` buy and pay on a second phone, then open
 * the desk as another user in the same `world`, so both sides work on one set of orders. Replies
 * given to `openApp` or `app.reply` stand in for single server calls, and `undefined` takes such a
 * reply away again. The application tests fill in the form and then compare what was sent or what
 * the area field shows.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../../tests/app'
import { otherPhone } from '../../../../tests/scenes/orders'
import type { ItemDetail } from '@/records/order'

const desk = '/pages/app/merchant/index?storeId=440305'

/** zhangsan1 has paid for these goods, and fetches them in Nanshan. */
async function waitingOrder(...goods: number[]) {
  const phone = await otherPhone()
  const pickup = { goods_num: 1, dispatch_type: 'selfetch', store_id: 440305, dispatch_phone: '13800138000' }
  // The spec's id is derived from the goods' id: goods 4 is ordered with spec 400.
  const order = await phone.order(goods.map(id => ({ goods_id: id, sku_price_id: id * 100, ...pickup })))
  await phone.pay(order)
  const lines = () => Promise.all(order.item!.map(async ({ id }) => (await phone.call<ItemDetail>('order.itemDetail', { order_item_id: id })).data))
  // The codes are read once, right after payment, while each call of `lines` asks the server anew.
  // That lets a test see a code's status change after the desk has used it.
  return { world: phone.world, lines, codes: (await lines()).map(({ verify }) => verify![0]!.code) }
}

test('an order is handed out for its code, and only once', async () => {
  const { world, codes, lines } = await waitingOrder(1)
  const app = await openApp(desk, { signedIn: 'lisi2024', world, now: new Date() })
  await app.sees('待完成')
  async function enterCode(): Promise<void> {
    await app.tap('去核销')
    await app.type('在此输入核销码', codes[0]!)
    await app.tap('核销')
  }
  await enterCode()
  await app.sees('核销成功')
  await app.pass(2)
  await app.sees('已完成')
  expect((await lines())[0]!.verify![0]!.status_code).toBe('used')
  await enterCode()
  await app.sees('核销码已使用或已失效')
})

test('a guest whose code was used by a confirmation without an answer is not turned away', async () => {
  const { world, codes } = await waitingOrder(1)
  const app = await openApp(desk, { signedIn: 'lisi2024', world, camera: codes[0], replies: { 'store.orderConfirm': 'lost' } })
  await app.tap('扫码核销')
  await app.sends('store.orderConfirm')
  await app.sees('已完成')
  // The first confirmation did reach the server, as the finished order shows; just its answer was
  // lost. With answers restored, the second scan is told that the code is used, and the page must
  // add that its own earlier attempt is the likely cause.
  await app.reply('store.orderConfirm', undefined)
  await app.tap('扫码核销')
  await app.sees('核销码已使用或已失效 刚刚确认验券时没有收到结果，该券很可能就是那次核销的。')
})

test('one scanned picture hands out all its codes', async () => {
  const { world, codes } = await waitingOrder(1, 4)
  // The scanned text holds both codes with a comma between them. They must go out as one request
  // with a list of two, not as one request for each code.
  const app = await openApp(desk, { signedIn: 'lisi2024', world, camera: codes.join(',') })
  await app.tap('扫码核销')
  await app.sees('核销成功')
  expect(app.sent('store.orderConfirm')).toEqual([{ codes, store_id: '440305' }])
})

test('the desk left below shows header and orders of the store chosen since', async () => {
  const { world } = await waitingOrder(1)
  const app = await openApp(desk, { signedIn: 'lisi2024', world })
  await app.sees('红富士')
  await app.tap('Tovami 自提点（南山区店）')
  await app.tap('Tovami 自提点（福田区店）')
  await app.tap('确认')
  await app.sees('暂无订单')
  // Two steps back lead to the desk opened first, which had already loaded the Nanshan order. It
  // has to take up the new store in its header and its list alike.
  await app.back()
  await app.back()
  await app.sees('输码核销')
  await app.sees('福田区店')
  await app.sees('暂无订单')
})

test('a range is titled with colons, sent with dashes, and reaches to today when the desk was left open overnight', async () => {
  const app = await openApp(desk, { signedIn: 'lisi2024', now: '2026-03-19T10:00:00+08:00' })
  // The desk was opened on 19 March, so a day later the range must end on 20 March. A date
  // remembered from the opening would give the 19th.
  await app.skip(24 * 3600)
  await app.tap('今日')
  await app.tap('自定义')
  await app.tap('确认')
  // The first confirmation settles the start and moves the picker on to the end; the second one
  // closes the range.
  await app.sees('结束')
  await app.seesNot('开始')
  await app.tap('确认')
  // `dateTitle` swaps the dashes inside each day before it joins the days with one: 2026-03-13
  // becomes 2026:03:13. The request keeps the dashes.
  await app.sees('2026:03:13-2026:03:20')
  expect(JSON.stringify(await app.sends('store.order', 2))).toMatch(/"custom".*2026-03-13.*2026-03-20/)
})

async function pickPlace(app: App, name: string): Promise<void> {
  await app.tap('所在地址')
  await app.type('搜索小区', name)
  await app.sees(name)
  await app.tap(name)
  await app.tap('使用此位置')
}

test('an application is checked, corrected after a refusal, and comes back filled when it is rejected', async () => {
  const replies = { 'store.apply': { code: 0, msg: '名称已被使用' } }
  const app = await openApp('/pages/app/merchant/apply', { signedIn: true, position: { latitude: 22.54, longitude: 113.94 }, replies })
  await app.tap('确认提交')
  await app.sees('请上传服务中心图片')
  await app.choosePictures('添加图片')
  await app.type('请输入手机号', '123')
  await app.tap('确认提交')
  await app.sees('请完善表单')
  await app.sees('手机号码不正确')
  await app.type('请输入姓名', '张三')
  await app.type('请输入手机号', '13800138000')
  await app.type('请输入服务中心名称', '外滩驿站')
  await app.tap('营业时间')
  await app.tap('确定')
  await app.tap('营业天数')
  await app.tap('周五')
  await app.tap('周一')
  await app.tap('确定')
  await pickPlace(app, '外滩')
  await app.tap('确认提交')
  await app.sees('请勾选协议')
  await app.tap('勾选代表同意')
  await app.tap('确认提交')
  await app.sees('名称已被使用')
  await app.reply('store.apply', undefined)
  await app.tap('确认提交')
  await app.sees('正在审核中')
  // Friday was tapped before Monday, yet the days go out in the order of the week, and `weeks`
  // names the same days as `openweeks`.
  const sent = { openhours: '09:00 - 21:00', openweeks: '1,5', weeks: '周一,周五', area: '上海市-上海市-黄浦区', area_id: '310101' }
  expect(await app.sends('store.apply', 2)).toMatchObject(sent)

  await app.control('centres/review', { username: 'zhangsan1', rejection: '图片不清晰' })
  await app.reload()
  await app.sees('图片不清晰')
  await app.tap('重新申请')
  // `formOf` resets the agreement when it fills the form from a stored application, so it has to
  // be ticked again.
  await app.tap('勾选代表同意')
  await app.tap('确认提交')
  // The form has no `status` of its own. The -1 comes from the rejected application, which
  // `fieldsOf` lays beneath the form's fields.
  expect(await app.sends('store.apply', 3)).toMatchObject({ name: '外滩驿站', openweeks: '1,5', area_id: '310101', status: '-1' })
})

test('a desk whose orders were refused asks again when it comes back', async () => {
  const { world } = await waitingOrder(1)
  const app = await openApp(desk, { signedIn: 'lisi2024', world, replies: { 'store.order': { code: 0, msg: '系统繁忙' } } })
  await app.sees('加载失败')
  await app.reply('store.order', undefined)
  await app.tap('Tovami 自提点（南山区店）')
  await app.arrives('/pages/app/merchant/list')
  await app.back()
  await app.sees('红富士')
})

test('the form stands when the earlier application is refused, and a new place never travels with the old code', async () => {
  // The city is an empty list here, and the area text then repeats the province in its place.
  const addressComponent = { adcode: '110101', province: '北京市', city: [], district: '东城区' }
  const replies = {
    'store.shopInfo': { code: 0, msg: '暂无申请' },
    'common.gaodeude': { code: 1, data: { addressComponent, formatted_address: '北京市东城区长安街1号' } },
  }
  const app = await openApp('/pages/app/merchant/apply', { signedIn: true, position: { latitude: 22.54, longitude: 113.94 }, replies })
  const area = () => app.page.getByPlaceholder('请点击定位').inputValue()
  await pickPlace(app, '外滩')
  await expect.poll(area).toBe('北京市-北京市-东城区')
  await app.reply('common.gaodeude', { code: 0, msg: '解析失败' })
  await pickPlace(app, '外滩')
  // The server now refuses, so this text comes from the map service. `take` writes only while
  // `area_id` is blank, so the pick must have dropped 110101 first; otherwise Beijing would still
  // stand here.
  await expect.poll(area).toBe('上海市-上海市-黄浦区')
})

test('a centre in a city without districts is filed under its township, also when the application is corrected', async () => {
  const app = await openApp('/pages/app/merchant/apply', { signedIn: true, position: { latitude: 22.54, longitude: 113.94 } })
  const area = () => app.page.getByPlaceholder('请点击定位').inputValue()
  await pickPlace(app, '东莞市民广场')
  await expect.poll(area).toBe('广东省-东莞市-南城街道')

  // With `area_name` empty, joining the three names would give 广东省-东莞市- with nothing at the end,
  // so `formOf` has to fall back on `area`.
  const application = { status: '-1', province_name: '广东省', city_name: '东莞市', area_name: '', area: '广东省-东莞市-南城街道', images: [] }
  await app.reply('store.shopInfo', { code: 1, data: { ...application, name: '', phone: '', realname: '', openhours: '', openweeks: '', address: '' } })
  await app.reload()
  await app.tap('重新申请')
  await expect.poll(area).toBe('广东省-东莞市-南城街道')
})
