/*
 * Follows one article from the seller's form to the buyer's parcel, with a browser for each of the
 * two. Lisi publishes it with six variants, the buyer finds and pays for it, Lisi ships it, and
 * the buyer looks up the parcel. Both browsers share one world on the server, and each stage needs
 * what the one before left there.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { company } from '../scenes/company'
import { payFromWallet } from '../scenes/orders'

/** Names the last field with this placeholder, and leaves it. */
async function nameLast(app: App, placeholder: string, name: string): Promise<void> {
  // Without `exact`, `请输入规格` would match the fields for `请输入规格值` too, and a size could land among
  // the colours.
  const field = app.page.getByPlaceholder(placeholder, { exact: true }).last()
  await field.fill(name)
  await field.blur()
}

test('a goods in two colours and three sizes is published, approved, found, bought, shipped and followed', async () => {
  const lisi = await openApp('/pages/index/user', { signedIn: 'lisi2024', now: new Date() })
  await lisi.sends('user.userData')
  // The taps that follow wait for this value in the storage, not merely for the answer that was
  // asked for.
  await expect.poll(() => lisi.stored('USER_COMPANY')).toBe(4)
  for (const text of ['企业联盟', '商品管理', '发布商品']) await lisi.tap(text)
  await lisi.choosePictures('添加图片')
  await lisi.tap('完成')
  await lisi.type('请填写商品标题', '法兰绒睡袍')

  await lisi.tap('+ 新增规格')
  await nameLast(lisi, '请输入规格值', '米白')
  await lisi.tap('添加颜色')
  await nameLast(lisi, '请输入规格值', '雾蓝')
  for (const size of ['S', 'M', 'L']) {
    await nameLast(lisi, '请输入规格', size)
    await lisi.tap('添加尺码/长度')
  }
  await lisi.sees('雾蓝/L')
  await lisi.tap('批量设置')
  await lisi.type('[role=dialog] [placeholder=售卖价格]', '59')
  await lisi.type('[role=dialog] [placeholder=供货价]', '40')
  await lisi.type('[role=dialog] [placeholder="0"]', '7')
  await lisi.tap('[role=dialog] .van-button--primary')
  await lisi.sees('售价 59')
  await lisi.tap('确认')
  // Two colours times three sizes make the six variants.
  await lisi.sees('6个规格')

  await lisi.tap('.needed .add')
  await lisi.choosePictures('从相册选择', 2)
  await lisi.tap('立即上架')
  await lisi.sees('发布成功，请等待审核')
  // A second tap on the same button must not publish the goods twice; the count of requests below
  // holds it to one.
  await lisi.tap('立即上架')
  await lisi.pass(3)
  await lisi.sees('发布中/驳回(1)')
  expect(lisi.sent('company.goods')).toHaveLength(1)

  const search = { keywords: '睡袍' }
  // Before approval a customer's search finds nothing. The buyer below uses the same keyword and
  // does find the goods.
  expect((await (await lisi.person('zhangsan1')).call('goods.lists', search)).data).toEqual([])
  await lisi.skip(60)

  const buyer = await openApp(company, { signedIn: true, world: lisi.world })
  await buyer.type('搜索商品', search.keywords)
  for (const text of ['搜索', '法兰绒睡袍', '立即购买', '雾蓝', 'L', '.sku .van-button']) await buyer.tap(text)
  // The buyer pays the sale price of 59 from the batch dialog, not the supply price of 40.
  await buyer.sees('合计：59.00')
  await buyer.tap('提交订单')
  await payFromWallet(buyer, '246810')
  await buyer.sees('支付成功')

  for (const text of ['返回', '待发货']) await lisi.tap(text)
  await lisi.sees('雾蓝 L')
  await lisi.tap('去发货')
  await lisi.type('请填写快递单号', 'SF1029384756')
  for (const text of ['请选择快递公司', '顺丰速运', '确认选择', '确认发货']) await lisi.tap(text)
  await lisi.sees('查看物流')
  expect(lisi.route()).toBe(`${company}/order/list`)

  for (const text of ['查看订单', '查看物流']) await buyer.tap(text)
  await buyer.sees('SF1029384756')
  await buyer.sees('顺丰速运')
})
