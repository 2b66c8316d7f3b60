/*
 * Drives the page of nearby shops, and the category, search and area pages around it, in an opened
 * app with replies that can be held back. Most checks read the requests that were sent rather than
 * the screen alone, since the question is which place, distance and category the app asks with.
 * The stored place and the phone's position lie in different cities, so the shop that appears
 * tells which of them was used.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, person, type AppOptions } from '../../../tests/app'

const page = '/pages/user/nearby'
const here = { lat: 22.54, lng: 113.94 }
const chosen = { title: '北京路步行街', location: { lat: 23.1246, lng: 113.2696 } }
const position = { latitude: 22.54, longitude: 113.94 }

test('without any place the line asks for the position, which then gives the title and the distances', async () => {
  const app = await openApp(page, { position })
  await app.sees('点击获取定位...')
  expect(await app.sends('user.nearByShop')).toMatchObject({ lat: '', lng: '', range: null, cate_id: 0, page: 1 })
  await app.tap('点击获取定位...')
  await app.seesNot('点击获取')
  expect(await app.screen()).not.toContain('广东省')
  // The first request went out with an empty latitude, so only the last one counts. A precision of
  // 1 accepts a difference below 0.05.
  await expect.poll(() => app.sent('user.nearByShop').at(-1)!.lat).toBeCloseTo(22.54, 1)
  expect(app.route()).toBe(page)
})

test('a stored place that cannot be read keeps the first waiting title while the position is refused', async () => {
  // This shop_info has a title but no location, so its title must not pass for a chosen place.
  const app = await openApp(page, { storage: { ...here, shop_info: { title: '坏了' } } })
  await app.sees('李记茶楼')
  await app.sees('点击获取当前定位...')
})

test('the first list on a slow line shows before the one for the reported place is asked for', async () => {
  const list = heldReply({ code: 1, data: { store_list: { current_page: 1, last_page: 1, data: [{ id: 1, name: '慢慢茶楼' }] } } })
  const app = await openApp(page, { replies: { 'user.nearByShop': list } })
  await app.sends('user.indexLocation')
  // The place has been reported by now while the first list is still held. A second request here
  // would mean that the report had overtaken the list.
  expect(app.sent('user.nearByShop')).toHaveLength(1)
  list.release()
  await app.sees('慢慢茶楼')
  await app.sends('user.nearByShop', 2)
})

/** Opens the link with the app's own script held up: until `startApp`, only index.html can ask. */
async function openLink(options: AppOptions) {
  const script = heldReply()
  const app = await openApp(page, {
    ...options,
    // Once the place is stored, the list is asked for again.
    replies: { 'user.indexLocation': heldReply() },
    // The request for the app's script goes on only when the held reply is released, which is why
    // startApp is nothing but that release.
    before: phone => phone.holdsUp(/assets\/index-[^/]+\.js/, route => script.released.then(() => route.continue())),
  })
  // Both early requests have to be out before the app may start, or they couldn't be told from the
  // app's own.
  await expect.poll(() => [app.sent('user.nearByShop').length, app.sent('user.shopCate').length]).toEqual([1, 1])
  return { app, startApp: script.release }
}

test.each<[string, AppOptions, string, object]>([
  ['a visitor without a place', {}, '李记茶楼', { lat: '', lng: '' }],
  ['a member at their last position', { signedIn: true, storage: here }, '李记茶楼', here],
  ['a member with a chosen place', { signedIn: true, storage: { ...here, shop_info: chosen } }, '西关茶居', chosen.location],
])('a link asks once for the shops, before the app itself is there: %s', async (_, options, shop, place) => {
  const { app, startApp } = await openLink(options)
  startApp()
  await app.sees(shop)
  // Comparing the whole list also proves that the app, once started, used the early answer and
  // didn't ask again.
  expect(app.sent('user.nearByShop')).toEqual([{ ...place, range: null, cate_id: 0, page: 1 }])
  expect(app.sent('user.shopCate')).toHaveLength(1)
})

test('what was asked early for one person is not shown to the next', async () => {
  const { app, startApp } = await openLink({ signedIn: true })
  const { token } = await person('lisi2024', app.world)
  // The token changes after the early requests and before the app starts, so the answers that are
  // waiting belong to somebody else.
  await app.page.evaluate(next => localStorage.setItem('token', JSON.stringify(next)), token)
  startApp()
  // One early request and one by the app itself, for the person who is signed in now.
  await app.sends('user.nearByShop', 2)
  await app.sends('user.shopCate', 2)
})

test('the chosen place comes before the position, until the person has the phone located again', async () => {
  // All three sources are given at once: a chosen place, a last position in storage and a phone
  // that can be located.
  const app = await openApp(page, { signedIn: true, position, storage: { ...here, shop_info: chosen } })
  await app.sees('西关茶居')
  await app.tap('北京路步行街')
  await app.sees('越秀区')
  await app.tap('重新定位')
  await app.seesNot('越秀区')
  await app.seesNot('定位中')
  await app.back()
  await app.sees('李记茶楼')
  await app.seesNot('北京路步行街')
})

test('the arrow of a category leads back to all categories, once, and keeps the distance', async () => {
  const app = await openApp(page, { signedIn: true, storage: here })
  await app.tap('3km')
  await app.tap('火锅')
  await app.arrives('/pages/user/food/food')
  await app.sees('山城老灶火锅')
  await app.seesNot('李记茶楼')
  await app.tap('返回')
  await app.arrives(page)
  await app.sees('李记茶楼')
  // One request for the first opening and one for the return; a third would mean that the return
  // had loaded the page twice.
  expect(app.sent('user.shopCate')).toHaveLength(2)
  expect(app.sent('user.nearByShop').at(-1)).toMatchObject({ cate_id: 0, range: 3 })
})

test.each([
  ['a category', ['火锅', '山城老灶火锅']],
  ['its set meals', ['火锅', '优惠套餐', '经典双人锅']],
  ['the search', ['搜索', '火锅', '山城老灶火锅']],
])('a shop that was opened from %s tells how far it is from the same place', async (_, taps) => {
  // The stored word gives the search page something to tap in the third case.
  const app = await openApp(page, { signedIn: true, storage: { ...here, searchList: ['火锅'] } })
  for (const target of taps) await app.tap(target)
  expect(await app.sends('user.online_info')).toMatchObject({ longitude: String(here.lng), latitude: String(here.lat) })
})

test('an area is found in its own city, also when others have one of that name', async () => {
  const app = await openApp('/pages/order/shop/store-address?lat=22.54&lng=113.94', { signedIn: true })
  // Beijing has a 朝阳区 too, so the name of an area is not enough to find it.
  for (const target of ['请选择', '吉林省', '长春市', '朝阳区']) await app.tap(target)
  await app.sees('吉林省长春市朝阳区')
})

test('the chips that are marked from the start can be chosen too', async () => {
  const app = await openApp(page, { signedIn: true, storage: here, replies: { 'user.disju': { code: 1, data: [{ id: 3, value: '3km' }] } } })
  await app.tap('火锅')
  await app.arrives('/pages/user/food/food')
  await app.back()
  await app.tap('优选商家')
  await app.tap('3km')
  // The last request has to carry the tapped distance, although the chip for it was marked before
  // the tap.
  await expect.poll(() => app.sent('user.nearByShop').at(-1)).toMatchObject({ cate_id: 0, range: 3 })
})

test('a sub-category narrows the list at once, and the icons at the next show', async () => {
  const app = await openApp('/pages/user/food/food?name=甜点饮品&id=2&cate_id=2', { signedIn: true })
  await app.sees('一叶茶事')
  await app.tap('咖啡')
  await app.seesNot('一叶茶事')
  // The icon of the other sub-category is still there after the tap, and is gone only after the
  // page was left and shown again.
  await app.sees('烘焙')
  await app.tap('优惠套餐')
  await app.tap('双人下午茶')
  await app.arrives('/pages/user/food/merchants_store?cate_id=23')
  await app.back()
  await app.seesNot('烘焙')
})

test('the search suggests, shows real discounts, and remembers each word once, the latest first', async () => {
  const app = await openApp('/pages/user/food/search', { signedIn: true, storage: { searchList: ['火锅', '咖啡'] } })
  await app.tap('搜索')
  await app.sees('搜索内容不能为空')
  await app.tap('咖啡')
  await app.sees('慢半拍咖啡 南山区')
  await app.tap('搜索')
  // The discount is the price paid in tenths: 59.00 / 88.00 is about 0.67, shown as 6.7折.
  await app.sees('双人下午茶 59.00 ￥88.00 6.7折')
  await app.type('搜索商家', '没有这家店')
  await app.sees('暂无商家~')
  await app.tap('清空')
  // 咖啡 was stored behind 火锅. Searching for it again moves it to the front and adds no second
  // entry.
  await app.sees('历史记录 咖啡 火锅')
  await app.tap('清空历史记录')
  await app.seesNot('火锅')
})

test('a community shop tells its distance from the chosen place a second after it has come', async () => {
  const app = await openApp('/pages/user/citys/shop_detail?id=31', { signedIn: true, storage: { shop_info: chosen }, now: new Date() })
  await app.sees('西关茶居')
  // Lets the second go by that the page waits before it asks for the distance.
  await app.pass(1)
  expect(await app.sends('user.detDistance')).toEqual({ ...chosen.location, id: '31' })
  await app.sees('234m')
})
