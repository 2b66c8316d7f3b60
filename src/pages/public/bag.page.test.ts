/*
 * Drives the lucky bag pages in an opened app and checks both what the screen says and which
 * requests went out with what data. Each test opens its own app, and the sharing test a second one
 * for the friend.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

test('a reserved bag is drawn in the evening, and its prize shows', async () => {
  const app = await openApp('/pages/public/bag', { signedIn: true, now: new Date() })
  await app.sees('X3待领取')
  expect(app.sent('wallet.lucky_bag_list')).toEqual([])
  await app.tap('今日福袋')
  await app.tap('预约')
  await app.sees('待开奖')
  expect(app.sent('wallet.lucky_bag_list')).toEqual([{ type: 1 }, { type: 1 }])
  await app.skip(24 * 3600)
  await app.open(`/pages/public/bag_list?id=${app.sent('wallet.lucky_bag_subscribe')[0]!.id}`)
  await app.sees('恭喜发财，中奖获得 2.52')
})

test('a shop’s shared link opens the bags of that shop', async () => {
  const app = await openApp('/pages/wallet/asset/bag?shop_id=9&shop_type=2', { signedIn: true })
  await app.sees('当日消费满10元')
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.tap('分享好友')
  await app.tap('复制链接')
  await app.sees('已复制到剪切板')
  // Only the query is carried over to the friend's app, so the shop must travel in it: shop 9 of
  // type 2 has to turn up in the friend's requests.
  const { search } = new URL(await app.page.evaluate(() => navigator.clipboard.readText()))

  const friend = await openApp(`/pages/index/index${search}`, { signedIn: 'lisi2024' })
  expect(await friend.sends('newadd.lucky_bag_info')).toEqual({ from: 'shop', shop_id: '9', shop_type: '2' })
  await friend.tap('本月福袋')
  await friend.sends('newadd.lucky_bag_list', 2)
  expect(friend.sent('newadd.lucky_bag_list')).toEqual([1, 3].map(type => ({ type, shop_id: '9', shop_type: '2' })))
})

test('a countdown that the server leaves at 0 doesn’t flood it', async () => {
  const left = [30]
  // `time` is worked out before `pop` empties the list, so the first reply says 20:00 with 30
  // seconds left and later ones say 21:00 with 0.
  const day = () => ({ money: '8', time: left.length ? '20:00' : '21:00', status: 0, surplus_time: left.pop() ?? 0 })
  const waiting = () => ({ code: 1, data: { week: left.length ? { money: '66', status: 1 } : null, day: day() } })
  const app = await openApp('/pages/public/bag', { signedIn: true, now: new Date(), replies: { 'wallet.lucky_bag_info': waiting } })
  await app.sees('预约倒计时')
  await app.pass(31)
  await app.sees('每天21:00发放')
  await app.sees('66 本周福袋')
  await app.pass(3)
  // After 34 seconds there is the first request and one more. Asking again at every second spent
  // on 0 would exceed that.
  expect(app.sent('wallet.lucky_bag_info')).toHaveLength(2)
  await app.pass(8)
  await app.sends('wallet.lucky_bag_info', 3)
})
