import { MAP_APP_URL, MAP_KEY, MAP_URL } from '@/config'
import type { ChosenPlace, GeoPosition, Position } from '@/records/place'
import { openAddress } from '@/runtime/device/device'
import { checkPermission } from '@/runtime/device/permissions'
import { choosePlace as pickPlace } from '@/runtime/maps/place-picker'
import { $tools } from './tools'

/** Address of a map picture around a position. */
export function mapPicture({ longitude, latitude }: Position, size: { width: number; height: number }, zoom = 17): string {
  const query = new URLSearchParams({
    location: `${longitude},${latitude}`,
    zoom: String(zoom),
    size: `${Math.round(size.width)}*${Math.round(size.height)}`,
    key: MAP_KEY,
  })
  return `${MAP_URL}/v3/staticmap?${query}`
}

/** The person chooses a place on the map, beginning at `start` or where they are; undefined when they choose none. */
export function choosePlace(start?: GeoPosition): Promise<ChosenPlace | undefined> {
  return pickPlace(
    {
      search: async (words, near) => (await $tools.mapSearch(words, near, true)).data,
      around: async position => (await $tools.reverseGeocoder(position)).result.pois ?? [],
      picture: mapPicture,
    },
    start,
  )
}

/** The same for a form: the permission comes first, and the map opens at the form's place, if it has one. */
export async function askForPlace(start?: Partial<Position>): Promise<ChosenPlace | undefined> {
  if (!(await checkPermission('userLocation'))) return undefined
  const [longitude, latitude] = [Number(start?.longitude), Number(start?.latitude)]
  return choosePlace(longitude && latitude ? { longitude, latitude } : undefined).catch(() => undefined)
}

/** Shows a place in the map app, which leads there. */
export function openPlace(name: string, { longitude, latitude }: Position): void {
  const query = new URLSearchParams({ position: `${Number(longitude)},${Number(latitude)}`, name, coordinate: 'gaode', callnative: '1' })
  openAddress(`${MAP_APP_URL}/marker?${query}`)
}
