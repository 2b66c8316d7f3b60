/*
 * Turns the districts that have coordinates into pickup points and answers which of them lie near
 * a position, match a search or have a given id. Searches and the nearest point share one list
 * sorted by distance, so whatever is filtered later keeps the nearest first.
 */
import { districts, type District } from '../map/data/regions.ts'
import { distance, placesAround, type Point } from '../map/town.ts'

type StorePlace = District & Point

/** Every district has one pickup point; its id is the district's code. */
const stores = districts.filter((district): district is StorePlace => district.longitude !== undefined)

/**
 * Only both zeros together count as no position: longitude 0 with latitude 51 is still a place.
 */
const isPoint = ({ longitude, latitude }: Point): boolean => longitude !== 0 || latitude !== 0
export const downtown: Point = { longitude: 113.94, latitude: 22.54 }

/** All pickup points, the nearest first. */
function storesAround(from: Point): StorePlace[] {
  // Without a position the distances are measured from downtown, so there is a nearest point in
  // that case too.
  const here = isPoint(from) ? from : downtown
  return stores
    .map(store => ({ store, metres: distance(store, here) }))
    .sort((one, other) => one.metres - other.metres)
    .map(({ store }) => store)
}

export function storeRecord(store: StorePlace) {
  const place = placesAround(store, 600)[0]
  const picture = `/imgs/store/${store.code}.png`
  return {
    id: Number(store.code),
    name: `Tovami 自提点（${store.name}店）`,
    images: picture,
    image_first: picture,
    province_name: store.province,
    city_name: store.city === '市辖区' ? '' : store.city,
    area_name: store.name,
    address: place ? `${place.street}${place.name}` : '人民路1号',
    latitude: String(store.latitude),
    longitude: String(store.longitude),
    phone: '4008006688',
    openhours: '09:00-21:00',
  }
}

export const findStore = (id: number): StorePlace | undefined => stores.find(({ code }) => Number(code) === id)

export const nearestStore = (from: Point): StorePlace => storesAround(from)[0]!

/** Pickup points of a region. People also type the name of a place nearby: then the nearest points answer. */
export function searchStores(from: Point, text: string, region: string[]): StorePlace[] {
  const near = storesAround(from)
  if (!text && !region.length) return near.slice(0, 25)
  // Each part must equal a whole name of the store, in whatever sequence; an empty region lets all
  // stores through.
  const inRegion = near.filter(({ province, city, name }) => region.every(part => [province, city, name].includes(part)))
  const named = inRegion.filter(store => text && `${store.province}${store.city}${store.name}`.includes(text))
  // A text that matches no store is dropped and the region alone decides. A region that matches
  // nothing gives an empty list.
  return (named.length ? named : inRegion).slice(0, 25)
}
