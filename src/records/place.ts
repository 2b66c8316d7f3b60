import type { ServerNumber } from './reply'

/** A position in GCJ-02 degrees. */
export interface Position {
  longitude: number | string
  latitude: number | string
}

/** The same as numbers, as the phone and the maps give it. */
export interface GeoPosition {
  longitude: number
  latitude: number
}

export interface MapMarker extends Position {
  id: number | string
  title: string
  /** Address of its picture; a pin without one. */
  icon?: string
}

/** What the person picked on the map. */
export interface ChosenPlace extends GeoPosition {
  name: string
  address: string
}

export interface Place {
  id?: string
  title: string
  address: string
  location: { lat: number; lng: number }
}

/** Answer of the location service: status 0 is success, otherwise `message` says why not. */
export interface PlaceReply {
  status: number
  message: string
}

export interface PlaceSearchReply extends PlaceReply {
  data: Place[]
}

export interface AddressReply extends PlaceReply {
  result: { address: string; pois?: Place[] }
}

/** Where a shop stands, as its forms send it. */
export interface ShopPlace extends Position {
  /** "省-市-区" */
  area: string
  area_id: ServerNumber
  /** Without the names of `area`. */
  address: string
}

declare module './reply' {
  interface Replies {
    'common.gaodeude': {
      formatted_address: string
      addressComponent: { adcode: string; province: string; city: string; district?: string; township?: string }
    }
  }
}
