import type { WebSocket } from 'ws'
import { day, minute } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { pastTalk } from './agent.ts'

/** Seconds that the agent needs for an answer. */
export const typingTime = 2
export const pageSize = 20

export type Client = 'template' | 'addon'

export const deskOf = defineState(() => ({
  isStaffed: true,
  /** Users who have been here before. */
  regulars: new Set<number>(),
  lines: new Map<WebSocket, { client: Client; userId?: number }>(),
}))

export function connectLine(world: World, socket: WebSocket, client: Client, userId?: number): void {
  deskOf(world).lines.set(socket, { client, userId })
  socket.on('close', () => deskOf(world).lines.delete(socket))
}

/** To every open screen of this client; of one user, if one is named. */
export function tell(world: World, client: Client, frame: object, userId?: number): void {
  for (const [socket, line] of deskOf(world).lines) {
    if (line.client === client && (userId === undefined || line.userId === userId)) socket.send(JSON.stringify(frame))
  }
}

/** The oldest first. */
export function pastMessages(world: World, userId: number): { isUsers: boolean; text: string; time: number }[] {
  if (!deskOf(world).regulars.has(userId)) return []
  return pastTalk.flatMap(([asked, answered], place) => {
    const time = world.now() - Math.ceil((pastTalk.length - place) / 3) * day + place * minute
    return [
      { isUsers: true, text: asked, time },
      { isUsers: false, text: answered, time: time + typingTime },
    ]
  })
}
