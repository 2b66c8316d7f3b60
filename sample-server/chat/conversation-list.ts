/*
 * Builds the rows of a user's conversation list and sends them, with the counters, to that user's
 * open connections. `listOf` takes the conversations in which the user has a listed seat, finds
 * the latest message this person can see in each, sorts by it and makes the rows. Nothing is
 * stored between calls, so a caller changes seats and messages first and calls `tellList`
 * afterwards.
 */
import type { ChatListItem } from '../../src/records/conversation.ts'
import { sumBy } from '../amounts.ts'
import { faceOf, findUser } from '../people/users.ts'
import { clockText, day, startOfDay, timeText } from '../time.ts'
import type { World } from '../world.ts'
import { conversationsOf, mayRead, peerOf } from './conversations.ts'
import { nameFor } from './friends.ts'
import { gatewayOf } from './gateway.ts'
import { kinds } from './kinds.ts'
import { contentOf, kindOf, waitsForUpload } from './records.ts'
import type { Conversation, Message, Seat } from './state.ts'

export const groupPhoto = ({ id }: Conversation): string => `/imgs/group/${id}.png`

/**
 * Judged per seat, so two members can have different last messages: one may have deleted it,
 * cleared the history or not be allowed to read it. Undefined when nothing is left to show.
 */
const lastMessage = ({ messages }: Conversation, seat: Seat): Message | undefined =>
  messages.findLast(message => mayRead(seat, message) && !waitsForUpload(message) && !message.deletedFor?.has(seat.userId))

function preview(world: World, conversation: Conversation, message: Message, readerId: number): string {
  const kind = kindOf(message)
  // `text` and `system` have an empty preview, so `||` falls through to the content itself.
  const text = kinds[kind].preview || String(contentOf({ world, conversation, message, readerId, isLive: false }))
  const namesSender = conversation.group && !kind.startsWith('system') && message.senderId !== readerId
  return namesSender ? `${nameFor(world, readerId, message.senderId, conversation)}: ${text}` : text
}

/**
 * Today has to be tested first, since a time of today would also pass the test for yesterday.
 */
function showTime(time: number, now: number): string {
  if (time >= startOfDay(now)) return clockText(time)
  return time >= startOfDay(now) - day ? '昨天' : timeText(time).slice(5, 10)
}

function rowOf(world: World, conversation: Conversation, seat: Seat, last?: Message): ChatListItem {
  const friend = conversation.group ? undefined : findUser(world, peerOf(conversation, seat.userId))
  return {
    type: conversation.group ? 1 : 0,
    list_id: conversation.id,
    friend_id: friend?.id ?? 0,
    show_name: friend ? nameFor(world, seat.userId, friend.id) : (conversation.group?.name ?? ''),
    photo_path: friend ? faceOf(friend) : groupPhoto(conversation),
    last_msg: last ? preview(world, conversation, last, seat.userId) : '',
    show_time: last ? showTime(last.time, world.now()) : '',
    no_reader_num: seat.unread,
    notice_str: seat.isMentioned ? '[有人@我]' : '',
    is_refuse_msg: Number(seat.isQuiet),
  }
}

/** Conversations that aren't to disturb don't count. */
export function unreadOf(world: World, userId: number): number {
  // The `!` holds because `conversationsOf` keeps only conversations where this user has a seat.
  const seats = conversationsOf(world, userId).map(conversation => conversation.seats.get(userId)!)
  return sumBy(seats, seat => (seat.isQuiet ? 0 : seat.unread))
}

/** The one with the latest message first. */
export function listOf(world: World, userId: number) {
  // Sorted before the rows are made, as a row holds only display text for its time. Equal times
  // fall back to the higher id; a conversation without a visible message counts as time 0 and goes
  // last.
  const list = conversationsOf(world, userId)
    .map(conversation => ({ conversation, seat: conversation.seats.get(userId)! }))
    .filter(({ seat }) => seat.isListed)
    .map(({ conversation, seat }) => ({ conversation, seat, last: lastMessage(conversation, seat) }))
    .sort((one, other) => (other.last?.time ?? 0) - (one.last?.time ?? 0) || (other.last?.id ?? 0) - (one.last?.id ?? 0))
    .map(({ conversation, seat, last }) => rowOf(world, conversation, seat, last))
  return { total_no_read_num: unreadOf(world, userId), list }
}

/** The counters of a "chat_num" frame. The domain that keeps the requests puts its own functions here. */
export const counters: Record<'chat_num' | 'baru_num' | 'group_apply_num' | 'friend_apply_num', (world: World, userId: number) => number> = {
  chat_num: unreadOf,
  baru_num: () => 0,
  group_apply_num: () => 0,
  friend_apply_num: () => 0,
}

export function tellCounts(world: World, userId: number): void {
  // The functions are looked up at each push, so one that is replaced in `counters` counts from
  // the next push on.
  const message = Object.fromEntries(Object.entries(counters).map(([name, count]) => [name, count(world, userId)]))
  gatewayOf(world).push(userId, { code: 1, type: 'message', data: { type: 'chat_num', message } })
}

/** Somebody's list has changed: their phones get all its rows, and the counters. */
export function tellList(world: World, userId: number): void {
  // Spares building the list when no connection would get it.
  if (!gatewayOf(world).isConnected(userId)) return
  gatewayOf(world).push(userId, { code: 1, type: 'message', data: { type: 'chat_list', message: listOf(world, userId) } })
  tellCounts(world, userId)
}
