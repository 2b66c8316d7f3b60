import { reactive, ref, shallowRef, watch } from 'vue'
import { onHandDown } from '@/composables/useHandBack'
import { useNextStep } from '@/composables/useNextStep'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { DefaultStores, PickupGroup } from '@/records/checkout'
import type { AppEvents } from '@/records/events'
import type { GeoPosition } from '@/records/place'
import type { ServerNumber } from '@/records/reply'
import type { StoreInfo } from '@/records/store'
import { router } from '@/router'
import { checkPermission, whyNoPosition } from '@/runtime/device/permissions'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import { currentPosition } from '@/runtime/maps/position'
import { onLoad, onShow, usePage } from '@/runtime/stack/page-events'

/** Who fetches an order, and where. `changed` hears when other pickup points are wanted than the ones that show. */
export function usePickup(changed: () => void) {
  const page = usePage()
  const person = useRecord(() => $http('order.mendefaults'), { loads: 'onShow' })
  /** The pickup points as the server has named them last. */
  const stores = shallowRef<DefaultStores>()
  const { say } = useNextStep()
  /** The ones that are wanted; empty leaves the choice to the server. */
  const storeIds = reactive<Record<PickupGroup, ServerNumber>>(page.kept('storeIds') ?? { all: '', selfetch: '' })
  /** Without it the server goes by the address. */
  const position = shallowRef<GeoPosition>()
  /** The person was asked where they are, and can't or won't tell. */
  const isPositionRefused = ref(false)

  function takeStores(named: DefaultStores): void {
    storeIds.all = named.all.id
    storeIds.selfetch = named.selfetch.id
    stores.value = named
  }

  async function locate(failed?: (error: unknown) => void): Promise<boolean> {
    const found = await currentPosition().catch(error => failed?.(error))
    if (!found) return false
    position.value = found
    setStorage('lat', found.latitude)
    setStorage('lng', found.longitude)
    return true
  }

  /** The stores near the person take the place of the others. */
  async function askForPosition(): Promise<void> {
    isPositionRefused.value = !((await checkPermission('userLocation')) && (await locate(error => say(whyNoPosition(error)))))
    if (isPositionRefused.value) return
    Object.assign(storeIds, { all: '', selfetch: '' })
    changed()
  }

  /** Opens the pickup points that can serve these goods. */
  function chooseStore(group: PickupGroup, goodsIds: ServerNumber[]): void {
    setStorage('click_type', group)
    const { latitude: lat = 0, longitude: lng = 0 } = position.value ?? {}
    const query = { goodsId: goodsIds.join(','), lat, lng, storeId: storeIds[group] }
    void router.push({ path: '/pages/order/express/store-address', query })
  }

  /** The next order begins anew. */
  function forget(): void {
    for (const key of ['click_type', 'lng', 'lat'] as const) removeStorage(key)
  }

  function takeChosen({ storeInfo }: AppEvents['SELECT_STORE']): void {
    storeIds[getStorage('click_type') === 'all' ? 'all' : 'selfetch'] = (JSON.parse(storeInfo) as StoreInfo).id
  }

  onHandDown('SELECT_STORE', takeChosen, changed)
  watch(storeIds, () => page.keep('storeIds', storeIds))
  onLoad(() => locate())
  onShow(() => {
    const [latitude, longitude] = [Number(getStorage('lat')), Number(getStorage('lng'))]
    if (latitude && longitude) position.value = { latitude, longitude }
  })

  return reactive({ person, stores, storeIds, position, isPositionRefused, takeStores, askForPosition, chooseStore, forget })
}
