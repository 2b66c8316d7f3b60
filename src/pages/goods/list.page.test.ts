/*
 * Opens the goods list page and follows it from both sides: the fields of the `goods.lists`
 * requests it sends, and the goods and routes that show afterwards. Replies can be held back or
 * swapped while the page is open, which puts answers in an order that a quick line would hide.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, pagedReply } from '../../../tests/app'

const page = '/pages/goods/list'
const listOf = (...titles: string[]) => pagedReply(titles.map((title, id) => ({ id, title, image: '', price: '1.00' })))

test('sorting and searching keep the category, and each other', async () => {
  const app = await openApp(`${page}?id=99`)
  await app.sees('手作粗陶马克杯')
  const start = { category_id: '99', keywords: '', subregion_id: '0', page: '1' }
  expect(app.sent('goods.lists')).toEqual([start])

  await app.scrollToEnd()
  expect(await app.sends('goods.lists', 2)).toEqual({ ...start, page: '2' })

  const orders = [['价格', 'price_asc'], ['价格', 'price_desc'], ['综合推荐', '']] as const
  // Two pages were asked for above, so the three sort orders are requests 3, 4 and 5. They equal
  // `start` with another `order`, which also proves that sorting goes back from page 2 to page 1.
  let calls = 2
  for (const [text, order] of orders) {
    await app.tap(text)
    expect(await app.sends('goods.lists', ++calls)).toEqual({ ...start, order })
    await app.sees('￥')
  }

  await app.tap('综合推荐')
  await app.tap('扩展自定义排序')
  await app.type('请输入搜索关键字', '杯')
  await expect.poll(() => app.sent('goods.lists').at(-1)).toEqual({ ...start, order: 'custom', keywords: '杯' })
  await app.seesNot('抱枕')
})

test('goods of an earlier search that arrive late stay out of the list', async () => {
  const slow = heldReply(listOf('慢来的苹果'))
  const app = await openApp(`${page}?keywords=苹果`, { replies: { 'goods.lists': slow } })
  expect(await app.sends('goods.lists')).toMatchObject({ keywords: '苹果' })
  await app.sees('加载中...')
  await app.reply('goods.lists', listOf('先到的杯子'))
  await app.type('请输入搜索关键字', '杯')
  await app.sees('先到的杯子')
  // The escaped text is 苹果 in UTF-8, which picks out the held answer. The wait must be set up
  // before the release, or the response could pass unnoticed.
  const arrival = app.page.waitForResponse(response => response.url().includes('%E8%8B%B9%E6%9E%9C'))
  slow.release()
  await (await arrival).finished()
  await app.sees('先到的杯子')
  await app.seesNot('慢来的苹果')
})

test.each([
  ['3', '/pages/index/category?listId=3&jumpId=42'],
  ['12', '/pages/index/index'],
])('from place %s of the categories, back leads to %s', async (listId, target) => {
  const app = await openApp(`${page}?id=421&listId=${listId}&jumpId=42`)
  await app.tap('返回')
  await app.arrives(target)
})
