/*
 * Takes a shop owner through the back office: opening hours, vouchers, refunds, reviews, shop
 * details, pictures and supplier orders. The voucher and refund tests first buy as a guest and
 * then open the app in the same world, so the owner works on real purchases. A lost, held or late
 * reply stands for a bad line, and the checks ask whether the screen agrees with the server
 * afterwards. Where a request must not be sent, or only once, the whole list of sent requests is
 * compared.
 */
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp, person } from '../../../../tests/app'
import { control } from '../../../../tests/harness/server'
import { buyVouchers } from '../../../../tests/scenes/vouchers'

const signedIn = 'lisi2024'
const home = '/pages/user/food/mer-index'
const position = { latitude: 22.5431, longitude: 113.935 }

test('the switch shows what the server holds, also after a refusal and a lost answer', async () => {
  const refusal = heldReply({ code: 0, msg: '暂时无法操作' })
  const app = await openApp(home, { signedIn, replies: { 'shops.apply_save': refusal } })
  await app.tap('营业状态')
  // The switch already shows the wish while the refusal is held back, and returns once it arrives.
  await app.sees('关闭中')
  refusal.release()
  await app.sees('营业中')
  await app.reply('shops.apply_save', 'lost')
  await app.tap('营业状态')
  // After a lost answer only the server knows the state, so the shop is asked for again. It is
  // closed, because the request itself had arrived.
  await app.sends('user.store_info', 2)
  await expect.poll(() => app.find('.van-switch--loading').count()).toBe(0)
  await app.sees('关闭中')
  expect(app.sent('shops.apply_save')[1]).toEqual({ id: 21, open_status: '0' })
})

test('a scanned text is only ever a list of codes', async () => {
  const app = await openApp(home, { signedIn, camera: '1, 2&id=22' })
  await app.tap('扫码核销')
  // The text is split at the comma and nowhere else: the blank and &id=22 stay inside the second
  // code, and the shop remains 21.
  expect(await app.sends('shops.confirm_code')).toEqual({ shop_id: '21', codes: ['1', ' 2&id=22'] })
})

test('a refused code takes the goods of the one before off the screen', async () => {
  const shown = { code: 1, data: [{ goods_title: '招牌双人餐', pay_price: '297.00', num: 3 }] }
  const app = await openApp('/pages/user/shop/index?id=21&nums=1', { signedIn, replies: { 'shops.confirm_code': shown } })
  await app.sees('顾客一共购买3张')
  // Lifts the prepared reply, so that the next code is judged by the server.
  await app.reply('shops.confirm_code', undefined)
  await app.type('请输入核销码', '2')
  await app.tap('验证')
  await app.sees('核销码不存在')
  // The earlier goods and their button must both go, or the owner could confirm a voucher that
  // isn't the one just refused.
  expect(await app.screen()).not.toMatch(/招牌双人餐|确认验券/)
})

test('a guest whose voucher was used by a confirmation without an answer is not turned away', async () => {
  const guest = await person()
  await control(guest.world, 'balances', { username: 'zhangsan1', VT: '800' })
  // The codes of one purchase come joined by commas, and the counter takes them in that form.
  const { verify = '' } = await buyVouchers(guest, 2101, 2102)
  const [code] = verify.split(',')
  const { verify: other } = await buyVouchers(guest, 2101)
  const counter = `/pages/user/shop/index?id=21&nums=${verify}`
  const app = await openApp(counter, { signedIn, world: guest.world, now: new Date(), replies: { 'shops.confirm': 'lost' } })
  await app.tap('确认验券')
  // The lost confirmation did use the vouchers, so the refusal comes with the hint that it was
  // probably this very one.
  await app.sees('该券码已使用 刚刚确认验券时没有收到结果，该券很可能就是那次核销的。')
  // Only the first of the two codes is opened now; the hint has to hold for each code by itself.
  await app.open(`/pages/user/shop/index?id=21&nums=${code}`)
  await app.sees('刚刚确认验券时没有收到结果')

  await app.reply('shops.confirm', undefined)
  await app.open(`/pages/user/shop/index?id=21&nums=${other}`)
  await app.tap('确认验券')
  await app.sees('核销成功')
  await app.pass(3)
  await app.open(`/pages/user/shop/index?id=21&nums=${other}`)
  await app.sees('该券码已使用')
  // This voucher was confirmed with an answer, so a second use is refused without the hint.
  await app.seesNot('刚刚确认验券时没有收到结果')
})

test.for(['the page', 'the app'])('whoever has left %s before the confirmation’s answer came turns no guest away', async left => {
  const guest = await person()
  await control(guest.world, 'balances', { username: 'zhangsan1', VT: '800' })
  const { verify = '' } = await buyVouchers(guest, 2101)
  const late = lateReply()
  const counter = `/pages/user/shop/index?id=21&nums=${verify}`
  const app = await openApp(counter, { signedIn, world: guest.world, now: new Date(), replies: { 'shops.confirm': late } })
  await app.tap('确认验券')
  // The confirmation has to be on its way before the owner leaves, or there would be no answer to
  // miss.
  await app.sends('shops.confirm')
  // An own property on the document covers the browser's value. It is configurable because the
  // later call has to define it anew.
  const hide = (hidden: boolean) => app.page.evaluate(value => void Object.defineProperty(document, 'hidden', { value, configurable: true }), hidden)
  if (left === 'the page') await app.back()
  else await hide(true)
  late.release()
  // Three seconds pass while nobody can see the result.
  await app.pass(3)
  await hide(false)
  await app.open(counter)
  await app.sees('该券码已使用 刚刚确认验券时没有收到结果')
})

test('the owner gives money back only to a guest who has asked for it', async () => {
  const guest = await person()
  await control(guest.world, 'balances', { username: 'zhangsan1', VT: '200' })
  const { item } = await buyVouchers(guest, 2101, 2102)
  // Only one of the two items is reported for a refund, so the other one must offer no button for
  // it.
  const wanted = item.find(({ goods_id }) => goods_id === 2102)!
  await guest.call('shops.aftersale', { order_item_id: wanted.id, refund_msg: '计划有变' })
  const app = await openApp('/pages/user/shop/list', { signedIn, world: guest.world })
  await app.sees('一盅两件单人餐')
  // The item without a request is on the screen, and the button is not.
  await app.seesNot('同意退款')
  await app.tap('退款/售后(1)')
  await app.tap('同意退款')
  await app.tap('确认退款')
  await app.sees('招牌双人餐 已退款')
  expect(app.sent('shops.refund')).toEqual([{ refund_money: '99.00', order_item_id: wanted.id }])
})

test('a statement without totals shows zeros', async () => {
  // The info holds a single total, and each of the others has to show as 0.00.
  const replies = { 'shops.reconciliation_center': { code: 1, data: { info: { settled: 0 }, list: { last_page: 1, data: [] } } } }
  const app = await openApp('/pages/user/shop/statement', { signedIn, replies })
  await app.sees('0.00 待结算(未消费0.00单) 0.00 已结算(已消费0.00单) 账单明细 暂无该订单记录')
})

test('a review is answered once, never with nothing, and an anonymous guest stays so', async () => {
  const app = await openApp('/pages/user/shop/press', { signedIn })
  await app.sees('** 发布于')
  await app.tap('去回复')
  // Publishing an empty reply sends nothing, which the single request at the end confirms.
  await app.tap('发布')
  await app.type('请认真回复客人评价', '<b>欢迎再来</b>')
  await app.tap('发布')
  // The tags show as plain text, so the reply is not taken for markup.
  await app.sees('商家回复 <b>欢迎再来</b>')
  expect(app.sent('shops.reply')).toEqual([{ id: 2100, reply_content: '<b>欢迎再来</b>' }])
})

test('the spoken amounts are on until the owner turns them off', async () => {
  const app = await openApp('/pages/user/citys/payee', { signedIn })
  await app.sees('保存收款码')
  await app.tap('[role="switch"][aria-checked="true"]')
  // The choice has to outlast a restart of the page, not just a change of the switch.
  await app.reload()
  await app.find('[role="switch"][aria-checked="false"]').waitFor()
  await app.tap('保存收款码')
  await app.sees('保存图片')
})

test('the details are saved with the tags that the shop has, and with what was typed before a visit elsewhere', async () => {
  const app = await openApp('/pages/user/shop/manage', { signedIn, replies: { 'shops.shopservice_tag': 'offline' } })
  await app.tap('编辑')
  await app.sees('重新加载')
  // While the tags are missing, saving isn't offered.
  await app.seesNot('保存')
  await app.reply('shops.shopservice_tag', undefined)
  await app.tap('重新加载')
  await app.type('请填写店铺联系人', '李掌柜')
  await app.open('/pages/user/shop/statement')
  await app.back()
  // The third request follows the failed one and the reload, and comes from the return to the
  // page. The typed name has to survive it.
  await app.sends('shops.shopservice_tag', 3)
  await app.tap('保存')
  const kept = { id: 21, realname: '李掌柜', service_tag: [1, 2, 4, 5], area: '广东省-深圳市-南山区', one_consumption: '68' }
  expect(await app.sends('shops.apply_save')).toMatchObject(kept)
  await app.sees('联系人 李掌柜 联系电话')
  await app.back()
  await app.arrives(home)
})

test('a late answer about an earlier place leaves the newer one alone', async () => {
  const late = lateReply()
  const app = await openApp('/pages/user/shop/info?id=21', { signedIn, position, replies: { 'common.gaodeude': late } })
  async function pick(words: string, name: string): Promise<void> {
    await app.tap('.pin')
    await app.type('搜索小区', words)
    await app.tap(name)
    await app.tap('使用此位置')
  }
  await pick('宽窄', '宽窄巷子')
  await app.sees('四川省-成都市-青羊区')
  await app.reply('common.gaodeude', undefined)
  await pick('春熙路', '春熙路步行街')
  await app.sees('四川省-成都市-锦江区')
  // The latitude of the first request tells its answer apart from that of the second.
  const earlier = String(app.sent('common.gaodeude')[0]!.latitude)
  const arrival = app.page.waitForResponse(response => response.request().postData()?.includes(earlier) ?? false)
  late.release()
  // Saving waits until the old answer has really come in, as it could do no harm before.
  await arrival
  await app.tap('保存')
  expect(await app.sends('shops.apply_save')).toMatchObject({ area: '四川省-成都市-锦江区', area_id: '510104' })
})

test('pictures are cut to the shape of their place, and a cut that is given up changes nothing', async () => {
  const app = await openApp('/pages/user/shop/check_logo?id=21', { signedIn })
  await app.sees('1.基本信息')
  // A screenshot serves as the photo, so no picture file is needed.
  const photo = { name: 'shop.png', type: 'image/png', content: await app.page.screenshot() }
  const [logo, backgrounds] = ['[aria-label="1.基本信息"]', '[aria-label="2.店铺背景图"]']
  await app.tap(`${logo} .remove`)
  await app.chooseFiles(`${logo} .add`, photo)
  await app.sees('完成')
  await app.back()
  await app.tap('保存')
  // The old logo was removed and the new cut given up, so there is nothing to save with.
  expect(app.sent('shops.apply_save')).toEqual([])

  for (const slot of [logo, backgrounds]) {
    await app.chooseFiles(`${slot} .add`, photo)
    await app.tap('完成')
    await app.seesNot('重选')
  }
  await app.tap('保存')
  const saved = (await app.sends('shops.apply_save')) as { logo: string[]; images: string[] }
  // The new background joins three that were there, which makes it the fourth and gives it index 3
  // below.
  expect([saved.logo.length, saved.images.length]).toEqual([1, 4])
  const shapeOf = (address: string) =>
    app.page.evaluate(async src => {
      const picture = Object.assign(new Image(), { src })
      // The natural size is known only after the picture is decoded.
      await picture.decode()
      return picture.naturalWidth / picture.naturalHeight
    }, address)
  expect(await shapeOf(saved.logo[0]!)).toBeCloseTo(1, 1)
  // Backgrounds are two and a half times as wide as high, logos square; either may be off by less
  // than 0.05.
  expect(await shapeOf(saved.images[3]!)).toBeCloseTo(2.5, 1)
})

test('nobody is sent to apply for a takeaway because an answer was lost', async () => {
  const app = await openApp('/pages/user/settled', { signedIn, replies: { 'shops.info': 'offline' } })
  await app.tap('生鲜果蔬')
  // The tap asks again instead of relying on the answer that was lost before.
  await app.sends('shops.info', 2)
  await app.sees('网络不给力')
  await app.reply('shops.info', undefined)
  await app.tap('生鲜果蔬')
  await app.arrives('/pages/user/food/mer-type')
})

test('a supplier narrows the orders by days and by state', async () => {
  const app = await openApp('/pages/user/gong', { signedIn, livedIn: true })
  await app.sees('待发货')
  await app.tap('今日')
  await app.tap('自定义')
  await app.tap('上个月')
  await app.tap('9')
  await app.tap('12')
  await app.tap('确认')
  // This is the second request after the one on opening, so walking through the calendar asks for
  // nothing until it is confirmed.
  const { date } = (await app.sends('store.supplyindex', 2)) as { date: string[] }
  expect(date.join()).toMatch(/^\d{4}-\d\d-09,\d{4}-\d\d-12$/)
  // The chosen range is shown with colons inside a day and a hyphen between the two, as
  // YYYY:MM:09-YYYY:MM:12.
  await app.tap(date.map(day => day.replaceAll('-', ':')).join('-'))
  await app.tap('本周')
  await app.tap('全部')
  await app.tap('已完成')
  // The chosen days are still sent along with the week; date_type tells which of them applies.
  expect(await app.sends('store.supplyindex', 4)).toEqual({ date_type: 'week', date, type: 'nocomment', page: 1 })
})
