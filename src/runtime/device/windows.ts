import type { StorageRecords } from '@/records/storage'
import { leavePages } from '../stack/history'
import { lasting, ofWindow } from './browser-storage'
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
  window.addEventListener('pagehide', () => (left = lasting.read(key)), { signal })
  window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted && lasting.read(key) !== left) changed()
  }, { signal })
  return () => watching.abort()
}

/** Tells when another window changes a key that begins so. */
export function watchOtherWindowsUnder(start: string, changed: () => void): void {
  window.addEventListener('storage', ({ key }) => void ((key ?? start).startsWith(start) && changed()))
}

/** Starts the app in this window again, at its first page and without any of the open ones. */
export async function startAnew(): Promise<void> {
  ofWindow.write('startedAnew', 'yes')
  await leavePages()
  location.reload()
}

/** True once after `startAnew`. */
export function hasStartedAnew(): boolean {
  const has = Boolean(ofWindow.read('startedAnew'))
  ofWindow.remove('startedAnew')
  return has
}

/** `isAlone` turns false when another window has taken over, because this one slept too long. */
type Work = (isAlone: () => boolean) => Promise<void>

const thisWindow = Math.random()
const claimLasts = 8000
/** Within this time every window sees what another has stored. */
const timeToSpread = 100

const claimOn = (name: string) => getStorage(`claim ${name}`)
const isOld = (time: number): boolean => Math.abs(Date.now() - time) > claimLasts

/** The window that is at the work hasn't said so for a while. */
function isAsleep(name: string): boolean {
  const claim = claimOn(name)
  return claim !== undefined && isOld(claim.at)
}

/** Works as long as this window's claim stands in the storage. Of two that claim at once the later one holds, so an unsure one waits. */
async function workUnderClaim(name: string, work: Work, isSure: boolean): Promise<void> {
  const key = `claim ${name}` as const
  let renewedAt = 0
  const isAlone = (): boolean => (claimOn(name) ? claimOn(name)?.by === thisWindow : !isOld(renewedAt))
  function renew(): void {
    renewedAt = Date.now()
    setStorage(key, { by: thisWindow, at: renewedAt })
  }
  function release(): void {
    if (isAlone()) removeStorage(key)
    renewedAt = 0
  }
  renew()
  const renewing = setInterval(() => void (isAlone() && renew()), claimLasts / 4)
  globalThis.addEventListener?.('pagehide', release)
  try {
    if (!isSure) await pause(timeToSpread)
    if (isAlone()) await work(isAlone)
  } finally {
    clearInterval(renewing)
    globalThis.removeEventListener?.('pagehide', release)
    release()
  }
}

/** A lock alone would be held for ever by a window that the phone has put to sleep. */
async function workUnderLock(locks: LockManager, name: string, work: Work): Promise<void> {
  let working: Promise<void> | undefined
  const begin = (isSure: boolean) => (working = workUnderClaim(name, work, isSure))
  // A window whose lock is taken away hears of it at once, and still has to come to an end.
  // Where storage is forbidden, so are locks.
  const end = (error: Error): Promise<void> | undefined => working ?? (error.name === 'SecurityError' ? begin(false) : undefined)
  await locks.request(name, { ifAvailable: true }, lock => (lock ? begin(true) : undefined)).catch(end)
  if (working || !isAsleep(name)) return
  // It may have begun at this moment, after another one that has crashed.
  await pause(timeToSpread)
  if (isAsleep(name)) await locks.request(name, { steal: true }, () => begin(false)).catch(end)
}

const begun = new Set<string>()

/** Does a piece of work unless this window or another one is at it. A window that ends or sleeps lets go of its work. */
export async function doAlone(name: string, work: Work): Promise<void> {
  if (begun.has(name)) return
  begun.add(name)
  try {
    // Older phones and plain http have no locks.
    const locks = globalThis.navigator?.locks
    if (locks) await workUnderLock(locks, name, work)
    else if (!claimOn(name) || isAsleep(name)) await workUnderClaim(name, work, false)
  } finally {
    begun.delete(name)
  }
}
