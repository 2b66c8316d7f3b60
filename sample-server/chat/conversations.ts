import { Refused, type SignedInCall } from '../answer.ts'
import type { World } from '../world.ts'
import { chatsOf, newConversation, newSeat, type Conversation, type Group, type Message, type Seat } from './state.ts'

export const isGroup = (conversation: Conversation): conversation is Group => conversation.group !== undefined

export const findConversation = (world: World, id: number): Conversation | undefined => chatsOf(world).conversations.get(id)

export const conversationsOf = (world: World, userId: number): Conversation[] =>
  [...chatsOf(world).conversations.values()].filter(({ seats }) => seats.has(userId))

/** The conversation that the request's `list_id` names, with the caller's seat. Outsiders are refused. */
export function seatedIn({ world, fields, user }: SignedInCall): { conversation: Conversation; seat: Seat } {
  const conversation = findConversation(world, fields.number('list_id'))
  const seat = conversation?.seats.get(user.id)
  if (!conversation || !seat) throw new Refused(conversation?.group ? '你已不在该群聊中' : '会话不存在')
  return { conversation, seat }
}

/** The one conversation of two people. A new one stands in their lists from its first message on. */
export function conversationBetween(world: World, oneId: number, otherId: number, listId?: number): Conversation {
  const known = conversationsOf(world, oneId).find(({ group, seats }) => !group && seats.has(otherId))
  if (known) return known
  const conversation = newConversation(listId ?? world.newId(), [oneId, otherId].map(id => newSeat(id, { isListed: false })))
  chatsOf(world).conversations.set(conversation.id, conversation)
  return conversation
}

export const peerOf = ({ seats }: Conversation, userId: number): number => [...seats.keys()].find(id => id !== userId) ?? userId

export const isInCharge = (seat: Seat): boolean => seat.role !== 'member'

export const mayRead = (seat: Seat, message: Message): boolean => message.id > seat.readsAfter && (!message.isForAdmins || isInCharge(seat))

/** Whatever has been said so far is gone for this person. */
export function clearHistory({ messages }: Conversation, seat: Seat): void {
  seat.readsAfter = messages.at(-1)?.id ?? 0
  seat.unread = 0
}
