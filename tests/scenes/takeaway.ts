import type { DispatchType } from '@/records/takeaway'
import { openApp, person, type App, type AppOptions } from '../app'

export const takeaway = (page: string): string => `/pages/user/takeAway/${page}`

/** zhangsan1 has put portions of a restaurant's first dish into the cart. */
export async function fillCart(guest: Awaited<ReturnType<App['person']>>, shop_id: number, goods_num = 2): Promise<void> {
  await guest.call('take.cart_add', { shop_id, goods_list: [{ goods_id: shop_id * 100 + 1, goods_num }] })
}

/** The id of an order of zhangsan1 that has just been made. */
export async function newOrder(app: App, shop_id: number, dispatch_type: DispatchType, state: 'paid' | 'unpaid' = 'paid'): Promise<number> {
  return (await app.control<{ id: number }>(`takeaway/${state}`, { username: 'zhangsan1', shop_id, dispatch_type })).id
}

/** The order form, opened on such a cart. */
export async function openOrderForm(shop_id: number, options: AppOptions = {}): Promise<App> {
  const guest = await person()
  await fillCart(guest, shop_id)
  return openApp(takeaway(`submit-order?s_id=${shop_id}`), { signedIn: true, world: guest.world, ...options })
}
