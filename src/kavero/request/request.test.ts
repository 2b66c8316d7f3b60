import { beforeEach, expect, test, vi } from 'vitest'
import { lateReply, silentPhone } from '@/kavero/silent-phone'
import { feedback, hideToast } from '@/runtime/feedback'
import { navigateTo } from '@/runtime/pages'
import { removeStorage, setStorage } from '@/runtime/storage'
import { $http, installSession } from '.'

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
