import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'

const goodsPage = '/pages/goods/detail?id=25'

async function savePoster(app: App): Promise<Buffer> {
  await app.tap('分享')
  await app.tap('生成海报')
  await app.page.getByRole('img', { name: '分享海报' }).waitFor()
  const download = app.page.waitForEvent('download')
  await app.tap('保存图片')
  await app.sees('保存成功')
  return readFile(await (await download).path())
}

test.each(['首页', '聊天'])('a friend who scans a saved poster on the tab %s arrives at its goods', async tab => {
  const app = await openApp(goodsPage, { signedIn: true })
  const poster = await savePoster(app)
  await app.seesNot('复制链接')

  const friend = await openApp('', { signedIn: 'lisi2024', world: app.world })
  await friend.sees('为你推荐')
  await friend.tap(tab)
  if (tab === '聊天') await friend.tap('更多')
  await friend.tap('扫一扫')
  await friend.chooseFiles('相册', { name: 'poster.png', type: 'image/png', content: poster })
  await friend.arrives('/pages/goods/detail')
  expect(friend.route()).toContain('id=25')
  expect(await friend.sends('common.shareAdd')).toEqual({ spm: '7.2.25.4' })
})

test("pictures that can't be had don't spoil the poster", async () => {
  const app = await openApp(goodsPage, { signedIn: true })
  await app.sees('立即购买')
  await app.page.route('**/imgs/**', route => route.abort())
  expect((await savePoster(app)).subarray(1, 4).toString()).toBe('PNG')
})

test('the sheet stays after a share that was given up, and closes after a sent one or a copied link', async () => {
  const app = await openApp(goodsPage, { signedIn: true })
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.tap('分享')
  await app.tap('微信好友')
  await app.tap('取消')
  await app.tap('朋友圈')
  await app.tap('发表到朋友圈')
  await app.seesNot('复制链接')

  await app.tap('分享')
  await app.tap('复制链接')
  await app.sees('已复制到剪切板')
  await app.seesNot('微信好友')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(`${app.origin}/?spm=7.2.25.4`)
})
