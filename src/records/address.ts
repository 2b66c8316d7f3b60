import type { KnownRows, NumberOrNone, ServerNumber } from './reply'

/** One address of the address book. */
export interface AddressData {
  id: ServerNumber
  consignee: string
  /** A foreign number has its calling code in front: "+852|91234567". */
  phone: string
  /** Nodes of the region tree; any may be empty. */
  province_id?: NumberOrNone
  city_id?: NumberOrNone
  area_id?: NumberOrNone
  province_name: string
  city_name: string
  area_name: string
  /** The place picked on the map. */
  address: string
  /** House number at that place. */
  detail?: string
  /** The whole address, where the person typed it. */
  abroad_address?: string
  /** 1: typed, 0: picked on the map. */
  is_abroad?: ServerNumber
  /** The text "1" marks the user's default address. */
  is_default: string
  /** GCJ-02 */
  latitude?: ServerNumber
  longitude?: ServerNumber
}

/** A province, city or district. Servers name it by `label` and `value`, or by `name` and `id`. */
export interface AreaNode {
  label?: string
  name?: string
  value?: ServerNumber
  id?: ServerNumber
  children?: AreaNode[]
}

/** The regions as "address.area" sends them: cities by the place of their province, districts by the places of both. */
export interface AreaLists {
  provinceData: KnownRows<AreaNode>
  cityData: AreaNode[][]
  areaData: AreaNode[][][]
}

/** A province, city or district. Provinces hold their cities in `city`, cities their districts in `area`. */
export interface Area {
  name: string
  city?: AreaTable
  area?: AreaTable
}

/** Servers send a list, or a record by code. */
export type AreaTable = Area[] | Record<string, Area>

declare module './reply' {
  interface Replies {
    /** An order form lets go of its address when none is left, which only a real list can tell. */
    'address.list': KnownRows<AddressData>
    'address.info': AddressData
    'address.defaults': AddressData | null
    'address.area': AreaLists
    'goods.address_json': { area_json: AreaTable }
    'address.edit': unknown
    'address.del': unknown
  }
}
