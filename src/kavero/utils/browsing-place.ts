import type { GeoPosition, Position } from '@/records/place'
import { checkPermission } from '@/runtime/permissions'
import { currentPosition } from '@/runtime/position'
import { setStorage } from '@/runtime/storage'
import { addressAt } from './geocoder'

/** Where the phone is; undefined when the person doesn't allow it or nothing finds the place. */
export async function allowedPosition(): Promise<GeoPosition | undefined> {
  return (await checkPermission('userLocation')) ? currentPosition().catch(() => undefined) : undefined
}

/** The same, kept as the place to browse from while no other is chosen. */
export async function locate(): Promise<GeoPosition | undefined> {
  const position = await allowedPosition()
  if (!position) return undefined
  setStorage('lat', position.latitude)
  setStorage('lng', position.longitude)
  return position
}

/** The address of a position without its province, city and district. */
export async function shortTitleAt(position: Position): Promise<string | undefined> {
  const address = await addressAt(position)
  const region = address && address.province + address.city + address.district
  return region ? address.formattedAddress.replace(region, '') || address.district : undefined
}
