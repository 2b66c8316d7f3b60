/*
 * Checks the link opening, the account list and the row cutting of $tools, with the router
 * replaced so that only the call to it is seen.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/router'
import { getStorage } from '@/runtime/device/storage'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { $tools } from './tools'

// With an empty stack the front page is undefined before and after the zone request, so routerTo
// goes on.
vi.mock('@/runtime/stack/pages', () => ({ pageStack: () => [], navigateTo: async () => true }))
vi.mock('@/router', () => ({ router: { push: vi.fn<() => void>(), relaunch: vi.fn<() => void>() } }))

/**
 * Each row holds the arguments, the router method and what it receives. An empty path makes the
 * zone's name count, and the answered id 6 becomes subregion_id.
 */
const links: [Parameters<typeof $tools.routerTo>, keyof typeof router, unknown][] = [
  [['https://example.com/a'], 'push', { path: '/pages/public/webview', query: { webviewPath: 'https://example.com/a' } }],
  [['/pages/index/user'], 'push', '/pages/index/user'],
  [['/pages/user/set', true], 'relaunch', '/pages/user/set'],
  [['', false, '特价专区'], 'push', { path: '/pages/goods/list', query: { subregion_id: 6 } }],
]

test.each(links)('the shop’s link %o opens', async (link, way, target) => {
  vi.clearAllMocks()
  silentPhone({ 'goods.specialarea': { code: 1, data: { id: 6 } } })
  await $tools.routerTo(...link)
  expect(router[way]).toHaveBeenCalledExactlyOnceWith(target)
})

test('an account is kept once', () => {
  silentPhone()
  // The second call finds the name listed already, so T1 stays and T2 is dropped.
  for (const token of ['T1', 'T2']) $tools.setAccountList({ username: 'zhangsan1', avatar: '', token })
  expect(getStorage('accountList')).toEqual({ list: [{ username: 'zhangsan1', avatar: '', token: 'T1' }] })
})

test('a list is cut into rows', () => {
  expect($tools.splitData([1, 2, 3, 4, 5], 2)).toEqual([[1, 2], [3, 4], [5]])
})
