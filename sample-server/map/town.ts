import { districts, type District } from './data/regions.ts'
import { landmarks } from './data/landmarks.ts'
import { choose, hash } from '../pictures/paper.ts'

/**
 * An invented town that covers the whole country: streets form a grid, and each block between them holds a place.
 * Everything follows from the coordinates, so that search, addresses and the drawn map always agree.
 */

export interface Point {
  longitude: number
  latitude: number
}

export type Ground = 'homes' | 'offices' | 'shops' | 'public' | 'park'

export interface TownPlace extends Point {
  id: string
  name: string
  /** Street and number. */
  street: string
  ground: Ground
  district: District
}

/** Width and height of a block in degrees: some 280 metres. Every second street is a main road. */
const blockSize: Point = { longitude: 0.0028, latitude: 0.0026 }
const metresPerDegree = 111_320

const names = '翠湖 金桂 阳光 星河 锦绣 云景 海棠 玉兰 丽景 半山 学府 香樟 春晓 银杏 滨河 长虹 明珠 梧桐 东方 和风 清泉 望江 青禾 紫荆 百合 绿茵 晨曦 嘉和 枫林 竹园'.split(' ')
const kinds: Record<Ground, string[]> = {
  homes: ['花园', '小区', '家园', '雅苑', '公馆', '新村'],
  offices: ['大厦', '商务中心', '创意园', '科技楼'],
  shops: ['购物中心', '农贸市场', '美食广场', '生活超市'],
  public: ['小学', '中学', '社区医院', '图书馆', '体育馆', '幼儿园'],
  park: ['公园', '植物园', '湿地公园'],
}
const grounds: Ground[] = ['homes', 'homes', 'homes', 'homes', 'offices', 'offices', 'shops', 'public', 'public', 'park']
const avenues = '中心路 科苑路 文化路 学苑路 创业路 湖滨路 新华路 育才路 长安路 光明路 华兴路 友谊路 青年路'.split(' ')
const streets = '人民路 建设路 解放路 和平路 朝阳路 东风路 胜利路 振兴路 团结路 迎宾路 滨江路 工业路 民主路 前进路 公园路 幸福路 红旗路'.split(' ')

export const distance = (from: Point, to: Point): number => {
  const width = (from.longitude - to.longitude) * Math.cos((from.latitude * Math.PI) / 180)
  return Math.round(Math.hypot(width, from.latitude - to.latitude) * metresPerDegree)
}

export function distanceText(from: Point, to: Point): string {
  const metres = distance(from, to)
  return metres < 1000 ? `${metres}m` : `${(metres / 1000).toFixed(1)}km`
}

/** Where the street with this number runs. Streets keep no even distance, or the town would look like a chessboard. */
export function streetAt(axis: keyof Point, number: number): number {
  const shift = ((hash(`${axis}${number}`) % 100) / 100 - 0.5) * 0.35
  return (number + shift) * blockSize[axis]
}

export const isMainRoad = (number: number): boolean => number % 2 === 0

export function streetName(axis: keyof Point, number: number): string {
  const list = axis === 'longitude' ? avenues : streets
  return list[Math.floor(number / 2) % list.length]!
}

/** Latitude of the river that crosses the town at this longitude, the one nearest to a point. */
export function riverAt(longitude: number, near: number): number {
  const apart = 0.05
  const bend = 0.006 * Math.sin(longitude * 90) + 0.002 * Math.sin(longitude * 310)
  return (Math.round((near - bend) / apart - 0.5) + 0.5) * apart + bend
}
export const riverWidth = 0.0011

export interface Block {
  column: number
  row: number
  west: number
  east: number
  south: number
  north: number
  ground: Ground
}

function blockAt(column: number, row: number): Block {
  return {
    column,
    row,
    west: streetAt('longitude', column),
    east: streetAt('longitude', column + 1),
    south: streetAt('latitude', row),
    north: streetAt('latitude', row + 1),
    ground: choose(grounds, `${column} ${row}`),
  }
}

/** The blocks of a rectangle, in rows from the south. */
export function blocksWithin(southWest: Point, northEast: Point): Block[] {
  const first = { column: Math.floor(southWest.longitude / blockSize.longitude) - 1, row: Math.floor(southWest.latitude / blockSize.latitude) - 1 }
  const last = { column: Math.ceil(northEast.longitude / blockSize.longitude), row: Math.ceil(northEast.latitude / blockSize.latitude) }
  const blocks: Block[] = []
  for (let row = first.row; row <= last.row; row++) {
    for (let column = first.column; column <= last.column; column++) blocks.push(blockAt(column, row))
  }
  return blocks
}

const measured = districts.filter((district): district is District & Point => district.longitude !== undefined)
const districtsByCode = new Map(districts.map(district => [district.code, district]))

export const knownPlaces: TownPlace[] = landmarks.map(([name, street, longitude, latitude, code]) => ({
  id: `known-${code}-${hash(name)}`,
  name,
  street,
  longitude,
  latitude,
  ground: /公园|山|湖|塔/.test(name) ? 'park' : 'public',
  district: districtsByCode.get(code)!,
}))

const nearest = <Thing extends Point>(things: Thing[], point: Point): Thing =>
  things.reduce((best, thing) => (distance(thing, point) < distance(best, point) ? thing : best))

export function districtAt(point: Point): District {
  const known = nearest(knownPlaces, point)
  return distance(known, point) < 1500 ? known.district : nearest(measured, point)
}

/** What stands on a block; nothing where the river runs or a known place stands. */
export function placeOn({ column, row, west, east, south, north, ground }: Block, district: District): TownPlace | undefined {
  const middle = { longitude: Number(((west + east) / 2).toFixed(6)), latitude: Number(((south + north) / 2).toFixed(6)) }
  if (Math.abs(riverAt(middle.longitude, middle.latitude) - middle.latitude) < riverWidth * 1.2) return undefined
  if (knownPlaces.some(known => distance(known, middle) < 160)) return undefined
  const id = `${column}-${row}`
  return {
    ...middle,
    id,
    name: choose(names, `name ${id}`) + choose(kinds[ground], `kind ${id}`),
    street: `${streetName('latitude', row)}${(hash(id) % 280) + 1}号`,
    ground,
    district,
  }
}

/** The places around a point, the nearest first. */
export function placesAround(point: Point, radius: number): TownPlace[] {
  const height = radius / metresPerDegree
  const width = height / Math.cos((point.latitude * Math.PI) / 180)
  const district = districtAt(point)
  const invented = blocksWithin(
    { longitude: point.longitude - width, latitude: point.latitude - height },
    { longitude: point.longitude + width, latitude: point.latitude + height },
  ).flatMap(block => placeOn(block, district) ?? [])
  return [...knownPlaces, ...invented]
    .map(place => ({ place, metres: distance(place, point) }))
    .filter(({ metres }) => metres <= radius)
    .sort((one, other) => one.metres - other.metres)
    .map(({ place }) => place)
}

const withoutKind = (name: string): string =>
  name.length > 2 ? name.replace(/(特别行政区|(壮族|回族|维吾尔)?自治区|自治州|地区|省|市|盟|区|县|旗)$/, '') : name

/** The district that a written address names, or the first one of the city that it names. */
export function districtNamed(text: string): { district: District; isExact: boolean } | undefined {
  let best: { district: District; isExact: boolean } | undefined
  let most = 0
  for (const district of measured) {
    const levels = [district.province, district.city, district.name]
    const fit = (level: string): number => (text.includes(level) ? 2 : text.includes(withoutKind(level)) ? 1 : 0)
    const [province, city, name] = levels.map(fit) as [number, number, number]
    const isExact = name === 2 || (name === 1 && province + city > 0)
    // A district without its city may be any of several; a city without its district is clear.
    const score = (isExact ? 4 + name : 0) + city * 2 + province
    if ((isExact || city || province) && score > most) {
      most = score
      best = { district, isExact }
    }
  }
  return best
}
