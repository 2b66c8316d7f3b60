/*
 * Puts ready-made orders into a world without going through a cart. Each is placed and, unless
 * told otherwise, paid by the same functions that real orders use. The seeding then repeats this
 * at several moments in the past, so that one guest has orders in different stages.
 */
import { addressBookOf } from '../people/addresses.ts'
import { day, hour, minute } from '../time.ts'
import { pastReceipt } from '../wallet/cashier.ts'
import type { World } from '../world.ts'
import type { TakeawayOrder } from './model.ts'
import { askForRefund, billOf, cancelOrder, closeReviewedOrder, payOrder, placeOrder } from './orders.ts'
import { dishesOnSale, restaurantOf } from './restaurants.ts'

interface SampleOrder {
  userId: number
  shopId: number
  way?: TakeawayOrder['way']
  /** Portions of the menu's first dish, of its second, and so on. */
  counts?: number[]
  remark?: string
  isPaid?: boolean
}

/** An order without a cart and a cashier. It goes to the guest's first address, or to one in the sample town. */
export function sampleOrder(world: World, { userId, shopId, way = 'store', counts = [2], remark, isPaid = true }: SampleOrder) {
  const shop = restaurantOf(world, shopId)
  // A count's place is the dish's place on the menu, and 0 or a missing entry skips it: [1, 0, 1]
  // takes the first and the third dish.
  const lines = dishesOnSale(world, shop).flatMap((dish, place) => (counts[place] ? { dish, count: counts[place] } : []))
  const address = addressBookOf(world).find(one => one.userId === userId) ?? addressBookOf(world)[0]
  const order = placeOrder(world, { userId, shop, lines, way, address }, { remark })
  // The receipt is made from the order's bill, so the order has to be placed before it can be
  // paid.
  if (isPaid) payOrder(world, order, pastReceipt(world, userId, billOf(order)))
  return order
}

/** zhangsan1 has ordered before. */
export function seedOrders(world: World): void {
  const order = (details: Omit<SampleOrder, 'userId'>) => sampleOrder(world, { userId: 7, ...details })
  // Only the placing happens nine days back; the closing runs outside that callback.
  closeReviewedOrder(world, world.ago(9 * day, () => order({ shopId: 14, counts: [1, 1] })))
  world.ago(6 * day, () => cancelOrder(world, order({ shopId: 11, counts: [1] }), { by: 'guest', reason: '顾客取消订单' }))
  world.ago(4 * day, () => {
    // The inner call makes the order 20 seconds older than the refund request that follows.
    const unwanted = world.ago(20, () => order({ shopId: 13, counts: [1] }))
    askForRefund(world, unwanted, '地址填错了')
  })
  world.ago(day, () => order({ shopId: 15, way: 'selfetch', counts: [1, 0, 1] }))
  world.ago(3 * hour, () => order({ shopId: 11, counts: [1, 0, 1, 1, 1], remark: '少辣，放前台就好' }))
  // Left unpaid and only a minute old, so it still waits for payment.
  world.ago(minute, () => order({ shopId: 12, counts: [1, 1], isPaid: false }))
}
