import type { App } from '../../app'
import type { Visits } from '../visit'

async function openMap(app: App): Promise<void> {
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.sees('使用此位置')
}

/** The phone's own screens, each over a page that opens it. */
export const visits: Visits = {
  '/pages/user/address/edit': { phone: { position: { latitude: 22.54, longitude: 113.94 } }, act: openMap },
  '/pages/index/index': [{}, { act: app => app.tap('扫一扫').then(() => app.sees('相册')) }],
}
