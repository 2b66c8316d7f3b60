import { useStored } from '@/composables/useStored'
import type { Right } from '@/records/company'
import { isSet, type ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'

/** The pages of the back office that others lead to. */
export const office = {
  home: '/pages/user/company/shop_background',
  centre: '/pages/user/company/shop_center/index',
  goods: '/pages/user/company/goods_manage/manage_index',
  publish: '/pages/user/company/goods_manage/publish_goods',
  categories: '/pages/user/company/taxonomies',
  orders: '/pages/user/company/order/list',
  shipping: '/pages/user/company/order/send_goods',
  staff: '/pages/user/company/children_account/index',
  staffEditor: '/pages/user/company/children_account/add_account',
}

/** The company that the person works for. Each key wants it under a name of its own. */
export const companyId = (): ServerNumber => getStorage('USER_COMPANY') ?? 0

/** How the person's application stands: NaN without one, which the server also writes as an empty status. */
export const applicationStatus = (application?: { status?: ServerNumber } | null): number => Number.parseInt(String(application?.status), 10)

/** Answers what the person may do, by the record that the home page keeps. Without one, nothing. */
export function useRights(): (right: Right) => boolean {
  const rights = useStored('user_auth', {})
  return right => isSet(rights.value[right])
}

/** The id of the stored record that a link names, as it stands there; 0 for a new one. */
export const storedId = (given: ServerNumber | undefined): ServerNumber => (Number(given) ? given! : 0)

export const sameId = (one: ServerNumber | undefined, other: ServerNumber | undefined): boolean =>
  one !== undefined && String(one) === String(other)

/** "红色/M", from a list of values or from their text with commas. */
export const specName = (values: string | string[] = ''): string => [values].flat().filter(Boolean).join('/').replaceAll(',', '/')
