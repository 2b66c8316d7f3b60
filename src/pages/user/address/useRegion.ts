import { computed, onScopeDispose, ref, watch } from 'vue'
import { useAreaTree } from '@/composables/useAreaTree'
import { addressAt, locateText, regionText } from '@/kavero/utils/geocoder'
import type { AddressForm } from './address-form'
import { extractRegion } from './extract-region'
import { findAreaIds } from './find-area-ids'

const typingPause = 800
export const invitation = '点击选择地理位置'
const shortestText = 4
const regionWords = /省|市|区|县|内蒙古|西藏|新疆|宁夏|广西/
const wordsForTheService = /省|市|区|县|旗|盟/

/** Works out province, city and district of the address in the form, while it is typed, picked and saved. */
export function useRegion(form: AddressForm) {
  const areas = useAreaTree()
  /** What the map box says while no place is picked. */
  const status = ref(invitation)
  /** The text or the position whose region stands in the form. */
  const source = ref('')
  let lastRequest = 0
  let serviceFailed = false
  let typing: ReturnType<typeof setTimeout> | undefined
  let locating: Promise<void> | undefined

  const currentSource = (): string =>
    form.is_abroad ? `text ${form.abroad_address}` : `position ${form.longitude},${form.latitude}`
  const isCurrent = computed(() => source.value === currentSource())
  const isComplete = (): boolean => Boolean(form.province_id && form.city_id && form.area_id)

  const clearIds = (): void => void Object.assign(form, { province_id: '', city_id: '', area_id: '' })

  function clear(): void {
    clearIds()
    form.area_text = ''
  }

  /** Reads the region from what is typed. A text without one changes nothing. */
  async function recognise(): Promise<void> {
    clearTimeout(typing)
    const text = form.abroad_address
    if (!form.is_abroad || text.length < shortestText || !regionWords.test(text)) return
    await areas.load()
    const region = extractRegion(text, areas.tree.value)
    const match = findAreaIds(region, areas.tree.value)
    if (!match.province_id || !match.area_id || !form.is_abroad || text !== form.abroad_address) return
    Object.assign(form, match)
    source.value = currentSource()
  }

  /** Asks the map service for the region of the picked position. Only the answer to the last request counts. */
  async function locate(): Promise<void> {
    const request = ++lastRequest
    const { longitude, latitude } = form
    status.value = '定位中...'
    const found = await addressAt({ longitude, latitude })
    if (request !== lastRequest) return
    if (!found) {
      status.value = invitation
      clearIds()
      return
    }
    status.value = found.formattedAddress
    form.area_text = regionText(found)
    await areas.load()
    if (request !== lastRequest) return
    Object.assign(form, findAreaIds(form.area_text, areas.tree.value))
    source.value = `position ${longitude},${latitude}`
  }

  /** The form has a new position. */
  function follow(): void {
    clear()
    locating = locate()
  }

  /** The form was filled with a stored address, whose region holds until text or position change. */
  async function keep(): Promise<void> {
    source.value = currentSource()
    await areas.load()
    const { province_id, city_id, area_id, area_text } = form
    if (!province_id && !city_id && !area_id && isCurrent.value) Object.assign(form, findAreaIds(area_text, areas.tree.value))
  }

  async function locateWritten(address: string): Promise<string> {
    if (serviceFailed || !wordsForTheService.test(address)) return ''
    const found = await locateText(address)
    serviceFailed = !found
    if (found?.position) Object.assign(form, found.position)
    return found ? regionText(found) : ''
  }

  /** Before a save: the region of the address as it now stands. Answers false when nothing tells it. */
  async function settle(): Promise<boolean> {
    await locating
    await recognise()
    if (!isCurrent.value) clear()
    if (isComplete()) return true

    const address = form.is_abroad ? form.abroad_address : form.address
    if (!form.area_text && !form.is_abroad && form.longitude && form.latitude) await locate()
    form.area_text ||= extractRegion(address) || (await locateWritten(address))
    if (!form.area_text) return false
    await areas.load()
    Object.assign(form, findAreaIds(form.area_text, areas.tree.value))
    source.value = currentSource()
    return true
  }

  watch(
    () => form.abroad_address,
    () => {
      clearTimeout(typing)
      if (form.is_abroad) typing = setTimeout(recognise, typingPause)
    },
  )
  onScopeDispose(() => clearTimeout(typing))
  void areas.load()

  return { status, isCurrent, isComplete, recognise, follow, keep, settle }
}
