/*
 * Plays the guests of a restaurant, both those who order while someone watches the desk and those
 * of the past days. Each order is built by guestOrders, which chooses guest, meal, remark and home
 * from the number of orders so far, without chance. The live side runs on a timer that renews
 * itself until a condition stops it. The past side sets the world's clock back for each step and
 * uses the same order functions as the desk, so old orders go through the same stages as new ones.
 */
import { cast } from '../people/data/cast.ts'
import { addresses } from '../people/data/addresses.ts'
import type { Restaurant, TakeawayOrder } from '../takeaway/model.ts'
import { acceptOrder, askForRefund, cancelOrder, completeOrder, grantRefund, sendOrder } from '../takeaway/orders.ts'
import { dishesOnSale, restaurantOf } from '../takeaway/restaurants.ts'
import { sampleOrder } from '../takeaway/sample-orders.ts'
import { takeawayOf } from '../takeaway/state.ts'
import { day, hour, minute } from '../time.ts'
import { announce } from '../wallet/notices.ts'
import { defineState, type World } from '../world.ts'
import { ordersOf } from './order-rows.ts'

// The guests of the restaurants that have an owner.

const meals = [[2], [1, 1], [1, 0, 1, 0, 0, 0, 1, 0, 2, 0, 1], [1, 0, 0, 2], [2, 1, 0, 0, 0, 0, 1], [1, 0, 0, 0, 1, 0, 0, 0, 0, 1]]
const remarks = ['', '不要香菜，多放辣', '', '面和汤分开装，谢谢', '到了请打电话']
const homes = ['海岸花园3栋1202室', '文心大厦A座9楼', '桂庙新村27号', '滨海之窗6栋503室']

function guestOrders(world: World, shop: Restaurant, way: TakeawayOrder['way']): TakeawayOrder {
  // The lists have different lengths, so the mix changes from order to order. Turn 18 takes guest
  // 1, meal 0, remark 3 and home 2, counted from 0. The guests need at least 17 entries in cast.
  const turn = ordersOf(world, shop).length
  const guest = cast[turn % 17]!
  const order = sampleOrder(world, { userId: guest.id, shopId: shop.id, way, counts: meals[turn % meals.length], remark: remarks[turn % 5] })
  order.receiver = { consignee: guest.nickname, phone: guest.mobile }
  // The address is a copy with another home in it, so the shared entry stays as it is. An order to
  // fetch gets none.
  if (way === 'store') order.address = { ...addresses[0]!, address: homes[turn % homes.length]!, detail: '' }
  return order
}

/**
 * Holds the shops whose timer is running, for each world apart. Without it every look at the desk
 * would start another chain of guests.
 */
const expectingOf = defineState(() => new Set<Restaurant>())
const mostWaiting = 8

/** A look at the desk brings a new order three minutes later, and that one the next, until enough of them wait. */
export function expectGuests(world: World, shop: Restaurant): void {
  if (!world.isLivedIn || expectingOf(world).has(shop)) return
  expectingOf(world).add(shop)
  world.after(3 * minute, () => {
    // This must come before the call at the end, which would otherwise find the shop still in the
    // set and return at once.
    expectingOf(world).delete(shop)
    const waiting = ordersOf(world, shop).filter(({ stage }) => stage === 'waitreceive').length
    // A shop that does not deliver gets only orders to fetch. One that offers both gets them when
    // 0, 3 or 6 orders wait.
    const isPickup = shop.delivery === 'none' || (shop.offersPickup && waiting % 3 === 0)
    // Asked when the timer fires, not when it is set, so closing the shop meanwhile counts. The
    // chain then ends, and the next look at the desk can start a new one.
    if (!shop.isOpen || waiting >= mostWaiting || !dishesOnSale(world, shop).length) return
    guestOrders(world, shop, isPickup ? 'selfetch' : 'store')
    announce(world, { userId: shop.ownerId!, kind: 'order' })
    expectGuests(world, shop)
  })
}

/** 一碗好面 has been open for a while. */
export function addPastBusiness(world: World): void {
  const shop = restaurantOf(world, 9)
  const steps = {
    accept: (order: TakeawayOrder) => acceptOrder(world, order),
    // The couriers take turns by order id, so the shop needs two of them.
    send: (order: TakeawayOrder) => sendOrder(world, order, shop.couriers[order.id % 2]!),
    complete: (order: TakeawayOrder) => completeOrder(world, order),
    cancel: (order: TakeawayOrder) => cancelOrder(world, order, { by: 'shop', reason: '牛肉已售完' }),
    withdraw: (order: TakeawayOrder) => cancelOrder(world, order, { by: 'guest', reason: '顾客取消订单' }),
    regret: (order: TakeawayOrder) => askForRefund(world, order, '点错了，想重新下单'),
    refund: (order: TakeawayOrder) => grantRefund(world, order),
  }

  /** Each step follows the one before it after five minutes. */
  function play(ago: number, way: TakeawayOrder['way'], ...names: (keyof typeof steps)[]): void {
    const order = world.ago(ago, () => guestOrders(world, shop, way))
    // With a start 20 hours ago, accept falls at 19:55 hours ago, regret at 19:50 and refund at
    // 19:45. The start must lie more than five minutes back for each step, or the last ones would
    // land in the future.
    names.forEach((name, place) => world.ago(ago - (place + 1) * 5 * minute, () => steps[name](order)))
  }

  // The oldest come first because guestOrders counts the orders before it: another sequence would
  // give them other guests and meals.
  for (let days = 12; days > 0; days--) play(days * day, 'store', 'accept', 'send', 'complete')
  play(30 * hour, 'store', 'withdraw')
  play(20 * hour, 'selfetch', 'accept', 'regret', 'refund')
  play(100 * minute, 'store', 'cancel')
  play(80 * minute, 'store', 'accept', 'send', 'complete')
  play(60 * minute, 'selfetch', 'accept', 'complete')
  play(25 * minute, 'store', 'accept', 'regret')
  play(18 * minute, 'store', 'accept', 'send')
  play(12 * minute, 'selfetch', 'accept')
  play(9 * minute, 'store', 'accept')
  play(4 * minute, 'store')
  play(minute, 'selfetch')
  // At the busiest it calls a rider, who goes on by themselves.
  const rushed = guestOrders(world, shop, 'store')
  // Set before the order is accepted, so that acceptOrder already sees a rider's order. The desk
  // then refuses to send or finish it.
  rushed.delivery = 'rider'
  steps.accept(rushed)

  const { sections, dishes, promotions } = takeawayOf(world)
  // The lock keeps this section from being renamed or deleted in the menu answers, and the dish
  // below starts on the shelf of those taken down.
  sections.find(({ id }) => id === 903)!.isLocked = true
  dishes.find(({ id }) => id === 906)!.isOnSale = false
  // Both promotions ended 30 days ago by the clock alone, so they show as over although isEnded is
  // false.
  const past = { shopId: shop.id, from: world.now() - 60 * day, until: world.now() - 30 * day, isEnded: false }
  promotions.push(
    { ...past, id: world.newId(), type: 'cash', name: '招牌面尝鲜', tiers: [{ enough: '30', amount: '5' }], dishIds: [901, 904] },
    { ...past, id: world.newId(), type: 'newcomer', name: '', tiers: [{ enough: '20', amount: '3' }] },
  )
}
