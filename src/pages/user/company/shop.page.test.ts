/*
 * Drives the shop directory and the shop fronts through an app that each test opens for itself,
 * judging by the texts on screen, the route and the requests sent. A held reply stays back until
 * its release, so that a test can act while the page still waits. The shop comes from the link or
 * from storage, and several tests guard against mixing up two shops or two categories.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../../tests/app'
import { company } from '../../../../tests/scenes/company'

test('the directory asks for its companies after the categories, and a pull-down returns to the first tab', async () => {
  const categories = heldReply()
  const app = await openApp(company, { signedIn: true, replies: { 'company.company_cate': categories } })
  await app.sends('company.company_cate')
  await app.sees('全部分类')
  // The categories are asked for but still held here, so a list request by now would have gone out
  // without knowing its category.
  expect(app.sent('company.company_list')).toEqual([])
  categories.release()
  await app.tap('食品生鲜')
  await app.sees('田野鲜生旗舰店')
  await app.pullDown()
  await app.sees('暖屿生活馆')
  expect(app.sent('company.company_list').map(({ cate_id }) => cate_id)).toEqual([1, 2, 1])
})

test('a shop front that comes back into view leads to its own goods again', async () => {
  const app = await openApp(`${company}/shop_index?id=4`, { signedIn: true })
  await app.sees('暖屿生活馆')
  // Changing only the hash keeps the app loaded, so the front of shop 4 is returned to, not built
  // from a fresh load. Its goods link must then lead to shop 4 again, not to shop 1.
  await app.page.evaluate(path => (location.hash = path), `${company}/shop_index?shop_id=1`)
  await app.sees('田野鲜生旗舰店')
  await app.page.goBack()
  await app.sees('暖屿生活馆')
  await app.tap('全部商品')
  await app.sees('暖屿生活馆 综合推荐')
  await app.sees('手作粗陶马克杯')
  await app.seesNot('苹果')
})

test('a search stays inside the category of the shop that it began in', async () => {
  const app = await openApp(`${company}/shop_sort`, { signedIn: true, storage: { shop_id: 4 } })
  await app.tap('餐厨用品')
  await app.sees('平底锅')
  await app.seesNot('店铺首页')
  await app.type('搜索店铺内商品', '杯')
  await app.seesNot('平底锅')
  await app.sees('马克杯')
  await app.seesNot('保温杯')
})

test('the shop front puts a goods into the cart', async () => {
  const app = await openApp(`${company}/shop_index?shop_id=4`, { signedIn: true })
  await app.tap('.goods-card:has-text("平底锅") [aria-label=加入购物车] svg')
  expect(await app.sends('cart.add')).toMatchObject({ from: 'goods', goods_list: [{ goods_id: 26, sku_price_id: 2600, goods_num: 1 }] })
})

test('the banner of a shop with lucky bags leads to them', async () => {
  const app = await openApp(`${company}/shop_index?shop_id=4`, { signedIn: true })
  await app.tap('店铺福袋')
  await app.arrives('/pages/wallet/asset/bag?shop_type=3&shop_id=4')
})

test('a shop without reductions never passes off the goods of all shops as reduced', async () => {
  // Held over the tap, so the page has to wait for the ids. With no reduced goods the link names
  // goods 0, which keeps the list from showing everything.
  const goods = heldReply({ code: 1, data: { list: [], full_reduce_ids: '' } })
  const app = await openApp(`${company}/shop_index?shop_id=4`, { signedIn: true, replies: { 'company.home_goods_list': goods } })
  await app.tap('满减')
  await app.arrives(`${company}/shop_index`)
  goods.release()
  await app.arrives('/pages/activity/discounts/list?type=company&goods_ids=0')
})
