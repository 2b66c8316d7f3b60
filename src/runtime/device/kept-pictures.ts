import { keepFile, sourceOf } from './files'
import { getStorage, removeStorage, setStorage } from './storage'

const keyOf = (address: string) => `cachednewmage#${address}` as const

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
    if (file && !getStorage(keyOf(address))) setStorage(keyOf(address), keepFile(file))
  } catch {
    // It is shown from the network again the next time.
  }
}
