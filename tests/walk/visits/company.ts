/*
 * Visits the back office of a company's shop, and the pages on which one applies for it. Queries
 * that need a record ask the server as lisi2024 and take the first that fits, so the sample data
 * must hold at least one of each. The table of seller pages leaves out what they share, the path's
 * beginning and the phone, and the export adds both.
 */
import type { App } from '../../app'
import { company, seller } from '../../scenes/company'
import type { Visit, Visits } from '../visit'

/**
 * `storage` replaces the seller's as a whole, so its entries are spread in again before the shop
 * is added.
 */
const phone = { ...seller, livedIn: true, storage: { ...seller.storage, shop_id: 4, shop_name: '暖屿生活馆' } }
const asSeller = async (app: App) => app.person('lisi2024')

/**
 * Its callers want different ids: the address page takes that of the order, the page for sending
 * goods that of the order's first item.
 */
const waitingOrder = async (app: App) => (await (await asSeller(app)).call('company.shop_order', { type: 'nosend' })).data[0]!
/**
 * Takes the type first and gives back the query: `running('groupon')` opens the first group
 * purchase as `activity_id=…`.
 */
const running = (type: string) => async (app: App) =>
  `activity_id=${(await (await asSeller(app)).call('company.activity_list', { type })).list.data[0]!.id}`
const withSpecs = async (app: App) => `id=${(await (await asSeller(app)).call('company.shop_goods', { keyword: '灯芯绒' })).data[0]!.id}`
/**
 * Gives a whole visit for one tap, whereas the function of this name in `../visit` gives only the
 * `act`.
 */
const tapping = (text: string): Visit => ({ act: app => app.tap(text) })

/**
 * Keys are what follows `company` in the route, so the empty one is the office's front page.
 */
const sellerVisits: Record<string, Visit[]> = {
  '': [{}],
  '/sort': [{}],
  '/shop_index': [{}],
  '/shop_product': [{}],
  '/shop_sort': [{}],
  '/shop_background': [{}],
  '/shop_center/index': [{}],
  '/shop_center/edit': [{ query: 'type=detail' }],
  '/moban': [{}],
  '/check_center': [{}],
  '/taxonomies': [{}, tapping('添加二级分类')],
  '/taxonomies2': [{ query: 'type=2&id=4000041' }],
  '/children_account/index': [{}],
  '/children_account/post_manage': [{}],
  '/children_account/account_manage': [{}],
  '/children_account/add_account': [{ query: 'id=71' }],
  '/goods_manage/manage_index': [{}, tapping('发布中/驳回(4)'), tapping('改价格/改库存')],
  '/goods_manage/publish_goods': [{ query: withSpecs }, tapping('类目')],
  '/goods_manage/add_size': [{ query: withSpecs }],
  '/order/list': [{}],
  '/order/address': [{ query: async app => `orderId=${(await waitingOrder(app)).id}` }],
  '/order/send_goods': [{ query: async app => `orderId=${(await waitingOrder(app)).item[0]!.id}` }],
  '/order/express': [{}],
  '/seckill/index': [{}],
  '/group/index': [{}],
  '/full_reduce/index': [{}],
  '/seckill/add_active': [{}],
  '/group/add_active': [{ query: running('groupon') }],
  '/full_reduce/add': [{ query: running('full_reduce') }],
  '/group/select_goods': [{ query: 'type=groupon' }],
}

/**
 * The phone comes before the visit's own fields, so a visit could still bring another. The two
 * settling pages are added by hand because they mustn't get the seller's phone; the second is
 * shown a made-up reply with status 0.
 */
export const visits: Visits = {
  ...Object.fromEntries(Object.entries(sellerVisits).map(([path, all]) => [company + path, all.map(visit => ({ phone, ...visit }))])),
  [`${company}/settle`]: [{}, tapping('请选择店铺地址')],
  [`${company}/settle_check`]: { phone: { signedIn: true, replies: { 'company.info': { code: 1, data: { status: 0 } } } } },
}
