import type { StorageRecords } from '@/records/storage'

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
    localStorage.setItem(key, JSON.stringify(value) ?? 'null')
  } catch (error) {
    // A full storage must not stop the page that only wanted to remember something.
    console.warn(`storage is full, ${key} was not kept`, error)
  }
}

export function removeStorage(key: keyof StorageRecords): void {
  localStorage.removeItem(key)
}
