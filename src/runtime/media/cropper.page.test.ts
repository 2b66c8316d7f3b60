/*
 * Runs the shop centre page in a browser and follows a logo from the chosen file through the
 * cropper to the saved address. Pictures are painted inside the page, handed over as files, and
 * the uploaded result is fetched back to check its size, weight, type and transparency. The last
 * test checks that failed or abandoned choices save nothing.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'
import { company, seller } from '../../../tests/scenes/company'

const openShopCentre = () => openApp(`${company}/shop_center/index`, seller)
const choose = (app: App, content: Buffer | string) => app.chooseFiles('更新店铺LOGO', { name: 'photo.png', type: 'image/png', content })

/** A blank picture; with `padding`, a file of so many bytes more. */
async function photo(app: App, width: number, height: number, padding = 0): Promise<Buffer> {
  const address = await app.page.evaluate(
    size => Object.assign(document.createElement('canvas'), size).toDataURL(),
    { width, height },
  )
  // Bytes after a PNG's end don't disturb its decoding, so padding makes the file heavier and
  // leaves the picture as it was.
  return Buffer.concat([Buffer.from(address.split(',')[1]!, 'base64'), Buffer.alloc(padding)])
}

test('a camera’s wide photo becomes a square logo', async () => {
  const app = await openShopCentre()
  // The longer side is above 1600, so the weight limit doesn't apply: the photo is first reduced
  // to 1600 by 800, and the largest square in that is 800 wide.
  await choose(app, await photo(app, 4000, 2000, 3_000_000))
  await app.tap('完成')
  const { logo } = await app.sends('company.apply_save')
  const cut = await (await app.page.request.get(String(logo))).body()
  // A PNG holds its width at byte 16 and its height at byte 20. The blank canvas is see-through,
  // which keeps the cut a PNG.
  expect([cut.readUInt32BE(16), cut.readUInt32BE(20)]).toEqual([800, 800])
})

interface Painting {
  width: number
  height: number
  type: 'image/jpeg' | 'image/png'
  /** Of the grain, from 0 to 255. */
  noise: number
  /** Its left half is see-through. */
  hasHole?: boolean
}

/** Runs in the browser. */
function paint({ width, height, type, noise, hasHole }: Painting): string {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pixels = new ImageData(width, height)
  for (let at = 0; at < pixels.data.length; at++) {
    const x = (at >> 2) % width
    // Every fourth byte is alpha. The others rise from left to right with random grain on top; the
    // more grain, the worse the file compresses.
    pixels.data[at] = at % 4 < 3 ? (x / width) * (255 - noise) + Math.random() * noise : hasHole && x < width / 2 ? 0 : 255
  }
  canvas.getContext('2d')!.putImageData(pixels, 0, 0)
  return canvas.toDataURL(type, 0.6).split(',')[1]!
}

/** Runs in the browser. */
async function isSeeThrough(address: string): Promise<boolean> {
  const pen = document.createElement('canvas').getContext('2d')!
  // The canvas keeps its default size and may clip the picture, but the top left pixel is enough:
  // it lies in the see-through half.
  pen.drawImage(await createImageBitmap(await (await fetch(address)).blob()), 0, 0)
  return pen.getImageData(0, 0, 1, 1).data[3] === 0
}

test.each<[string, Painting]>([
  ['a photo', { width: 1200, height: 1200, type: 'image/jpeg', noise: 60 }],
  ['a very grainy photo', { width: 1200, height: 1200, type: 'image/jpeg', noise: 255 }],
  ['a big photo kept as PNG', { width: 1700, height: 600, type: 'image/png', noise: 255 }],
  ['a big PNG that is partly see-through', { width: 1700, height: 600, type: 'image/png', noise: 255, hasHole: true }],
])('buyers load no more than the seller chose, and see the same: %s', async (_, painting) => {
  const app = await openShopCentre()
  const chosen = Buffer.from(await app.page.evaluate(paint, painting), 'base64')
  await app.chooseFiles('更新店铺LOGO', { name: 'chosen', type: painting.type, content: chosen })
  await app.tap('完成')
  const logo = String((await app.sends('company.apply_save')).logo)
  const cut = await app.page.request.get(logo)
  expect((await cut.body()).length).toBeLessThanOrEqual(Math.min(1024 * 1024, chosen.length * 1.5))
  expect([logo.slice(-4), cut.headers()['content-type']]).toEqual(painting.hasHole ? ['.png', 'image/png'] : ['.jpg', 'image/jpeg'])
  expect(await app.page.evaluate(isSeeThrough, logo)).toBe(Boolean(painting.hasHole))
})

test('the page is free again after a picture that is unreadable, too heavy or given up', async () => {
  const app = await openShopCentre()
  await choose(app, 'no picture')
  await app.sees('图片读取失败')
  // At 800 by 600 the picture isn't reduced, so one MiB of padding on top of the PNG itself
  // exceeds the 1024 KB limit.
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
