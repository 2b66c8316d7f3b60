import { readTarget, type Query, type Target } from '@/runtime/stack/address'
import { routes, type RouteRecord } from './routes'

export type RouterTarget = string | Target | { name: string; query?: Query }

/** What the router asks about the person in front of the app. */
export interface Visitor {
  isLogin(): boolean
  /** Registration first: everybody who asks for a page behind the login is sent to register. */
  h5_reg(): boolean
  showAuthModal(): void
}

export const notFoundPage = '/pages/public/404'

const byPath = new Map(routes.map(route => [route.path, route]))

export const findRoute = (path: string): RouteRecord | undefined => byPath.get(path)

/** The page that a path, an alias or a route name stands for; the not-found page for everything else. */
export function resolveTarget(target: RouterTarget): Required<Target> {
  if (typeof target === 'object' && 'name' in target) {
    const named = routes.find(route => route.name === target.name)
    return named ? { path: named.path, query: target.query ?? {} } : { path: notFoundPage, query: {} }
  }
  const { path, query } = readTarget(target)
  const route = findRoute(path) ?? routes.find(route => route.alias === path)
  return route ? { path: route.path, query } : { path: notFoundPage, query: {} }
}

/** The page that opens in the end: the one asked for, or the way in for somebody who may not see it yet. */
export function loginGuard(target: Required<Target>, visitor: Visitor): Required<Target> {
  if (!findRoute(target.path)?.meta?.auth) return target
  if (visitor.h5_reg()) return { path: '/pages/user/login/registered', query: {} }
  if (visitor.isLogin()) return target
  visitor.showAuthModal()
  return { path: '/pages/user/login/login', query: {} }
}
