/*
 * Checks both ends of a share: the spm value that is written for a link, and what followLink does
 * when a page opens with one. The page stack and the router are replaced, so the tests decide
 * which pages are open and see where a link leads. What is remembered between pages is read back
 * from the storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { useKaveroStore } from '@/kavero/store/kavero'
import { useUserStore } from '@/kavero/store/user'
import { router } from '@/router'
import { getStorage, setStorage } from '@/runtime/device/storage'
import type { Query } from '@/runtime/stack/address'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { followLink, getPositionParams, getShareQuery, setShareInfo, setShareQuery } from './share'

/**
 * Mock factories run before the imports, so the list they use must be hoisted too. It is emptied
 * in place, since pageStack hands out this same array.
 */
const openPages = vi.hoisted(() => [] as { route: string; query: Query }[])
vi.mock('@/runtime/stack/pages', () => ({ pageStack: () => openPages }))
vi.mock('@/router', () => ({ router: { push: vi.fn<() => Promise<boolean>>() } }))

beforeEach(() => {
  vi.clearAllMocks()
  openPages.length = 0
})

/**
 * The page joins the stack before its link is followed, because followLink looks for other open
 * pages and skips the page itself.
 */
async function open(route: string, query: Query = {}) {
  const page = { route, query }
  openPages.push(page)
  await followLink(page)
  return page
}

// The fields are sharer, page, page id and platform, then code and position. Without a user the
// sharer is 0. Position 0 is kept, while null adds no invitation.
test('a share names its sharer, its page and whom it invites', () => {
  silentPhone()
  expect(setShareQuery({ page: 2, pageId: 25 })).toBe('spm=0.2.25.4')
  useUserStore().USER_INFO({ id: 7 })
  expect(setShareQuery({ invite_code: 'AB12', position: 0 })).toBe('spm=7.1.0.4.AB12.0')
  expect(setShareQuery({ page: 0, pageId: '', position: null })).toBe('spm=7.0..4')
})

// In six fields a fifth one of digits alone, like 1234, is no invite code. With eight fields the
// invitation is the last two, whatever they look like.
test.each([
  ['7.2.25.4.1234.3', {}],
  ['7.2.25.4.AB12.3', { invite_code: 'AB12', position: '3' }],
  ['7.0..1.1..CD34.1', { invite_code: 'CD34', position: '1' }],
  [undefined, {}],
])('the link %s invites to %o', (spm, invitation) => {
  expect(getPositionParams(spm)).toEqual(invitation)
})

test('the share sheet falls back on the shop’s own texts, and fails without them', () => {
  silentPhone()
  expect(() => setShareInfo()).toThrow('请在商城配置中设置商城域名和分享信息')
  useKaveroStore().CONFIG({ shop: { domain: 'https://shop.example/' }, share: { title: '好店', image: '/a.png' } })
  // path2 replaces only the link that is sent; copyLink is still built from the shop's domain.
  expect(setShareInfo({ desc: '快来', params: { page: 2, pageId: 25 }, path2: 'https://i.example/x' })).toEqual({
    title: '好店',
    desc: '快来',
    image: '/a.png',
    path: 'https://i.example/x',
    copyLink: 'https://shop.example/?spm=0.2.25.4',
    query: 'spm=0.2.25.4',
  })
})

test.each([
  ['7.2.25.4', { path: '/pages/goods/detail', query: { id: '25', spm: '7.2.25.4', is: 0 } }],
  ['7.7.0.4', { path: '/pages/index/chat', query: {} }],
  ['7.0..4', { path: '/pages/user/share/down', query: { spm: '7.0..4', is: 0 } }],
])('the link %s leads on to its page, and only once', async (spm, target) => {
  silentPhone()
  const page = await open('/pages/index/index', { spm })
  // The first call has set `is` in the page's query, so this second one finds no target.
  await followLink(page)
  expect(router.push).toHaveBeenCalledExactlyOnceWith(target)
  expect(getShareQuery(spm).shareUserId).toBe('7')
})

test('the invitation of a link lasts until the registration, whatever is looked up in between', async () => {
  silentPhone()
  await open('/pages/user/share/down', { spm: '7.0..4.AB12.0' })
  expect(router.push).not.toHaveBeenCalled()
  // The landing page is still open below, so a page without spm leaves the invitation in place.
  await open('/pages/user/phone/select_phone')
  expect([getStorage('spm_invite_code'), getStorage('spm_position')]).toEqual(['AB12', '0'])
  // With no registering page left, the next page drops the invitation; the spm itself stays.
  openPages.length = 0
  await open('/pages/goods/detail')
  expect([getStorage('spm_invite_code'), getStorage('spm')]).toEqual([undefined, '7.0..4.AB12.0'])
})

test('a signed-in user’s visit is credited to the sharer; a link without a sharer changes nothing', async () => {
  const phone = silentPhone({ 'common.shareAdd': { code: 0, msg: '不能邀请自己' } })
  setStorage('spm', '7.2.25.4')
  // `is` stops the link from leading on, but the sharer is still looked at. Sharer 0 counts as
  // none, so the stored spm survives.
  await open('/pages/goods/detail', { spm: '0.2.26.4', is: '0' })
  expect(getStorage('spm')).toBe('7.2.25.4')
  useUserStore().IS_LOGIN(true)
  await open('/pages/goods/detail', { spm: '9.2.26.4.AB12.1', is: '0' })
  expect(phone.sent('common.shareAdd')).toMatchObject([{ fields: { spm: '9.2.26.4.AB12.1', invite_code: 'AB12', position: '1' } }])
})
