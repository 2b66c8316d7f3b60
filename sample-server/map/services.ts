/*
 * Answers searches for places and turns positions into addresses and back, in the manner of two
 * services: "/ws/" takes the latitude first, "/v3/" the longitude. `answerMapService` picks the
 * function by path and wraps the query in `Fields`; the function checks its input, asks the town
 * for districts and places, and builds a plain object. Input that cannot be used gets an error
 * object in the form of its own service, and nothing is thrown for it. `addressAt` stands apart
 * from these forms, so that the app's own map answer can use it as well.
 */
import { Fields } from '../answer.ts'
import type { District } from './data/regions.ts'
import { distance, districtAt, districtNamed, knownPlaces, placesAround, type Point, type TownPlace } from './town.ts'

/** Cities that are provinces, and counties without a city: the services leave that level out. */
const hasCity = ({ city }: District): boolean => city !== '市辖区' && !city.includes('直辖')

/** Some cities have no districts: there the services name the township. */
const isTownship = ({ name }: District): boolean => /(镇|乡|街道)$/.test(name)

/**
 * Empty where there is no city to name, so `wholeName` gives 上海市浦东新区 and not 上海市市辖区浦东新区.
 */
const cityText = (district: District): string => (hasCity(district) ? district.city : '')
const wholeName = (district: District): string => district.province + cityText(district) + district.name

function readPoint(text: string, order: 'longitude first' | 'latitude first'): Point | undefined {
  // A missing second number becomes NaN, which fails the range check below, so "22.54" alone gives
  // undefined.
  const [first = Number.NaN, second = Number.NaN] = text.split(',').map(Number)
  const [longitude, latitude] = order === 'longitude first' ? [first, second] : [second, first]
  return Math.abs(longitude) <= 180 && Math.abs(latitude) <= 85 ? { longitude, latitude } : undefined
}

function placeRecord(place: TownPlace, from: Point) {
  const { district } = place
  return {
    id: place.id,
    title: place.name,
    address: wholeName(district) + place.street,
    category: '',
    location: { lat: place.latitude, lng: place.longitude },
    _distance: distance(place, from),
    ad_info: { adcode: Number(district.code), province: district.province, city: cityText(district), district: district.name },
  }
}

/**
 * Each word has to occur somewhere in the name, the region or the street, so more words narrow the
 * search and their order does not matter.
 */
const fits = (place: TownPlace, words: string[]): boolean =>
  words.every(word => (place.name + wholeName(place.district) + place.street).includes(word))

/** People write the city in front: "成都春熙路". */
const withoutCity = (keyword: string, { district }: TownPlace): string =>
  keyword.replace(new RegExp(`^.*${district.city.slice(0, -1)}市?`), '')

/** Looks around first and, when allowed, in ever wider circles, at the places that everybody knows, and in the city that was named. */
function findPlaces(keyword: string, near: Point, radius: number, beyond: boolean): TownPlace[] {
  const words = keyword.split(/\s+/).filter(Boolean)
  const around = placesAround(near, radius).filter(place => fits(place, words))
  if (around.length || !beyond) return around
  // The second try drops the city from the keyword: for a place in 成都市, "成都春熙路" becomes "春熙路",
  // which the name 春熙路步行街 contains.
  const known = knownPlaces.filter(place => fits(place, words) || fits(place, [withoutCity(keyword, place)]))
  if (known.length) return known
  const wider = placesAround(near, 12_000).filter(place => fits(place, words))
  if (wider.length) return wider
  const { longitude, latitude } = districtNamed(keyword)?.district ?? {}
  // A district can be found by its name and still have no measured position; then there is nothing
  // to look around.
  if (longitude === undefined || latitude === undefined) return []
  return placesAround({ longitude, latitude }, 4000)
}

const refused = (message: string) => ({ status: 310, message })

function searchPlaces(fields: Fields) {
  // The parts are latitude, longitude, radius and a digit that may be left out; only a 0 there
  // keeps the search near. If the boundary does not match, all parts are undefined, the point
  // cannot be read, and the request is refused below.
  const [, latitude, longitude, radius, beyond] = /^nearby\(([\d.-]+),([\d.-]+),(\d+)(?:,(\d))?\)$/.exec(fields.text('boundary')) ?? []
  const near = readPoint(`${latitude},${longitude}`, 'latitude first')
  const keyword = fields.text('keyword')
  if (!near || !keyword) return refused('请求参数信息有误')
  const found = findPlaces(keyword, near, Number(radius), beyond !== '0')
  // Pages count from 1 and hold 10 places unless told otherwise, 20 at most: page 2 of size 10
  // starts at index 10. `count` is the number found on all pages together.
  const size = Math.min(fields.number('page_size') || 10, 20)
  const start = (Math.max(fields.number('page_index'), 1) - 1) * size
  const data = found.slice(start, start + size).map(place => placeRecord(place, near))
  return { status: 0, message: 'query ok', count: found.length, data }
}

function addressWithPlaces(fields: Fields) {
  const point = readPoint(fields.text('location'), 'latitude first')
  if (!point) return refused('请求参数信息有误')
  const district = districtAt(point)
  const places = placesAround(point, 1000)
  return {
    status: 0,
    message: 'query ok',
    result: {
      location: { lat: point.latitude, lng: point.longitude },
      address: wholeName(district) + (places[0]?.street ?? ''),
      formatted_addresses: { recommend: places[0]?.name ?? district.name },
      address_component: { nation: '中国', province: district.province, city: cityText(district) || district.province, district: district.name },
      ad_info: { adcode: district.code },
      pois: fields.text('get_poi') === '1' ? places.slice(0, 20).map(place => placeRecord(place, point)) : undefined,
    },
  }
}

/**
 * These services give their status as text, with "1" for success, while the "/ws/" ones use the
 * number 0.
 */
const done = { status: '1', info: 'OK', infocode: '10000' }
const invalid = { status: '0', info: 'INVALID_PARAMS', infocode: '20000' }

export function addressAt(point: Point) {
  const district = districtAt(point)
  // Relies on `placesAround` putting the nearest place first. With none within 400, the address
  // ends at the district.
  const nearest = placesAround(point, 400)[0]
  return {
    formatted_address: wholeName(district) + (nearest ? nearest.street + nearest.name : ''),
    addressComponent: {
      province: district.province,
      city: cityText(district),
      district: isTownship(district) ? '' : district.name,
      adcode: district.code,
    },
  }
}

function addressOfPosition(fields: Fields) {
  const point = readPoint(fields.text('location'), 'longitude first')
  if (!point) return invalid
  const { formatted_address, addressComponent: levels } = addressAt(point)
  // `addressAt` leaves the district empty for a township, and its name goes here instead. Levels
  // that are absent become empty arrays: 天门市 has no city, so its `city` is [].
  const township = levels.district ? [] : districtAt(point).name
  const addressComponent = { country: '中国', ...levels, city: levels.city || [], district: levels.district || [], township }
  return { ...done, regeocode: { formatted_address, addressComponent } }
}

function positionOfAddress(fields: Fields) {
  const address = fields.text('address')
  if (!address) return invalid
  const found = districtNamed(address)
  if (!found) return { ...done, count: '0', geocodes: [] }
  const { district, isExact } = found
  // A known place gives the more precise position, but only if it lies in the district that was
  // found and the address contains its name. Otherwise the district's own position stands in.
  const known = knownPlaces.find(place => place.district === district && address.includes(place.name)) ?? district
  return {
    ...done,
    count: '1',
    geocodes: [
      {
        formatted_address: address,
        province: district.province,
        city: cityText(district) || [],
        district: isExact ? district.name : [],
        adcode: district.code,
        location: `${known.longitude},${known.latitude}`,
      },
    ],
  }
}

/**
 * Paths have to match to the letter, including the slash at the end of the geocoder's.
 */
const services: Record<string, (fields: Fields) => unknown> = {
  '/ws/place/v1/search': searchPlaces,
  '/ws/geocoder/v1/': addressWithPlaces,
  '/v3/geocode/regeo': addressOfPosition,
  '/v3/geocode/geo': positionOfAddress,
}

/** The answer of a map service, undefined for an address that belongs to none. */
export const answerMapService = (path: string, query: URLSearchParams): unknown =>
  services[path]?.(new Fields(Object.fromEntries(query)))
