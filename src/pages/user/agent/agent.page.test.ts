/*
 * Feeds prepared lists to the two tabs of one page and checks how rows are drawn as goods or as
 * merchants. Each reply is set before the tab is tapped, because the tap is what asks for the
 * list.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('a merchant with more than three goods shows the rest on request, and long titles are cut', async () => {
  const merchant = (shop_name: string, count: number) => ({
    shop_name,
    shop_type: 1,
    goods_list: Array.from({ length: count }, (_, place) => ({ title: `${shop_name}${place + 1}号一二三四五六七八九十`, price: '9', sale: 1 })),
  })
  const app = await openApp('/pages/user/agent/agent2', { signedIn: true })
  await app.sees('暂无数据')
  await app.reply('addons.national_agent_goods_list', { code: 1, data: { list: { last_page: 1, data: [merchant('甲', 3), merchant('乙店', 4)] } } })
  await app.tap('本地商家')
  await app.sees('甲3号一二三四五六七八九十 9')
  await app.seesNot('乙店4号')
  // Only the second merchant has a fourth item, so one button is expected; three goods exactly
  // don't earn one.
  expect(await app.page.getByText('展开全部').count()).toBe(1)
  await app.tap('展开全部')
  // This title has 14 characters and is cut after 13, whereas the 13 of the first merchant's title
  // above stay whole.
  await app.sees('乙店4号一二三四五六七八九...')
  expect(app.sent('addons.national_agent_goods_list').at(-1)).toEqual({ page: 1, type: '2' })
})

test('the tab says what a row is, whatever else the row carries', async () => {
  const goods = { title: '云南小粒咖啡', price: '39', sale: 4, profit: '1.20' }
  const listOf = (row: object) => ({ code: 1, data: { goods_count: 1, list: { last_page: 1, data: [row] } } })
  const replies = { 'addons.national_agent_goods_list': listOf({ ...goods, shop_name: '山间小店' }) }
  const app = await openApp('/pages/user/agent/agent2', { signedIn: true, replies })
  await app.sees('云南小粒咖啡')
  await app.seesNot('山间小店')
  // A null shop name and a null among the goods must not keep the merchant or its one real item
  // from showing.
  await app.reply('addons.national_agent_goods_list', listOf({ shop_name: null, shop_image: null, shop_type: 1, goods_list: [goods, null] }))
  await app.tap('本地商家')
  await app.sees('到店商家')
  await app.sees('云南小粒咖啡')
})
