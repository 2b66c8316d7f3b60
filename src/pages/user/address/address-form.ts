import { noRegion, type RegionMatch } from '@/kavero/utils/region/find-area-ids'
import type { AddressData } from '@/records/address'
import type { ServerNumber } from '@/records/reply'

/** What the editor holds and sends. Its region is that of the picked place; a typed address gets its own when it is saved. */
export interface AddressForm extends RegionMatch {
  consignee: string
  /** Without its calling code. */
  phone: string
  address: string
  is_default: boolean
  latitude: ServerNumber
  longitude: ServerNumber
  detail: string
  abroad_address: string
  /** 1: the person types the address, 0: picks it on the map. */
  is_abroad: 0 | 1
}

export const emptyForm = (): AddressForm => ({
  consignee: '',
  phone: '',
  ...noRegion,
  address: '',
  is_default: false,
  latitude: '',
  longitude: '',
  detail: '',
  abroad_address: '',
  is_abroad: 1,
})

export const storedRegion = (data: AddressData): RegionMatch => ({
  area_text: [data.province_name, data.city_name, data.area_name].filter(Boolean).join('-'),
  province_id: data.province_id || '',
  city_id: data.city_id || '',
  area_id: data.area_id || '',
})

export function formOf(data: AddressData): AddressForm {
  const isTyped = Number(data.is_abroad) === 1
  return {
    consignee: data.consignee,
    phone: data.phone,
    ...(isTyped ? noRegion : storedRegion(data)),
    address: data.address ?? '',
    is_default: data.is_default === '1',
    latitude: data.latitude ?? '',
    longitude: data.longitude ?? '',
    detail: data.detail ?? '',
    abroad_address: data.abroad_address ?? '',
    is_abroad: isTyped ? 1 : 0,
  }
}
