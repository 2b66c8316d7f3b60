/*
 * Turns what a goods, shop or contact card message holds into the page that a tap on it opens, and
 * names the kind of shop.
 */
import type { GoodsContent, ShopContent } from '@/records/message'
import { isOn, type ServerNumber } from '@/records/reply'
import type { Target } from '@/runtime/stack/address'

export const goodsPage = ({ id, goods_type }: GoodsContent): Target => ({ path: '/pages/goods/detail', query: { id, type: goods_type } })

export const shopPage = ({ shop_type, shop_id }: ShopContent): Target => ({
  path: isOn(shop_type) ? '/pages/user/food/merchants_store' : '/pages/user/takeAway/takeaway-detail',
  query: { cate_id: shop_id },
})

/**
 * A shop_type other than 1 or 2 gives an empty text.
 */
export const shopKindText = ({ shop_type }: ShopContent): string => ({ 1: '到店商家', 2: '外卖商家' })[Number(shop_type)] ?? ''

/** The profile behind a contact card. `peerId` is missing in a group. */
export function cardPage(user_id: ServerNumber, isFriend: boolean, list_id: string, peerId?: string): Target {
  const pages = '/pages/user/group_chat'
  if (isFriend) return { path: `${pages}/friend_detail`, query: { from: 'qun', user_id, back: peerId ? 'index' : 'group', list_id } }
  // The card's person is user_id, so the partner of the conversation travels apart as back_id; the
  // way back needs it to find that chat.
  return { path: `${pages}/add/add_detail`, query: { user_id, back: peerId ? 'geren' : 'group', list_id, back_id: peerId } }
}
