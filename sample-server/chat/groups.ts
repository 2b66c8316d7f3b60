import { Refused, type SignedInCall } from '../answer.ts'
import type { World } from '../world.ts'
import { tellList } from './conversation-list.ts'
import { isGroup, seatedIn } from './conversations.ts'
import { chatsOf, newGroup, newSeat, type Group, type Role, type Seat } from './state.ts'

/** As `is_action` says it. */
export const roleCodes: Record<Role, number> = { member: 0, owner: 1, admin: 2 }

/** The group that the request's `list_id` names, with the caller's seat. Outsiders, and members without one of `roles`, are refused. */
export function seatedInGroup(call: SignedInCall, roles?: Role[]): { conversation: Group; seat: Seat } {
  const { conversation, seat } = seatedIn(call)
  if (!isGroup(conversation)) throw new Refused('群聊不存在')
  if (roles && !roles.includes(seat.role)) throw new Refused('你没有权限进行此操作')
  return { conversation, seat }
}

export function createGroup(world: World, name: string, ownerId: number, memberIds: number[]): Group {
  const group = newGroup(world.newId(), name, [newSeat(ownerId, { role: 'owner' })])
  chatsOf(world).conversations.set(group.id, group)
  tellList(world, ownerId)
  for (const userId of memberIds) addMember(world, group, userId, ownerId)
  return group
}

/** A newcomer reads what is said from now on. */
export function addMember(world: World, group: Group, userId: number, inviterId = 0): void {
  if (group.seats.has(userId)) return
  group.seats.set(userId, newSeat(userId, { inviterId, readsAfter: group.messages.at(-1)?.id ?? 0 }))
  tellList(world, userId)
}

export function removeMember(world: World, group: Group, userId: number): void {
  if (group.seats.delete(userId)) tellList(world, userId)
}

export function dissolveGroup(world: World, group: Group): void {
  chatsOf(world).conversations.delete(group.id)
  for (const userId of group.seats.keys()) tellList(world, userId)
}

/** A new notice stands above the conversation of every member until they have read it. */
export function setNotice(group: Group, notice: string): void {
  group.group.notice = notice
  for (const seat of group.seats.values()) seat.hasSeenNotice = false
}
