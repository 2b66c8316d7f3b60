import { unsentPrefix, uploadPrefix } from '@/records/storage'
import { getStorage, storageKeys } from '@/runtime/device/storage'
import { lateCode } from '@/runtime/network/late-component'

let isWoken = false

/**
 * Most starts have nothing to send, so the outbox and the upload queue are no part of the first download. Their code comes
 * with a chat page, or as soon as a message or a file waits on the device, and then works until the app ends.
 */
export function wakeOutbox(): void {
  if (isWoken || !(storageKeys(unsentPrefix).length || storageKeys(uploadPrefix).length || getStorage('uploadList')?.length)) return
  isWoken = true
  // Code that doesn't come has had its tries, and the person is offered a new start.
  lateCode(() => import('./outbox')).catch(() => {})
}
