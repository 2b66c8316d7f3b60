/*
 * Lets a restaurant and its guest act on one world. The first test takes an order through payment,
 * acceptance, delivery and a partial refund, and each side reloads or pulls down to see what the
 * other did. The second takes a dish off the menu and tries to order it all the same.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { openOffice } from '../scenes/restaurant'
import { takeaway } from '../scenes/takeaway'
import { balancesOf } from '../scenes/wallet'

const balance = async (app: App) => Number((await balancesOf(app)).VT)

test('a guest orders, the restaurant hears it, accepts and sends it; of the money asked back exactly the granted part arrives', async () => {
  const desk = await openOffice('index?id=9')
  await desk.sees('暂无订单~')
  // The wait begins before the guest orders, so the ring can't slip by, and is awaited only after
  // the payment. Replies that name no mp3 don't end it.
  const rings = desk.page.waitForResponse(
    async response => response.url().includes('shop_out_manage/scan_pay_notify') && (await response.text()).includes('mp3'),
    { timeout: 60_000 },
  )
  const guest = await openApp(takeaway('takeaway-detail?cate_id=9'), { signedIn: true, world: desk.world })
  for (const target of ['添加红烧牛肉面', '添加番茄鸡蛋面', '去结算']) await guest.tap(target)
  await guest.sees('科技园')
  await guest.tap('.submit')
  await guest.sees('抵扣')
  // Spreading the string gives single characters, so 246810 becomes six taps: 2, 4, 6, 8, 1 and 0.
  for (const target of ['确认支付', '继续支付', ...'246810', '查看订单']) await guest.tap(target)
  await guest.arrives(takeaway('order-detail'))
  const order_id = new URLSearchParams(guest.route().split('?')[1]).get('id')
  // Read after paying, so that only the refund should separate it from the balance at the end.
  const paid = await balance(guest)

  await rings
  await desk.pullDown()
  await desk.tap('确认接单')
  await desk.sees('待配送(1)')
  await guest.reload()
  await guest.sees('申请退款')

  for (const target of ['订单中心', '已备好货，立即送出', '孙大勇 13600136002', '立即配送']) await desk.tap(target)
  await desk.sees('配送完成')
  await guest.reload()
  await guest.sees('孙大勇')

  await (await guest.person('zhangsan1')).call('take.after_sale', { order_id, refuse_msg: '汤洒了' })
  for (const target of ['[aria-label="商家导航"] button', '售后/退款', '同意退款', '部分退款']) await desk.tap(target)
  await desk.type('请输入退款金额', '8.5')
  await desk.tap('确认退款')
  await desk.sees('退款成功')
  expect(await balance(guest)).toBe(paid + 8.5)
})

test('a dish taken off the menu can no longer be ordered', async () => {
  const app = await openOffice('manage?id=9')
  await app.tap('下架')
  await app.sees('已下架(1)')
  await app.seesNot('红烧牛肉面')
  const guest = await app.person('zhangsan1')
  // Asked directly of the server and not through the page, so hiding the dish from the menu isn't
  // enough to pass.
  expect((await guest.ask('take.cart_add', { shop_id: 9, goods_list: [{ goods_id: 901, goods_num: 2 }] })).code).toBe(0)
})
