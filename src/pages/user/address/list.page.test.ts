/*
 * Opens the address book from an order form and on its own, with server answers swapped between
 * steps. Going back from the book carries its latest state to the form, and a save is held until
 * its page is gone.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../../tests/app'
import { checkoutPage } from '../../../../tests/scenes/orders'

const mug = { goods_id: 25, sku_price_id: 9, goods_num: 1, goods_price: '10.00' }

test('an order form gets the address that was tapped, and learns that none is left, but not from an answer without data', async () => {
  const app = await openApp(checkoutPage('confirm_cart', mug), { signedIn: true })
  await app.tap('张三')
  await app.tap('张妈妈')
  await app.sees('广东省深圳市福田区莲花北村15栋302室')

  await app.reply('address.list', { code: 1, data: null })
  await app.tap('张妈妈')
  await app.sees('重新加载')
  await app.back()
  // An empty list is a real answer, so the form drops its address on return; the null above only
  // offered to load again.
  await app.reply('address.list', { code: 1, data: [] })
  await app.tap('张妈妈')
  await app.sees('还没有收货地址')
  await app.back()
  await app.sees('请选择收货地址')
})

test('a save that is answered late closes no other page, and the book shows it', async () => {
  const saving = heldReply()
  const app = await openApp('/pages/user/address/list', { signedIn: true, replies: { 'address.edit': saving } })
  await app.tap('编辑张三的地址')
  await app.type('请填写收货人姓名', '张三丰')
  await app.tap('保存收货地址')
  await app.sends('address.edit')
  await app.back()
  await app.arrives('/pages/user/address/list')
  // The edit page has already been left, so a success that steps back once more would leave the
  // list.
  saving.release()
  await app.sees('张三丰')
  expect(app.route()).toBe('/pages/user/address/list')
})
