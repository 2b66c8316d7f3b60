/*
 * Walks through a shop, its set meals and its reviews as a visitor does, and checks what stays put
 * when tabs move, pages are left and come back into view, or the server lists things differently.
 * Positions and marks are polled, since scrolling and redrawing may still be under way after a
 * tap.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

const page = '/pages/user/food/merchants_store'

test('the shop of a list comes before that of a link, and calls its items by its own word', async () => {
  // The link names two shops. Shop 25 calls its items 饮品, while shop 21 says 菜品 in the next test,
  // so the words on screen tell which one won.
  const app = await openApp(`${page}?cate_id=25&id=21`, { signedIn: true })
  await app.sees('到店套餐 饮品 评价')
  await app.sees('优选饮品')
  await app.tap('全部饮品')
  await app.sees('商家饮品')
  await app.sees('特色饮品 茉莉奶绿')
})

test('a tapped section stands right below the tabs, also when the page was scrolled before', async () => {
  const app = await openApp(`${page}?id=21`, { signedIn: true })
  await app.sees('优选菜品')
  await app.scrollToEnd()
  await app.tap('菜品')
  const gap = async () => {
    const [tabs, section] = await Promise.all(['.tabs-bar', '.dishes'].map(part => app.find(part).boundingBox()))
    // The distance from the lower edge of the tabs to the top of the section, whichever of them is
    // higher.
    return Math.abs(section!.y - tabs!.y - tabs!.height)
  }
  await expect.poll(gap).toBeLessThan(16)
})

test('a tapped set meal stays marked when the tabs change places, and the cart shows its number', async () => {
  const app = await openApp('/pages/user/food/set_meal?product_id=2102&id=21', { signedIn: true })
  const marked = () => app.find('[role=tab][aria-selected=true]').innerText()
  await expect.poll(marked).toBe('招牌双人餐')
  await app.tap('阖家四人餐')
  await app.sees('188.00')
  await app.tap('加入购入车')
  await app.sees('1 购物车')
  await app.tap('.cart')
  await app.tap('增加数量')
  await app.sends('shops.cartcount', 3)
  await app.back()
  await app.sees('2 购物车')
  // The tapped meal has moved to the front of the tabs. The mark must follow the meal, not the
  // place where it stood.
  await app.sees('阖家四人餐 一盅两件单人餐 招牌双人餐')
  await expect.poll(marked).toBe('阖家四人餐')
})

test('the first set meal can be opened from another one, whatever order the server lists them in', async () => {
  // The open meal 2102 stands second here, so a page that takes the first row for the open one
  // would ask for nothing on the tap.
  const list = [{ id: 2101, title: '阖家四人餐' }, { id: 2102, title: '招牌双人餐' }]
  const app = await openApp('/pages/user/food/set_meal?product_id=2102&id=21', {
    signedIn: true,
    replies: { 'user.product_list': { code: 1, data: { list } } },
  })
  await app.tap('阖家四人餐')
  expect(await app.sends('user.product_info', 2)).toMatchObject({ id: '2101' })
})

// The same sold-out meal gives two answers: the need for a phone number comes before the stock.
// Either way the visitor stays on the page.
test.each([
  ['wangwu3', '前往绑定手机号'],
  ['zhangsan1', '库存不足'],
])('%s, who wants a set meal that is sold out, reads "%s"', async (signedIn, word) => {
  const app = await openApp('/pages/user/food/set_meal?product_id=2403&id=24', { signedIn })
  await app.tap('立即抢购')
  await app.sees(word)
  await app.arrives('/pages/user/food/set_meal')
})

test('whoever comes back to the reviews finds all that were loaded', async () => {
  const app = await openApp('/pages/user/food/rate?cate_id=21', { signedIn: true })
  await app.sees('发布于')
  await app.scrollToEnd()
  await app.sends('shops.evaluate_info', 2)
  await app.sees('没有更多了')
  await app.open('/pages/user/food/allFood')
  await app.back()
  // Two requests came before leaving, so the fourth means that both pages of reviews were asked
  // for again, not just the first.
  await app.sends('shops.evaluate_info', 4)
  await expect.poll(() => app.page.locator('.review-block').count()).toBe(12)
})
