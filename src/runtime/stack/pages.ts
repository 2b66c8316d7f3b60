import { markRaw, shallowReactive, shallowRef, type Component } from 'vue'
import { isInForeground, watchForeground } from '../device/app-events'
import { causeOfFailure, noteFailure } from '../network/faults'
import { readTarget, writeAddress, type Query, type Target } from './address'
import { followStack, startHistory, type Visit } from './history'
import { closeLayer } from './layers'
import type { PageAnimation } from './motion'
import { forget } from './page-memory'

/** What the runtime needs to know of a route. */
export interface PageSettings {
  path: string
  title?: string
  /** The page draws its own header. */
  custom?: boolean
  /** Pulling down refreshes the page. */
  refresh?: boolean
  /** The page beneath stays visible. */
  overlay?: boolean
  /** Place in the tab bar, for the pages that live as long as the app. */
  tab?: number
  textColor?: string
  barColor?: string
}

export interface PageHooks {
  show: Set<() => void>
  ready: Set<() => void>
  hide: Set<() => void>
  unload: Set<() => void>
  pullDownRefresh: Set<() => void>
  reachBottom: Set<() => void>
  pageScroll: Set<(position: { scrollTop: number }) => void>
  backPress: Set<() => boolean | void>
}

/** The places of a page's frame. */
export interface Frame {
  root: HTMLElement
  head: HTMLElement
  foot: HTMLElement
  floats: HTMLElement
  popups: HTMLElement
  scrollTo(top: number, smooth: boolean): void
}

export interface OpenOptions {
  animation?: PageAnimation
}

/** A change of the page in front: `to` comes in, or `from` goes out. */
interface Move {
  from: LivePage
  to: LivePage
  way: 'in' | 'out'
  animation: PageAnimation
}

export interface LivePage {
  /** Names this visit of the page, also after a reload. */
  readonly key: string
  readonly route: string
  query: Query
  readonly settings: PageSettings
  title: string
  /** Missing while the page's code has not arrived, and for a page beneath that was not needed since a reload. */
  component?: Component
  /** Tells whether the page's code has arrived. */
  arrival?: Promise<boolean>
  /** Why it hasn't, in words for the person. */
  failed?: string
  /** The page stands in front (or right beneath an overlay) and may be seen. */
  visible: boolean
  /** The page was told that it shows. */
  shown: boolean
  refreshing: boolean
  /** Its matter is closed: whoever goes back passes it. */
  isOver: boolean
  /** How it came in, and how it will leave. */
  animation: PageAnimation
  /** How many title bars of its own stand in for the frame's. */
  ownBars: number
  /** How many of them lie over its content. */
  barsOver: number
  /** Ids of its open sheets and pop-ups, the uppermost last. */
  popups: string[]
  /** How often the person has tapped it or pressed Enter on it: tells what they ask for from what the page does by itself. */
  touches: number
  frame?: Frame
  readonly hooks: PageHooks
}

/** What the entry hands over at start-up: the runtime knows no page by name. */
export interface PageHost {
  home: string
  settings(path: string): PageSettings | undefined
  notFound: string
  load(path: string): Promise<Component>
  /** The login guard: answers with the page that opens in the end. */
  beforeOpen(target: Required<Target>): Required<Target>
  /** A page was opened, with its query; runs before the page is built. */
  opened?(page: LivePage): void
  /** Back was pressed on the last page. */
  bottomBack(): void
}

let host: PageHost
/** The page whose code is on its way. */
let opening: LivePage | undefined
/** The stack before the change that is being made. */
let settledStack: LivePage[] = []

const stack = shallowReactive<LivePage[]>([])
const tabs = shallowReactive<LivePage[]>([])

export const lastMove = shallowRef<Move>()

/** The open pages, the one in front last. */
export const pageStack = (): readonly LivePage[] => stack
export const frontPage = (): LivePage | undefined => stack.at(-1)

/** Every page that is built: the stack and the tab pages that wait behind it. */
export const livePages = (): LivePage[] => [...tabs, ...stack.filter(page => page.settings.tab === undefined)]

const newKey = (): string => Math.random().toString(36).slice(2)

function makePage(target: Required<Target>, key: string): LivePage {
  const settings = host.settings(target.path) ?? host.settings(host.notFound)!
  return shallowReactive<LivePage>({
    key: settings.tab === undefined ? key : settings.path,
    route: settings.path,
    query: target.query,
    settings,
    title: settings.title ?? '',
    visible: false,
    shown: false,
    refreshing: false,
    isOver: false,
    animation: settings.overlay ? 'fade-in' : 'slide-in-right',
    ownBars: 0,
    barsOver: 0,
    popups: [],
    touches: 0,
    hooks: {
      show: new Set(),
      ready: new Set(),
      hide: new Set(),
      unload: new Set(),
      pullDownRefresh: new Set(),
      reachBottom: new Set(),
      pageScroll: new Set(),
      backPress: new Set(),
    },
  })
}

/** A link can name a tab that is open already, and lead on from there. */
function revisit(tab: LivePage, query: Query): void {
  tab.query = query
  // Not before it stands in front. While its code is on its way, that tells of it.
  if (tab.component) queueMicrotask(() => host.opened?.(tab))
}

function pageFor(target: Required<Target>, key = newKey()): LivePage {
  const tab = tabs.find(page => page.route === target.path)
  if (tab && Object.keys(target.query).length > 0) revisit(tab, target.query)
  if (tab) return tab
  const page = makePage(target, key)
  if (page.settings.tab !== undefined) tabs.push(page)
  return page
}

async function fetchPage(page: LivePage): Promise<boolean> {
  try {
    const component = await host.load(page.route)
    // Free before the page is built: its first act may be to open another one.
    if (opening === page) opening = undefined
    // Somebody who has gone back in the meantime no longer wants it.
    if (!livePages().includes(page)) return false
    host.opened?.(page)
    page.component = markRaw(component)
    return true
  } catch (error) {
    if (!noteFailure(error)) console.warn(`${page.route} could not be opened`, error)
    if (opening === page) opening = undefined
    page.failed = causeOfFailure()
    return false
  }
}

/** Has a page's code fetched; the page builds itself when it arrives. */
const wakePage = (page: LivePage): Promise<boolean> => (page.arrival ??= fetchPage(page))

export function tell(hooks: Set<() => void>): void {
  for (const hook of [...hooks]) hook()
}

/** The app comes back from the background to the page that was left in front: for the person, that is no new visit. */
let isReturning = false
export const isSameVisit = (): boolean => isReturning

export function showPage(page: LivePage): void {
  if (page.shown || page !== frontPage() || !isInForeground()) return
  page.shown = true
  tell(page.hooks.show)
}

function hidePage(page: LivePage | undefined): void {
  if (!page?.shown) return
  page.shown = false
  tell(page.hooks.hide)
}

export const touchPage = (page: LivePage): void => void page.touches++

const addressOf = (page: LivePage): string => writeAddress({ path: page.route, query: page.query })

/** The pages that the way back leads through, the one in front last. */
const wayBack = (): LivePage[] => stack.filter(page => !page.isOver || page === frontPage())

/** The browser's history has an entry for each of them. */
const keepHistory = (atItsEnd = false): void => followStack(wayBack().map(page => ({ address: addressOf(page), id: page.key })), atItsEnd)

/** Pages come in over the others and go out again; one tab takes another's place without a move, unless one is asked for. */
function moveBetween(from: LivePage, to: LivePage, asked?: PageAnimation): Move {
  const isNew = !settledStack.includes(to) && to.settings.tab === undefined
  if (isNew) to.animation = asked ?? to.animation
  if (isNew || asked) return { from, to, way: 'in', animation: asked ?? to.animation }
  return { from, to, way: 'out', animation: from.settings.tab === undefined ? from.animation : 'none' }
}

/** After every change of the stack: who hides, who shows, who may be seen, and the browser's history. */
function settle(animation?: PageAnimation): Promise<boolean> {
  // Wherever a link or a reload leads to, the way back ends on a tab.
  if (stack[0]!.settings.tab === undefined) stack.unshift(pageFor({ path: host.home, query: {} }))
  const front = frontPage()!
  const before = settledStack.at(-1)
  if (before && before !== front) lastMove.value = moveBetween(before, front, animation)
  settledStack = [...stack]
  const seen = stack.slice(stack.findLastIndex(page => !page.settings.overlay))
  for (const page of livePages()) {
    if (page !== front) hidePage(page)
    page.visible = seen.includes(page)
  }
  keepHistory()
  if (front.component) showPage(front)
  for (const page of seen) void wakePage(page)
  return wakePage(front)
}

function closePages(pages: LivePage[]): void {
  for (const page of pages) {
    if (page.settings.tab !== undefined) continue
    page.shown = false
    tell(page.hooks.unload)
    forget(page.key)
  }
}

function resolve(target: string | Target): Required<Target> {
  const asked = host.beforeOpen(readTarget(target))
  return host.settings(asked.path) ? asked : { path: host.notFound, query: {} }
}

/** One page opens at a time: a second tap while the first page is on its way must not open another. */
function open(change: () => void, { animation }: OpenOptions = {}): Promise<boolean> {
  const isBusy = opening !== undefined && opening === frontPage()
  opening = undefined
  if (isBusy) return Promise.resolve(false)
  change()
  const settled = settle(animation)
  if (!frontPage()!.component) opening = frontPage()
  return settled
}

/** A tab page takes the place of all open pages, any other one comes on top. */
function put(page: LivePage): void {
  if (page.settings.tab === undefined) stack.push(page)
  else closePages(stack.splice(0, stack.length, page))
}

export function navigateTo(target: string | Target, options?: OpenOptions): Promise<boolean> {
  return open(() => put(pageFor(resolve(target))), options)
}

/** Takes the place of the page in front, or of so many pages. */
export function redirectTo(target: string | Target, pages = 1): Promise<boolean> {
  return open(() => {
    const page = pageFor(resolve(target))
    if (page.settings.tab === undefined) closePages(stack.splice(-pages).reverse())
    put(page)
  })
}

export function reLaunch(target: string | Target): Promise<boolean> {
  return open(() => {
    closePages(stack.splice(0, stack.length, pageFor(resolve(target))))
  })
}

/** Reaches the tab pages and nothing else. */
export function switchTab(target: string | Target, { animation }: OpenOptions = {}): Promise<boolean> {
  const asked = readTarget(target)
  if (host.settings(asked.path)?.tab === undefined) return Promise.resolve(false)
  const page = pageFor(asked)
  if (page === frontPage()) return Promise.resolve(true)
  closePages(stack.splice(0, stack.length, page))
  return settle(animation)
}

export function navigateBack(delta = 1): void {
  if (stack.length < 2) {
    host.bottomBack()
    return
  }
  const way = wayBack()
  const target = way[Math.max(0, way.length - 1 - delta)]!
  closePages(stack.splice(stack.indexOf(target) + 1).reverse())
  void settle()
}

/** Pages that the way back passes, and what may become of them while they still lie beneath. */
export interface PassedPages {
  /** Puts them back into the way, as they are. */
  resume(): void
  /** Ends them all, with those passed before. Only the one in front stays, as it leads on first. */
  close(): void
}

/**
 * For pages whose matter is closed, as that of a form whose order is paid. Back passes them, and neither "forward" nor a reload
 * opens them again. Until then they stay as they are. Those that are for everybody are found on the way back, but begin anew,
 * with the query that `forEverybody` answers.
 */
export function passOver(isOver: (page: LivePage) => boolean, forEverybody?: (page: LivePage) => Query | undefined): PassedPages {
  const passed = stack.filter(page => page.settings.tab === undefined && !page.isOver && isOver(page))
  const anew = passed.flatMap(page => {
    const query = forEverybody?.(page)
    return query ? makePage({ path: page.route, query }, newKey()) : []
  })
  for (const page of passed) page.isOver = true
  if (anew.length) stack.splice(stack.indexOf(passed[0]!), 0, ...anew)
  // Browsers skip an entry that was made without a touch, so none is made anew for nothing.
  keepHistory(passed.length > 0)

  function takeOut(pages: LivePage[]): void {
    for (const page of pages) stack.splice(stack.indexOf(page), 1)
    closePages(pages)
    keepHistory()
  }

  return {
    resume() {
      // Whoever has gone back since is on the new ones.
      if (!passed.some(page => stack.includes(page))) return
      for (const page of passed) {
        page.isOver = false
        // Nothing would be lost, and what it has asked for may have been refused.
        if (!page.touches) page.component = page.arrival = undefined
      }
      takeOut(anew.filter(page => stack.includes(page)))
    },
    close: () => takeOut(stack.filter(page => page.isOver && page !== frontPage()).reverse()),
  }
}

/** Goes back to a page that lies below. Where it doesn't, it takes the place of the page in front, so that back still leads out. */
export function returnTo(target: string | Target): void {
  const { path, query } = readTarget(target)
  const fits = (page: LivePage): boolean =>
    page.route === path && Object.keys(query).every(name => (page.query[name] ?? query[name]) === query[name])
  const way = wayBack()
  const place = way.slice(0, -1).findLastIndex(fits)
  if (place < 0) void redirectTo(target)
  else navigateBack(way.length - 1 - place)
}

/** The person pressed back: what lies over the page closes first, then the page is asked, then it closes. */
export function pressBack(): void {
  const page = frontPage()
  if (closeLayer(page)) return
  for (const hook of [...(page?.hooks.backPress ?? [])]) if (hook() === true) return
  navigateBack()
}

/** Pulling the page down, or the page itself, asks for fresh content. */
export function refreshPage(page: LivePage): void {
  if (page.refreshing) return
  // A page that doesn't listen has nothing to wait for.
  page.refreshing = page.hooks.pullDownRefresh.size > 0
  tell(page.hooks.pullDownRefresh)
}

function reopen({ address, id }: Visit): void {
  const target = resolve(address || host.home)
  if (target.path === readTarget(address).path) put(pageFor(target, id))
  // To a stranger, several pages behind the login are one way in.
  else if (frontPage()?.route !== target.path) put(pageFor(target))
}

/** Opens the pages that the address names: the first one, or after a reload all that were open. */
export function startPages(pageHost: PageHost): Promise<boolean> {
  host = pageHost
  const visits = startHistory({
    back(pages) {
      for (let press = 0; press < pages; press++) pressBack()
      // The browser has gone back also where the page stays.
      keepHistory()
    },
    forward(opened) {
      for (const { address } of opened) put(pageFor(resolve(address)))
      void settle()
    },
  })
  visits.forEach(reopen)
  document.addEventListener('keydown', event => {
    if (event.key === 'Escape') closeLayer(frontPage())
  })
  let left: LivePage | undefined
  watchForeground(inFront => {
    const page = frontPage()
    if (!inFront) {
      left = page?.shown ? page : undefined
      hidePage(page)
    } else if (page?.component) {
      isReturning = page === left
      showPage(page)
      isReturning = false
    }
  })
  return settle()
}

/**
 * Browsers never fetch again what they failed to fetch once, and a new release has other files: the app starts anew, with
 * the pages that are open, as soon as its server answers.
 */
export async function startAnew(): Promise<boolean> {
  try {
    await fetch(location.pathname, { method: 'HEAD', cache: 'no-store' })
  } catch {
    return false
  }
  location.reload()
  return true
}
