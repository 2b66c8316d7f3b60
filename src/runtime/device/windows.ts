import type { StorageRecords } from '@/records/storage'
import { pause } from './pause'
import { getStorage, removeStorage, setStorage } from './storage'

/** The app may be open in several windows of one browser. They share its storage and its files. */

/** Tells when another window gives the key another value or takes it away. Answers with the way to stop. */
export function watchOtherWindows(key: keyof StorageRecords, changed: () => void): () => void {
  const watching = new AbortController()
  const { signal } = watching
  window.addEventListener('storage', event => {
    if (event.storageArea === localStorage && (event.key ?? key) === key) changed()
  }, { signal })
  // A window that the browser has put aside hears nothing until "back" brings it out again.
  let left: string | null
  window.addEventListener('pagehide', () => (left = localStorage.getItem(key)), { signal })
  window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted && localStorage.getItem(key) !== left) changed()
  }, { signal })
  return () => watching.abort()
}

/** Tells when another window changes a key that begins so. */
export function watchOtherWindowsUnder(start: string, changed: () => void): void {
  window.addEventListener('storage', ({ key }) => void ((key ?? start).startsWith(start) && changed()))
}

/** Starts the app in this window again, at its first page and without any of the open ones. */
export function startAnew(): void {
  sessionStorage.setItem('startedAnew', 'yes')
  history.replaceState(null, '', location.pathname)
  location.reload()
}

/** True once after `startAnew`. */
export function hasStartedAnew(): boolean {
  const has = Boolean(sessionStorage.getItem('startedAnew'))
  sessionStorage.removeItem('startedAnew')
  return has
}

/** `isAlone` turns false when another window has taken over, because this one slept too long. */
type Work = (isAlone: () => boolean) => Promise<void>

const thisWindow = Math.random()
const claimLasts = 8000
/** Within this time every window sees what another has stored. */
const timeToSpread = 100

/** Older phones and plain http have no locks. There a window writes its claim into the storage, and of two the later one holds. */
async function doUnderClaim(name: string, work: Work): Promise<void> {
  const key = `claim ${name}` as const
  function isAlone(): boolean {
    const claim = getStorage(key)
    return !claim || claim.by === thisWindow || Math.abs(Date.now() - claim.at) > claimLasts
  }
  const renew = (): void => void (isAlone() && setStorage(key, { by: thisWindow, at: Date.now() }))
  const release = (): void => void (isAlone() && removeStorage(key))
  if (!isAlone()) return
  renew()
  const renewing = setInterval(renew, claimLasts / 4)
  globalThis.addEventListener?.('pagehide', release)
  try {
    await pause(timeToSpread)
    if (isAlone()) await work(isAlone)
  } finally {
    clearInterval(renewing)
    globalThis.removeEventListener?.('pagehide', release)
    release()
  }
}

const begun = new Set<string>()

/** Does a piece of work unless this window or another one is at it. A window that ends lets go of its work. */
export async function doAlone(name: string, work: Work): Promise<void> {
  if (begun.has(name)) return
  begun.add(name)
  try {
    const locks = globalThis.navigator?.locks
    await (locks ? locks.request(name, { ifAvailable: true }, async lock => void (lock && (await work(() => true)))) : doUnderClaim(name, work))
  } finally {
    begun.delete(name)
  }
}
