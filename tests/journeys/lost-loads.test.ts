/*
 * Opens pages while one API answer is offline and checks that the person can ask again, rather
 * than being shown a form as if the answer had come. The key under test goes in as 'offline' when
 * the app opens; the test then changes its reply and taps the page's own retry. In the last table
 * an Opening takes those replies and does whatever steps a page needs, so one test body serves
 * them all.
 */
import { test } from 'vitest'
import type { ApiKey } from '@/kavero/request/catalogue'
import { openApp, type App } from '../app'
import { checkoutPage } from '../scenes/orders'
import { newOrder, openOrderForm, takeaway } from '../scenes/takeaway'

const retry = '加载失败，点击重试'
const cart = checkoutPage('confirm_cart', { goods_id: 25, sku_price_id: 9, goods_num: 1 })

// One row answers with status as a string and the other as a number; both must read as an
// application under way.
test.each<[string, ApiKey, string, object, string]>([
  ['/pages/user/apply', 'store.shopInfo2', '确认提交', { status: '0', openweeks: '1' }, '正在审核中'],
  ['/pages/user/company/settle', 'company.info', '申请入驻', { status: 0 }, '审核中'],
])('nobody applies a second time because their application didn’t load: %s', async (route, key, button, data, standing) => {
  const app = await openApp(route, { signedIn: true, replies: { [key]: 'offline' } })
  await app.sees('重新加载')
  // Checked after the retry has shown: earlier, the button could be missing merely because the
  // page was still loading.
  await app.seesNot(button)
  await app.reply(key, { code: 1, data })
  await app.tap('重新加载')
  await app.sees(standing)
})

test('nobody is sent to apply for a shop that they run, because an answer was lost', async () => {
  const app = await openApp('/pages/user/settled', { signedIn: 'lisi2024', replies: { 'shops.info': 'offline' } })
  await app.sees('网络不给力')
  await app.reply('shops.info', undefined)
  await app.tap('餐饮堂食商家')
  await app.arrives('/pages/user/food/mer-type')
})

type Opening = (replies: Partial<Record<ApiKey, 'offline'>>) => Promise<App>
/**
 * Fixes the route now and takes the replies later, when the test knows its key.
 */
const at = (route: string): Opening => replies => openApp(route, { signedIn: true, replies })

const cartPickup: Opening = async replies => {
  const app = await at(cart)(replies)
  await app.tap('门店自提')
  return app
}

const mealReview: Opening = async replies => {
  // The review's route needs the id of an order, and making an order needs an open app, so another
  // page is opened first.
  const app = await at('/pages/public/404')(replies)
  await app.open(takeaway(`takeRate?id=${await newOrder(app, 10, 'store')}`))
  return app
}

test.each<[string, ApiKey, Opening]>([
  ['the coupons of a purchase', 'order.coupons', at(checkoutPage('confirm', { goods_id: 25, sku_price_id: 9, goods_num: 1 }))],
  ['the coupons of a cart', 'order.coupons', at(cart)],
  ['who fetches a cart', 'order.mendefaults', cartPickup],
  ['who fetches a meal', 'order.mendefaults', replies => openOrderForm(15, { replies })],
  ['the restaurant of a review', 'take.order_shop', mealReview],
  ['the limits of a transfer', 'imchat.chat_asset_data', at('/pages/user/group_chat/red_bag/transfer?from=one&list_id=31&user_id=8')],
  ['the bound WeChat account', 'user.thirdOauthInfo', replies => openApp('/pages/user/info', { signedIn: true, android: true, replies })],
])('a form can ask again for the part that it missed: %s', async (_, key, open) => {
  const app = await open({ [key]: 'offline' })
  await app.sees(retry)
  // Counted before the tap, since the page may have asked more than once by itself: after 2
  // requests the tap must bring the third.
  const asked = app.sent(key).length
  await app.reply(key, undefined)
  await app.tap(retry)
  await app.seesNot(retry)
  await app.sends(key, asked + 1)
})
