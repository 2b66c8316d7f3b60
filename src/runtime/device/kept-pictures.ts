import { forgetFile, keepFile, sourceOf } from './files'
import { getStorage, removeStorage, setStorage, storageKeys } from './storage'

const prefix = 'cachednewmage#'
const mostKept = 300

const keyOf = (address: string) => `${prefix}${address}` as const

/** A full device would lose everything, unsent messages too. */
function dropOldest(): void {
  const order = getStorage('keptPictures') ?? []
  const keys = storageKeys(prefix).sort((one, other) => order.indexOf(one) - order.indexOf(other))
  for (const key of keys.slice(0, Math.max(0, keys.length - mostKept))) {
    void forgetFile(getStorage(key) ?? '').catch(() => {})
    removeStorage(key)
  }
}

/** The source of a picture's copy on the device; undefined when there is none, or no longer. */
export async function keptPicture(address: string): Promise<string | undefined> {
  const kept = getStorage(keyOf(address))
  const source = kept && (await sourceOf(kept))
  if (kept && !source) removeStorage(keyOf(address))
  return source || undefined
}

/** Keeps a copy of a picture that has just been shown, and so lies in the browser's cache. */
export async function keepPicture(address: string): Promise<void> {
  try {
    const answer = await fetch(address, { cache: 'force-cache' })
    const file = answer.ok && (await answer.blob())
    const key = keyOf(address)
    if (!file || getStorage(key)) return
    setStorage(key, keepFile(file))
    setStorage('keptPictures', [...(getStorage('keptPictures') ?? []).filter(other => other !== key), key].slice(-mostKept))
    dropOldest()
  } catch {
    // It is shown from the network again the next time.
  }
}
