/*
 * Watches ads on the earning page, once skipped and once to the end, and then without a
 * connection. Both endings are reported to the server, told apart by `is_end`.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('a video earns only when it is watched to its end, and the server hears of both kinds', async () => {
  const app = await openApp('/pages/user/ad/adv', { signedIn: true, now: new Date() })
  await app.tap('继续看视频')
  await app.tap('跳过')
  await app.sends('addons.urge_video_view')
  await app.tap('继续看视频')
  await app.sees('示例广告')
  // Time has to pass before closing; closed too early, the second report wouldn't say `is_end:
  // true`.
  await app.pass(6)
  await app.tap('关闭')
  await app.sends('addons.urge_video_view', 2)
  expect(app.sent('addons.urge_video_view')).toMatchObject([{ is_end: false, type: 2 }, { is_end: true, type: 2 }])
  await app.tap('查看明细')
  await app.sees('未结算')
  await app.back()
  await app.sees('观看收益 0.0500')
})

test('without a video the person is told so, and can try again', async () => {
  const app = await openApp('/pages/user/ad/adv', { signedIn: true })
  await app.tap('继续看视频')
  // The first ad must be on screen before the connection goes, so that the failure meets the next
  // one.
  await app.sees('示例广告')
  await app.page.context().setOffline(true)
  await app.tap('跳过')
  await app.tap('继续看视频')
  await app.sees('视频加载失败，重新刷新后查看精彩视频')
  await app.page.context().setOffline(false)
  await app.tap('立即刷新')
  await app.sees('示例广告')
})
