/** The pages that a shared link can name, by their code in its tracking value. */
export const sharedPages: Record<string, string> = {
  2: '/pages/goods/detail',
  3: '/pages/activity/groupon/detail',
  4: '/pages/user/food/merchants_store',
  5: '/pages/user/takeAway/takeaway-detail',
  6: '/pages/user/company/shop_index',
  7: '/pages/index/chat',
  8: '/pages/public/bag',
  9: '/pages/wallet/asset/bag',
}

/** Of the pages to which a link or a code leads, those that have something for visitors, too. */
const forVisitors = new Set([
  '/pages/goods/detail',
  '/pages/user/takeAway/takeaway-detail',
  '/pages/public/bag',
  '/pages/user/share/down',
  '/pages/user/group_chat/add/add_detail',
  '/pages/user/group_chat/group/add_group',
])

export const isForVisitors = ({ route }: { route: string }): boolean => forVisitors.has(route)
