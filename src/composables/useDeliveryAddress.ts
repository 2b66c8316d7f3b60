import { computed, shallowRef } from 'vue'
import { useEvent } from '@/composables/useEvent'
import { onHandDown } from '@/composables/useHandBack'
import { $http } from '@/kavero/request'
import type { AddressData } from '@/records/address'
import type { AppEvents } from '@/records/events'
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { onShow, usePage } from '@/runtime/stack/page-events'

/** Where an order goes: to the default address, until the person takes another one from the address book. */
export function useDeliveryAddress(changed: () => void) {
  const page = usePage()
  const addressData = shallowRef<AddressData>()
  const addressId = computed<ServerNumber>(() => addressData.value?.id ?? 0)

  /** After a reload, the one that was chosen before it. */
  async function getDefaultAddress(): Promise<void> {
    const chosenId = page.kept<ServerNumber>('chosen-address')
    if (chosenId) return takeFromBook(chosenId)
    const { code, data } = await $http('address.defaults', {}, '', false)
    if (code === 1 && data?.id) addressData.value ??= data
  }

  async function takeFromBook(chosenId: ServerNumber): Promise<void> {
    const { code, data } = await $http('address.list', { _t: Date.now() }, '', false)
    if (code === 1) addressData.value ??= data.find(({ id }) => id === chosenId)
  }

  let isChoosing = false

  function chooseAddress(query?: object): void {
    isChoosing = true
    void router.push({ path: '/pages/user/address/list', query })
  }

  function take({ addressData: chosen }: AppEvents['SELECT_ADDRESS']): void {
    addressData.value = chosen ? (JSON.parse(chosen) as AddressData) : undefined
    page.keep('chosen-address', addressData.value?.id)
  }

  onHandDown('SELECT_ADDRESS', take, () => void (addressData.value && changed()))
  onShow(() => void (isChoosing = false))

  // People correct or delete an address and come back without choosing one: the order must go where the page says.
  // Somebody's first address needs no choosing.
  useEvent('ADDRESS_LIST_REFRESH', async () => {
    const id = addressId.value
    if (!id && !isChoosing) return
    const { code, data } = await $http('address.list', { _t: Date.now() }, '', false)
    if (code !== 1 || addressId.value !== id) return
    addressData.value = data.find(address => (id ? address.id === id : data.length === 1))
    if (addressData.value) changed()
  })

  return { addressData, addressId, getDefaultAddress, chooseAddress }
}
