/*
 * Keeps the browser's history in step with the page stack. Above the floor entries, which tell when back is pressed on the
 * last page, each open page has an entry. It remembers all pages up to its own, so that a reload finds them again.
 * The stack decides, the history follows. After a press on back it adds nothing before the next touch: until then the entry
 * where the browser stands holds all pages.
 */
import { appFolder } from '../network/folder'

/** An open page. Its id is the same after a reload; an address that somebody typed has none yet. */
export interface Visit {
  address: string
  id?: string
}

interface Entry {
  /** How many entries lie beneath this one. */
  level: number
  trail: Visit[]
  /** What follows is to go, but the entry that takes its place waits for a touch. */
  endsHere?: boolean
}

interface Moves {
  back(presses: number): void
  forward(visits: Visit[]): void
}

/** Firefox passes entries on which nobody has tapped, whoever adds them. There each page has its own at all times. */
const addsAtOnce = globalThis.navigator?.userAgent.includes('Firefox')
/** Each is good for a press on back that closes no page but a sheet, or nothing. */
const floors = addsAtOnce ? 1 : 5
/** Browsers keep 50 entries and drop the oldest. All pages beyond this number share the uppermost entry. */
const mostEntries = 35
/** A browser says nothing when the entry that it should go to is gone. */
const patience = 1000

/** Where the browser stands. */
let here: Entry = { level: 0, trail: [] }
let wanted: Visit[] = []
let following = false
/** "Forward" must lead to nothing that was open before. */
let endsHere = false
let arrived: (() => void) | undefined
/** Since the start, or since back was pressed. Browsers pass all entries of an app that adds one before the next touch. */
let isUntouched = !addsAtOnce
/** The person has asked to leave. Where nothing lies before the app, only their next press on back leads out. */
let isLeaving = false

/** No entry is added above this one, so it holds all pages. Back leads out of the lowest one, which stays the last only for that. */
const isUppermost = (level: number): boolean => level === mostEntries || isLeaving || (isUntouched && level > 0)
const entryAt = (level: number): Entry => ({
  level,
  trail: isUppermost(level) ? wanted : wanted.slice(0, Math.max(0, level + 1 - floors)),
  endsHere: isUntouched && endsHere,
})
const ownEntry = (state: Partial<Entry> | null): Entry | undefined => (state?.level === undefined ? undefined : (state as Entry))

function writeEntry(change: 'pushState' | 'replaceState', entry: Entry): void {
  here = entry
  history[change](entry, '', `${appFolder}#${entry.trail.at(-1)?.address ?? ''}`)
}

/** The page that the address bar asks for: behind "#", or as a plain path, or the home tab with a query. */
function typedAddress(): string {
  const behindHash = location.hash.replace(/^#/, '')
  const path = location.pathname.slice(appFolder.length - 1).replace(/\/(index\.html)?$/, '')
  const address = behindHash || path
  if (!location.search) return address
  return address + (address.includes('?') ? '&' : '?') + location.search.slice(1)
}

function stepDownTo(level: number): Promise<void> {
  return new Promise(resolve => {
    const givingUp = setTimeout(() => {
      writeEntry('replaceState', entryAt(level))
      arrived?.()
    }, patience)
    arrived = () => {
      clearTimeout(givingUp)
      arrived = undefined
      resolve()
    }
    history.go(level - here.level)
  })
}

async function follow(): Promise<void> {
  if (following) return
  following = true
  for (;;) {
    const top = Math.min(floors - 1 + wanted.length, mostEntries)
    // A new entry takes the place of all that followed.
    const highest = endsHere ? top - 1 : top
    if (here.level > highest) await stepDownTo(highest)
    else if (JSON.stringify(here) !== JSON.stringify(entryAt(here.level))) writeEntry('replaceState', entryAt(here.level))
    else if (here.level < top && !isUppermost(here.level)) {
      writeEntry('pushState', entryAt(here.level + 1))
      endsHere = false
    } else break
  }
  following = false
}

/** `atItsEnd`: nothing follows the last of these pages, whatever was open after it. */
export function followStack(visits: Visit[], atItsEnd = false): void {
  wanted = visits
  endsHere ||= atItsEnd
  void follow()
}

/** Leaves every open page, so that none of them is found by what starts next. */
export async function leavePages(): Promise<void> {
  wanted = []
  endsHere = false
  if (here.level > 0) await stepDownTo(0)
  history.replaceState(null, '', location.pathname)
}

export async function quitApp(): Promise<void> {
  window.close()
  if (here.level > 0) await stepDownTo(0)
  // Not before: a double tap would take it back.
  isLeaving = true
  void follow()
  history.back()
}

/** Answers with the pages to open, lowest first; the address "" stands for the home tab. */
export function startHistory(moves: Moves): Visit[] {
  window.addEventListener('popstate', event => {
    const before = here.level
    const entry = ownEntry(event.state)
    const wasAskedFor = arrived !== undefined
    arrived?.()
    if (!entry) {
      const typed = { address: typedAddress() }
      writeEntry('replaceState', { level: before + 1, trail: [...wanted, typed] })
      moves.forward([typed])
      return
    }
    here = entry
    if (wasAskedFor) return
    isUntouched = !addsAtOnce
    isLeaving = false
    if (entry.level < before) moves.back(before - entry.level)
    else moves.forward(entry.level > before && !endsHere ? entry.trail.slice(wanted.length) : [])
  })

  function touched(): void {
    if (!isUntouched && !isLeaving) return
    isUntouched = isLeaving = false
    void follow()
  }
  // Before the page's own handlers, whose new pages then have entries. Keys that open something click it, too.
  window.addEventListener('click', touched, { capture: true })

  here = ownEntry(history.state) ?? here
  endsHere = here.endsHere === true
  if (here.trail.length) return here.trail
  const address = typedAddress()
  writeEntry('replaceState', here)
  return [{ address }]
}
