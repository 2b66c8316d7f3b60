/*
 * Runs the address editor from opening to the saved request, and judges it mostly by what
 * `address.edit` receives. An address is either typed, and gets its region from its text on
 * saving, or picked on the map, and gets the region of that place. Much of what is tested lies
 * between the two: switching modes, replacing a text or place, and answers that are late, refused
 * or lost. A region that isn't found down to its district leads to a question before anything is
 * sent.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../../tests/app'

const editor = '/pages/user/address/edit'
const position = { latitude: 22.5431, longitude: 113.935 }
/**
 * A typed address with a foreign number. Tests override single fields to turn it into a picked
 * one.
 */
const stored = {
  id: 1,
  consignee: '陈小姐',
  phone: '+852|91234567',
  province_id: 1,
  city_id: 11,
  area_id: 111,
  province_name: '广东省',
  city_name: '深圳市',
  area_name: '南山区',
  address: '',
  detail: '',
  abroad_address: '广东省深圳市南山区科技园2栋',
  is_abroad: 1,
  is_default: '0',
  latitude: '',
  longitude: '',
}

async function fillIn(app: App, text?: string): Promise<void> {
  await app.type('请填写收货人姓名', '王小明')
  await app.type('请输入收货人手机号', '13612345678')
  // Without a text the address stays empty, for tests that go on to pick a place.
  if (text) await app.type('请填写地址', text)
}

async function pick(app: App, words: string, name: string): Promise<void> {
  await app.type('搜索小区', words)
  await app.sees(name)
  await app.tap(name)
  await app.tap('使用此位置')
}

test('a picked place gets its region although the map service is silent, also when it is saved at once', async () => {
  // The list of regions is held back until the save has been tapped, so the save itself has to
  // wait for it.
  const areas = heldReply()
  const app = await openApp(editor, { signedIn: true, position, replies: { 'address.area': areas } })
  await fillIn(app)
  await app.holdsUp(/v3\/geocode/)
  // A new form starts with a typed address, so the map has to be chosen first.
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await pick(app, '宽窄巷子', '宽窄巷子')
  await app.tap('保存收货地址')
  areas.release()
  expect(await app.sends('address.edit')).toMatchObject({
    address: '宽窄巷子',
    area_text: '四川省-成都市-青羊区',
    province_id: 510000,
    city_id: 510100,
    area_id: 510105,
    phone: '+86|13612345678',
    is_abroad: 0,
  })
})

test('a map service that never answers holds up the save for a few seconds only', async () => {
  const app = await openApp(editor, { signedIn: true, now: new Date() })
  await fillIn(app, '幸福小区5栋')
  await app.holdsUp(/v3\/geocode/)
  // Listens before the tap, as the request could otherwise slip by. Time moves on just after it
  // was seen, so that the six seconds count against a running lookup.
  const asked = app.page.waitForRequest('**/v3/geocode/geo*')
  await app.tap('保存收货地址')
  await asked
  await app.pass(6)
  await app.sees('未能自动识别省市区')
})

test('goods go to the place picked last, not to the one before', async () => {
  const app = await openApp(`${editor}?id=1`, { signedIn: true, position })
  await app.sees('科技园')
  await app.tap('科技园')
  await pick(app, '外滩', '外滩')
  await app.sees('上海市-市辖区-黄浦区')
  await app.tap('保存收货地址')
  // The region and the latitude both have to come from the second place. The id is text because it
  // is taken from the page's address.
  expect(await app.sends('address.edit')).toMatchObject({ id: '1', address: '外滩', area_text: '上海市-市辖区-黄浦区', latitude: 31.2372 })
  await app.arrives('/pages/index/index')
})

test('a stored foreign number keeps its calling code, also when the first save is refused', async () => {
  const app = await openApp(`${editor}?id=1`, {
    signedIn: true,
    replies: { 'address.info': { code: 1, data: stored }, 'address.edit': { code: 0, msg: '系统繁忙' } },
  })
  await app.sees('91234567')
  await app.tap('保存收货地址')
  await app.sees('系统繁忙')
  // Waits until the first message is gone, so that the second save starts from a quiet screen.
  await app.seesNot('系统繁忙')
  await app.tap('保存收货地址')
  await app.sends('address.edit', 2)
  // Calling code and number are joined by a bar. Saving twice must neither add a second code nor
  // fall back to +86.
  expect(app.sent('address.edit').map(({ phone }) => phone)).toEqual(['+852|91234567', '+852|91234567'])
  await app.arrives(editor)
})

test('a new number keeps the calling code that was picked for it after a reload', async () => {
  const app = await openApp(`${editor}?id=1`, { signedIn: true, replies: { 'address.info': { code: 1, data: stored } } })
  await app.tap('+852')
  await app.tap('+86')
  await app.arrives(`${editor}?id=1`)
  await app.type('请输入收货人手机号', '13612345678')
  // The record still says +852, so after the reload the person's unsaved choice has to win over
  // it.
  await app.reload()
  await app.sees('13612345678')
  await app.tap('保存收货地址')
  expect(await app.sends('address.edit')).toMatchObject({ phone: '+86|13612345678' })
})

test('a typed address is saved with its own region, never with that of an earlier text', async () => {
  const app = await openApp(`${editor}?id=1`, { signedIn: true, replies: { 'address.info': { code: 1, data: stored } } })
  await app.sees('91234567')
  await app.type('请填写地址', '杭州市西湖区文三路5号')
  await app.type('请填写地址', '成都市春熙路5号')
  await app.tap('保存收货地址')
  // The text names no province, hence the empty part before the dash. The province's id is still
  // known from the city, as the request shows.
  await app.sees('当前识别结果：-成都市。')
  await app.tap('仍要保存')
  expect(await app.sends('address.edit')).toMatchObject({ province_id: 510000, city_id: 510100, area_id: '' })
})

test('a text that was typed long ago isn’t filed where the place lies that was picked since', async () => {
  // The record's region belongs to the picked place, while its old text names Hangzhou. Switching
  // to typing and saving must look the text up instead of sending district 111.
  const typed = { abroad_address: '杭州市西湖区文三路5号', address: '科技园', is_abroad: 0 }
  const app = await openApp(`${editor}?id=1`, { signedIn: true, replies: { 'address.info': { code: 1, data: { ...stored, ...typed } } } })
  await app.tap('手动')
  await app.tap('保存收货地址')
  expect(await app.sends('address.edit')).toMatchObject({ area_text: '浙江省-杭州市-西湖区', province_id: 330000, area_id: 330106 })
})

test('a place that was picked once isn’t moved to the city of a text that was typed since', async () => {
  const picked = { address: '宽窄巷子', abroad_address: '', is_abroad: 0, latitude: 30.6636, longitude: 104.0535 }
  const app = await openApp(`${editor}?id=1`, { signedIn: true, replies: { 'address.info': { code: 1, data: { ...stored, ...picked } } } })
  await app.tap('手动')
  await app.type('请填写地址', '阳朔县西街12号')
  await app.tap('保存收货地址')
  const typed = await app.sends('address.edit')
  expect(typed).toMatchObject({ area_text: '广西壮族自治区-桂林市-阳朔县', address: '' })
  // The coordinates have to follow the text as well: the place picked earlier lies at 30.6636, so
  // a value below 26 can't be left over from it.
  expect(Number(typed.latitude)).toBeLessThan(26)
})

test('a street named like another city sends no parcel there: the person is asked', async () => {
  const app = await openApp(editor, { signedIn: true })
  // 朝阳 is also a district of Beijing, but here it names a street, so no region may be derived from
  // it.
  await fillIn(app, '西安朝阳路5号')
  await app.tap('保存收货地址')
  await app.sees('未能自动识别省市区')
  await app.tap('确定')
  await app.type('请填写地址', '山东青岛中山路3号')
  await app.tap('保存收货地址')
  await app.sees('当前识别结果：山东-青岛市。')
  await app.tap('仍要保存')
  // The province and city are recognized without their suffixes, and the district stays empty
  // instead of being guessed.
  expect(await app.sends('address.edit')).toMatchObject({ province_id: 370000, city_id: 370200, area_id: '' })
})

test('a picked place lies where the map has it, whatever its written address looks like', async () => {
  const app = await openApp(editor, { signedIn: true, position })
  await fillIn(app)
  const addressComponent = { province: '山东省', city: '青岛市', district: '市南区', township: [] }
  const answer = { status: '1', regeocode: { formatted_address: '山东省青岛市市南区中山路3号', addressComponent } }
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.sees('使用此位置')
  // Replaced after the map has opened, so that the answer applies to the place picked next. It
  // puts 外滩 in Qingdao, which shows that the region comes from the map's answer and not from the
  // name.
  await app.page.route('**/v3/geocode/regeo*', route => route.fulfill({ json: answer }))
  await pick(app, '外滩', '外滩')
  await app.sees('山东省-青岛市-市南区')
  await app.tap('保存收货地址')
  expect(await app.sends('address.edit')).toMatchObject({ address: '外滩', area_id: 370202 })
})

test('a new address whose answer was lost isn’t stored twice', async () => {
  const app = await openApp(editor, { signedIn: true, replies: { 'address.edit': 'lost' } })
  await fillIn(app, '浙江省杭州市西湖区文三路5号')
  await app.tap('保存收货地址')
  await app.sees('网络不给力')
  await app.tap('保存收货地址')
  await app.arrives('/pages/index/index')
  // The first request did reach the server, so the second tap has to finish without sending the
  // address again.
  expect(app.sent('address.edit')).toHaveLength(1)
})

test('an address abroad can be kept: its city is named as such, and the person confirms that no region fits', async () => {
  const app = await openApp(editor, { signedIn: true })
  await fillIn(app, '英国伦敦市贝克街221号')
  await app.tap('保存收货地址')
  // Everything up to 市 is taken as the city, with no province before it. No id fits, so the three
  // ids are sent empty once the person insists.
  await app.sees('当前识别结果：-英国伦敦市。')
  await app.tap('仍要保存')
  expect(await app.sends('address.edit')).toMatchObject({ abroad_address: '英国伦敦市贝克街221号', is_abroad: 1, province_id: '', city_id: '', area_id: '' })
})

test('what is missing is said before anything is sent', async () => {
  const app = await openApp(editor, { signedIn: true, position })
  await app.tap('保存收货地址')
  await app.sees('请填写收货人姓名')
  await app.sees('请填写详细地址')
  await fillIn(app, '幸福里5栋')
  await app.type('请输入收货人手机号', '123')
  await app.sees('手机号码不正确')
  await app.type('请输入收货人手机号', '13612345678')
  await app.seesNot('请填写详细地址')
  await app.tap('保存收货地址')
  await app.sees('未能自动识别省市区')
  await app.tap('确定')
  await app.tap('国内(含港澳台)')
  // A house number alone isn't enough in map mode, as no place has been picked.
  await app.type('例26栋', '3栋')
  await app.tap('保存收货地址')
  await app.sees('请输入详细地址')
  // Checked at the end, so it covers each of the refused saves above.
  expect(app.sent('address.edit')).toEqual([])
})

test('whoever hides their position is told why the map stays closed', async () => {
  // No position is given here, unlike in the tests that open the map.
  const app = await openApp(editor, { signedIn: true })
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.sees('请先在手机设置中允许使用位置信息')
})

test('back closes the map and leaves the form as it was', async () => {
  const app = await openApp(editor, { signedIn: true, position })
  await fillIn(app)
  await app.tap('国内(含港澳台)')
  await app.tap('点击选择地理位置')
  await app.sees('使用此位置')
  // The map counts as a step of its own: back closes it and doesn't leave the editor.
  await app.back()
  await app.seesNot('使用此位置')
  await app.arrives(editor)
  await app.sees('王小明')
})

test('an existing address is no live form before it is here, and what was typed outlasts a reload and its record', async () => {
  const app = await openApp(`${editor}?id=1`, { signedIn: true, replies: { 'address.info': 'offline' } })
  await app.sees('重新加载')
  // Saving a form whose record hasn't arrived could overwrite the address with blanks, so neither
  // button may be there yet.
  expect(await app.screen()).not.toMatch(/删除收货地址|保存收货地址/)
  await app.reply('address.info', undefined)
  await app.page.reload()
  await app.type('请填写收货人姓名', '张三丰')
  await app.page.reload()
  await app.sees('科技园')
  await app.tap('保存收货地址')
  // The name comes from what was typed before the reload, and the phone and district from the
  // record that arrived later.
  expect(await app.sends('address.edit')).toMatchObject({ consignee: '张三丰', phone: '+86|13800138000', area_id: 111 })
})
