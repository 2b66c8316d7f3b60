/*
 * Walks through the category page in its different styles, which the `id` in the address selects,
 * and through the custom pages that link to it. The first half is about the way back from the
 * goods list: `listId` and `jumpId` carry the chosen entry and the shelf through the address, so
 * that the page can restore them. The second half covers paging, late replies, the cart within the
 * page and refused reloads.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp } from '../../../tests/app'

const category = '/pages/index/category'

test('back from the goods list, the three levels stand where they were left, and the arrow leads home', async () => {
  // On a screen this low the shelf has to be scrolled into sight, so its position shows whether
  // the place was restored.
  const app = await openApp(category, { screen: { width: 390, height: 420 } })
  await app.tap('生鲜果蔬')
  await app.tap('鲜奶')
  await app.arrives('/pages/goods/list?id=131&listId=0&jumpId=13')
  await app.back()
  await app.arrives(`${category}?listId=0&jumpId=13`)
  // The screen is 420 high, and a heading above 400 is in view. It is polled because the scrolling
  // may come after the route.
  await expect.poll(async () => (await app.find('低温乳品').last().boundingBox())?.y).toBeLessThan(400)
  await app.tap('鲜奶')
  await app.back()
  await app.arrives(`${category}?listId=0&jumpId=13`)
  await app.tap('返回')
  await app.arrives('/pages/index/index')
})

test('back from the goods list takes the place of the categories beneath it, and back again leads home', async () => {
  const app = await openApp(category)
  await app.tap('鲜奶')
  // Two steps in a row: the first goes from the goods to the categories, the second must reach
  // home and not a second copy of the categories.
  await app.pressBack(2)
  await app.arrives('/pages/index/index')
})

test('back from the goods list leads to the categories that the person came from', async () => {
  const replies = { 'category.info': ({ id }: Record<string, unknown>) => ({ code: 1, data: { id, type: 4, name: id === '9' ? '年货' : '全部分类' } }) }
  const app = await openApp(`${category}?id=9`, { replies })
  await app.tap('鲜奶')
  await app.back()
  await app.arrives(`${category}?id=9&listId=0&jumpId=13`)
  await app.sees('年货')
})

test('back from the goods of the eleventh category, it is still the chosen one', async () => {
  // Places count from 0, so 第10类 is the eleventh entry. Its shelf has the id 100 + 10 = 110, which
  // comes back below as `jumpId`, with the place 10 as `listId`.
  const children = Array.from({ length: 12 }, (_, place) => ({ id: place, name: `第${place}类`, children: [{ id: 100 + place, name: `第${place}类的货架` }] }))
  const app = await openApp(category, { replies: { 'category.detail': { code: 1, data: { children } } } })
  await app.tap('第10类')
  await app.tap('查看更多')
  await app.arrives('/pages/goods/list?id=110&listId=10&jumpId=110')
  await app.back()
  await app.arrives(category)
  await app.sees('第10类的货架')
})

test('a handed-back place chooses its entry, and one that names none the first', async () => {
  const app = await openApp(`${category}?listId=2&jumpId=33`)
  await app.sees('箱包配饰')
  // No entry stands at place 99, so the page falls back to the first one.
  await app.open(`${category}?listId=99`)
  await app.sees('时令水果')
})

test('a tile of the two levels opens its goods', async () => {
  const app = await openApp(`${category}?id=2`)
  await app.tap('食品饮料')
  await app.tap('休闲零食')
  await app.arrives('/pages/goods/list?id=22')
})

test("a late page of another category doesn't mix into the chosen one, which pages at its end", async () => {
  const late = lateReply()
  const app = await openApp(`${category}?id=3`, { replies: { 'goods.lists': late } })
  await app.sends('goods.lists')
  await app.sees('加载中...')
  // This reply serves the category chosen next: two pages of ten, whose titles name page and
  // place, such as 好物2-0 for the first on page 2.
  await app.reply('goods.lists', ({ page }) => {
    const data = Array.from({ length: 10 }, (_, place) => ({ id: `${page}${place}`, title: `好物${page}-${place}`, price: '1' }))
    return { code: 1, data: { data, last_page: 2 } }
  })
  await app.tap('手机数码')
  await app.sees('好物1-0')
  late.release()
  // The goods scroll inside the pane and not with the window, so the end of the pane is what
  // brings page 2.
  await app.find('.pane').evaluate(pane => pane.scrollTo(0, pane.scrollHeight))
  await app.sees('好物2-0')
  // Category 1 was asked for once, and its answer was held. Category 5 then starts at page 1 and
  // goes on to page 2, unaffected by the release.
  expect(app.sent('goods.lists').map(({ category_id, page }) => `${category_id}/${page}`)).toEqual(['1/1', '5/1', '5/2'])
  // Two pages of ten make 20; goods from the late answer would raise the count.
  expect(await app.find('.goods').count()).toBe(20)
})

test('the takeaway style puts goods into the cart without leaving the page', async () => {
  const app = await openApp(`${category}?id=4`, { signedIn: true })
  await app.tap('加入购物车')
  await app.sends('cart.add')
  await app.find('.cart-control input').first().waitFor()
  expect(app.route()).toBe(`${category}?id=4`)
})

test('a custom page takes its name, also without blocks, and keeps its blocks when a reload is refused', async () => {
  const app = await openApp('/pages/index/view?id=2')
  await app.sees('暂未找到模板，请前往装修~')
  await app.sees('新品预告')

  await app.open('/pages/index/view?id=1')
  await app.sees('本周精选')
  // The refusal comes after the blocks have loaded. The tap on 即时到家 below works only if they are
  // still there.
  await app.reply('common.custom', { code: 0, msg: '稍后再试' })
  await app.pullDown()
  await app.sees('稍后再试')
  await app.tap('即时到家')
  await app.arrives(`${category}?id=4`)
})
