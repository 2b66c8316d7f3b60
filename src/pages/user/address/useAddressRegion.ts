import { usePlacePicker } from '@/composables/usePlacePicker'
import { locateText, regionText } from '@/kavero/utils/geocoder'
import { findAreaIds, type RegionMatch } from '@/kavero/utils/region/find-area-ids'
import { readRegion } from '@/kavero/utils/region/read-region'
import type { AddressData } from '@/records/address'
import { isOn } from '@/records/reply'
import { storedRegion, type AddressForm } from './address-form'

const wordsForTheService = /省|市|区|县|旗|盟/

/** Province, city and district of the address in the form, whether it is picked on the map or typed. */
export function useAddressRegion(form: AddressForm) {
  const picker = usePlacePicker(({ name, address, longitude, latitude }, region) => {
    Object.assign(form, { address: name || address, longitude, latitude }, region)
  })
  const { areas } = picker
  let serviceFailed = false

  async function ofPicked(): Promise<RegionMatch> {
    await picker.settled()
    const { province_id, city_id, area_id, area_text } = form
    if (area_id) return { province_id, city_id, area_id, area_text }
    if (area_text) return findAreaIds(area_text, areas.tree.value)
    const found = await picker.regionOf(form)
    return found.area_text ? found : readRegion(form.address, areas.tree.value)
  }

  async function ofTyped(stored?: AddressData): Promise<RegionMatch & Partial<AddressForm>> {
    const text = form.abroad_address
    // The record of a picked place keeps what was typed before, but its region is that of the place.
    const former = stored && isOn(stored.is_abroad) && stored.abroad_address === text ? storedRegion(stored) : undefined
    if (former?.area_id) return former
    const written = readRegion(text, areas.tree.value)
    if (written.area_id) return written
    if (former?.area_text) return former.province_id ? former : findAreaIds(former.area_text, areas.tree.value)
    if (written.area_text || serviceFailed || !wordsForTheService.test(text)) return written
    const located = await locateText(text)
    serviceFailed = !located
    if (!located) return written
    // The address has one position only: with the text's own, a place picked earlier would lie where the text does.
    const position = located.position && { ...located.position, address: '' }
    return { ...findAreaIds(regionText(located), areas.tree.value), ...position }
  }

  /** The region of the address as it now stands. A typed text that wasn't changed keeps that of the `stored` address. */
  async function settle(stored?: AddressData): Promise<RegionMatch> {
    await areas.load()
    return form.is_abroad ? ofTyped(stored) : ofPicked()
  }

  void areas.load()

  return { pick: () => picker.pick(form), settle }
}
