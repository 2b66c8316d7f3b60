/*
 * Runs the favourites and the browsing history through the app, from selecting and removing goods
 * to opening one. Replies are swapped in the middle of a test, so each swap has to stand before
 * the tap that needs it.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test("a second tap after a lost answer doesn't bring a removed favourite back", async () => {
  const app = await openApp('/pages/user/favorite', { signedIn: true, replies: { 'goods.favorite': 'lost' } })
  await app.sees('共3件商品')
  // The list fails as well, so the page can't learn from it that the goods is already gone.
  await app.reply('user.favoriteList', 'offline')
  await app.tap('编辑')
  await app.tap('.row .van-checkbox')
  await app.tap('取消收藏')
  await app.sends('user.favoriteList', 2)
  // A tap before the button is enabled again would not count as the second one.
  await expect.poll(() => app.page.getByRole('button', { name: '取消收藏' }).isEnabled()).toBe(true)
  await app.reply('goods.favorite', undefined)
  await app.reply('user.favoriteList', undefined)
  await app.tap('取消收藏')
  await app.sees('共2件商品')
  expect(app.sent('goods.favorite')).toHaveLength(3)
})

test('points goods open from the history at their price in points', async () => {
  const app = await openApp('/pages/goods/detail?id=25&type=score', { signedIn: true })
  await app.sees('立即兑换')
  await app.open('/pages/user/view-log')
  await app.tap('手作粗陶马克杯 350ml')
  await app.arrives('/pages/goods/detail?id=25&type=score')
  await app.sees('立即兑换')
})

test('a history that was emptied offers the shop, and nothing to edit', async () => {
  const app = await openApp('/pages/user/view-log', { signedIn: true })
  await app.tap('编辑')
  await app.tap('删除记录')
  await app.sees('请先选择商品')
  await app.tap('全选')
  await app.tap('删除记录')
  await app.sees('暂无浏览记录')
  await app.seesNot('完成')
  // Exactly one call: the earlier tap without a selection only brought the prompt.
  expect(app.sent('user.viewDelete')).toEqual([{ goods_ids: '30,52,23,12,40' }])
  await app.tap('去首页逛逛')
  await app.arrives('/pages/index/index')
})
