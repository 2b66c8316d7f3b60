import type { ServerNumber } from '@/records/reply'
import type { Query, Target } from '@/runtime/stack/address'

export const chatTab = '/pages/index/chat'

export const chatPage = (name: string, query: Query = {}): Target => ({ path: `/pages/user/group_chat/${name}`, query })

export const groupPage = (name: string, list_id: ServerNumber, query: Query = {}): Target => chatPage(`group/${name}`, { list_id, ...query })

/** The profile of somebody who is met in a group. */
export function memberPage({ user_id, is_friend }: { user_id: ServerNumber; is_friend: ServerNumber }, list_id: string): Target {
  if (Number(is_friend) === 0) return chatPage('add/add_detail', { user_id, back: 'group', list_id })
  return chatPage('friend_detail', { from: 'qun', user_id, list_id })
}

/** The page that a query's `from` names, if it is one of the two from which friends are looked for. */
export function startingPage(from: unknown): Target | undefined {
  if (from === 'index') return { path: chatTab }
  return from === 'book' ? chatPage('book_list') : undefined
}

/** Where the arrow leads from the profile of somebody who is no friend. */
export function pageBehindStranger({ user_id, back, list_id, back_id, to }: Query): Target {
  if (back === 'group') return chatPage('group/group_message', { from: 'detail', list_id })
  if (back === 'geren') return chatPage('message', { from: 'detail', list_id, user_id: back_id || user_id })
  return to ? { path: chatTab } : chatPage('search', { from: 'add', back })
}
