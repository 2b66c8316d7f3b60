/*
 * Answers the calls that list, save and delete a user's delivery addresses. All of them go through
 * addressesOf, so nobody reaches another user's address: a foreign id is answered like one that
 * doesn't exist. Saving checks the input first, then settles which address is the default, and
 * writes last. Region names are looked up from the ids sent, not taken from the call.
 */
import { ok, refuse, signedIn, type Answers, type Fields } from '../../answer.ts'
import { regionLists, type RegionNode } from '../../map/data/regions.ts'
import type { World } from '../../world.ts'
import { addressBookOf } from '../addresses.ts'
import type { Address } from '../data/addresses.ts'
import type { User } from '../users.ts'

/**
 * The list is new but its objects are those of the address book, so changing one changes the
 * stored address.
 */
const addressesOf = (world: World, user: User): Address[] => addressBookOf(world).filter(({ userId }) => userId === user.id)

function findRegion(fields: Fields) {
  const { provinceData, cityData, areaData } = regionLists
  // Gives the position in the list, not the id, and -1 for no match or no list.
  const place = (nodes: RegionNode[] | undefined, field: string): number => nodes?.findIndex(({ value }) => value === fields.number(field)) ?? -1
  const province = place(provinceData, 'province_id')
  // Cities are filed by the position of their province, and areas by the positions of province and
  // city. A province that isn't found gives -1, at which there is no list, so city and area come
  // out as not found too.
  const city = place(cityData[province], 'city_id')
  const area = place(areaData[province]?.[city], 'area_id')
  const nodes = [provinceData[province], cityData[province]?.[city], areaData[province]?.[city]?.[area]] as const
  const [provinceNode, cityNode, areaNode] = nodes
  return {
    province_id: provinceNode?.value ?? 0,
    city_id: cityNode?.value ?? 0,
    area_id: areaNode?.value ?? 0,
    province_name: provinceNode?.label ?? '',
    city_name: cityNode?.label ?? '',
    area_name: areaNode?.label ?? '',
  }
}

export const addressAnswers: Answers = {
  'address.area': () => ok(regionLists),

  'address.list': signedIn(({ world, user }) => ok(addressesOf(world, user))),

  'address.defaults': signedIn(({ world, user }) => {
    const address = addressesOf(world, user).find(({ is_default }) => is_default === '1')
    return ok(address ?? null)
  }),

  'address.info': signedIn(({ fields, world, user }) => {
    const address = addressesOf(world, user).find(({ id }) => id === fields.number('id'))
    return address ? ok(address) : refuse('地址不存在')
  }),

  'address.edit': signedIn(({ fields, world, user }) => {
    const id = fields.number('id')
    const former = addressesOf(world, user).find(address => address.id === id)
    // An id of 0 stands for a new address; any other must belong to the user.
    if (id && !former) return refuse('地址不存在')
    const isAbroad = fields.number('is_abroad') === 1
    const phone = fields.text('phone')
    if (!fields.text('consignee')) return refuse('请填写收货人姓名')
    // An area code such as "+86|" may come first, then 4 to 14 digits.
    if (!/^(\+\d+\|)?\d{4,14}$/.test(phone)) return refuse('手机号码不正确')
    if (!fields.text(isAbroad ? 'abroad_address' : 'address')) return refuse('请填写详细地址')

    // Somebody's only address is where their goods go.
    const isOnly = addressesOf(world, user).every(address => address === former)
    // Also true for a first address, as every() holds on an empty list. The flag is accepted as a
    // boolean or as the text '1'.
    const isDefault = isOnly || fields.value('is_default') === true || fields.text('is_default') === '1'
    // Clearing all of the user's addresses before the write below keeps at most one default.
    if (isDefault) for (const address of addressesOf(world, user)) address.is_default = '0'
    const address: Address = {
      id: former?.id ?? world.newId(),
      userId: user.id,
      consignee: fields.text('consignee'),
      phone,
      ...findRegion(fields),
      address: fields.text('address'),
      detail: fields.text('detail'),
      abroad_address: fields.text('abroad_address'),
      is_abroad: isAbroad ? 1 : 0,
      is_default: isDefault ? '1' : '0',
      latitude: fields.text('latitude'),
      longitude: fields.text('longitude'),
    }
    // Written into the stored object, so an edited address keeps its id and its place in the list.
    if (former) Object.assign(former, address)
    else addressBookOf(world).push(address)
    return ok({ id: address.id }, '保存成功')
  }),

  'address.del': signedIn(({ fields, world, user }) => {
    const address = addressesOf(world, user).find(({ id }) => id === fields.number('id'))
    if (!address) return refuse('地址不存在')
    // The position is sought in the whole book, because addressesOf gives a filtered list with
    // positions of its own.
    addressBookOf(world).splice(addressBookOf(world).indexOf(address), 1)
    return ok(null, '删除成功')
  }),
}
