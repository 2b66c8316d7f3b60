/*
 * Visits the back office of a restaurant as its owner, mostly for shop 9. The table is keyed by
 * the last part of the route, `visit` fills in phone and taps, and the export puts the common path
 * in front.
 */
import type { App } from '../../app'
import type { Visit, Visits } from '../visit'

/**
 * Without `as const` the 1 would widen to `number` in this constant and no longer fit a type that
 * asks for the literal.
 */
const phone = { signedIn: 'lisi2024', livedIn: true, storage: { showInputModal2: 1 as const } }

/**
 * The name under which a page expects the shop varies (`id`, `s_id`, `shop_id`, `store_id`), so
 * the query is written out each time.
 */
const visit = (query: string, ...taps: string[]): Visit => ({
  phone,
  query,
  // Taps wait for one another, since a later target may only appear through an earlier one: 售后/退款,
  // then 同意退款, then 部分退款. Without targets it does nothing.
  async act(app: App) {
    for (const target of taps) await app.tap(target)
  },
})

/**
 * Picks the last of the shop's cash coupons, so the order of the list decides which one is opened.
 */
async function pastReduction(app: App): Promise<string> {
  const { list } = await (await app.person('lisi2024')).call('take.coupons_list', { shop_id: 9, type: 'cash' })
  return `id=9&coupons_id=${list.data.at(-1)!.id}`
}

const pages: Visits = {
  index: [visit('id=9'), visit('id=9', '取消订单'), visit('id=9', '售后/退款', '同意退款', '部分退款')],
  takeawayOrder: [visit('id=9'), visit('id=9', '已备好货，立即送出'), visit('id=9', '已完成')],
  parlour: visit('id=9'),
  storeImg: visit('id=9'),
  info: visit('id=9'),
  list: visit('id=9', '月订单'),
  ledger: visit('id=9'),
  discuss: visit('id=9'),
  manage: visit('id=9'),
  manage2: visit('id=9', '选择红烧牛肉面'),
  manage_type: visit('shop_id=9', '小菜'),
  addGoogs: visit('s_id=9&goods_id=901'),
  fullDiscount: visit('id=9'),
  fullDiscount2: visit('id=9', '部分商品可用'),
  fullDiscount3: { phone, query: pastReduction },
  instant: visit('id=9'),
  instantDetail: visit('id=9', '有门槛'),
  storeCourier: visit('id=9'),
  courierDetail: visit('s_id=9&id=91'),
  salesgirl: visit('store_id=21'),
  salesgirl2: visit('id=9'),
  saleDetail: visit('shop_id=21&id=3'),
  saleDetail2: visit('s_id=9'),
  franchisee: visit('id=9'),
  franchise_stores: visit(''),
}

export const visits: Visits = Object.fromEntries(Object.entries(pages).map(([name, states]) => [`/pages/user/store/${name}`, states]))
