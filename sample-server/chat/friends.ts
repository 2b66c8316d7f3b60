import { findUser } from '../people/users.ts'
import type { World } from '../world.ts'
import { conversationBetween } from './conversations.ts'
import { chatsOf, type Conversation, type Friend } from './state.ts'

/** What the user keeps about this friend; undefined when they aren't friends. */
export const friendOf = (world: World, userId: number, friendId: number): Friend | undefined =>
  chatsOf(world).friends.get(`${userId}-${friendId}`)

export const areFriends = (world: World, oneId: number, otherId: number): boolean => friendOf(world, oneId, otherId) !== undefined

export const friendIdsOf = (world: World, userId: number): number[] =>
  [...chatsOf(world).friends.keys()].filter(key => key.startsWith(`${userId}-`)).map(key => Number(key.split('-')[1]))

/** Answers with their conversation. */
export function befriend(world: World, oneId: number, otherId: number): Conversation {
  const { friends } = chatsOf(world)
  for (const key of [`${oneId}-${otherId}`, `${otherId}-${oneId}`]) if (!friends.has(key)) friends.set(key, { remark: '' })
  return conversationBetween(world, oneId, otherId)
}

export function unfriend(world: World, oneId: number, otherId: number): void {
  chatsOf(world).friends.delete(`${oneId}-${otherId}`)
  chatsOf(world).friends.delete(`${otherId}-${oneId}`)
}

/** The name that everybody in the conversation sees. */
export const nameIn = (world: World, userId: number, conversation?: Conversation): string =>
  conversation?.seats.get(userId)?.nickname || (findUser(world, userId)?.nickname ?? '')

/** The name by which a reader knows somebody: their own remark comes first. */
export const nameFor = (world: World, readerId: number, userId: number, conversation?: Conversation): string =>
  friendOf(world, readerId, userId)?.remark || nameIn(world, userId, conversation)
