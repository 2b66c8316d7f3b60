/*
 * Opens the goods list with prepared server replies, taps the cart controls on its one card, and
 * checks both what is sent and what the card then shows. `openList` adds a test's own replies to
 * the list's reply. A `cartList` in storage lets the card begin with pieces already in the cart.
 */
import { expect, test } from 'vitest'
import { openApp, pagedReply, type AppOptions } from '../../../tests/app'

const mug = {
  id: 25,
  title: '粗陶杯',
  image: '',
  price: '10.00',
  is_sku: false,
  sku_price: [{ id: 9, goods_id: 25, price: '10.00', stock: 9 }],
  activity_type: '',
  cart_status: 1,
}
const listOf = (goods: object) => pagedReply([goods])
/**
 * Goods 25 and spec 9 are those of `mug`. The cart's own entry is 51, the id that a deletion
 * sends.
 */
const cartWith = (goods_num: number) => ({
  code: 1,
  data: { list: [{ store_id: 4, store_name: '', cart: [{ id: 51, goods_id: 25, sku_price_id: 9, goods_num }] }] },
})
const openList = (goods: object, options: AppOptions = {}) =>
  openApp('/pages/goods/list', { signedIn: true, ...options, replies: { 'goods.lists': listOf(goods), ...options.replies } })

test('the cart button adds one piece, and the card then counts it', async () => {
  const app = await openList(mug, { signedIn: 'lisi2024' })
  await app.tap('加入购物车')
  await app.find('.quantity-box').waitFor()
  expect(app.sent('cart.add')).toEqual([
    { goods_list: [{ goods_id: 25, goods_num: 1, sku_price_id: 9, goods_price: '10.00' }], from: 'goods' },
  ])
  await app.tap('.van-stepper__plus')
  await app.seesNot('加载中')
  await app.sees('2')
  expect(app.sent('cart.edit')).toHaveLength(1)
})

test('after a refused change the card shows what the server holds', async () => {
  const app = await openList(mug, {
    storage: { cartList: cartWith(2).data.list },
    replies: { 'cart.edit': { code: 0, msg: '手慢了' }, 'cart.index': cartWith(5) },
  })
  await app.tap('.van-stepper__plus')
  // The card began at 2 and the refused tap asked for 3, so 5 can come only from the reply to
  // `cart.index`.
  await expect.poll(() => app.page.locator('.van-stepper__input').inputValue()).toBe('5')
})

test('less than one piece asks first, and changes nothing by itself', async () => {
  const app = await openList(mug, { storage: { cartList: cartWith(1).data.list } })
  await app.tap('.van-stepper__minus')
  await app.sees('是否确认从购物车中删除此商品?')
  await app.tap('取消')
  // Looked at before the second tap, whose confirmed deletion goes through `cart.edit` too.
  expect(app.sent('cart.edit')).toEqual([])
  await app.tap('.van-stepper__minus')
  await app.tap('确定')
  expect(await app.sends('cart.edit')).toEqual({ cart_list: [51], value: null, act: 'delete' })
  await app.find('.quantity-box').waitFor({ state: 'detached' })
})

test.for([
  { name: 'with one spec', is_sku: false },
  { name: 'with several specs', is_sku: true },
])('goods of a promotion $name are bought on their own page, never added from a card', async ({ is_sku }) => {
  // With `activity_type` empty, the same tap on `mug` sends `cart.add`, as the first test shows.
  const app = await openList({ ...mug, is_sku, activity_type: 'seckill' })
  await app.tap('加入购物车')
  await app.arrives('/pages/goods/detail?id=25')
  expect(app.sent('cart.add')).toEqual([])
})
