/*
 * Decides which actions a long press offers, from the kind of message, whose it is and how far it
 * has come.
 */
import type { ChatEntry } from './entries'
import { traitsOf } from './message-kinds'

export type MenuAction = 'copy' | 'che' | 'share' | 'many'

export const menuItems: Record<MenuAction, { title: string; icon: string }> = {
  copy: { title: '复制', icon: 'description-o' },
  che: { title: '撤回', icon: 'revoke' },
  share: { title: '转发', icon: 'share-o' },
  many: { title: '多选', icon: 'todo-list-o' },
}

interface Situation {
  isGroup: boolean
  isInCharge: boolean
  /** Of an own message that isn't wholly on the server. */
  progress?: 'sending' | 'failed' | 'lost'
}

/** What a long press on an entry offers. */
export function menuOf({ type, isMine }: Pick<ChatEntry, 'type' | 'isMine'>, { isGroup, isInCharge, progress }: Situation): MenuAction[] {
  if (!traitsOf(type)?.hasMenu) return []
  const isUnsent = progress === 'failed' || progress === 'lost'
  if (isUnsent && type !== 'text') return ['many']
  // While it is on its way only a text, or a voice message in a group, keeps its menu.
  if (progress && type !== 'text' && !(type === 'voice' && isGroup)) return []
  // What failed or was lost can't be recalled. An own text still being sent gets all four: copy,
  // che, share, many.
  const mayRecall = (isMine || isInCharge) && !isUnsent
  if (type === 'voice' && isGroup && !mayRecall) return []
  return [...(type === 'text' ? ['copy' as const] : []), ...(mayRecall ? ['che' as const] : []), 'share', 'many']
}
