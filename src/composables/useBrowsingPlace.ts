import { computed, reactive, watch } from 'vue'
import { locate, noAddress, shortTitleAt } from '@/kavero/utils/browsing-place'
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { usePage } from '@/runtime/stack/page-events'
import { useNextStep } from './useNextStep'
import { useStored } from './useStored'

/**
 * The place from which shops are browsed: the chosen one, else the last position. `lat` and `lng` are empty without either.
 * `moved` hears of another place as soon as the page is in view. `unnamed` is the title while the place has no name.
 */
export function useBrowsingPlace(moved?: () => unknown, unnamed = '点击获取定位...') {
  const page = usePage()
  const { say } = useNextStep()
  const [chosen, lat, lng] = [useStored('shop_info'), useStored('lat', ''), useStored('lng', '')]
  const place = reactive({ lat: 0 as ServerNumber, lng: 0 as ServerNumber, title: '点击获取当前定位...', choose })

  const stored = computed(() => {
    const { location, title } = chosen.value ?? {}
    return location ? { lat: location.lat, lng: location.lng, title } : { lat: lat.value, lng: lng.value, title: undefined }
  })
  let taken = JSON.stringify(stored.value)
  let isLocating = false
  /** The person has asked where they are, and still waits for the address. */
  let isAddressDue = false

  async function takeOver(): Promise<void> {
    const { lat, lng, title } = stored.value
    const mine = (taken = JSON.stringify(stored.value))
    Object.assign(place, { lat, lng, title: title ?? unnamed })
    if (title !== undefined || !Number(lat)) return
    const found = await shortTitleAt({ latitude: lat, longitude: lng })
    if (mine !== taken) return
    if (found) place.title = found
    else if (isAddressDue) say(noAddress)
    isAddressDue = false
  }

  async function locateHere(): Promise<void> {
    if (isLocating) return
    isLocating = isAddressDue = true
    const position = await locate(say)
    isLocating = false
    if (!position) isAddressDue = false
    else if (!Number(place.lat)) follow()
  }

  function follow(): void {
    void takeOver()
    moved?.()
  }

  /** A tap on the place: the picker needs somewhere to begin. */
  function choose(): void {
    if (Number(place.lat)) void router.push({ path: '/pages/order/shop/store-address', query: { lat: place.lat, lng: place.lng } })
    else void locateHere()
  }

  if (chosen.value && !chosen.value.location) void locateHere()
  else void takeOver()
  watch([stored, page.isInFront], () => page.isInFront() && JSON.stringify(stored.value) !== taken && follow())

  return place
}
