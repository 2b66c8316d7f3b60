import { MAP_KEY, MAP_URL } from '@/config'
import { $http } from '@/kavero/request'
import { getOutside } from '@/kavero/request/outside'
import type { GeoPosition, Position } from '@/records/place'
import { noteFailure } from '@/runtime/network/faults'

/** The service sends an empty list where a place has no such level. */
type Level = string | []

interface Region {
  province: string
  /** Empty where the province is a city itself, or where the district stands right beneath it. */
  city: string
  /** The township where there is no district. */
  district: string
}

export interface LocatedAddress extends Region {
  formattedAddress: string
  /** Of the district. Only our own server is asked for it. */
  code?: string
}

interface LocatedText extends Region {
  position?: GeoPosition
}

interface AddressReply {
  status: string
  regeocode?: { formatted_address: Level; addressComponent: Record<keyof Region | 'township', Level> }
}

interface PositionReply {
  status: string
  geocodes?: (Record<keyof Region, Level> & { location?: string })[]
}

const textOf = (level: Level | undefined): string => (typeof level === 'string' ? level : '')

/** The address of a position; undefined when the map service knows none or gives no answer. */
export async function addressAt({ longitude, latitude }: Position): Promise<LocatedAddress | undefined> {
  const fields = { location: `${longitude},${latitude}`, key: MAP_KEY, extensions: 'base', ts: Date.now() }
  const reply = await getOutside<AddressReply>(`${MAP_URL}/v3/geocode/regeo`, fields).catch(error => void noteFailure(error))
  if (reply?.status !== '1' || !reply.regeocode) return undefined
  const { formatted_address, addressComponent: levels } = reply.regeocode
  return {
    formattedAddress: textOf(formatted_address),
    province: textOf(levels.province),
    city: textOf(levels.city),
    district: textOf(levels.district) || textOf(levels.township),
  }
}

/** The same from our own server. */
export async function serverAddressAt({ longitude, latitude }: Position): Promise<LocatedAddress | undefined> {
  const { code, data } = await $http('common.gaodeude', { longitude, latitude })
  if (code !== 1) return undefined
  const { province, city, district, township, adcode } = data.addressComponent
  return { formattedAddress: data.formatted_address, province, city, district: textOf(district) || textOf(township), code: adcode }
}

/** The region and position of a written address; undefined when the map service doesn't find it. */
export async function locateText(address: string): Promise<LocatedText | undefined> {
  const fields = { address, key: MAP_KEY, ts: Date.now() }
  const reply = await getOutside<PositionReply>(`${MAP_URL}/v3/geocode/geo`, fields).catch(error => void noteFailure(error))
  const found = reply?.status === '1' ? reply.geocodes?.[0] : undefined
  if (!found) return undefined
  const [longitude, latitude] = found.location?.split(',').map(Number) ?? []
  return {
    province: textOf(found.province),
    city: textOf(found.city),
    district: textOf(found.district),
    position: longitude && latitude ? { longitude, latitude } : undefined,
  }
}

/** Names from province to district, joined by dashes. A province that is a city stands in the city's place too. */
export const regionText = ({ province, city, district }: Region): string =>
  [province, city || province, ...(district ? [district] : [])].join('-')

export const streetText = ({ formattedAddress, province, city, district }: LocatedAddress): string =>
  formattedAddress.replace(province + city + district, '')
