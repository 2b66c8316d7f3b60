/*
 * Feeds the scanner drawings in place of photos: one without a code, a QR code and a barcode. Each
 * is rendered on a separate page, captured as a PNG and chosen from the album, while the requests
 * for the reader are recorded.
 */
import encodeQR from 'qr'
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'

/** The bars of the EAN-8 code 96385074. */
const bars = '1010001011010111101111010110111010101001110111001010001001011100101'
const barcode = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 0 91 40">${[...bars]
  .map((bar, x) => (bar === '1' ? `<path d="M${x} 4h1v32h-1z"/>` : ''))
  .join('')}</svg>`

async function scanPhoto(app: App, drawing: string): Promise<void> {
  const paper = await app.page.context().newPage()
  await paper.setContent(drawing)
  const buffer = await paper.screenshot()
  await paper.close()
  // Waiting starts before the tap, or the chooser could open unnoticed.
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('相册')
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer })
}

test("QR codes and barcodes are read, by a reader that comes from the app's own server when it is first needed", async () => {
  const app = await openApp('', { signedIn: true })
  const readers: string[] = []
  app.page.on('request', request => void (request.url().endsWith('.wasm') && readers.push(new URL(request.url()).origin)))
  await app.sees('为你推荐')
  expect(readers).toEqual([])

  await app.tap('扫一扫')
  await scanPhoto(app, '<h1>no code</h1>')
  await app.sees('没有在这张图片里找到二维码或条形码')
  // After a picture without a code the scanner stays open, so the next is chosen without opening
  // it again.
  await scanPhoto(app, encodeQR(`${app.origin}/#/pages/goods/detail?id=25`, 'svg'))
  await app.arrives('/pages/goods/detail?id=25')
  await app.back()

  await app.tap('扫一扫')
  await scanPhoto(app, barcode)
  await expect.poll(() => app.route()).toContain('96385074')
  // One entry for three pictures: the reader is kept between scans.
  expect(readers).toEqual([app.origin])
})
