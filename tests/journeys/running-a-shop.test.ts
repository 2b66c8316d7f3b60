/*
 * Shows a shop from the owner's side: redeeming a voucher, adding a set meal, and applying to open
 * a shop. In the first two tests owner and guest share a world, so what one does must appear on
 * the other's page. The third runs apply twice, since the first application is refused and the
 * second approved.
 */
import { expect, test } from 'vitest'
import { openApp, person, type App } from '../app'
import { buyVouchers } from '../scenes/vouchers'

const home = '/pages/user/food/mer-index'

test('a guest shows a voucher, the owner scans it, both see it used, and a second scan is refused', async () => {
  const buyer = await person()
  const { verify, item, order_sn } = await buyVouchers(buyer, 2102)
  const { world } = buyer
  const guest = await openApp(`/pages/order/mer-order/order-detail-two?order_id=${item[0]!.id}`, { signedIn: true, world, now: new Date() })
  await guest.sees(verify)
  // The camera gets the same code that the guest's page shows, so the scan below reads the voucher
  // just bought.
  const owner = await openApp(home, { signedIn: 'lisi2024', world, camera: verify })
  await owner.sees('89.10 今日订单收入/元 1 今日单量/单')
  await owner.tap('扫码核销')
  // The guest paid 99.00, of which the owner's pages count nine tenths: 99.00 × 0.9 = 89.10.
  await owner.sees('招牌双人餐 购买价：￥99.00')
  await owner.tap('确认验券')
  await owner.sees('核销成功')
  // No tap leads back home; the page goes there by itself once this time has passed.
  await owner.pass(3)
  await owner.arrives(home)
  await owner.tap('扫码核销')
  await owner.sees('该券码已使用')
  await owner.seesNot('确认验券')
  await owner.back()
  await owner.tap('对账中心')
  await owner.sees('89.10 已结算(已消费1单)')
  await guest.open('/pages/order/mer-order/mer-order')
  await guest.sees('待评价')
  expect((await buyer.call('shops.detail', { id: order_sn })).status_code).toBe('nocomment')
})

test("a new set meal stands on the guest's page at once", async () => {
  const owner = await openApp('/pages/user/food/merch-control', { signedIn: 'lisi2024' })
  for (const target of ['套餐管理', '添加套餐']) await owner.tap(target)
  await owner.type('请填写套餐名称', '下午茶')
  await owner.type('一句话描述套餐特色', '两点到五点')
  await owner.find('[aria-label="可使用时间"]').evaluate(row => row.scrollIntoView({ block: 'center' }))
  // The targets work only in this order: a filled field shows its value in place of 请选择, so the
  // second tap on the same words reaches the closing day. The dates follow the same pattern.
  for (const target of ['请选择', '周一', '请选择', '周五', '请选择日期', '确认', '请选择日期']) await owner.tap(target)
  // Takes the row below the selected one, so the second date differs from the first.
  await owner.tap('.van-picker-column__item--selected + li')
  for (const target of ['确认', '添加', '增加陈皮普洱', '增加酥皮蛋挞', '增加酥皮蛋挞', '添加套餐']) await owner.tap(target)
  // The 44 is the sum of one 陈皮普洱 and two 酥皮蛋挞, which was added twice.
  await owner.sees('套餐内商品小计 ￥44')
  await owner.type('请输入套餐售价', '29.9')
  await owner.type('请输入套餐成本价', '26')
  await owner.choosePictures('添加图片')
  for (const target of ['完成', '免预约', '立即添加']) await owner.tap(target)
  // The pattern wants two spaces between the date and the time, so tidying them to one would fail
  // here.
  expect(await owner.sends('user.addgoods')).toMatchObject({ id: '', validendtime: expect.stringMatching(/^\d{4}\/\d\d\/\d\d {2}\d\d:\d\d$/) })
  await owner.sees('菜品列表（6）')

  const guest = await openApp('/pages/user/food/merchants_store?id=21', { signedIn: true, world: owner.world })
  await guest.tap('下午茶')
  for (const text of ['酥皮蛋挞', '周一至周五', '44.00', '不可使用包间；']) await guest.sees(text)
})

/**
 * Fills in and sends the whole application, then returns to the page where its outcome shows.
 * cardSides is the number of pictures given for the second item: 1 gets it refused for a card with
 * one side, 2 gets it through.
 */
async function apply(app: App, cardSides: number): Promise<void> {
  for (const target of ['甜点饮品', '茶饮', '已选好 下一步']) await app.tap(target)
  await app.sees('已选择 甜点饮品>茶饮')
  await app.type('请填写店铺的名称', '五号茶铺')
  await app.type('请填写开店联系人姓名', '王五')
  await app.type('请填写开店联系人电话', '13700137000')
  await app.tap('详细地址')
  await app.tap('使用此位置')
  await app.sees('广东省-深圳市-南山区')
  await app.tap('下一步')
  await app.choosePictures('[aria-label^="1."] .add')
  await app.choosePictures('[aria-label^="2."] .add', cardSides)
  await app.choosePictures('[aria-label^="3."] .add')
  await app.tap('提交申请')
  await app.sees('提交成功')
  await app.pass(2)
  await app.arrives('/pages/index/user')
  // The time jump must come before the next visit, which is to find the application already
  // decided.
  await app.skip(60)
  // The tile goes by the record that the page has.
  const record = app.page.waitForResponse(/applynear_shop\/info/)
  await app.open('/pages/user/settled')
  // Waits for the whole reply and not just its headers. The wait was set up before the page
  // opened, so a quick reply isn't missed.
  await (await record).finished()
}

test('an application goes in, is refused, corrected and approved', async () => {
  const position = { latitude: 22.5431, longitude: 113.935 }
  const app = await openApp('/pages/user/settled', { signedIn: 'wangwu3', position, now: new Date() })
  await app.tap('餐饮堂食商家')
  await apply(app, 1)
  await app.tap('餐饮堂食商家')
  await app.sees('法人身份证只有一面')
  await app.tap('重新提交')
  await apply(app, 2)
  await app.tap('餐饮堂食商家')
  await app.tap('到店商家')
  await app.sees('五号茶铺')
  await app.tap('店铺管理')
  await app.sees('店铺分类：甜点饮品 › 茶饮')
})
