import type { StorageRecords } from '@/records/storage'

type Key = keyof StorageRecords

const watchers = new Map<Key, Set<() => void>>()

/** Tells each time the app gives the key another value or takes it away. Answers with the way to stop. */
export function watchStorage(key: Key, changed: () => void): () => void {
  const ofKey = watchers.get(key) ?? new Set()
  watchers.set(key, ofKey.add(changed))
  return () => void ofKey.delete(changed)
}

function change(key: Key, write: () => void): void {
  const ofKey = [...(watchers.get(key) ?? [])]
  const before = ofKey.length > 0 && localStorage.getItem(key)
  write()
  if (ofKey.length > 0 && localStorage.getItem(key) !== before) ofKey.forEach(changed => changed())
}

/** The device's key-value storage: plain key names, JSON values, read and written at once. */
export function getStorage<Key extends keyof StorageRecords>(key: Key): StorageRecords[Key] | undefined {
  const text = localStorage.getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as StorageRecords[Key]
  } catch {
    return undefined
  }
}

export function setStorage<Key extends keyof StorageRecords>(key: Key, value: StorageRecords[Key]): void {
  try {
    change(key, () => localStorage.setItem(key, JSON.stringify(value) ?? 'null'))
  } catch (error) {
    // A full storage must not stop the page that only wanted to remember something.
    console.warn(`storage is full, ${key} was not kept`, error)
  }
}

export function removeStorage(key: Key): void {
  change(key, () => localStorage.removeItem(key))
}
