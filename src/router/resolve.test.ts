/*
 * Checks how a link becomes a page, with the real route table. One group gives paths, path objects
 * and route names to `resolveTarget`; the other gives `loginGuard` a made-up visitor, then looks
 * at the page that opens and at the calls for the login modal.
 */
import { describe, expect, it, vi } from 'vitest'
import { loginGuard, resolveTarget, type RouterTarget } from './resolve'
import { routes } from './routes'

describe('a link opens the page it names', () => {
  // Query values come out as text: the number 2 becomes '2'. Paths match only in their exact case,
  // and a target without a route loses its query.
  it.each<[RouterTarget, string, object]>([
    ['/', '/pages/index/index', {}],
    ['pages/goods/detail?id=25', '/pages/goods/detail', { id: '25' }],
    [{ path: '/pages/wallet/pool', query: { type: 2 } }, '/pages/wallet/pool', { type: '2' }],
    [{ name: 'view', query: { id: '3' } }, '/pages/index/view', { id: '3' }],
    ['/pages/goods/Detail?id=25', '/pages/public/404', {}],
    [{ name: 'nowhere', query: { id: '3' } }, '/pages/public/404', {}],
  ])('%j', (target, path, query) => {
    expect(resolveTarget(target)).toEqual({ path, query })
  })
})

describe('pages behind the login', () => {
  const login = '/pages/user/login/login'
  const register = '/pages/user/login/registered'
  const wallet = '/pages/user/wallet/index'

  // `h5_reg` outranks `isLogin`: the third visitor is signed in, yet lands on registration,
  // without a modal.
  it.each([
    { asked: wallet, isLogin: true, h5_reg: false, opens: wallet, modal: 0 },
    { asked: wallet, isLogin: false, h5_reg: false, opens: login, modal: 1 },
    { asked: wallet, isLogin: true, h5_reg: true, opens: register, modal: 0 },
    { asked: '/pages/goods/detail', isLogin: false, h5_reg: true, opens: '/pages/goods/detail', modal: 0 },
    { asked: '/pages/public/404', isLogin: false, h5_reg: true, opens: '/pages/public/404', modal: 0 },
  ])('$asked, signed in $isLogin, registration first $h5_reg: $opens', ({ asked, isLogin, h5_reg, opens, modal }) => {
    const showAuthModal = vi.fn<() => void>()
    const query = { id: '7' }
    const visitor = { isLogin: () => isLogin, h5_reg: () => h5_reg, showAuthModal }
    // A redirect drops the query, so id 7 survives only on the page asked for.
    expect(loginGuard({ path: asked, query }, visitor)).toEqual({ path: opens, query: opens === asked ? query : {} })
    expect(showAuthModal).toHaveBeenCalledTimes(modal)
  })

  it('never shows a wallet page to a stranger, and never locks anybody out of the login pages', () => {
    const stranger = { isLogin: () => false, h5_reg: () => false, showAuthModal() {} }
    const open = routes.map(route => route.path).filter(path => loginGuard({ path, query: {} }, stranger).path === path)
    expect(open.filter(path => path.startsWith('/pages/wallet/'))).toEqual([])
    // An exact count: a login page that gains `auth`, or a new one without it, changes it.
    expect(open.filter(path => path.startsWith('/pages/user/login/'))).toHaveLength(5)
  })
})
