/*
 * Posts, delivers and recalls messages. `postMessage` appends a message and delivers it at once,
 * unless it waits for an upload; then the handler at the end fills it and runs the same `deliver`.
 * Delivery updates a seat before pushing to it, because the list and counters that follow the
 * frame are read from that seat. `postMessage` doesn't ask who may write, so a caller acting for a
 * person runs `checkMayWrite` first.
 */
import { Refused } from '../answer.ts'
import { chatFileArrived } from '../uploads/uploads.ts'
import { defineEvent, type World } from '../world.ts'
import { tellList } from './conversation-list.ts'
import { isInCharge, mayRead, peerOf } from './conversations.ts'
import { areFriends, nameIn } from './friends.ts'
import { gatewayOf } from './gateway.ts'
import { kinds } from './kinds.ts'
import { bodyOf, waitsForUpload } from './records.ts'
import { chatsOf, type Conversation, type Message, type Seat } from './state.ts'

export type Draft = Pick<Message, 'senderId' | 'kind' | 'content' | 'isForAdmins'> & { uuid?: string }

type FrameData = { type: string; message?: object; [field: string]: unknown }

/** A message has gone out to its readers. */
export const messageDelivered = defineEvent<{ conversation: Conversation; message: Message }>()

/** Refuses those who are no friends, and the members of a muted group. */
export function checkMayWrite(world: World, conversation: Conversation, seat: Seat): void {
  if (conversation.group?.isMuted && !isInCharge(seat)) throw new Refused('全员禁言中')
  // Looks only at the writer's own entry for the other person.
  if (!conversation.group && !areFriends(world, seat.userId, peerOf(conversation, seat.userId))) throw new Refused('你们还不是好友，无法发消息')
}

/** Sends one reader a frame of this conversation. `message` gets its `list_id`. */
export function pushFrame(world: World, conversation: Conversation, userId: number, data: FrameData): void {
  gatewayOf(world).push(userId, {
    code: 1,
    type: 'message',
    msg_type: conversation.group ? 'chat_group' : 'chat_one',
    data: { ...data, message: { list_id: conversation.id, ...data.message } },
  })
}

function pushMessage(world: World, conversation: Conversation, message: Message, readerId: number): void {
  if (!gatewayOf(world).isConnected(readerId)) return
  // For a recalled message this tells who recalled it, not who wrote it: when 8 takes back a
  // message of 9, it is 1 for 8 and 0 for 9.
  const is_self = Number((message.recalledBy ?? message.senderId) === readerId)
  const msg = { ...bodyOf({ world, conversation, message, readerId, isLive: true }), type: message.kind, is_self, display_status: 1 }
  // A recall goes out as 'che' with the uuid of the message it concerns, while `msg.type` keeps
  // the original kind.
  pushFrame(world, conversation, readerId, { type: message.recalledBy ? 'che' : message.kind, is_self, message: { uuid: message.uuid }, msg })
  tellList(world, readerId)
}

const readersOf = ({ seats }: Conversation, message: Message): Seat[] => [...seats.values()].filter(seat => mayRead(seat, message))

function deliver(world: World, conversation: Conversation, message: Message): void {
  for (const seat of readersOf(conversation, message)) {
    seat.isListed = true
    // The sender's own messages and system lines don't count as unread.
    if (seat.userId !== message.senderId && !message.kind.startsWith('system')) seat.unread++
    const mention = `@${nameIn(world, seat.userId, conversation)}`
    // `||=` keeps an earlier mention standing when later messages have none.
    if (conversation.group && message.kind === 'text') seat.isMentioned ||= String(message.content).includes(mention)
    pushMessage(world, conversation, message, seat.userId)
  }
  messageDelivered.emit(world, { conversation, message })
}

/**
 * Searches from the end, so the latest of several messages with one uuid is found. Ids match as
 * number or text: 12 and '12' are the same.
 */
export const findMessage = ({ messages }: Conversation, idOrUuid: unknown): Message | undefined =>
  messages.findLast(({ id, uuid }) => uuid === idOrUuid || String(id) === String(idOrUuid))

/** Adds a message to a conversation, with its frames and counters. Media that are still empty go out when their upload has filled them. */
export function postMessage(world: World, conversation: Conversation, draft: Draft): Message {
  const id = world.newId()
  const message: Message = { ...draft, id, uuid: draft.uuid || `server${id}`, time: world.now() }
  // Appended before delivery, since the list rows pushed there take their preview from `messages`.
  conversation.messages.push(message)
  if (!waitsForUpload(message)) deliver(world, conversation, message)
  return message
}

/** A grey line of the server's own. */
export const postLine = (world: World, conversation: Conversation, content: string, isForAdmins = false): Message =>
  postMessage(world, conversation, { senderId: 0, kind: 'system', content, isForAdmins })

/**
 * The message stays in the conversation and is only marked. The mark comes first, as `pushMessage`
 * chooses the frame by it.
 */
export function recall(world: World, conversation: Conversation, message: Message, userId: number): void {
  message.recalledBy = userId
  for (const seat of readersOf(conversation, message)) pushMessage(world, conversation, message, seat.userId)
}

chatFileArrived.on((world, { uuid, file }) => {
  for (const conversation of chatsOf(world).conversations.values()) {
    const message = findMessage(conversation, uuid)
    if (!message) continue
    // A repeated announcement ends here quietly, so a message isn't delivered or counted twice;
    // one recalled while waiting never goes out.
    if (!waitsForUpload(message) || message.recalledBy) return
    message.content = kinds[message.kind].fill?.(file) ?? ''
    return deliver(world, conversation, message)
  }
  // Reached only when no conversation has a message with this uuid.
  throw new Refused('消息不存在')
})
