/*
 * Taps through the coupon pages while scripted replies refuse `coupons.get` or lose its answer.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('a coupon is taken after a refusal, leads to its goods, and then stands among the unused', async () => {
  const app = await openApp('/pages/app/coupon/list', { signedIn: true, replies: { 'coupons.get': { code: 0, msg: '领取人数过多' } } })
  await app.tap('全场通用券')
  await app.sees('适用商品')
  await app.tap('立即领取')
  await app.sees('领取人数过多')
  // Lifts the scripted refusal. The same button must still work, so a refused attempt may not
  // leave it blocked.
  await app.reply('coupons.get', undefined)
  await app.tap('立即领取')
  await app.tap('立即使用')
  await app.arrives('/pages/goods/list?subregion_id=3')
  await app.back()
  await app.back()
  await app.sees('周末囤货券')
  await app.seesNot('全场通用券')
  await app.tap('未使用')
  await app.sees('全场通用券')
  await app.tap('已失效')
  await app.sees('暂无此类优惠券')
})

test('a coupon whose answer is lost is found among one’s own, and not taken twice', async () => {
  const app = await openApp('/pages/app/coupon/list', { signedIn: true, replies: { 'coupons.get': 'lost' } })
  await app.tap('全场通用券')
  await app.sees('适用商品')
  await app.tap('立即领取')
  await app.tap('立即使用')
  await app.arrives('/pages/goods/list')
  // The use button appeared although no answer came, so the page found the coupon among those held
  // instead of asking for it again.
  expect(app.sent('coupons.get')).toHaveLength(1)
})
