import { regionNames } from '@/kavero/utils/address'
import { phoneText } from '@/kavero/utils/phone'
import { noRegion, type RegionMatch } from '@/kavero/utils/region/find-area-ids'
import { rules } from '@/kavero/utils/validation'
import type { AddressData } from '@/records/address'
import { isOn, type ServerNumber } from '@/records/reply'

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

export const emptyForm: AddressForm = {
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
}

export const storedRegion = (data: AddressData): RegionMatch => ({
  area_text: regionNames(data),
  province_id: data.province_id || '',
  city_id: data.city_id || '',
  area_id: data.area_id || '',
})

export function formOf(data: AddressData): AddressForm {
  const isTyped = isOn(data.is_abroad)
  return {
    consignee: data.consignee,
    phone: data.phone,
    ...(isTyped ? noRegion : storedRegion(data)),
    address: data.address ?? '',
    is_default: isOn(data.is_default),
    latitude: data.latitude ?? '',
    longitude: data.longitude ?? '',
    detail: data.detail ?? '',
    abroad_address: data.abroad_address ?? '',
    is_abroad: isTyped ? 1 : 0,
  }
}

const essenceOf = ({ consignee, phone, is_abroad, abroad_address, address, detail }: AddressForm): string =>
  [consignee, phoneText(phone), ...(is_abroad ? [abroad_address] : [address, detail])].map(text => text.trim()).join('\n')

/** The same person at the same door. */
export const isSameAddress = (one: AddressForm, other: AddressForm): boolean => essenceOf(one) === essenceOf(other)

export function phoneProblem(phone: string, isMainland: boolean): string {
  if (!isMainland) return phone ? '' : '请输入手机号'
  if (!phone) return '请输入收货人手机号'
  return rules.mobile(phone) && '手机号码不正确'
}

/** What the person is told or asked about a region that wasn't found down to its district. */
export function regionQuestion(found: string) {
  if (!found) return { title: '提示', content: '未能自动识别省市区，请仔细检查填写的地址', showCancel: false }
  return {
    title: '省市区识别不完整',
    content: `当前识别结果：${found}。继续保存可能导致地址归属不准确，建议返回重新选择。`,
    cancelText: '返回修改',
    confirmText: '仍要保存',
  }
}
