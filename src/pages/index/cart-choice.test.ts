/*
 * Checks the cart's choice logic as plain functions, without an app. Small builders make shops and
 * lines that are ticked unless told otherwise, so a case names just what differs. The table runs
 * `chooseForCheckout` over mixtures of valid, invalid and promotional lines, and the last test
 * follows the ticks between a shop and its lines.
 */
import { expect, test } from 'vitest'
import type { CartGroup, CartLine } from '@/records/cart'
import { chooseForCheckout, toggleGroup, toggleLine } from './cart-choice'

const line = (id: number, more: Partial<CartLine> = {}): CartLine => ({
  id,
  goods_id: id,
  goods_num: 3,
  sku_price_id: id * 10,
  sku_price: { price: '2.50', stock: 9 },
  checked: true,
  ...more,
})
const group = (cart: CartLine[], more: Partial<CartGroup> = {}): CartGroup => ({ store_id: 4, store_name: '暖屿', cart, checked: true, ...more })

const activity = { cart_type: 'activity' }
const invalid = { cart_type: 'invalid' }
const left = { checked: false }

test.each<[what: string, groups: CartGroup[], goods: number[], notice: string]>([
  ['chosen lines of all shops, in their order', [group([line(1), line(2, left)]), group([line(3)])], [1, 3], ''],
  ['an invalid line stays behind', [group([line(1, invalid), line(2)])], [2], '商品已失效'],
  ['nothing but invalid lines', [group([line(1)], invalid)], [], '商品已失效'],
  ['a promotion alone', [group([line(1, activity), line(2, left)])], [1], ''],
  ['a promotion beside other goods', [group([line(1, activity)]), group([line(2)])], [], '活动商品只能单独购买'],
  ['a promotion that nobody chose', [group([line(1, { ...activity, ...left }), line(2), line(3)])], [2, 3], ''],
])('the checkout gets %s', (_what, groups, goods, notice) => {
  const choice = chooseForCheckout(groups)
  expect(choice.goodsList.map(({ goods_id }) => goods_id)).toEqual(goods)
  expect(choice.notice).toBe(notice)
})

test('a line travels with its shop, and costs 0 when the server names no price', () => {
  expect(chooseForCheckout([group([line(1, { sku_price: null })])]).goodsList).toEqual([
    { goods_id: 1, sku_price_id: 10, goods_price: 0, goods_num: 3, shopId: 4, shopName: '暖屿' },
  ])
})

test('a shop is chosen exactly when all its lines are', () => {
  const shop = group([line(1), line(2)])
  toggleLine(shop, shop.cart[0]!)
  expect(shop.checked).toBe(false)
  toggleGroup(shop)
  expect(shop.cart.map(({ checked }) => checked)).toEqual([true, true])
  // Everything is ticked here, so this unticks the shop and both lines. Ticking the first line
  // leaves the shop unticked, and the second one completes it.
  toggleGroup(shop)
  toggleLine(shop, shop.cart[0]!)
  toggleLine(shop, shop.cart[1]!)
  expect(shop.checked).toBe(true)
})
