/*
 * Checks the rules for cart, order form and order status on plain values, without an app or a
 * server. Tables pair each input with its answer, and the last rows of a table tend to be the
 * edges: a limit just reached, nothing missing, nothing on offer.
 */
import { expect, test } from 'vitest'
import { mayAddOne, shortfallOf } from './cart-rules'
import { pickupTime } from './order-form-rules'
import { actionsOf, listNote, statusHead } from './order-rules'

// 20 less 12.5 leaves 7.5. Reaching the minimum exactly gives undefined, not '0', and a shop of
// kind 2 has no shortfall even at 5.
test.each([
  [1, '12.5', '7.5'],
  [1, '19.9', '0.1'],
  [1, '20.00', undefined],
  [2, '5', undefined],
])('a shop of the kind %s with a minimum of 20 misses, at %s, %s', (store, goods_money, missing) => {
  expect(shortfallOf({ store }, { min_expend: '20', goods_money })).toBe(missing)
})

// An empty limit means no limit, while 0 is a real one that forbids even the first portion. Text
// and number limits count alike.
test.each([
  ['', 50, true],
  [3, 2, true],
  ['3', 3, false],
  [0, 0, false],
])('with the limit "%s" and %s portions, one more is allowed: %s', (max_buy_num, cart_num, isAllowed) => {
  expect(mayAddOne({ max_buy_num, cart_num })).toBe(isAllowed)
})

test('a chosen pickup time holds while it is on offer, and gives way to the first one after that', () => {
  const days = [
    { note: '今天', times: [{ time: '21:30', ts: 1 }] },
    { note: '明天', times: [{ time: '09:00', ts: 2 }] },
  ]
  // No time has ts 7, so the first on offer, ts 1, takes its place; without any days there is
  // nothing to fall back on.
  expect([pickupTime(days, 2)?.note, pickupTime(days, 7)?.ts, pickupTime([], 2)]).toEqual(['明天', 1, undefined])
})

/**
 * Only 0 makes a pickup; 1 and 2 are both deliveries and differ in who brings the order.
 */
const order = (status_code: string, dispatch_types: number) => {
  return { status_code, dispatch_types, dispatch_type: dispatch_types ? 'store' : 'selfetch', status_name: '名', status_desc: '述' }
}

test.each([
  ['nopay', 2, 'cancel callShop', '倒计时结束将自动取消'],
  ['waitreceive', 0, 'cancel callShop navigate', '确认接单中，请耐心等待'],
  ['nosend', 0, 'refund callShop navigate', '请在预订时间内取回自己的商品'],
  ['nosend', 1, 'refund callShop', '商家已接单，正在备货中请耐心等待'],
  ['nosend', 2, 'refund callShop callRider', undefined],
  ['noget', 1, 'refund callShop', '请保持电话畅通'],
  ['refund_ing', 2, 'callShop', '等待商家退款中'],
  ['nocomment', 2, 'callShop', '订单已完成'],
])('an order in "%s", brought by %s, offers %s', (code, bringer, actions, note) => {
  // The lists are compared in order, so swapping two buttons fails as well.
  expect(actionsOf(order(code, bringer)).map(({ action }) => action)).toEqual(actions.split(' '))
  expect(statusHead(order(code, bringer))?.note).toBe(note)
})

test('a waiting refund is noted on its own tab only', () => {
  expect(['aftersale', 'all'].map(tab => listNote(order('refund_ing', 1), tab))).toEqual(['待确认退款', ''])
})
