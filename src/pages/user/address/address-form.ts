import type { AddressData } from '@/records/address'
import type { ServerNumber } from '@/records/reply'

/** What the editor holds and sends. */
export interface AddressForm {
  consignee: string
  /** Without its calling code. */
  phone: string
  /** Names of the region, joined by dashes. */
  area_text: string
  province_id: ServerNumber
  city_id: ServerNumber
  area_id: ServerNumber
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
  area_text: '',
  province_id: '',
  city_id: '',
  area_id: '',
  address: '',
  is_default: false,
  latitude: '',
  longitude: '',
  detail: '',
  abroad_address: '',
  is_abroad: 1,
})

export function formOf(data: AddressData): AddressForm {
  return {
    consignee: data.consignee,
    phone: data.phone,
    area_text: [data.province_name, data.city_name, data.area_name].filter(Boolean).join('-'),
    province_id: data.province_id || '',
    city_id: data.city_id || '',
    area_id: data.area_id || '',
    address: data.address ?? '',
    is_default: data.is_default === '1',
    latitude: data.latitude ?? '',
    longitude: data.longitude ?? '',
    detail: data.detail ?? '',
    abroad_address: data.abroad_address ?? '',
    is_abroad: Number(data.is_abroad) === 1 ? 1 : 0,
  }
}
