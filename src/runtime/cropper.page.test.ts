/*
 * Drives the shop centre's logo picker in a running app, from the chosen file to the saved logo,
 * and through the ways in which no logo comes of it.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../tests/app'
import { company, seller } from '../../tests/company'

const openShopCentre = () => openApp(`${company}/shop_center/index`, seller)
const choose = (app: App, content: Buffer | string) => app.chooseFiles('更新店铺LOGO', { name: 'photo.png', type: 'image/png', content })

/** A blank picture; with `padding`, a file of so many bytes more. */
async function photo(app: App, width: number, height: number, padding = 0): Promise<Buffer> {
  const address = await app.page.evaluate(
    size => Object.assign(document.createElement('canvas'), size).toDataURL(),
    { width, height },
  )
  // The padding follows the finished PNG, so it adds weight without changing the picture's size in
  // pixels.
  return Buffer.concat([Buffer.from(address.split(',')[1]!, 'base64'), Buffer.alloc(padding)])
}

test('a camera’s wide photo becomes a square logo', async () => {
  const app = await openShopCentre()
  await choose(app, await photo(app, 4000, 2000, 3_000_000))
  await app.tap('完成')
  const { logo } = await app.sends('company.apply_save')
  const cut = await (await app.page.request.get(String(logo))).body()
  // A PNG holds its width at byte 16 and its height at byte 20. 4000 × 2000 is first shrunk to
  // 1600 × 800, whose largest square is 800.
  expect([cut.readUInt32BE(16), cut.readUInt32BE(20)]).toEqual([800, 800])
})

test('the page is free again after a picture that is unreadable, too heavy or given up', async () => {
  const app = await openShopCentre()
  await choose(app, 'no picture')
  await app.sees('图片读取失败')
  // 800 × 600 is below the 1600 pixels that cause shrinking, so the extra 1024 KB stay and break
  // the limit.
  await choose(app, await photo(app, 800, 600, 1024 * 1024))
  await app.sees('图片大小不能超过1024KB，当前大小')
  await choose(app, await photo(app, 800, 600))
  await app.sees('重选')
  await app.back()
  await app.seesNot('重选')
  await choose(app, await photo(app, 800, 600))
  await app.tap('取消')
  await app.seesNot('重选')
  expect(app.sent('company.apply_save')).toEqual([])
})
