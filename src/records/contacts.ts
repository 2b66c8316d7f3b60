/*
 * Types the address book and the groups of the chat: people under their initials, search matches,
 * friend requests, group members and join requests. The same thing can have another name from
 * record to record, such as `photo` and `avatar`, so the records aren't interchangeable. Calls
 * that change something, such as adding or removing, answer `unknown`, and their content can't be
 * read without a check.
 */
import type { ServerNumber, TextOrNone } from './reply'

export interface Person {
  user_id: ServerNumber
  photo: string
  name: string
  /** 1: already in the group that is being filled. */
  is_group?: ServerNumber
  /** Set for an administrator. */
  is_admin?: ServerNumber
}

/** An initial with the people under it. */
export interface LetterSection {
  letter: string
  /**
   * People sit one level down, so a search or a count over the whole book has to walk through the
   * sections.
   */
  data: Person[]
}

export interface ContactsBook {
  data: LetterSection[]
  group_count: ServerNumber
  /** Friend requests that wait. */
  apply_count: ServerNumber
  no_read_num: ServerNumber
}

/**
 * A friend is identified by `friend_id` and a group by `list_id`, so the two lists need separate
 * handling. The reply itself can be null, which has to be ruled out before either list is read.
 */
export interface Matches {
  friend: { friend_id: ServerNumber; photo_path: string; show_name: string }[]
  group: { list_id: ServerNumber; photo_path: string; show_name: string }[]
}

/**
 * `id` belongs to the request and `apply_user_id` to the person who made it. Mixing them up still
 * compiles, since both are a ServerNumber.
 */
export interface FriendRequest {
  id: ServerNumber
  apply_user_id: ServerNumber
  avatar: string
  nickname: string
  content: string
  /** 0 waiting, 1 accepted, 2 refused. */
  action: ServerNumber
}

export interface UserCard {
  avatar: string
  nickname: string
  uid_title: ServerNumber
}

export interface FriendDetails extends UserCard {
  remarks: TextOrNone
  /** The conversation with this friend. */
  list_id: ServerNumber
  is_refuse_msg: ServerNumber
  /** 1: `from_nickname` invited them into the group that was asked about. Otherwise `from_type` tells how they came. */
  from: ServerNumber
  from_nickname: string
  from_type: string
}

export interface GroupRow {
  list_id: ServerNumber
  avatar: string
  name: string
  notice_str: TextOrNone
}

export interface GroupMember {
  user_id: ServerNumber
  photo: string
  nickname: string
  is_friend: ServerNumber
}

/**
 * Holds its state in `status`, where a friend request has the same three numbers in `action`.
 */
export interface JoinRequest {
  id: ServerNumber
  photo: string
  content: string
  /** 0 waiting, 1 agreed, 2 refused. */
  status: ServerNumber
}

export interface GroupNotice {
  /** Who published it. */
  notice?: { avatar: string; nickname: string; add_time: string }
  /**
   * Present even when `notice` is missing, so a text doesn't imply a known publisher.
   */
  data: string
}

declare module './reply' {
  interface Replies {
    'imchat.bookList': ContactsBook
    'imchat.searchFriend': Matches | null
    'imchat.searchUser': { id: ServerNumber; is_friend: ServerNumber }[] | null
    'imchat.friendAdd': unknown
    'imchat.applyFriend': PagedList<FriendRequest>
    'imchat.applyFriendDetail': UserCard & { apply_content: TextOrNone }
    'imchat.friendAddAction': unknown
    'imchat.friendRefuseAction': unknown
    'imchat.removeApply': unknown
    'imchat.details': FriendDetails
    'imchat.setFriend': unknown
    'imchat.delFriend': unknown

    'imchat.groupList': PagedList<GroupRow>
    'imchat.groupMember': { list: GroupMember[]; last_page: ServerNumber }
    'imchat.addgroupfriendList': { data: LetterSection[] }
    'imchat.groupMemberWithInitial': { data: LetterSection[] }
    'imchat.addGroup': unknown
    'imchat.addChat': unknown
    'imchat.removeChat': unknown
    'imchat.outGroup': unknown
    'imchat.removeGroup': unknown
    'imchat.applyGroup_show': { photo_path: string; show_name: string; count: ServerNumber }
    'imchat.applyGroups': unknown
    'imchat.applyGroup': JoinRequest[] | null
    'imchat.addGroupAllow': unknown
    'imchat.refuseGroupAllow': unknown

    'imchat.getGroupData': GroupNotice | null
    'imchat.setGroupData': unknown
    'imchat.setGroupUserData': unknown
    'imchat.groupIsMsg': unknown
    'imchat.removeGroupChat': unknown
    'imchat.getGroupAdmin': { list: LetterSection[] }
    'imchat.setGroupAdmin': unknown
    'imchat.delGroupAdmin': unknown
    'imchat.transferGroupLeader': unknown
  }
}
