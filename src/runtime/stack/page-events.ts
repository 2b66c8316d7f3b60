import { inject, onBeforeMount, onBeforeUnmount, type InjectionKey } from 'vue'
import type { Query, Target } from './address'
import { keep, recall } from './page-memory'
import { frontPage, isSameVisit, livePages, navigateBack, navigateTo, redirectTo, refreshPage, returnTo, type LivePage, type PageHooks } from './pages'

export const pageKey: InjectionKey<LivePage> = Symbol('page')

/** For the blocks that draw into the frame. Pages take `usePage`. */
export function useLivePage(): LivePage {
  const page = inject(pageKey)
  if (!page) throw new Error('page events belong to a page or to a component of one')
  return page
}

function hook<Name extends keyof PageHooks>(name: Name, handler: PageHooks[Name] extends Set<infer H> ? H : never): void {
  const hooks = useLivePage().hooks[name] as Set<unknown>
  hooks.add(handler)
  onBeforeUnmount(() => hooks.delete(handler))
}

/** Once, before the page's children are built. */
export function onLoad(handler: (query: Query) => void): void {
  const page = useLivePage()
  onBeforeMount(() => handler(page.query))
}

/** Each time the page comes to the front, also when the app returns from the background. */
export function onShow(handler: () => void): void {
  // A component that joins a page already in front has its first show now.
  if (useLivePage().shown) onBeforeMount(handler)
  hook('show', handler)
}

/** As `onShow`, but not when the app returns from the background: what the person has chosen before that stays. */
export const onVisit = (handler: () => void): void => onShow(() => void (isSameVisit() || handler()))

export const onReady = (handler: () => void): void => hook('ready', handler)
export const onHide = (handler: () => void): void => hook('hide', handler)
export const onUnload = (handler: () => void): void => hook('unload', handler)
export const onPullDownRefresh = (handler: () => void): void => hook('pullDownRefresh', handler)
export const onReachBottom = (handler: () => void): void => hook('reachBottom', handler)
export const onPageScroll = (handler: (position: { scrollTop: number }) => void): void => hook('pageScroll', handler)
/** Return true to stay on the page. */
export const onBackPress = (handler: () => boolean | void): void => hook('backPress', handler)

/** Back, by the arrow or the phone's button, leads to the hub that this page belongs to. */
export function useBackToHub(hub: () => string | Target): void {
  onBackPress(() => {
    returnTo(hub())
    return true
  })
}

/** The page that the component lives in. */
export function usePage() {
  const page = useLivePage()
  const isInFront = (): boolean => page === frontPage()
  const isOpen = (): boolean => livePages().includes(page)
  return {
    route: page.route,
    query: page.query,
    /** No other page lies over this one, and it hasn't been closed. */
    isInFront,
    /** It hasn't been closed, though it may lie beneath others. */
    isOpen,
    /** `close`, `open` and `replace` are for what follows a wait: they do nothing once the person has moved on. */
    close(delta = 1): boolean {
      if (!isInFront()) return false
      navigateBack(delta)
      return true
    },
    open: async (target: string | Target): Promise<boolean> => isInFront() && navigateTo(target),
    replace: async (target: string | Target): Promise<boolean> => isInFront() && redirectTo(target),
    /** Keeps a small JSON value for a reload, until the page closes; undefined takes it away. */
    keep(name: string, value: unknown): void {
      if (isOpen()) keep(page.key, name, value)
    },
    kept: <Value>(name: string): Value | undefined => recall<Value>(page.key, name),
    setTitle(title: string) {
      page.title = title
    },
    scrollTo(top: number, smooth = false) {
      page.frame?.scrollTo(top, smooth)
    },
    startPullDownRefresh() {
      refreshPage(page)
    },
    stopPullDownRefresh() {
      page.refreshing = false
    },
  }
}
