import { $http } from '@/kavero/request'
import type { GeoPosition } from '@/records/place'
import type { ServerNumber } from '@/records/reply'
import type { StoreInfo } from '@/records/store'

interface Region {
  province_name?: string
  city_name?: string
  area_name?: string
  address?: string
  /** House number. Some addresses hold it already. */
  detail?: string
}

/** A whole address in one line, from the province to the house. People type the region too: it stands there once. */
export function fullAddress({ province_name = '', city_name = '', area_name = '', address = '', detail = '' }: Region): string {
  const hasRegion = province_name !== '' && address.startsWith(province_name)
  return (hasRegion ? '' : province_name + city_name + area_name) + address + (address.endsWith(detail) ? '' : detail)
}

/** How far a store is from a position, as text; undefined without an answer. */
export async function distanceTo(store: StoreInfo, { latitude, longitude }: GeoPosition): Promise<ServerNumber | undefined> {
  const fields = { lat: latitude, lng: longitude, id: store.id, type: 'shop' }
  const { code, data } = await $http<{ distance: ServerNumber }>('user.detDistance', fields, '', false)
  return code === 1 ? data.distance : undefined
}
