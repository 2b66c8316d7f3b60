/*
 * Sends calls through `$http` to a phone with prepared answers, and checks the reply that comes
 * out, the toast and the mask on the screen, and the moves to the login page. The page stack is
 * replaced by one front page that tests and `navigateTo` can swap. Where the order of events
 * matters, an answer is held back with `lateReply` and given once the session or the screen has
 * changed. The later tables check how a reply's data is shaped on arrival and restored on its way
 * back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { isLost } from '@/records/reply'
import { removeStorage, setStorage } from '@/runtime/device/storage'
import { feedback, hideToast } from '@/runtime/screen/feedback'
import { navigateTo } from '@/runtime/stack/pages'
import { lateReply, silentPhone } from '../../../tests/harness/silent-phone'
import { $http, installSession, unasked } from '.'

/**
 * Vitest moves `vi.mock` above the imports, so its factory can only use a variable that is hoisted
 * along with it.
 */
const openPages = vi.hoisted(() => ({ front: { route: '/pages/index/index' } }))
vi.mock('@/runtime/stack/pages', () => ({
  frontPage() {},
  // `$http` compares the front page by identity before and after a call, so the same object must
  // come back until somebody moves.
  pageStack: () => [openPages.front],
  navigateTo: vi.fn<(route: string) => Promise<boolean>>(async route => {
    openPages.front = { route }
    return true
  }),
}))

/**
 * Signing out has to remove the token here as well: that is how calls still under way notice that
 * their session is over.
 */
const keeper = { showAuthModal: vi.fn<() => void>(), logout: vi.fn<() => void>(() => removeStorage('token')) }

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations, so `logout` goes on removing the
  // token.
  vi.clearAllMocks()
  hideToast()
  // A new object rather than a changed one: the request layer remembers the page that led to the
  // login beyond the end of a test, and would otherwise take this one for a page whose visitor has
  // declined.
  openPages.front = { route: '/pages/index/index' }
  installSession(keeper)
})

const refused = { code: 0, msg: '库存不足', data: null }

// After the key come the server's answer, the loading text, the `toast` flag and the toast
// expected. An `undefined` answer is a dead network, an `undefined` toast is silence.
// `wallet.scan_pay_notify2` is a background key but not a quiet one, so its refusal is shown while
// its loss isn't.
test.each([
  ['a refusal says why', 'goods.detail', refused, '', true, '库存不足'],
  ['a refusal without a reason still speaks', 'goods.detail', { ...refused, msg: '' }, '', true, '请求出错,稍后重试'],
  ['a quiet call stays quiet', 'goods.detail', refused, '', false, undefined],
  ['the payment poll stays quiet', 'wallet.scan_pay_notify', refused, '', true, undefined],
  ['its sister does not', 'wallet.scan_pay_notify2', refused, '', true, '库存不足'],
  ['other codes are the page’s business', 'goods.detail', { ...refused, code: 2 }, '', true, undefined],
  ['a poll without network stays quiet', 'wallet.scan_pay_notify2', undefined, '', true, undefined],
  ['somebody who waits hears of a dead network', 'goods.detail', undefined, '', true, '网络不给力，请稍后重试'],
] as const)('%s', async (_name, key, answer, loadingText, toast, shown) => {
  silentPhone({ [key]: answer })
  setStorage('token', 'T1')
  const call = $http(key, {}, loadingText, toast)
  expect(feedback.loading).toBe(loadingText)
  const reply = await call
  // A refusal keeps its code, message and null data; only a call without an answer gets the
  // envelope made up by the app.
  expect(reply).toEqual(answer ?? { code: -1, msg: '网络不给力，请稍后重试', data: null, lost: true })
  expect(feedback.toast?.title).toBe(shown)
  expect(feedback.loading).toBe('')
})

test('a payment poll doesn’t uncover the page that is just submitting something', async () => {
  const late = lateReply()
  silentPhone({ 'order.createOrderV4': late.reply, 'wallet.scan_pay_notify': { code: 1 } })
  setStorage('token', 'T1')
  const order = $http('order.createOrderV4', {}, '提交中...')
  // This poll has no loading text and is a background key, so its end must not call `hideLoading`:
  // the mask belongs to the order.
  await $http('wallet.scan_pay_notify')
  expect(feedback.loading).toBe('提交中...')
  late.give({ code: 1 })
  await order
  expect(feedback.loading).toBe('')
})

test('replies that are no envelope count as no reply', async () => {
  // A string has no `code`, which gives NaN, fails the integer check and ends as a garbled answer
  // with -1.
  silentPhone({ 'goods.detail': '<html>Bad gateway</html>' })
  expect((await $http('goods.detail')).code).toBe(-1)
})

test('an expired session signs out once and opens one login page, however many calls notice', async () => {
  const expired = { code: 401, msg: '', data: null }
  const late = lateReply()
  silentPhone({ 'user.info': expired, 'user.userData': expired, 'cart.index': late.reply })
  setStorage('token', 'T1')
  const calls = [$http('user.info'), $http('user.userData'), $http('cart.index')]
  await Promise.all(calls.slice(0, 2))
  // The third answer arrives after the first two calls have finished. It was asked for with T1,
  // which `logout` has removed, so it finds its session over and neither signs out nor opens a
  // page.
  late.give(expired)
  expect((await calls[2])!.code).toBe(401)
  expect(keeper.logout).toHaveBeenCalledTimes(1)
  expect(navigateTo).toHaveBeenCalledTimes(1)
})

test('the late answer to a former session leaves the new one alone', async () => {
  const late = lateReply()
  silentPhone({ 'user.info': late.reply })
  setStorage('token', 'old')
  const call = $http('user.info')
  // The token changes while the call is under way. The 401 belongs to "old" and must not end
  // "new".
  setStorage('token', 'new')
  late.give({ code: 401 })
  await call
  expect(keeper.logout).not.toHaveBeenCalled()
})

test('a signed-out visitor is led to the login page, and only by calls that need a session', async () => {
  const phone = silentPhone({ 'goods.detail': { code: 1 }, 'user.info': { code: 401 } })
  await $http('goods.detail', { id: 25 })
  expect(navigateTo).not.toHaveBeenCalled()
  // The login page opens before the request leaves, as the key needs a session and there is no
  // token. The 401 that follows must not open a second one, hence exactly once.
  await $http('user.info')
  expect(keeper.showAuthModal).toHaveBeenCalled()
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith('/pages/user/login/login')
  // The request goes out all the same, just without a token.
  expect(phone.sent('user.info')).toMatchObject([{ token: undefined }])
})

// Each key comes with the data that can't pass for its record. `address.list` doesn't name `[]`,
// because having no address is a proper answer, whereas `company.goods_edit_detail_sku` refuses an
// empty list too.
test.each([
  ['goods.detail', [null, [], {}, 'ok', undefined]],
  ['address.list', [null, {}, { id: 1 }]],
  // Goods that an activity names, and the ways to pay an order, exist.
  ['company.activity_goods', [null, {}]],
  ['money.orderPayTypeV5', [null, []]],
  ['wallet.recognition', [null, []]],
  // Without these the next save would delete what a goods and a shop have.
  ['company.goods_sku', [null, {}, '']],
  ['company.goods_edit_detail_sku', [null, [], {}, '']],
  ['shops.shopservice_tag', [null, {}, '']],
] as const)('a success of %s without its data counts as lost', async (key, answers) => {
  for (const data of answers) {
    silentPhone({ [key]: { code: 1, msg: 'ok', data } })
    // The server said 1, but a page acts on code 1, so the reply has to carry another code to keep
    // the page from using data that isn't there.
    expect(await $http(key)).toMatchObject({ code: -1, lost: true })
  }
})

const withId = (id: number): unknown => expect.objectContaining({ id })

// The last two columns are the data sent and the data seen; `toMatchObject` ignores fields that
// aren't named. Null rows are dropped from the cart, but in `cityData` a null becomes `[]`, since
// removing it would shift the regions behind it from index 1 to 0.
test.each([
  ['an empty list is a list', 'address.list', [], []],
  ['nothing at all is an empty list', 'goods.commentType', null, []],
  ['so it is where a reply also counts its rows', 'imchat.bookList', [], { data: [], apply_count: '' }],
  ['"none yet" is an answer where the type says so', 'address.defaults', [], null],
  ['nothing is newer', 'common.version', {}, null],
  ['nothing was bought yet', 'imchat.user_consume', null, null],
  ['no pickup point is proposed', 'goods.default_store', [], null],
  ['an action needs no data', 'order.cancel', undefined, null],
  ['a null list is empty', 'goods.commentList', { data: null, last_page: '2', total: '7' }, { data: [], last_page: 2, total: 7 }],
  ['null rows go, deep lists are lists', 'cart.index', { list: [null, { store_id: 1 }] }, { list: [{ store_name: '', cart: [] }] }],
  ['a list with gaps keeps its rows', 'order.expressList', { 0: { id: 1 }, 2: { id: 3 } }, [withId(1), withId(3)]],
  ['a number where text belongs is text', 'address.info', { id: 1, is_default: 1 }, { id: 1, is_default: '1', phone: '' }],
  ['also where the text may be missing', 'user.info', { nickname: 2024 }, { nickname: '2024' }],
  ['a figure that is missing is neither invented nor undefined', 'company.statistics', { today_view: 0 }, { today_view: 0, yesterday_view: '' }],
  ['regions keep their places', 'address.area', { cityData: [null, [{ id: 2 }]] }, { cityData: [[], [{ id: 2 }]] }],
] as const)('%s', async (_name, key, data, seen) => {
  silentPhone({ [key]: { code: 1, data } })
  expect(await $http(key)).toMatchObject({ code: 1, data: seen })
})

test('what a record may lack is missing, however the server writes that, and unknown fields stay', async () => {
  silentPhone({ 'goods.detail': { code: 1, data: { id: 7, subtitle: null, images: null, activity: [], activity_type: 0, extra: 'x' } } })
  // `title`, `image` and `price` were never sent and are filled with empty text, while the four
  // unset optional fields vanish. `toEqual` treats a key holding `undefined` as absent, so it
  // accepts either form.
  expect((await $http('goods.detail')).data).toEqual({ id: 7, title: '', image: '', price: '', extra: 'x' })
})

test('a record without a state is in none, not in the one that 0 means', async () => {
  silentPhone({ 'imchat.transfer_detail': { code: 1, data: { id: 7, status: null } } })
  // `Number(null)` is 0, so a plain conversion would put the record into a real state.
  expect((await $http('imchat.transfer_detail')).data.status).toBeUndefined()
})

/**
 * Carries two flaws at once, a number as its name and null for its children, to be mended wherever
 * a tree ends.
 */
const leaf = { id: 3, name: 42, children: null }

// Some levels come as objects with keys such as 11 or `a1` instead of lists; they have to arrive
// as arrays of their values.
test.each([
  ['company.goods_cate', [{ children: [{ children: [leaf] }] }], [{ children: [{ children: [{ id: 3, name: '42' }] }] }]],
  ['category.detail', { children: [{ children: [{ children: { 2: leaf } }] }] }, { children: [{ children: [{ children: [{ image: '' }] }] }] }],
  ['goods.address_json', { area_json: { 11: { city: [null, { area: { a1: leaf } }] } } }, { area_json: [{ city: [{ area: [{ name: '42' }] }] }] }],
  ['user.user_node_data', { tree_data: { left: { right: [{ name: null }] } } }, { tree_data: { left: [{ right: [{ name: '' }] }] } }],
] as const)('the tree of %s is sound at every depth', async (key, data, seen) => {
  silentPhone({ [key]: { code: 1, data } })
  const reply = await $http(key)
  expect(reply.data).toMatchObject(seen)
  // The match above only looks at the named fields; searching the text finds a null left anywhere
  // else in the tree.
  expect(JSON.stringify(reply.data)).not.toContain('null')
})

// What 0 becomes depends on the field: empty text for a time or a picture, the number 0 for
// `paytime`, and "0" for a balance, where it is a real amount. In a note the number 0 means unset,
// but the text "0" may have been typed and stays.
test.each([
  ['a time', 'imchat.transfer_detail', { end_time: 0 }, { end_time: '' }],
  ['a time', 'imchat.transfer_detail', { end_time: '0' }, { end_time: '' }],
  ['a picture', 'user.draw_info', { aiimage: 0 }, { aiimage: '' }],
  ['a link', 'addons.partner_detail', { partner: { out_link: '0' } }, { partner: { out_link: '' } }],
  ['a time in seconds', 'order.detail', { paytime: '0' }, { paytime: 0 }],
  ['an id', 'user.userData', { store_id: '0' }, { store_id: 0 }],
  ['a note', 'imchat.transfer_detail', { transfer_note: 0 }, { transfer_note: '' }],
  ['not a note that somebody wrote', 'imchat.transfer_detail', { transfer_note: '0' }, { transfer_note: '0' }],
  ['not an amount', 'wallet.stock_data', { balance: 0, min: '0' }, { balance: '0', min: '0' }],
  ['not an amount that may be missing', 'wallet.withdraw_data', { fee_coin_balance: 0 }, { fee_coin_balance: 0 }],
] as const)('the server’s 0 leaves unset: %s', async (_name, key, data, seen) => {
  silentPhone({ [key]: { code: 1, data } })
  expect((await $http(key)).data).toMatchObject(seen)
})

test('a record goes back as it came, also as a copy, except for what the app has changed', async () => {
  const spec = { id: 7, price: null, stock: null, status: null, sku_img: 0, deletetime: null, ext: { a: null } }
  const came = [
    { id: 26, title: 42, subtitle: null, sku_price: [spec] },
    { id: 27, image: null, sku_price: null },
  ]
  const phone = silentPhone({ 'company.activity_goods': { code: 1, data: came }, 'company.seckill_add': { code: 1 } })
  const { data } = await $http('company.activity_goods')
  expect(data).toMatchObject([{ title: '42', image: '' }, { sku_price: [] }])

  // The copy shares no object with `data`, so restoring the server's values can't depend on the
  // identity of the records.
  const goods_list: typeof data = JSON.parse(JSON.stringify(data))
  goods_list[0]!.sku_price[0]!.stock = '5'
  await $http('company.seckill_add', { goods_list })
  // Everything untouched returns in its first form, such as 42 for the title shown as "42" and
  // null for the price; only `stock` differs. `toStrictEqual` also fails on keys that are present
  // but `undefined`.
  expect(phone.sent('company.seckill_add')[0]!.fields).toStrictEqual({ goods_list: [{ ...came[0], sku_price: [{ ...spec, stock: '5' }] }, came[1]] })
})

test('a -1 of the server’s own is no lost answer', async () => {
  // The code alone can't tell a lost call, as the server may use -1 itself. `$http` toasts code 0
  // and replies marked `lost`, so this one passes in silence.
  silentPhone({ 'goods.detail': { code: -1, msg: '已领取', data: null } })
  expect([isLost(await $http('goods.detail')), feedback.toast]).toEqual([false, undefined])
})

test('a poll of a page is lost in silence', async () => {
  silentPhone()
  // `goods.detail` is no background key; `unasked` alone keeps it quiet. `$http` reads that flag
  // before its first await, so it counts even though it is reset long before the call fails.
  expect([isLost(await unasked(() => $http('goods.detail'))), feedback.toast]).toEqual([true, undefined])
})

test.each([refused, undefined])('a late answer says nothing over the page that the person has moved to', async answer => {
  silentPhone({ 'goods.detail': answer })
  const call = $http('goods.detail')
  // Replaces the front page while the call is under way, so the comparison fails and neither the
  // refusal nor the loss is shown.
  openPages.front = { route: '/pages/index/cart' }
  await call
  expect(feedback.toast).toBeUndefined()
})
