import { useBusy } from '@/composables/useBusy'
import { addressAt, regionText, serverAddressAt, streetText, type LocatedAddress } from '@/kavero/utils/geocoder'
import { askForPlace } from '@/kavero/utils/places'
import type { ChosenPlace } from '@/records/place'
import type { ServiceApplyForm } from './application-form'

/**
 * Lets the applicant pick the centre's place. Area and code always name the same place: a pick drops both, and the map
 * service only stands in while the server, which alone knows the code, hasn't spoken. A form awaits `settled()` before it sends.
 */
export function useCentrePlace(form: ServiceApplyForm) {
  const { run } = useBusy()
  let lastPick: ChosenPlace | undefined
  let finding: Promise<void> | undefined

  function take(place: ChosenPlace, found?: LocatedAddress): void {
    if (!found || place !== lastPick || form.area_id) return
    Object.assign(form, { area: regionText(found), address: streetText(found), area_id: found.code ?? '' })
  }

  const pick = () =>
    run(async () => {
      const place = await askForPlace(form)
      if (!place) return
      lastPick = place
      Object.assign(form, { longitude: place.longitude, latitude: place.latitude, area: '', area_id: '' })
      finding = serverAddressAt(place).then(found => take(place, found))
      void addressAt(place).then(found => take(place, found))
    })

  return { pick, settled: async () => finding }
}
