/*
 * Drives the running app from a goods page through its share sheet, and checks the saved poster,
 * the saved picture and how the sheet closes. savePoster takes an app that stands on a goods page
 * and returns the bytes of the download, which the tests then scan, read as a file or measure by
 * pixel. The tests on foreign pictures first start a small server through openForeignGoods, so
 * that the goods picture comes from another origin than the page.
 */
import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'

const goodsPage = '/pages/goods/detail?id=25'

async function savePoster(app: App): Promise<Buffer> {
  await app.tap('分享')
  await app.tap('生成海报')
  await app.page.getByRole('img', { name: '分享海报' }).waitFor()
  // The wait begins before the tap that causes the download; begun afterwards, it could miss the
  // event.
  const download = app.page.waitForEvent('download')
  await app.tap('保存图片')
  await app.sees('保存成功')
  return readFile(await (await download).path())
}

test.each(['首页', '聊天'])('a friend who scans a saved poster on the tab %s arrives at its goods', async tab => {
  const app = await openApp(goodsPage, { signedIn: true })
  const poster = await savePoster(app)
  await app.seesNot('复制链接')

  // The second app is handed the world of the first, but another user is signed in there.
  const friend = await openApp('', { signedIn: 'lisi2024', world: app.world })
  await friend.sees('为你推荐')
  await friend.tap(tab)
  // On the chat tab the scan entry is reached through a menu.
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
  // Set only after the page stands, so the goods themselves have arrived and just the picture
  // requests from here on fail.
  await app.page.route('**/imgs/**', route => route.abort())
  // Bytes 1 to 3 of a PNG file spell its name; the byte before them is no letter.
  expect((await savePoster(app)).subarray(1, 4).toString()).toBe('PNG')
})

/** Like many storages, it lends its picture to the sites that say who they are, and doesn't tell the browser to keep the answers apart. */
async function openStorage(): Promise<string> {
  // A plain img sends no Origin, so its answer carries no permission for scripts. The long max-age
  // lets the browser reuse that very answer when the poster asks for the same address.
  const storage = createServer(({ headers: { origin } }, answer) => {
    if (origin) answer.setHeader('access-control-allow-origin', origin)
    answer.setHeader('cache-control', 'max-age=31536000').setHeader('content-type', 'image/svg+xml')
    answer.end('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h9v9H0" fill="#0f0"/></svg>')
  })
  // Port 0 lets the system pick a free one, so the address can be read only after listening has
  // begun.
  await new Promise<void>(resolve => storage.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => void storage.close())
  return `http://127.0.0.1:${(storage.address() as AddressInfo).port}/goods.svg`
}

async function openForeignGoods(): Promise<App> {
  const image = await openStorage()
  const data = { id: 25, title: '粗陶杯', price: '10.00', image, images: [image], images_v2: [{ type: 'image', image }] }
  const app = await openApp(goodsPage, { signedIn: true, replies: { 'goods.detail': { code: 1, data } } })
  // The picture must have been shown before a test goes on, or the browser would hold no earlier
  // answer to stumble over.
  await app.find(`[src="${image}"]`).first().waitFor()
  return app
}

test('a goods picture that the page has shown from another server is in the poster', async () => {
  const app = await openForeignGoods()
  const poster = (await savePoster(app)).toString('base64')
  const colour = await app.page.evaluate(async file => {
    const picture = await createImageBitmap(await (await fetch(`data:image/png;base64,${file}`)).blob())
    const pen = new OffscreenCanvas(1, 1).getContext('2d')!
    // Shifts the poster so that the point at half its width and 40 percent of its height falls on
    // the single pixel. On a goods poster of 690 by 1030 that is about 345, 412, inside the goods
    // picture, which reaches from 140 to 760 downwards.
    pen.drawImage(picture, -picture.width / 2, -picture.height * 0.4)
    return [...pen.getImageData(0, 0, 1, 1).data]
  }, poster)
  expect(colour).toEqual([0, 255, 0, 255])
  // The browser reports what it couldn't use at first.
  app.errors.splice(0)
})

test('a goods picture that the page has shown from another server can be saved', async () => {
  const app = await openForeignGoods()
  await app.tap('[src$="goods.svg"]')
  await app.longPress('.van-image-preview img')
  await app.tap('保存图片')
  await app.sees('图片保存成功')
  app.errors.splice(0)
})

test('the sheet stays after a share that was given up, and closes after a sent one or a copied link', async () => {
  const app = await openApp(goodsPage, { signedIn: true })
  await app.page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.tap('分享')
  await app.tap('微信好友')
  await app.tap('取消')
  // This tap works without opening the sheet again, which shows that the sheet outlived the share
  // given up before.
  await app.tap('朋友圈')
  await app.tap('发表到朋友圈')
  await app.seesNot('复制链接')

  await app.tap('分享')
  await app.tap('复制链接')
  await app.sees('已复制到剪切板')
  await app.seesNot('微信好友')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(`${app.origin}/?spm=7.2.25.4`)
})
