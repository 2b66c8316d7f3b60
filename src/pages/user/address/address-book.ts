import { $http } from '@/kavero/request'
import type { AddressData } from '@/records/address'
import { router } from '@/router'
import { emitEvent } from '@/runtime/bus'

/** The user's addresses, undefined without an answer. An order form that waits for one learns when none is left. */
export async function fetchAddresses(): Promise<AddressData[] | undefined> {
  const { code, data } = await $http('address.list', { _t: Date.now() })
  if (code !== 1) return undefined
  if (!data.length) emitEvent('SELECT_ADDRESS', { addressData: null })
  return data
}

/** Hands the address to the page that waits for it, and goes back there. */
export function chooseAddress(address: AddressData): void {
  emitEvent('SELECT_ADDRESS', { addressData: JSON.stringify(address) })
  router.back()
}
