/*
 * Mirrors one storage key in a ref. Reads come from the ref, writes go to the storage, and the two
 * watchers carry changes back by reading the key again, until the scope ends.
 */
import { computed, onScopeDispose, shallowRef, type WritableComputedRef } from 'vue'
import type { StorageRecords } from '@/records/storage'
import { getStorage, removeStorage, setStorage, watchStorage } from '@/runtime/device/storage'
import { watchOtherWindows } from '@/runtime/device/windows'

/** A value of the device's storage that follows whoever writes it, in any window. Assigning stores it; undefined takes it away. */
export function useStored<Key extends keyof StorageRecords>(key: Key): WritableComputedRef<StorageRecords[Key] | undefined>
export function useStored<Key extends keyof StorageRecords>(key: Key, unset: StorageRecords[Key]): WritableComputedRef<StorageRecords[Key]>
export function useStored<Key extends keyof StorageRecords>(key: Key, unset?: StorageRecords[Key]) {
  const stored = shallowRef(getStorage(key))
  const read = (): void => void (stored.value = getStorage(key))
  onScopeDispose(watchStorage(key, read))
  onScopeDispose(watchOtherWindows(key, read))

  return computed<StorageRecords[Key] | undefined>({
    // Only null and undefined fall back to `unset`; a stored 0, false or empty string counts.
    get: () => stored.value ?? unset,
    // Leaves the ref alone: it changes when a watcher calls `read`.
    set: value => (value === undefined ? removeStorage(key) : setStorage(key, value)),
  })
}
