/*
 * Draws the town around a position as an SVG picture. `drawMap` reads position, size and zoom from
 * the query, sets up one projection from degrees to pixels, gathers the blocks and places in view
 * and passes the projection to each drawing function. Later layers cover earlier ones: the blocks,
 * then the river, the main roads, and last the places with their names. Buildings are derived from
 * hashes of a block's column and row instead of chance, so a block keeps its buildings from one
 * picture to the next.
 */
import { choose, hash, svg, text } from '../pictures/paper.ts'
import {
  blocksWithin,
  districtAt,
  isMainRoad,
  knownPlaces,
  placeOn,
  riverAt,
  riverWidth,
  streetAt,
  streetName,
  type Block,
  type Ground,
  type Point,
  type TownPlace,
} from './town.ts'

const colours = { road: '#ffffff', mainRoad: '#fff3cf', mainRoadEdge: '#ecd9a0', water: '#a8d4f2', words: '#5f6670', street: '#a58f55' }
const fills: Record<Ground, string> = { homes: '#f3efe8', offices: '#edeef3', shops: '#f8eee6', public: '#efeaf3', park: '#d3ebc5' }
const dots: Record<Ground, string> = { homes: '#8f8a80', offices: '#5c7cc4', shops: '#ef8a3c', public: '#9a6cc0', park: '#4fa05a' }
const buildings: Record<Ground, string[]> = {
  homes: ['#e6dfd3', '#e9e3d9'],
  offices: ['#d9dce8', '#dfe2ec'],
  shops: ['#f1dccb', '#f4e3d5'],
  public: ['#ded3e8', '#e5dcec'],
  park: ['#b9dfa8', '#c3e5b3'],
}

const round = (value: number): number => Math.round(value * 10) / 10

/** Pixels of the whole world at a zoom, the way web maps count them. */
function projection(centre: Point, width: number, height: number, zoom: number) {
  // The world is 256 pixels wide at zoom 0 and doubles with each step, which makes 16,777,216
  // pixels at zoom 16.
  const world = 256 * 2 ** zoom
  // The Mercator formula: the equator lies at half the world's height and values grow southward.
  // It runs to infinity at the poles, so latitudes have to stay well short of 90.
  const y = (latitude: number): number => (0.5 - Math.asinh(Math.tan((latitude * Math.PI) / 180)) / (2 * Math.PI)) * world
  // `left` and `top` are the world pixels of the picture's upper left corner; taking them away
  // puts the centre in the middle of the picture.
  const left = ((centre.longitude + 180) / 360) * world - width / 2
  const top = y(centre.latitude) - height / 2
  // `metre` is the number of pixels to a metre at the centre's latitude, and that one scale serves
  // the whole picture. At zoom 16 it is about 0.42 on the equator and twice that at 60 degrees,
  // because the projection stretches towards the poles.
  return {
    x: (longitude: number): number => round(((longitude + 180) / 360) * world - left),
    y: (latitude: number): number => round(y(latitude) - top),
    metre: world / (40_075_017 * Math.cos((centre.latitude * Math.PI) / 180)),
  }
}

type Projection = ReturnType<typeof projection>

function drawBlock(block: Block, { x, y, metre }: Projection): string {
  // Five metres stay free along each side of a block, and the background that shows between two
  // blocks is the street.
  const inset = 5 * metre
  const left = x(block.west) + inset
  const top = y(block.north) + inset
  const width = round(x(block.east) - left - inset)
  const height = round(y(block.south) - top - inset)
  const ground = `<rect x="${round(left)}" y="${round(top)}" width="${width}" height="${height}" rx="${round(6 * metre)}" fill="${fills[block.ground]}"/>`
  const name = `${block.column} ${block.row}`
  const tones = buildings[block.ground]
  const shapes: string[] = []
  // Two or three columns and two to four rows of buildings, settled by the block's name alone.
  const columns = 2 + (hash(`wide ${name}`) % 2)
  const rows = 2 + (hash(`high ${name}`) % 3)
  for (let place = 0; place < columns * rows; place++) {
    const seed = hash(`${name} ${place}`)
    // Roughly one cell in five stays empty.
    if (seed % 5 === 0) continue
    const cell = { width: width / columns, height: height / rows }
    // A building takes 50 to 79 percent of its cell's width and 45 to 79 percent of its height.
    // Centred in the cell, it cannot touch its neighbours.
    const size = { width: cell.width * (0.5 + (seed % 30) / 100), height: cell.height * (0.45 + (seed % 35) / 100) }
    const at = {
      x: left + (place % columns) * cell.width + (cell.width - size.width) / 2,
      y: top + Math.floor(place / columns) * cell.height + (cell.height - size.height) / 2,
    }
    const fill = choose(tones, `${seed}`)
    shapes.push(
      block.ground === 'park'
        ? `<circle cx="${round(at.x + size.width / 2)}" cy="${round(at.y + size.height / 2)}" r="${round(Math.min(size.width, size.height) / 3)}" fill="${fill}"/>`
        : `<rect x="${round(at.x)}" y="${round(at.y)}" width="${round(size.width)}" height="${round(size.height)}" rx="1.5" fill="${fill}"/>`,
    )
  }
  return ground + shapes.join('')
}

function drawRiver(southWest: Point, northEast: Point, { x, y }: Projection): string {
  const middle = (southWest.latitude + northEast.latitude) / 2
  const points: string[] = []
  // 41 points, with both the west and the east edge included, so the river runs through the whole
  // picture.
  for (let step = 0; step <= 40; step++) {
    const longitude = southWest.longitude + ((northEast.longitude - southWest.longitude) * step) / 40
    points.push(`${x(longitude)} ${y(riverAt(longitude, middle))}`)
  }
  // The lower latitude has the greater y, so the northern edge is subtracted from the southern one
  // to get a positive width.
  const width = round(y(middle) - y(middle + riverWidth))
  return `<path d="M${points.join('L')}" fill="none" stroke="${colours.water}" stroke-width="${width}" stroke-linejoin="round"/>`
}

function drawMainRoads(blocks: Block[], size: { width: number; height: number }, { x, y, metre }: Projection): string {
  // Many blocks share a column or a row; the Set makes sure that each road is drawn and named
  // once.
  const columns = [...new Set(blocks.map(({ column }) => column))].filter(isMainRoad)
  const rows = [...new Set(blocks.map(({ row }) => row))].filter(isMainRoad)
  const lines = [
    ...columns.map(column => `M${x(streetAt('longitude', column))} -9V${size.height + 9}`),
    ...rows.map(row => `M-9 ${y(streetAt('latitude', row))}H${size.width + 9}`),
  ].join('')
  const width = 20 * metre
  const names = [
    ...rows.map(row => text(size.width * 0.62, y(streetAt('latitude', row)) + 3.5, 10, streetName('latitude', row))),
    ...columns.map(column => {
      // The name is turned about its own anchor point, so that it runs along the road.
      const at = x(streetAt('longitude', column))
      return text(at, size.height * 0.3, 10, streetName('longitude', column), `transform="rotate(90 ${at} ${round(size.height * 0.3)})" dy="3.5"`)
    }),
  ]
  // The same lines are stroked twice. The first stroke is 2 pixels wider, which leaves an edge of
  // 1 pixel on each side of the second.
  return [
    `<path d="${lines}" stroke="${colours.mainRoadEdge}" stroke-width="${round(width + 2)}"/>`,
    `<path d="${lines}" stroke="${colours.mainRoad}" stroke-width="${round(width)}"/>`,
    `<g fill="${colours.street}" text-anchor="middle">${names.join('')}</g>`,
  ].join('')
}

function drawPlace(place: TownPlace, { x, y }: Projection): string {
  const at = { x: x(place.longitude), y: y(place.latitude) }
  const name = text(at.x, at.y + 15, 11, place.name, `text-anchor="middle"`)
  return `<circle cx="${at.x}" cy="${at.y}" r="4" fill="${dots[place.ground]}" stroke="#fff" stroke-width="1.5"/>${name}`
}

/** The map around a position, as a picture. */
export function drawMap(query: URLSearchParams): string | undefined {
  const [longitude = Number.NaN, latitude = Number.NaN] = (query.get('location') ?? '').split(',').map(Number)
  // Written as a negation because NaN fails every comparison: a coordinate that is no number is
  // turned away here too, where a test for `> 180` would let it through.
  if (!(Math.abs(longitude) <= 180 && Math.abs(latitude) <= 80)) return undefined
  const sides = (query.get('size') ?? '400*400').split('*')
  // A side that is 0 or no number becomes 400, and the rest is held between 50 and 1024: "2000*30"
  // gives 1024 by 50.
  const [width, height] = sides.map(side => Math.min(Math.max(Number(side) || 400, 50), 1024)) as [number, number]
  const zoom = Math.min(Math.max(Number(query.get('zoom')) || 16, 14), 18)

  const centre = { longitude, latitude }
  const map = projection(centre, width, height, zoom)
  // Half the picture's size in degrees. At zoom 16, a width of 400 reaches 200 * 360 / 16,777,216,
  // about 0.0043 degrees, to each side. The height goes through metres, at 111,320 to a degree of
  // latitude.
  const reach = { longitude: ((width / 2) * 360) / (256 * 2 ** zoom), latitude: height / 2 / map.metre / 111_320 }
  const southWest = { longitude: longitude - reach.longitude, latitude: latitude - reach.latitude }
  const northEast = { longitude: longitude + reach.longitude, latitude: latitude + reach.latitude }
  const blocks = blocksWithin(southWest, northEast)
  const district = districtAt(centre)
  // Blocks without a place drop out through the empty array. The margins of 40 and 20 pixels keep
  // places whose dot lies just outside the picture but whose name reaches into it.
  const places = [...blocks.flatMap(block => placeOn(block, district) ?? []), ...knownPlaces].filter(place => {
    const at = { x: map.x(place.longitude), y: map.y(place.latitude) }
    // From far away every other name would cover its neighbour.
    return at.x > -40 && at.x < width + 40 && at.y > -20 && at.y < height + 20 && (zoom > 15 || hash(place.id) % 4 === 0)
  })
  return svg(
    width,
    height,
    [
      `<rect width="100%" height="100%" fill="${colours.road}"/>`,
      ...blocks.map(block => drawBlock(block, map)),
      drawRiver(southWest, northEast, map),
      drawMainRoads(blocks, { width, height }, map),
      `<g fill="${colours.words}" stroke="#fff" stroke-width="2.5" paint-order="stroke" stroke-linejoin="round">`,
      ...places.map(place => drawPlace(place, map)),
      '</g>',
    ].join(''),
  )
}
