/**
 * Sample delivery addresses, tied by `userId` to the seeded users: two for user 7 and one for user
 * 8, each user having one default. The shared parts are spread in first, then each entry adds its
 * own fields.
 */
export interface Address {
  id: number
  userId: number
  consignee: string
  /**
   * Calling code, a bar, then the national number.
   */
  phone: string
  province_id: number
  city_id: number
  area_id: number
  province_name: string
  city_name: string
  area_name: string
  address: string
  detail: string
  abroad_address: string
  is_abroad: 0 | 1
  /**
   * A string, unlike `is_abroad`: '0' is truthy, so compare it with '1'.
   */
  is_default: '0' | '1'
  latitude: string
  longitude: string
}

const shenzhen = { province_id: 1, city_id: 11, province_name: '广东省', city_name: '深圳市' }
/**
 * Without `as const`, `is_abroad` would widen to number and no longer fit `0 | 1`.
 */
const inland = { abroad_address: '', is_abroad: 0 } as const

export const addresses: Address[] = [
  {
    ...shenzhen,
    ...inland,
    id: 1,
    userId: 7,
    consignee: '张三',
    phone: '+86|13800138000',
    area_id: 111,
    area_name: '南山区',
    address: '科技园',
    detail: '2栋',
    is_default: '1',
    latitude: '22.54',
    longitude: '113.94',
  },
  {
    ...shenzhen,
    ...inland,
    id: 2,
    userId: 7,
    consignee: '张妈妈',
    phone: '+86|13700137000',
    area_id: 112,
    area_name: '福田区',
    address: '莲花北村',
    detail: '15栋302室',
    is_default: '0',
    latitude: '22.56',
    longitude: '114.06',
  },
  {
    ...shenzhen,
    ...inland,
    id: 3,
    userId: 8,
    consignee: '李四',
    phone: '+86|13900139000',
    area_id: 111,
    area_name: '南山区',
    address: '海岸城',
    detail: '东座1203',
    is_default: '1',
    latitude: '22.52',
    longitude: '113.93',
  },
]
