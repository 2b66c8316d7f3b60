import { Fields } from '../answer.ts'
import { userNamed } from '../people/users.ts'
import { specsOf } from '../shop/goods-records.ts'
import { shopOf } from '../shop/state.ts'
import { day, hour, minute } from '../time.ts'
import { pastReceipt } from '../wallet/cashier.ts'
import type { World } from '../world.ts'
import { billOf, createOrder, markPaid } from './orders.ts'

/** What zhangsan1 has bought, the oldest first: the clock takes each order to another stage. */
const purchases = [
  { age: 33 * day, goods: [9], payType: 'wallet', isCommented: true },
  { age: 13 * day, goods: [10, 26], payType: 'alipay' },
  { age: 1 * day, goods: [40], payType: 'wechat' },
  { age: 1 * hour, goods: [29], payType: 'wallet' },
  { age: 5 * minute, goods: [27], payType: '' },
]

export function addPastOrders(world: World): void {
  const buyer = userNamed(world, 'zhangsan1')!
  for (const { age, goods, payType, isCommented } of purchases) {
    const goods_list = goods.map(goods_id => ({
      goods_id,
      sku_price_id: specsOf(shopOf(world).goods.find(({ id }) => id === goods_id)!)[0]!.id,
      goods_num: 1,
    }))
    world.ago(age, () => {
      const order = createOrder(new Fields({ goods_list, address_id: 1 }), world, buyer)
      if (typeof order === 'string') throw new Error(order)
      if (payType) markPaid(world, order, payType, pastReceipt(world, buyer.id, billOf(order), payType))
      if (isCommented) for (const line of order.lines) line.commentedAt = world.now()
    })
  }
}
