import type { StorageRecords } from '@/records/storage'
import { lasting } from './browser-storage'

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
  const before = ofKey.length > 0 && lasting.read(key)
  write()
  if (ofKey.length > 0 && lasting.read(key) !== before) ofKey.forEach(changed => changed())
}

/** The device's key-value storage: plain key names, JSON values, read and written at once. */
export function getStorage<Key extends keyof StorageRecords>(key: Key): StorageRecords[Key] | undefined {
  const text = lasting.read(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as StorageRecords[Key]
  } catch {
    return undefined
  }
}

/** The keys in use that begin so. */
export function storageKeys<Start extends string>(start: Start): `${Start}${string}`[] {
  return lasting.keys().filter((key): key is `${Start}${string}` => key.startsWith(start))
}

export function setStorage<Key extends keyof StorageRecords>(key: Key, value: StorageRecords[Key]): void {
  const text = JSON.stringify(value) ?? 'null'
  change(key, () => lasting.write(key, text))
}

export function removeStorage(key: Key): void {
  change(key, () => lasting.remove(key))
}
