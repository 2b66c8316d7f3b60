/*
 * Runs the cart page against a server whose answers can be refused, delayed or lost. Most cases
 * change a quantity or a tick and then compare three things: the total on screen, the `cart.edit`
 * requests that were sent, and what reaches the checkout. Held replies matter here, because the
 * page shows a change before the server has confirmed it and a reload may arrive in between.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../tests/app'
import { otherPhone } from '../../../tests/scenes/orders'

test('the cart counts lines, keeps the server’s quantity after a refusal, and selects everything again', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.sees('共 1 件商品')
  await app.tap('选择手作粗陶马克杯 350ml')
  await app.sees('全选（0）')
  await app.tap('.van-stepper__plus')
  await app.sees('总计：20.00')
  await app.sees('全选（1）')
  // The refusal concerns the step from 2 to 3. The page reloads the cart afterwards, and the total
  // returns to two pieces at 10.00.
  await app.reply('cart.edit', { code: 0, msg: '库存不足' })
  await app.tap('.van-stepper__plus')
  await app.sees('库存不足')
  await app.sends('cart.index', 3)
  await app.sees('总计：20.00')
})

test('on a slow line nothing is bought or deleted that was just unticked', async () => {
  // The prices lie far apart, 10.00 and 500.00, so the total tells at once which of the two lines
  // is ticked.
  const line = (id: number, title: string, price: string) => ({ id, goods_id: id, goods_num: 1, sku_price_id: id, sku_price: { price, stock: 9 }, goods: { id, title, image: '' } })
  const list = [{ store_id: 4, store_name: '暖屿生活馆', checked: true, cart: [line(1, '杯子', '10.00'), line(2, '手表', '500.00')].map(one => ({ ...one, checked: true })) }]
  const reload = heldReply({ code: 1, data: { list } })
  // The same list is in the phone's storage and in the held reply. The page can therefore be used
  // before the server answers, and the late answer still has both lines ticked.
  const app = await openApp('/pages/index/cart', { signedIn: true, storage: { cartList: list }, replies: { 'cart.index': reload } })
  await app.tap('选择手表')
  await app.sees('总计：10.00')
  reload.release()
  await app.sees('总计：10.00')

  // An untouched cart is selected whole again, but not under a question that was asked before.
  const visit = heldReply({ code: 1, data: { list } })
  // This second held reply belongs to the return from the goods page. It stays open while the
  // question about deleting is asked, and is released under that question.
  await app.reply('cart.index', visit)
  await app.tap('杯子')
  await app.back()
  await app.sees('总计：10.00')
  await app.tap('编辑')
  await app.tap('删除')
  visit.release()
  await app.sees('全选（2）')
  await app.tap('删除')
  expect(await app.sends('cart.edit')).toMatchObject({ cart_list: [1], act: 'delete' })
})

test('lowering the last piece asks before the goods go', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.tap('.van-stepper__minus')
  await app.sees('是否确认从购物车中删除此商品?')
  // Nothing may be sent while the question is open; the deletion goes out after 确定.
  expect(app.sent('cart.edit')).toEqual([])
  await app.tap('确定')
  await app.sees('购物车竟然是空的~')
  expect(app.sent('cart.edit')).toEqual([{ cart_list: [51], value: null, act: 'delete' }])
})

test('with nothing left that can be bought the cart stays open', async () => {
  // This line has neither a price nor a tick, and its `cart_type` makes it invalid, so the
  // checkout has no goods to take.
  const cart = [{ id: 1, goods_id: 32, goods_num: 1, sku_price_id: 3200, cart_type: 'invalid', goods: { id: 32, title: '玻璃杯', image: '' } }]
  const list = [{ store_id: 4, store_name: '暖屿生活馆', cart }]
  const app = await openApp('/pages/index/cart', { signedIn: true, replies: { 'cart.index': { code: 1, data: { list } } } })
  await app.tap('结算')
  await app.sees('商品已失效')
  expect(app.route()).toBe('/pages/index/cart')
})

test('a line that others have outbought goes down to what is left', async () => {
  const { world, call, order } = await otherPhone()
  // Eight pieces at 10.00 make the 80.00 below. The other phone then orders seven, and one tap on
  // minus lands at 2 instead of 7, which makes 20.00.
  await call('cart.edit', { cart_list: [51], value: 8, act: 'change' })
  await order([{ goods_id: 25, sku_price_id: 9, goods_num: 7 }])
  const app = await openApp('/pages/index/cart', { signedIn: true, world })
  await app.sees('总计：80.00')
  await app.tap('.van-stepper__minus')
  await app.sees('总计：20.00')
  expect(await app.page.locator('.van-stepper__input').inputValue()).toBe('2')
  expect(app.sent('cart.edit')).toMatchObject([{ value: 2 }])
})

test('without network the cart doesn’t pretend to be empty, and a tap on it isn’t lost in silence', async () => {
  const app = await openApp('/pages/index/cart', { signedIn: true, replies: { 'cart.index': 'offline', 'cart.edit': 'offline' } })
  await app.sees('加载失败')
  // Passing `undefined` lifts the offline reply for `cart.index`, while `cart.edit` stays offline
  // for the tap on plus.
  await app.reply('cart.index', undefined)
  await app.tap('加载失败，点击重试')
  await app.sees('手作粗陶马克杯')
  await app.tap('.van-stepper__plus')
  await app.sees('网络不给力')
  await app.sees('总计：10.00')
})

test('on a slow line the checkout gets the pieces that were pressed', async () => {
  // `reload` holds the cart that is fetched after the first change, and `change` holds the answer
  // to the second. With both open, an older quantity could overwrite a newer one.
  const [reload, change] = [heldReply(), heldReply()]
  const app = await openApp('/pages/index/cart', { signedIn: true })
  await app.sees('总计：10.00')
  await app.reply('cart.index', reload)
  await app.tap('.van-stepper__plus')
  await app.sees('总计：20.00')
  await app.reply('cart.edit', change)
  await app.tap('.van-stepper__plus')
  await app.sends('cart.edit', 2)
  reload.release()
  await app.tap('.van-stepper__plus')
  await app.tap('结算')
  // The page hasn't moved on, because the change to 3 is still unanswered. The order request
  // follows once `change` is released.
  expect(app.route()).toBe('/pages/index/cart')
  change.release()
  expect(await app.sends('order.pre_v4')).toMatchObject({ goods_list: [{ goods_id: 25, goods_num: 3 }] })
  // Plus was pressed three times, but the last press, made while the second change was pending,
  // sent nothing. The order therefore carries 3 pieces.
  expect(app.sent('cart.edit').map(({ value }) => value)).toEqual([2, 3])
})
