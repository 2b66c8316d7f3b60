import type { Query, Target } from '@/runtime/address'

export const homeTab = '/pages/index/index'
const goodsPage = '/pages/goods/detail'

/** The sign-in came between on a goods page that still lies beneath, with what the person has chosen there. */
export function returnsToGoods({ did, from }: Query, beneath?: { route: string; query: Query }): boolean {
  return beneath?.route === goodsPage && (did ? String(did) === String(beneath.query.id) : !from)
}

/** The page that the user wanted when the sign-in came between. */
export function nextPage({ did, subregion_id, type, from, list_id, user_id }: Query): Target {
  if (did) return { path: goodsPage, query: { id: did, subregion_id: subregion_id || undefined, type } }
  if (from === 'group') return { path: '/pages/user/group_chat/group/add_group', query: { list_id, user_id } }
  if (from === 'friend') return { path: '/pages/user/group_chat/add/add_detail', query: { back: 'index', user_id } }
  return { path: from === 'chat' ? '/pages/index/chat' : homeTab }
}
