import type { GeoPosition } from '@/records/place'

export interface Pixels {
  x: number
  y: number
}

export const zooms = { widest: 3, closest: 17 }

/** On a web map, 256 * 2 ** zoom pixels are the way round the world. */
const worldSize = (zoom: number): number => 256 * 2 ** zoom
const radians = Math.PI / 180
const northing = (latitude: number): number => Math.asinh(Math.tan(latitude * radians))

/** Where a place lies on a map, seen from the map's centre. */
export function pixelsFrom(centre: GeoPosition, place: GeoPosition, zoom: number): Pixels {
  return {
    x: ((place.longitude - centre.longitude) / 360) * worldSize(zoom),
    y: ((northing(centre.latitude) - northing(place.latitude)) / (2 * Math.PI)) * worldSize(zoom),
  }
}

/** The place so many pixels from a map's centre. */
export function placeAt(centre: GeoPosition, { x, y }: Pixels, zoom: number): GeoPosition {
  const north = northing(centre.latitude) - (y / worldSize(zoom)) * 2 * Math.PI
  return {
    longitude: Number((centre.longitude + (x / worldSize(zoom)) * 360).toFixed(6)),
    latitude: Number((Math.atan(Math.sinh(north)) / radians).toFixed(6)),
  }
}

/** The closest zoom at which no place lies further than `reach` from the centre. */
export function zoomToFit(centre: GeoPosition, places: GeoPosition[], reach: Pixels): number {
  const fits = (zoom: number): boolean =>
    places.map(place => pixelsFrom(centre, place, zoom)).every(({ x, y }) => Math.abs(x) <= reach.x && Math.abs(y) <= reach.y)
  let zoom = zooms.closest
  while (zoom > zooms.widest && !fits(zoom)) zoom--
  return zoom
}
