/*
 * Drives the certificate page in a browser, with the geocoding service answered by the test. The
 * first test submits after a second place whose lookup fails, the second loses the answer to the
 * request. Both look at what was sent as well as at what is shown.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../../tests/app'
import { balancesOf, fillIn, valueOf } from '../../../../tests/scenes/wallet'

const position = { latitude: 22.5431, longitude: 113.935 }

async function choosePlace(app: App, addressComponent?: object): Promise<void> {
  await app.tap('.van-cell:has(.pin)')
  await app.page.locator('.picker [aria-pressed="true"]').waitFor()
  // Registered anew for each choice; Playwright asks the latest handler first, so the second place
  // gets its own answer.
  await app.page.route('**/v3/geocode/regeo*', route => {
    const reply = JSON.stringify(addressComponent ? { status: '1', regeocode: { addressComponent } } : { status: '0' })
    // The lookup may come as a script with a callback, and the reply then has to be wrapped in
    // that call.
    const callback = new URL(route.request().url()).searchParams.get('callback')
    return route.fulfill({ body: callback ? `${callback}(${reply})` : reply })
  })
  await app.tap('使用此位置')
  await app.seesNot('使用此位置')
  await app.seesNot('点击选择地理位置')
}

test('a certificate goes to the place chosen last, never with the region of the one before', async () => {
  const app = await openApp('/pages/wallet/jifen/getshareholding', { signedIn: true, position })
  await app.sees('转提数量不得低于10')
  await app.type('填写转提数量', '100.5')
  await app.tap('提交申请')
  await app.sees('余额不足')
  expect(await valueOf(app, '填写转提数量')).toBe('')
  await fillIn(app, '填写转提数量', '20')
  await app.type('姓名:', '张三')
  await app.type('请输入收货人手机号', '13800000007')
  await app.type('身份证号:', '110101199001010000')
  // An empty list for the city makes the province stand in for it, hence 北京市 twice.
  await choosePlace(app, { province: '北京市', city: [], district: '朝阳区' })
  await app.sees('北京市-北京市-朝阳区')
  // Without a region the lookup fails, yet the place still counts as chosen.
  await choosePlace(app)
  await app.seesNot('北京市-北京市-朝阳区')
  await app.tap('提交申请')
  await app.sees('待发货')
  // The empty area_text is the point: the region of the first place must not travel with the
  // second.
  expect(app.sent('wallet.stock_right_out')).toEqual([expect.objectContaining({ amount: '20', area_text: '', is_abroad: 0 })])
  expect(await balancesOf(app)).toMatchObject({ VQC: '80.0000' })
})

test('a request whose answer is lost doesn’t pass for accepted', async () => {
  const app = await openApp('/pages/wallet/jifen/getshareholding', { signedIn: true, replies: { 'wallet.stock_right_out': 'offline' } })
  await app.sees('转提数量不得低于10')
  await fillIn(app, '填写转提数量', '20')
  await app.tap('提交申请')
  await app.sees('结果尚未确认')
  // The amount stays in the field, and no request for the list shows that the page hasn't moved on
  // as if it had succeeded.
  expect(await valueOf(app, '填写转提数量')).toBe('20')
  expect(app.sent('wallet.stock_right_list')).toEqual([])
})
