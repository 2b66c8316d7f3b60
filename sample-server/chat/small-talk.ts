import type { World } from '../world.ts'
import { conversationsOf, isInCharge, peerOf } from './conversations.ts'
import { answersByKind, answersByWord, otherAnswers } from './data/lines.ts'
import { areFriends } from './friends.ts'
import { gatewayOf } from './gateway.ts'
import { postMessage } from './messages.ts'
import { chatsOf, type Conversation, type Message } from './state.ts'

const answerAfter = 2
const greetingAfter = 20

/** The cast is played by the server, unless somebody has signed in as one of them. */
export const isPlayed = (world: World, userId: number): boolean => userId > 100 && userId < 1000 && !gatewayOf(world).isConnected(userId)

function answerTo({ kind, content, id }: Message): string | undefined {
  if (kind !== 'text') return answersByKind[kind]
  return answersByWord.find(([word]) => word.test(String(content)))?.[1] ?? otherAnswers[id % otherAnswers.length]
}

/** A visitor who writes gets an answer. */
export function answerSoon(world: World, { conversation, message }: { conversation: Conversation; message: Message }): void {
  if (!world.isLivedIn || !gatewayOf(world).isConnected(message.senderId) || message.time < world.now() - 60) return
  const played = [...conversation.seats.values()].filter(seat => isPlayed(world, seat.userId))
  const speakers = conversation.group?.isMuted ? played.filter(isInCharge) : played
  const speaker = speakers[message.id % speakers.length]
  const content = answerTo(message)
  if (!speaker || !content) return
  world.after(answerAfter, () => {
    // Several messages in a row get one answer.
    if (conversation.messages.at(-1) === message) postMessage(world, conversation, { senderId: speaker.userId, kind: 'text', content })
  })
}

/** Somebody writes while the app is open, so that a visitor sees and hears it. Answers with its cancellation. */
export const greetSoon = (world: World, userId: number): (() => void) =>
  world.after(greetingAfter, () => {
    const isWithPlayedFriend = (peerId: number): boolean => isPlayed(world, peerId) && areFriends(world, userId, peerId)
    const conversation = conversationsOf(world, userId).find(other => !other.group && isWithPlayedFriend(peerOf(other, userId)))
    if (!conversation || chatsOf(world).greeted.has(userId)) return
    chatsOf(world).greeted.add(userId)
    postMessage(world, conversation, { senderId: peerOf(conversation, userId), kind: 'text', content: '在吗？周末一起去逛逛呀[眨眼]' })
  })
