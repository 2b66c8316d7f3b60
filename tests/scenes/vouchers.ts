import type { Caller } from '../../sample-server/caller'

/** Puts these set meals into the cart, and answers with the ids of all its lines. */
export async function fillCart(guest: Caller, ...mealIds: number[]) {
  for (const goods_id of mealIds) await guest.call('shops.care', { goods_id })
  return (await guest.call('shops.care_list')).flatMap(({ goods_list }) => goods_list.map(({ id }) => id))
}

export const orderVouchers = async (guest: Caller, ...mealIds: number[]) =>
  guest.call('shops.create_order', { cart_ids: await fillCart(guest, ...mealIds) })

/** An order that is paid from the wallet. */
export async function buyVouchers(guest: Caller, ...mealIds: number[]) {
  const order_sn = await orderVouchers(guest, ...mealIds)
  await guest.call('shops.prepay_v4', { order_sn, payment: 'wallet', paypass: '246810' })
  return guest.call('shops.detail', { id: order_sn })
}
