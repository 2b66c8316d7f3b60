import { randomUUID } from 'node:crypto'
import { findConversation } from '../chat/conversations.ts'
import { pushFrame } from '../chat/messages.ts'
import type { Conversation } from '../chat/state.ts'
import { defineState, type World } from '../world.ts'

/** Seconds between a host's heartbeats. */
export const heartTime = 10
const longestSilence = 3 * heartTime

export interface Room {
  id: number
  groupId: number
  hostId: number
  listeners: Set<number>
  /** Calls off the end that is due when no further heartbeat comes. */
  callOffEnd?(): void
}

/** The live rooms by their ids, and each user's signature for the plug-in. */
export const roomsOf = defineState(() => ({ live: new Map<number, Room>(), signs: new Map<number, string>() }))

export const roomIdOf = (group: Conversation): number => 100_000 + group.id

/** A group's owner is the one who may host. */
export const hostOf = (group: Conversation): number | undefined => [...group.seats].find(([, seat]) => seat.role === 'owner')?.[0]

export const pluginName = (userId: number): string => `voice_${userId}`

export function signOf(world: World, userId: number): string {
  const { signs } = roomsOf(world)
  if (!signs.has(userId)) signs.set(userId, randomUUID())
  return signs.get(userId)!
}

export const isMember = (world: World, room: Room, userId: number): boolean =>
  findConversation(world, room.groupId)?.seats.has(userId) ?? false

function tell(world: World, room: Room, type: 'create_room' | 'destroy_room', userIds: number[]): void {
  const group = findConversation(world, room.groupId)
  if (group) for (const userId of userIds) pushFrame(world, group, userId, { type, message: { room_id: room.id } })
}

const membersOf = (world: World, room: Room): number[] => [...(findConversation(world, room.groupId)?.seats.keys() ?? [])]
const othersOf = (world: World, room: Room): number[] => membersOf(world, room).filter(userId => userId !== room.hostId)

export function endRoom(world: World, room: Room): void {
  room.callOffEnd?.()
  roomsOf(world).live.delete(room.id)
  tell(world, room, 'destroy_room', othersOf(world, room))
}

export function noteHeartbeat(world: World, room: Room): void {
  room.callOffEnd?.()
  room.callOffEnd = world.after(longestSilence, () => {
    endRoom(world, room)
    tell(world, room, 'destroy_room', [room.hostId])
  })
}

/** Also for a host who comes back to a running room: the listeners then call again. */
export function openRoom(world: World, group: Conversation, hostId: number): void {
  const { live } = roomsOf(world)
  const room: Room = { id: roomIdOf(group), groupId: group.id, hostId, listeners: new Set() }
  live.get(room.id)?.callOffEnd?.()
  live.set(room.id, room)
  noteHeartbeat(world, room)
  tell(world, room, 'create_room', othersOf(world, room))
}
