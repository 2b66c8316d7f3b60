import type { Query } from '@/runtime/stack/address'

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

/** The pages that show visitors what they show everybody. Most others that ask for no login are about a person or their shop. */
const forVisitors = new Set([
  '/pages/index/category',
  '/pages/index/cart',
  '/pages/index/view',
  '/pages/activity/seckill/list',
  '/pages/activity/shequ-groupon-list/list',
  '/pages/activity/groupon/list',
  '/pages/activity/discounts/list',
  '/pages/activity/vip_zone/vip_zone',
  '/pages/app/score/list',
  '/pages/goods/list',
  '/pages/goods/detail',
  '/pages/goods/comment/comment-list',
  '/pages/public/faq',
  '/pages/public/bag',
  '/pages/public/search',
  '/pages/public/richtext',
  '/pages/public/downapp',
  '/pages/user/nearby',
  '/pages/user/set',
  '/pages/user/share/down',
  '/pages/user/takeAway/takeaway-detail',
  '/pages/user/takeAway/merInfo',
  '/pages/user/group_chat/add/add_detail',
  '/pages/user/group_chat/group/add_group',
])

/** The query with which everybody may open such a page: without what the person before has searched for. */
export function queryForVisitors({ route, query: { keywords: _searched, ...query } }: { route: string; query: Query }): Query | undefined {
  return forVisitors.has(route) ? query : undefined
}
