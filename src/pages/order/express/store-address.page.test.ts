/*
 * Walks through the choice of a pickup point, counting the requests for the list: the second
 * follows the searched place, the third the emptied search, the fourth the scroll to the end.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('pickup points are looked for around a searched place, and an emptied search brings the first ones back', async () => {
  const app = await openApp('/pages/order/express/store-address?goodsId=25&lat=22.54&lng=113.94', { signedIn: true })
  await app.sees('没有更多历史自提点了')
  await app.tap('选择其他自提点')
  await app.sees('南山区店')
  await app.type('输入位置信息', '莲花山公园')
  await app.tap('莲花山公园')
  const searched = await app.sends('goods.self_fetch_list', 2)
  // The page was opened at 113.94, so a longitude above 114 proves that the searched place
  // replaced it.
  expect(Number(searched.lng)).toBeGreaterThan(114)
  await app.sees('福田区店')
  await app.type('输入位置信息', '')
  await app.sees('请输入详细地址')
  await app.sends('goods.self_fetch_list', 3)
  await app.sees('加载更多')
  await app.scrollToEnd()
  expect(await app.sends('goods.self_fetch_list', 4)).toMatchObject({ page: '2' })
})
