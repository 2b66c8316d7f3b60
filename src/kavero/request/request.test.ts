import { beforeEach, expect, test, vi } from 'vitest'
import { lateReply, silentPhone } from '@/kavero/silent-phone'
import { isLost } from '@/records/reply'
import { feedback, hideToast } from '@/runtime/feedback'
import { navigateTo } from '@/runtime/pages'
import { removeStorage, setStorage } from '@/runtime/storage'
import { $http, installSession, unasked } from '.'

const openPages = vi.hoisted(() => ({ front: { route: '/pages/index/index' } }))
vi.mock('@/runtime/pages', () => ({
  frontPage() {},
  pageStack: () => [openPages.front],
  navigateTo: vi.fn<(route: string) => Promise<boolean>>(async route => {
    openPages.front = { route }
    return true
  }),
}))

const keeper = { showAuthModal: vi.fn<() => void>(), logout: vi.fn<() => void>(() => removeStorage('token')) }

beforeEach(() => {
  vi.clearAllMocks()
  hideToast()
  openPages.front = { route: '/pages/index/index' }
  installSession(keeper)
})

const refused = { code: 0, msg: '库存不足', data: null }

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
  expect(reply).toEqual(answer ?? { code: -1, msg: '网络不给力，请稍后重试', data: null, lost: true })
  expect(feedback.toast?.title).toBe(shown)
  expect(feedback.loading).toBe('')
})

test('a payment poll doesn’t uncover the page that is just submitting something', async () => {
  const late = lateReply()
  silentPhone({ 'order.createOrderV4': late.reply, 'wallet.scan_pay_notify': { code: 1 } })
  setStorage('token', 'T1')
  const order = $http('order.createOrderV4', {}, '提交中...')
  await $http('wallet.scan_pay_notify')
  expect(feedback.loading).toBe('提交中...')
  late.give({ code: 1 })
  await order
  expect(feedback.loading).toBe('')
})

test('replies that are no envelope count as no reply', async () => {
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
  setStorage('token', 'new')
  late.give({ code: 401 })
  await call
  expect(keeper.logout).not.toHaveBeenCalled()
})

test('a signed-out visitor is led to the login page, and only by calls that need a session', async () => {
  const phone = silentPhone({ 'goods.detail': { code: 1 }, 'user.info': { code: 401 } })
  await $http('goods.detail', { id: 25 })
  expect(navigateTo).not.toHaveBeenCalled()
  await $http('user.info')
  expect(keeper.showAuthModal).toHaveBeenCalled()
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith('/pages/user/login/login')
  expect(phone.sent('user.info')).toMatchObject([{ token: undefined }])
})

test.each([
  ['goods.detail', [null, [], {}, 'ok', undefined]],
  ['address.list', [null, {}, { id: 1 }]],
  ['wallet.recognition', [null, []]],
] as const)('a success of %s without its data counts as lost', async (key, answers) => {
  for (const data of answers) {
    silentPhone({ [key]: { code: 1, msg: 'ok', data } })
    expect(await $http(key)).toMatchObject({ code: -1, lost: true })
  }
})

const withId = (id: number): unknown => expect.objectContaining({ id })

test.each([
  ['an empty list is a list', 'address.list', [], []],
  ['"none yet" is an answer where the type says so', 'address.defaults', [], null],
  ['an action needs no data', 'order.cancel', undefined, null],
  ['a null list is empty', 'goods.commentList', { data: null, last_page: '2', total: '7' }, { data: [], last_page: 2, total: 7 }],
  ['null rows go, deep lists are lists', 'cart.index', { list: [null, { store_id: 1 }] }, { list: [{ store_name: '', cart: [] }] }],
  ['a list with gaps keeps its rows', 'order.expressList', { 0: { id: 1 }, 2: { id: 3 } }, [withId(1), withId(3)]],
  ['a number where text belongs is text', 'address.info', { id: 1, is_default: 1 }, { id: 1, is_default: '1', phone: '' }],
  ['regions keep their places', 'address.area', { cityData: [null, [{ id: 2 }]] }, { cityData: [[], [{ id: 2 }]] }],
] as const)('%s', async (_name, key, data, seen) => {
  silentPhone({ [key]: { code: 1, data } })
  expect(await $http(key)).toMatchObject({ code: 1, data: seen })
})

test('what a record may lack is missing, however the server writes that, and unknown fields stay', async () => {
  silentPhone({ 'goods.detail': { code: 1, data: { id: 7, subtitle: null, images: null, activity: [], extra: 'x' } } })
  expect((await $http('goods.detail')).data).toEqual({ id: 7, title: '', image: '', extra: 'x' })
})

test('a -1 of the server’s own is no lost answer', async () => {
  silentPhone({ 'goods.detail': { code: -1, msg: '已领取', data: null } })
  expect([isLost(await $http('goods.detail')), feedback.toast]).toEqual([false, undefined])
})

test('a poll of a page is lost in silence', async () => {
  silentPhone()
  expect([isLost(await unasked(() => $http('goods.detail'))), feedback.toast]).toEqual([true, undefined])
})

test.each([refused, undefined])('a late answer says nothing over the page that the person has moved to', async answer => {
  silentPhone({ 'goods.detail': answer })
  const call = $http('goods.detail')
  openPages.front = { route: '/pages/index/cart' }
  await call
  expect(feedback.toast).toBeUndefined()
})
