/*
 * Follows buying from the cart or straight from a set meal to the cashier. Some tests begin with a
 * cart or an order made through the same guest's world, so that the page meets records already
 * there. The rest is about timing and counts: a change under way, a double click, a lost answer.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, person } from '../../../../tests/app'
import { fillCart } from '../../../../tests/scenes/vouchers'

async function openCart(...mealIds: number[]) {
  const guest = await person()
  await fillCart(guest, ...mealIds)
  return openApp('/pages/user/food/cart', { signedIn: true, world: guest.world })
}

test('what is marked for buying is not marked for deleting', async () => {
  // The first two meals belong to the shop tapped for buying, the third to another. Marking the
  // third for deletion must leave "结算( 2 )" as it was, and only 2201 may be sent for deletion.
  const app = await openCart(2101, 2102, 2201)
  await app.tap('结算( 0 )')
  await app.sees('请选择商品去结算')
  await app.tap('李记茶楼')
  await app.sees('合计: 138.9 共2件 已优惠:￥65.1')
  await app.tap('编辑')
  await app.tap('选择牛肉面单人餐')
  await app.tap('取消')
  await app.sees('结算( 2 )')
  await app.tap('编辑')
  await app.tap('删除( 1 )')
  await app.tap('删除')
  expect(await app.sends('shops.care_del')).toEqual({ goods_id: [2201] })
  await app.seesNot('巷子口面馆')
})

test('a refused count goes back, and settling waits for a change that is under way', async () => {
  const app = await openCart(2101)
  await app.tap('全选')
  await app.reply('shops.care_add', { code: 0, msg: '每人限购一份' })
  await app.tap('增加数量')
  await app.sees('每人限购一份')
  expect(await app.find('.quantity-box input').inputValue()).toBe('1')

  // While this change is held, a tap on settling must send no request for it. After the release
  // the order goes on with the new count of 2, not the old 1.
  const slow = heldReply({ code: 1 })
  await app.reply('shops.care_add', slow)
  await app.tap('增加数量')
  await app.sends('shops.care_add', 2)
  await app.tap('结算( 1 )')
  await app.seesNot('结算( 1 )')
  expect(app.sent('shops.care_pre')).toEqual([])
  slow.release()
  await app.sees('共2件')
  await app.arrives('/pages/user/food/order_ti')
})

test('three cost three times one, also after a look at the cashier', async () => {
  const app = await openApp('/pages/user/food/order_ti?product_id=2201', { signedIn: true })
  await app.tap('增加数量')
  await app.sees('共 2 件')
  await app.tap('增加数量')
  await app.sees('共 3 件')
  // A double click must still make one order, which the last line of the test counts.
  await app.find('.total-foot .van-button').dblclick()
  await app.arrives('/pages/order/payment/pay')
  await app.sees('支付剩余时间')
  await app.tap('返回')
  await app.tap('退出')
  expect(await app.sends('user.pre', 2)).toMatchObject({ goods_num: 3 })
  // Three at 25 make 75.00. The count has to survive the return from the cashier, where the price
  // is asked for again.
  await app.sees('小计 ￥75.00')
  await app.sees('合计 75.00 已优惠￥39 共 3 件')
  expect(app.sent('user.customer_order')).toHaveLength(1)
})

test('an order whose answer is lost is found, and not taken for an earlier one like it', async () => {
  const guest = await person()
  const earlier = await guest.call('user.customer_order', { goods_id: 2201, goods_num: 1 })
  const replies = { 'user.customer_order': 'lost' } as const
  const app = await openApp('/pages/user/food/order_ti?product_id=2201', { signedIn: true, world: guest.world, replies })
  await app.tap('.total-foot .van-button')
  await app.arrives('/pages/order/payment/pay')
  const { data } = await guest.call('shops.shop_online_order', { type: 'nopay' })
  // Both unpaid orders are for one piece of the same meal, the newer first. The route must hold
  // the newer number, not that of the order made beforehand.
  expect(data.map(({ order_sn }) => order_sn)).toEqual([expect.any(String), earlier])
  expect(app.route()).toContain(data[0]!.order_sn)
})
