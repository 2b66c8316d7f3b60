/*
 * Checks where the adverts stand in the news feed and that a category asks for its own articles.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('adverts follow the first, sixth and eleventh article, and each category has its own articles', async () => {
  const app = await openApp('/pages/user/news/index', { signedIn: true })
  await app.sees('置顶')
  // The adverts come late and move the page's end.
  async function advertPlaces() {
    await app.scrollToEnd()
    return app.page.locator('article, .feed-advert').evaluateAll(all => all.flatMap((one, place) => (one.matches('article') ? [] : place)))
  }
  // Places count articles and adverts together from 0. Six articles and one advert come before
  // place 7, eleven articles and two adverts before place 13.
  await expect.poll(advertPlaces).toEqual([1, 7, 13])

  await app.tap('商家故事')
  await app.tap('李记茶楼：一笼虾饺做了二十年')
  await app.sees('每天清晨五点开始和面')
  expect(app.sent('wallet.community_article').at(-1)).toEqual({ page: 1, lang: '', cate_id: 3 })
})
