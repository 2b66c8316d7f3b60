import { Fields } from '../answer.ts'
import type { User } from '../people/users.ts'
import { specsOf } from '../shop/goods-records.ts'
import { anyGoods } from '../shop/state.ts'
import { pastReceipt } from '../wallet/cashier.ts'
import type { World } from '../world.ts'
import { billOf, createOrder, markPaid, type Order } from './orders.ts'

interface Wish {
  /** One piece of each, in its first spec. */
  goods: number[]
  /** What a checkout sends for each line, and for the whole order. */
  line?: object
  order?: object
  /** Empty: it stays unpaid. */
  payType?: string
}

/** For seeds: somebody buys something, to be sent to the first address of the book unless the wish says otherwise. */
export function buy(world: World, buyer: User, { goods, line, order: fields, payType = 'wallet' }: Wish): Order {
  const goods_list = goods.map(id => ({ goods_id: id, sku_price_id: specsOf(anyGoods(world, id))[0]!.id, goods_num: 1, ...line }))
  const order = createOrder(new Fields({ goods_list, address_id: 1, ...fields }), world, buyer)
  if (typeof order === 'string') throw new Error(order)
  if (payType) markPaid(world, order, payType, pastReceipt(world, buyer.id, billOf(order), payType))
  return order
}
