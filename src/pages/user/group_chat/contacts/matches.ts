import type { Matches } from '@/records/contacts'
import { chatPage, groupPage } from './links'

const shownAtFirst = 3

/** What a search has found, kind by kind: the first few of each, or the list in `whole` once that was asked for. */
export function matchBlocks(matches: Matches, whole: Partial<Matches>) {
  const { friend, group } = { ...matches, ...whole }
  const rows = {
    friend: friend.map(row => ({ ...row, id: row.friend_id, target: chatPage('friend_detail', { user_id: row.friend_id }) })),
    group: group.map(row => ({ ...row, id: row.list_id, target: groupPage('group_message', row.list_id) })),
  }
  const block = (kind: keyof Matches, title: string) => {
    const isCut = !whole[kind] && rows[kind].length > shownAtFirst
    const all = rows[kind].map(({ id, photo_path, show_name, target }) => ({ id, photo: photo_path, name: show_name, target }))
    return { kind, title, isCut, rows: isCut ? all.slice(0, shownAtFirst) : all }
  }
  return [block('friend', '联系人'), block('group', '群聊')].filter(({ rows: shown }) => shown.length > 0)
}
