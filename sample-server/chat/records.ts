/*
 * Turns stored messages into the records that one reader gets. `historyPage` picks the messages,
 * and `bodyOf` and `contentOf` fill in a name and a text that can differ from reader to reader. A
 * recalled message keeps its id and time, but its type, speaker and text become those of the
 * recall.
 */
import type { ChatMessage, ContentKind, HistoryPage, MessageBody } from '../../src/records/message.ts'
import { faceOf, findUser } from '../people/users.ts'
import type { World } from '../world.ts'
import { mayRead } from './conversations.ts'
import { nameFor, nameIn } from './friends.ts'
import { kinds, type Reading } from './kinds.ts'
import type { Conversation, Message, Seat } from './state.ts'

/** Keeps the ids of records apart from those of their messages. */
const firstRecordId = 500_000

export const waitsForUpload = (message: Message): boolean => message.content === ''

export const kindOf = (message: Message): ContentKind => (message.recalledBy ? 'system' : message.kind)

export function contentOf(reading: Reading): unknown {
  const { world, conversation, message, readerId } = reading
  // The recall is checked before the upload and the kind, so that a recalled message's own content
  // doesn't reach the reader.
  if (message.recalledBy === readerId) return '您撤回了一条消息'
  if (message.recalledBy) return `${conversation.group ? nameFor(world, readerId, message.recalledBy, conversation) : '对方'}撤回了一条消息`
  // Where `show` is missing or gives undefined, the stored content goes out; an empty text from
  // `show` stands.
  return waitsForUpload(message) ? '' : (kinds[message.kind].show?.(reading) ?? message.content)
}

export function bodyOf(reading: Reading): MessageBody {
  const { world, conversation, message, readerId, isLive } = reading
  const speakerId = message.recalledBy ?? message.senderId
  const sender = findUser(world, speakerId)
  // `nameIn` gets no reader, so the name in a live body doesn't depend on who receives it.
  const name = isLive ? nameIn(world, speakerId, conversation) : nameFor(world, readerId, speakerId, conversation)
  return {
    id: message.id,
    content: contentOf(reading),
    time: message.time,
    uuid: message.uuid,
    user_info: { uid: speakerId, face: sender ? faceOf(sender) : '', name },
    is_admin: message.isForAdmins ? 1 : 0,
  }
}

/** The records older than `lastId`; with 0, the newest. */
export function historyPage(world: World, conversation: Conversation, seat: Seat, lastId: number, size = 20): HistoryPage {
  const readerId = seat.userId
  const readable = conversation.messages.filter(message => mayRead(seat, message))
  const recordOf = (message: Message): ChatMessage => ({
    id: firstRecordId + message.id,
    type: kindOf(message),
    is_self: Number(message.senderId === readerId),
    display_status: message.deletedFor?.has(readerId) ? 0 : 1,
    msg: bodyOf({ world, conversation, message, readerId, isLive: false }),
  })
  // The remainder takes the offset off again: 500042 becomes 42, and a bare 42 stays 42. This
  // needs message ids below 500000.
  const older = lastId ? readable.filter(({ id }) => id < lastId % firstRecordId) : readable
  // Messages are stored oldest first: the slice takes the newest ones and the reversal puts the
  // latest on top. The page count comes from all readable messages, not just the older ones: 45
  // with a size of 20 give 3, and none still gives 1.
  return { list: older.slice(-size).reverse().map(recordOf), last_page: Math.max(Math.ceil(readable.length / size), 1) }
}
