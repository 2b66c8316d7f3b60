/*
 * Tests signing in with WeChat without WeChat: `askWechat` is mocked, and `silentPhone` supplies
 * the server's reply and records what was sent. The tests follow both the returned token and the
 * stored `need_bind`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { askWechat } from '@/runtime/stand-ins/wechat'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { login } from './wechat'

vi.mock('@/runtime/stand-ins/wechat', () => ({ askWechat: vi.fn() }))
vi.mock('@/runtime/stack/pages', () => ({ frontPage: () => undefined, pageStack: () => [], navigateTo: async () => true }))

// The second test replaces this answer, and a mocked answer outlives its test, so permission is
// set anew before each one.
beforeEach(() => void vi.mocked(askWechat).mockResolvedValue({ result: 'allowed', code: 'C1' }))

test('WeChat signs in, and remembers that an invite code is still to be bound', async () => {
  const phone = silentPhone({ 'user.wxOpenPlatformOauthV2': { code: 1, data: { token: 'T1', need_bind: 1 } } })
  expect(await login()).toBe('T1')
  expect(getStorage('need_bind')).toBe(1)
  expect(phone.sent('user.wxOpenPlatformOauthV2')).toMatchObject([{ fields: { code: 'C1', type: 'login' } }])
})

test.each(['refused', 'unavailable'] as const)('where WeChat is %s nobody is signed in or asked for an invite code', async result => {
  const phone = silentPhone()
  // A leftover of an earlier attempt. `login` has to remove it before it asks WeChat, or it would
  // survive the refusal.
  setStorage('need_bind', 1)
  vi.mocked(askWechat).mockResolvedValue({ result })
  expect(await login()).toBe('')
  expect(getStorage('need_bind')).toBeUndefined()
  expect(phone.sent('user.wxOpenPlatformOauthV2')).toEqual([])
})
