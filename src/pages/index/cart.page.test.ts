import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('the cart counts lines, keeps the server’s quantity after a refusal, and selects everything again', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.sees('共 1 件商品')
  await app.tap('选择手作粗陶马克杯 350ml')
  await app.sees('全选（0）')
  await app.tap('.van-stepper__plus')
  await app.sees('总计：20.00')
  await app.sees('全选（1）')
  await app.reply('cart.edit', { code: 0, msg: '库存不足' })
  await app.tap('.van-stepper__plus')
  await app.sees('库存不足')
  await app.sends('cart.index', 3)
  await app.sees('总计：20.00')
})

test('lowering the last piece asks before the goods go', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.tap('.van-stepper__minus')
  await app.sees('是否确认从购物车中删除此商品?')
  expect(app.sent('cart.edit')).toEqual([])
  await app.tap('确定')
  await app.sees('购物车竟然是空的~')
  expect(app.sent('cart.edit')).toEqual([{ cart_list: [51], value: null, act: 'delete' }])
})

test('with nothing left that can be bought the cart stays open', async () => {
  const cart = [{ id: 1, goods_id: 32, goods_num: 1, sku_price_id: 3200, cart_type: 'invalid', goods: { id: 32, title: '玻璃杯', image: '' } }]
  const list = [{ store_id: 4, store_name: '暖屿生活馆', cart }]
  const app = await openApp('/pages/index/cart', { signedIn: true, replies: { 'cart.index': { code: 1, data: { list } } } })
  await app.tap('结算')
  await app.sees('商品已失效')
  expect(app.route()).toBe('/pages/index/cart')
})
