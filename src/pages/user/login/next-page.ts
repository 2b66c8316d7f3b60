import type { Query, Target } from '@/runtime/stack/address'

export const homeTab = '/pages/index/index'
const goodsPage = '/pages/goods/detail'

interface OpenPage {
  route: string
  query: Query
  /** It belongs to a session that has ended. */
  isOver: boolean
}

/** The sign-in came between on a goods page that still lies beneath, with what the person has chosen there. */
export function returnsToGoods({ did, from }: Query, beneath?: OpenPage): boolean {
  return beneath?.route === goodsPage && !beneath.isOver && (did ? String(did) === String(beneath.query.id) : !from)
}

/** The registration in front was opened from such a sign-in. */
export function registersOverGoods(stack: readonly OpenPage[]): boolean {
  const login = stack.at(-2)
  return login?.route === '/pages/user/login/login' && returnsToGoods(login.query, stack.at(-3))
}

/** The page that the user wanted when the sign-in came between. */
export function nextPage({ did, subregion_id, type, from, list_id, user_id }: Query): Target {
  if (did) return { path: goodsPage, query: { id: did, subregion_id: subregion_id || undefined, type } }
  if (from === 'group') return { path: '/pages/user/group_chat/group/add_group', query: { list_id, user_id } }
  if (from === 'friend') return { path: '/pages/user/group_chat/add/add_detail', query: { back: 'index', user_id } }
  return { path: from === 'chat' ? '/pages/index/chat' : homeTab }
}
