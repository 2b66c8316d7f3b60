/*
 * Runs the app over plain http, where isSecureContext is false and browsers withhold the clipboard
 * API, camera, microphone and position. Two phones in one world must each load chat pictures from
 * the address they were opened under. The other tests want either another way to the goal, such as
 * searching for a place by name, or a message that gives the missing https as the reason.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../app'
import { eventually, openChat, sendPictures, withLisi, withZhangsan } from '../scenes/chat'

const plainHttp = true

/** The origins of the chat's pictures that have come from the server, and show. */
const picturesShown = (app: App) =>
  app.page.locator('.entry .content img').evaluateAll((all: HTMLImageElement[]) =>
    all.filter(({ src, naturalWidth }) => naturalWidth > 0 && src.startsWith('http')).map(({ src }) => new URL(src).origin),
  )

test('a phone in the network and the machine itself send each other pictures, each under its own address', async () => {
  const phone = await openChat(withLisi, { plainHttp })
  // This one is opened in the same world but without plainHttp, so the two share a conversation
  // under different origins.
  const desktop = await openChat(withZhangsan, { world: phone.world, signedIn: 'lisi2024' })
  expect(await phone.page.evaluate(() => isSecureContext)).toBe(false)
  await sendPictures(phone)
  await eventually(() => picturesShown(desktop)).toEqual([desktop.origin])
  await sendPictures(desktop)
  // picturesShown leaves out sources that don't begin with http, so the phone's own picture may be
  // missing until the reload. Only the last one is looked at here, and both after it.
  await eventually(async () => (await picturesShown(phone)).at(-1)).toBe(phone.origin)
  await phone.reload()
  await eventually(() => picturesShown(phone)).toEqual([phone.origin, phone.origin])
})

test('copying works without the clipboard of secure pages, and says when it does not', async () => {
  const app = await openApp('/pages/user/set', { plainHttp, signedIn: true })
  const number = '示例ICP备00000000号-1A'
  await app.tap(`APP备案编号:${number}`)
  await app.sees('已复制到剪切板')
  // From here on the browser reports that copying failed, and the message has to follow that
  // result.
  await app.page.evaluate(() => void (document.execCommand = () => false))
  await app.tap(`APP备案编号:${number}`)
  await app.sees('复制失败')

  await app.open('/pages/user/food/search')
  // Pasting shows what really reached the clipboard; the failed second copy put nothing there.
  await app.page.getByPlaceholder('搜索商家').press('ControlOrMeta+V')
  await app.sees(number)
})

test('position and microphone name the reason, and send nobody to the settings in vain', async () => {
  const app = await openChat(withLisi, { plainHttp })
  await app.tap('语音')
  const finger = await app.hold('按住 说话')
  await app.sees('当前网址不是 https，无法使用麦克风')
  await finger.release()
  await app.open('/pages/user/takeAway/takeAway')
  await app.tap('点击获取当前定位...')
  await app.sees('当前网址不是 https，无法使用位置信息')
})

test('without position and camera, a place is still searched for and a code read from a picture', async () => {
  const app = await openApp('/pages/user/address/edit', { plainHttp, signedIn: true })
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.tap('回到我的位置')
  await app.sees('当前网址不是 https，无法使用位置信息')
  await app.type('搜索小区', '春熙路')
  await app.tap('春熙路步行街')
  await app.tap('使用此位置')
  await app.sees('四川省-成都市-锦江区')

  await app.open('/pages/index/index')
  await app.tap('扫一扫')
  await app.sees('当前网址不是 https，无法使用相机，可以从相册选一张')
})
