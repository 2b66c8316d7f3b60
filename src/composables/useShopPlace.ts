import { addressAt, regionText, serverAddressAt, streetText, type LocatedAddress } from '@/kavero/utils/geocoder'
import { askForPlace } from '@/kavero/utils/places'
import type { ChosenPlace, ShopPlace } from '@/records/place'
import { useBusy } from './useBusy'

export const noShopPlace: ShopPlace = { area: '', area_id: '', address: '', latitude: '', longitude: '' }

interface PlaceOptions {
  /**
   * Area and code must name the same place: a pick drops both, and the map service only stands in while the server, which
   * alone knows the code, hasn't spoken.
   */
  needsCode?: boolean
}

/**
 * Lets the owner of a shop or a service centre pick its place on the map, and writes it into their form. The server and the
 * map service both name the place, in any order; a form awaits `settled()` before it sends.
 */
export function useShopPlace(model: ShopPlace, { needsCode = false }: PlaceOptions = {}) {
  const { run } = useBusy()
  let lastPick: ChosenPlace | undefined
  let finding: Promise<void> | undefined

  function take(place: ChosenPlace, found?: LocatedAddress): boolean {
    if (!found || place !== lastPick || (needsCode && model.area_id)) return false
    Object.assign(model, { area: regionText(found), address: streetText(found), area_id: found.code ?? model.area_id })
    return true
  }

  async function follow(place: ChosenPlace): Promise<void> {
    lastPick = place
    Object.assign(model, { latitude: place.latitude, longitude: place.longitude }, needsCode && { area: '', area_id: '' })
    const fromMap = addressAt(place)
    const shown = fromMap.then(found => take(place, found))
    const found = await serverAddressAt(place)
    // In a city without districts the township stands in, which the map service knows.
    if (found && !found.district) found.district = (await fromMap)?.district ?? ''
    if (!take(place, found) && !needsCode) await shown
  }

  const pick = () =>
    run(async () => {
      const place = await askForPlace(model)
      if (place) finding = follow(place)
    })

  return { pick, settled: async () => finding }
}
