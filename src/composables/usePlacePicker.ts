import { addressAt, regionText } from '@/kavero/utils/geocoder'
import { askForPlace } from '@/kavero/utils/places'
import { findAreaIds, noRegion, type RegionMatch } from '@/kavero/utils/region/find-area-ids'
import { readRegion } from '@/kavero/utils/region/read-region'
import type { ChosenPlace, Position } from '@/records/place'
import { useAreaTree } from './useAreaTree'
import { useBusy } from './useBusy'

/**
 * Lets the person pick a place on the map, and works out its region. `take` gets the place at once, with an empty region, and
 * again when the region is known; a form awaits `settled()` before it sends.
 */
export function usePlacePicker(take: (place: ChosenPlace, region: RegionMatch) => void) {
  const areas = useAreaTree()
  const { busy, run } = useBusy()
  let lastPick: ChosenPlace | undefined
  let finding: Promise<void> | undefined

  /** The map service knows where a place lies. While it is silent, the written address counts, if that tells the whole region. */
  async function regionOf(place: Position & { address: string }): Promise<RegionMatch> {
    const [located] = await Promise.all([place.longitude ? addressAt(place) : undefined, areas.load()])
    if (located?.province) return findAreaIds(regionText(located), areas.tree.value)
    const written = readRegion(place.address, areas.tree.value)
    return written.area_id ? written : noRegion
  }

  async function follow(place: ChosenPlace): Promise<void> {
    lastPick = place
    take(place, noRegion)
    const region = await regionOf(place)
    if (lastPick === place) take(place, region)
  }

  /** The map opens at `start`, or where the person is. */
  const pick = (start?: Partial<Position>) =>
    run(async () => {
      void areas.load()
      const place = await askForPlace(start)
      if (place) finding = follow(place)
    })

  return { areas, busy, pick, regionOf, settled: async () => finding }
}
