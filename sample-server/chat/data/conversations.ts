/** A row of somebody's conversation list. */
export interface Conversation {
  /** 0 with one person, else a group. */
  type: number
  /**
   * The same in both people's lists: 'c78' stands under 7 and under 8.
   */
  list_id: string
  friend_id: number
  show_name: string
  photo_path: string
  last_msg: string
  /**
   * Ready-made text such as '09:24' or '昨天', so rows can't be sorted by it.
   */
  show_time: string
  no_reader_num: number
  notice_str: string
  is_refuse_msg: number
}

/**
 * Spread first in each row, so that the row's own fields win: 'c78' has 2 unread under 7, while
 * 'c79' keeps the 0.
 */
const row = { type: 0, friend_id: 0, no_reader_num: 0, notice_str: '', is_refuse_msg: 0 }

/** By the user whose list they stand in. */
export const conversations: Record<number, Conversation[]> = {
  7: [
    {
      ...row,
      list_id: 'c78',
      friend_id: 8,
      show_name: '李四',
      photo_path: '/imgs/avatar/8.png',
      last_msg: '苹果到了，记得来拿',
      show_time: '09:24',
      no_reader_num: 2,
    },
    {
      ...row,
      list_id: 'c79',
      friend_id: 9,
      show_name: '王五',
      photo_path: '/imgs/avatar/9.png',
      last_msg: '好的，谢谢！',
      show_time: '昨天',
    },
  ],
  8: [
    {
      ...row,
      list_id: 'c78',
      friend_id: 7,
      show_name: '张三',
      photo_path: '/imgs/avatar/7.png',
      last_msg: '苹果到了，记得来拿',
      show_time: '09:24',
    },
  ],
}
