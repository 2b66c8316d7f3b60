import type { ContentKind } from '../../src/records/message.ts'
import { defineState } from '../world.ts'
import { friendships, groups } from './data/circles.ts'

export interface Message {
  id: number
  uuid: string
  /** 0 for the server's own lines. */
  senderId: number
  kind: ContentKind
  /** Empty text while a picture, voice or video waits for its upload. */
  content: unknown
  time: number
  /** A line that only a group's owner and administrators read. */
  isForAdmins?: boolean
  recalledBy?: number
  deletedFor?: Set<number>
  heardBy?: Set<number>
}

export type Role = 'member' | 'owner' | 'admin'

/** Somebody's place in a conversation. */
export interface Seat {
  userId: number
  role: Role
  unread: number
  /** The conversation stands in their list. A new message brings it back. */
  isListed: boolean
  /** They don't want to be disturbed. */
  isQuiet: boolean
  /** They read the messages after this id: since they joined, or cleared their history. */
  readsAfter: number
  isMentioned: boolean
  /** Their name in a group; empty for their usual one. */
  nickname: string
  showsNicknames: boolean
  hasSeenNotice: boolean
  /** Who brought them into a group. */
  inviterId: number
}

export interface GroupSettings {
  name: string
  notice: string
  /** Only the owner and the administrators may write. */
  isMuted: boolean
  /** Only the owner and the administrators may rename it. */
  isNameLocked: boolean
}

export interface Conversation {
  /** The `list_id`. */
  id: number
  /** By user id, in the order of joining. */
  seats: Map<number, Seat>
  /** The oldest first. */
  messages: Message[]
  /** Missing between two people. */
  group?: GroupSettings
}

export type Group = Conversation & { group: GroupSettings }

/** What somebody keeps about a friend. */
export interface Friend {
  remark: string
}

export const newSeat = (userId: number, details: Partial<Seat> = {}): Seat => ({
  userId,
  role: 'member',
  unread: 0,
  isListed: true,
  isQuiet: false,
  readsAfter: 0,
  isMentioned: false,
  nickname: '',
  showsNicknames: true,
  hasSeenNotice: false,
  inviterId: 0,
  ...details,
})

export const newConversation = (id: number, seats: Seat[]): Conversation => ({
  id,
  seats: new Map(seats.map(seat => [seat.userId, seat])),
  messages: [],
})

export const newGroup = (id: number, name: string, seats: Seat[]): Group => ({
  ...newConversation(id, seats),
  group: { name, notice: '', isMuted: false, isNameLocked: false },
})

export const chatsOf = defineState(() => {
  const conversations: Conversation[] = [
    ...friendships.flatMap(([one, other, id]) => (id ? [newConversation(id, [newSeat(one), newSeat(other)])] : [])),
    ...groups.map(({ id, name, ownerId, adminIds, memberIds }) =>
      newGroup(id, name, [
        newSeat(ownerId, { role: 'owner' }),
        ...adminIds.map(userId => newSeat(userId, { role: 'admin', inviterId: ownerId })),
        ...memberIds.map(userId => newSeat(userId, { inviterId: ownerId })),
      ]),
    ),
  ]
  const pairs = friendships.flatMap(([one, other]) => [`${one}-${other}`, `${other}-${one}`])
  return {
    conversations: new Map(conversations.map(conversation => [conversation.id, conversation])),
    /** By "user id-friend's id": a friendship has two of them. */
    friends: new Map<string, Friend>(pairs.map(key => [key, { remark: '' }])),
    /** By user id. */
    scales: new Map<number, { font_size: number; font_bili: string; img_bili: string }>(),
    /** Who has been written to while the app was open. */
    greeted: new Set<number>(),
  }
})
