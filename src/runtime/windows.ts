import type { StorageRecords } from '@/records/storage'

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

const begun = new Set<string>()

/** Does a piece of work unless this window or another one is at it. A window that ends lets go of its work. */
export async function doAlone(name: string, work: () => Promise<void>): Promise<void> {
  if (begun.has(name)) return
  begun.add(name)
  try {
    // Without a secure address, windows can't agree on anything.
    const locks = globalThis.navigator?.locks
    await (locks ? locks.request(name, { ifAvailable: true }, async lock => void (lock && (await work()))) : work())
  } finally {
    begun.delete(name)
  }
}
