import { isOn, type ServerNumber } from '@/records/reply'

/** An address as the address book, an order or a store holds it. */
interface WrittenAddress {
  province_name?: string
  city_name?: string
  area_name?: string
  address?: string
  /** House number. Some addresses hold it already. */
  detail?: string
  abroad_address?: string
  is_abroad?: ServerNumber
}

/** What the person typed, when that is what counts: a record keeps the fields of the other way of entering, too. */
function typedText({ abroad_address, is_abroad, address }: WrittenAddress): string {
  return isOn(is_abroad) || !address ? (abroad_address ?? '') : ''
}

/** Province, city and district, joined by dashes. */
export function regionNames({ province_name, city_name, area_name }: WrittenAddress): string {
  return [province_name, city_name, area_name].filter(Boolean).join('-')
}

/** A shop's region as the server takes it back: a name that is missing keeps its place. */
export function shopRegion(shop: WrittenAddress): string {
  return regionNames(shop) && [shop.province_name, shop.city_name, shop.area_name].join('-')
}

/** The line that stands beneath the region: what was typed, or the picked place with its house number. */
export function streetAddress(written: WrittenAddress): string {
  const [place, house] = [written.address ?? '', written.detail ?? '']
  return typedText(written) || (place.endsWith(house) ? place : place + house)
}

/** A whole address in one line, from the province to the house. A typed one is whole as it stands. */
export function fullAddress(written: WrittenAddress): string {
  const { province_name, city_name, area_name } = written
  const street = streetAddress(written)
  if (typedText(written) || (province_name && street.startsWith(province_name))) return street
  return [province_name, city_name, area_name, street].join('')
}
