/*
 * Describes each kind of shop staff as texts, page names and server calls behind one interface. On
 * the way in, the replies of the clerk endpoints are renamed to `name` and `phone`; on the way
 * out, a member is turned back into the fields its endpoint takes. Replies that pass through
 * `reshaped` keep their code and message, and have null for data unless the code is 1.
 */
import { $http } from '@/kavero/request'
import type { ApiReply, PagedList, ServerNumber } from '@/records/reply'

export interface StaffMember {
  id: ServerNumber
  name: string
  phone: string
  avatar?: string
}

/** Couriers, and the clerks of both kinds of shop, share one list and one form. */
export interface StaffKind {
  word: string
  note: string
  /** Clerks have the name of their account. */
  asksName: boolean
  /** The two pages, and the name of the shop's id in their queries. */
  listPage: { name: string; shopField: string }
  formPage: { name: string; shopField: string }
  list(shopId: ServerNumber, page: number): Promise<ApiReply<PagedList<StaffMember>>>
  load(shopId: ServerNumber, id: ServerNumber): Promise<ApiReply<Partial<StaffMember>>>
  /** Adds one whose id is empty. */
  save(shopId: ServerNumber, member: StaffMember): Promise<ApiReply>
  remove(shopId: ServerNumber, id: ServerNumber): Promise<ApiReply>
}

/** Only a reply with code 1 has data that anybody reads. */
const reshaped = <From, To>(reply: ApiReply<From>, shape: (data: From) => To): ApiReply<To> =>
  ({ ...reply, data: reply.code === 1 ? shape(reply.data) : null }) as ApiReply<To>

export const couriers: StaffKind = {
  word: '配送员',
  note: '*请填写配送员的真实手机号，以便于客人联系',
  asksName: true,
  listPage: { name: 'storeCourier', shopField: 'id' },
  formPage: { name: 'courierDetail', shopField: 's_id' },
  // The reply holds its rows under `list`, so it is presented as page 1 of 1, whatever page was
  // asked for.
  list: async (shop_id, page) =>
    reshaped(await $http('take.shop_courier_list', { shop_id, page }), ({ list }) => ({ current_page: 1, last_page: 1, data: list })),
  load: (shop_id, id) => $http('take.courier_detail', { shop_id, id }),
  // `shop_id` stands after the spread so that no field of the member can replace it.
  save: (shop_id, member) => $http('take.courier_add', { ...member, shop_id }, '提交中...'),
  remove: (shop_id, courier_id) => $http('take.courier_del', { shop_id, courier_id }),
}

export const takeawayClerks: StaffKind = {
  word: '店员',
  note: '*请填写已注册Tovami用户的真实手机号，便于店员管理店铺',
  asksName: false,
  listPage: { name: 'salesgirl2', shopField: 'id' },
  formPage: { name: 'saleDetail2', shopField: 's_id' },
  list: async (store_id, page) =>
    reshaped(await $http('take.store_user_list', { store_id, page }), clerks => ({
      ...clerks,
      data: clerks.data.map(({ id, avatar, nickname, mobile }) => ({ id, avatar, name: nickname, phone: mobile })),
    })),
  load: async (_shopId, id) => reshaped(await $http('take.store_user_info', { id }), ({ mobile }) => ({ phone: mobile })),
  // An id of '' or 0 leads to the add, which needs the shop; an edit finds the clerk by id alone.
  // The name isn't sent in either case.
  save: (store_id, { id, phone: mobile }) =>
    id ? $http('take.store_user_edit', { id, mobile }, '提交中...') : $http('take.store_user_add', { store_id, mobile }, '提交中...'),
  remove: (_shopId, id) => $http('take.store_user_del', { id }),
}

/**
 * The calls and texts are shared with the takeaway clerks, so a change there holds here too. Both
 * page objects are replaced whole, as a spread doesn't merge nested fields.
 */
export const inStoreClerks: StaffKind = {
  ...takeawayClerks,
  listPage: { name: 'salesgirl', shopField: 'store_id' },
  formPage: { name: 'saleDetail', shopField: 'shop_id' },
}
