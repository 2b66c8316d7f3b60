import { $http } from '@/kavero/request'
import type { GeoPosition } from '@/records/place'
import type { ServerNumber } from '@/records/reply'
import type { StoreInfo } from '@/records/store'

/** How far a store is from a position, as text; undefined without an answer. */
export async function distanceTo(store: StoreInfo, { latitude, longitude }: GeoPosition): Promise<ServerNumber | undefined> {
  const fields = { lat: latitude, lng: longitude, id: store.id, type: 'shop' }
  const { code, data } = await $http('user.detDistance', fields, '', false)
  return code === 1 ? data.distance : undefined
}
