import type { ServerNumber, TextOrNone } from './reply'

/** A row of the conversation list. */
export interface ChatListItem {
  /** 0 with one person, else a group. */
  type: ServerNumber
  list_id: ServerNumber
  friend_id: ServerNumber
  show_name: string
  photo_path: string
  last_msg: string
  show_time: string
  no_reader_num: ServerNumber
  /** Stands before the last message, such as a mention. */
  notice_str: TextOrNone
  /** 1: not to be disturbed. */
  is_refuse_msg: ServerNumber
}

export interface ChatList {
  total_no_read_num: ServerNumber
  list: ChatListItem[]
}

/** Another user, as the signed-in one sees them. */
export interface PeerDetails {
  nickname: string
  avatar: string
  uid_title: ServerNumber
  is_friend: ServerNumber
  envelope_status?: ServerNumber
  transfer_status?: ServerNumber
}

/** All switches are 1 for on. */
export interface GroupInfo {
  id: ServerNumber
  name: string
  notice: TextOrNone
  /** The notice stands above the conversation. */
  notice_status: ServerNumber
  /** Only the owner and the administrators may write. */
  is_msg: ServerNumber
  is_refuse_msg: ServerNumber
  is_show_nickname: ServerNumber
  /** Only the owner and the administrators may rename the group. */
  name_edit_status: ServerNumber
  /** The user's own name in this group. */
  group_nickname: TextOrNone
  envelope_status: ServerNumber
  transfer_status: ServerNumber
  group_photo: string
  /** Join requests that wait. */
  applyGroup_count: ServerNumber
}

export interface GroupDetails {
  group: GroupInfo
  /** The user's role: 0 member, 1 owner, anything else administrator. */
  is_action: ServerNumber
  member_count: ServerNumber
  member: { user_id: ServerNumber; photo: string; show_name: string; is_friend: ServerNumber }[]
}

declare module './reply' {
  interface Replies {
    'imchat.chatListV2': ChatList
    'imchat.delChatList': unknown
    'imchat.cancel_group_chat_reminder': unknown
    'imchat.clear_unread': unknown
    'imchat.getSessionId': unknown
    'imchat.userDetails': PeerDetails
    'imchat.is_friend': { is_friend: ServerNumber }
    'imchat.get_user_remarks': { nickname: string }
    'imchat.getChatDetails': GroupDetails
    'imchat.notic_view': unknown
    'imchat.chat_font_size': unknown
  }
}
