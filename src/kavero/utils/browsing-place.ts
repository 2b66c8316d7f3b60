import type { GeoPosition, Position } from '@/records/place'
import { checkPermission, whyNoPosition } from '@/runtime/device/permissions'
import { setStorage } from '@/runtime/device/storage'
import { currentPosition } from '@/runtime/maps/position'
import { addressAt } from './geocoder'

type Say = (word: string) => void

export const noAddress = '暂时无法获取地址，请稍后再试'

/** Where the phone is; undefined when the person doesn't allow it, or when nothing finds the place: `say` then gets the reason. */
export async function allowedPosition(say?: Say): Promise<GeoPosition | undefined> {
  return (await checkPermission('userLocation')) ? currentPosition().catch(error => void say?.(whyNoPosition(error))) : undefined
}

/** The same, kept as the place to browse from while no other is chosen. */
export async function locate(say: Say): Promise<GeoPosition | undefined> {
  const position = await allowedPosition(say)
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
