/*
 * Holds the queries and steps behind joining a group. A request starts as 'waiting' in askToJoin
 * and turns 'accepted' in letIn, which also records an arrival. The queries filter the shared
 * contacts state anew on each call, so a changed stage shows at once in the counts built on them.
 */
import { conversationsOf, isGroup, isInCharge } from '../chat/conversations.ts'
import { nameIn } from '../chat/friends.ts'
import { addMember } from '../chat/groups.ts'
import { postLine } from '../chat/messages.ts'
import type { Group } from '../chat/state.ts'
import type { World } from '../world.ts'
import { contactsOf, type FriendRequest, type JoinRequest } from './state.ts'

/**
 * What is known before a request has an id or a stage. A whole JoinRequest fits too, so one can be
 * handed to letIn as it is.
 */
export type Joining = Pick<JoinRequest, 'userId' | 'inviterId' | 'isByCard'>

export const groupsOf = (world: World, userId: number): Group[] => conversationsOf(world, userId).filter(isGroup)

export const waitingFriends = (world: World, userId: number): FriendRequest[] =>
  contactsOf(world).friendRequests.filter(({ toId, stage }) => toId === userId && stage === 'waiting')

export const waitingAtGroup = (world: World, id: number): JoinRequest[] =>
  contactsOf(world).joinRequests.filter(({ groupId, stage }) => groupId === id && stage === 'waiting')

/** The join requests that this user may decide. */
export const waitingToJoin = (world: World, userId: number): JoinRequest[] =>
  groupsOf(world, userId)
    .filter(({ seats }) => isInCharge(seats.get(userId)!))
    .flatMap(({ id }) => waitingAtGroup(world, id))

/**
 * Somebody who left and came back has several arrivals; they are pushed in order, so the last is
 * the current one.
 */
export const arrivalAt = (world: World, groupId: number, userId: number) =>
  contactsOf(world).arrivals.findLast(arrival => arrival.groupId === groupId && arrival.userId === userId)

/**
 * Compared with false, because a group without a recorded arrival gives undefined and isn't new.
 */
export const newGroupsOf = (world: World, userId: number): Group[] =>
  groupsOf(world, userId).filter(({ id }) => arrivalAt(world, id, userId)?.isSeen === false)

export function requestText(world: World, { userId, inviterId, isByCard }: Joining): string {
  const [name, inviter] = [nameIn(world, userId), nameIn(world, inviterId)]
  return isByCard ? `${name}通过${inviter}分享的二维码申请加入群聊` : `${inviter}想邀请${name}加入群聊`
}

/** Somebody waits at a group's door once, however often they knock. */
export function askToJoin(world: World, group: Group, joining: Joining): void {
  // A request that was refused doesn't count, so they may ask again. While one waits, a second
  // inviter's request is dropped and the first inviter stays on record.
  if (waitingAtGroup(world, group.id).some(({ userId }) => userId === joining.userId)) return
  contactsOf(world).joinRequests.unshift({ ...joining, id: world.newId(), groupId: group.id, stage: 'waiting' })
  postLine(world, group, requestText(world, joining), true)
}

/** However they come in, a request of theirs is settled by it. */
export function letIn(world: World, group: Group, { userId, inviterId, isByCard }: Joining): void {
  // Needed when somebody in charge brings in a person who is already waiting: their request would
  // otherwise go on being counted and could still be decided.
  for (const request of waitingAtGroup(world, group.id)) if (request.userId === userId) request.stage = 'accepted'
  contactsOf(world).arrivals.push({ groupId: group.id, userId, isByCard, isSeen: false })
  addMember(world, group, userId, inviterId)
}
