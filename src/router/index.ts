import { showModal } from '@/runtime/screen/feedback'
import type { Target } from '@/runtime/stack/address'
import { quitApp } from '@/runtime/stack/history'
import { navigateBack, navigateTo, redirectTo, reLaunch, switchTab, type OpenOptions } from '@/runtime/stack/pages'
import { findRoute, loginGuard, notFoundPage, resolveTarget, type RouterTarget, type Visitor } from './resolve'
import { entryPage } from './routes'

let visitor: Visitor

/** The router knows no store: the entry tells it whom to ask, before the first page opens. */
export function installRouter(newVisitor: Visitor): void {
  visitor = newVisitor
}

export const router = {
  push: (target: RouterTarget, options?: OpenOptions) => navigateTo(resolveTarget(target), options),
  replace: (target: RouterTarget) => redirectTo(resolveTarget(target)),
  relaunch: (target: RouterTarget) => reLaunch(resolveTarget(target)),
  /** Shows one of the four tab pages; no other page can be reached this way. */
  pushTab(target: RouterTarget, options?: OpenOptions) {
    const page = resolveTarget(target)
    return page.path === notFoundPage ? navigateTo(page) : switchTab(page, options)
  },
  back: (delta = 1) => navigateBack(delta),
}

/** What the page stack asks the router, so that pages opened straight on the stack pass the login guard too. */
export const routing = {
  home: entryPage,
  notFound: notFoundPage,
  settings: findRoute,
  beforeOpen: (target: Required<Target>) => loginGuard(resolveTarget(target), visitor),
  async bottomBack() {
    const { confirm } = await showModal({ title: '提示', content: '您确定要退出应用吗？' })
    if (confirm) quitApp()
  },
}
