import { router } from '@/router'
import type { Query } from '@/runtime/address'

/** Opens the one page that the user wanted when the sign-in came between, and takes the sign-in page's place. */
export function openNextPage({ did, subregion_id, type, from, list_id, user_id }: Query): Promise<boolean> {
  if (did) return router.replace({ path: '/pages/goods/detail', query: { id: did, subregion_id: subregion_id || undefined, type } })
  switch (from) {
    case 'chat':
      return router.pushTab('/pages/index/chat')
    case 'group':
      return router.replace({ path: '/pages/user/group_chat/group/add_group', query: { list_id, user_id } })
    case 'friend':
      return router.replace({ path: '/pages/user/group_chat/add/add_detail', query: { back: 'index', user_id } })
    default:
      return router.pushTab('/pages/index/index')
  }
}
