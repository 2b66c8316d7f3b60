import type { WebSocket } from 'ws'
import type { User } from '../people/users.ts'
import { defineState } from '../world.ts'

/** What the chat gateway sends. `msg_type` names the kind of conversation that a message belongs to. */
export interface Frame {
  code: number
  type: 'init' | 'message' | 'message_list' | 'pong' | 'voice_signal'
  msg_type?: 'chat_one' | 'chat_group'
  data?: Record<string, unknown>
}

export class Gateway {
  private readonly connections = new Map<WebSocket, User>()
  /** Connections of signed-in users so far. */
  opened = 0
  private away = false

  get isAway(): boolean {
    return this.away
  }

  /** Tests take the gateway away and bring it back. */
  set isAway(isAway: boolean) {
    this.away = isAway
    if (isAway) for (const socket of this.connections.keys()) socket.terminate()
  }

  connectedUsers(): string[] {
    return [...this.connections.values()].map(user => user.username)
  }

  isConnected(userId: number): boolean {
    return [...this.connections.values()].some(({ id }) => id === userId)
  }

  join(socket: WebSocket, user: User): void {
    this.opened++
    this.connections.set(socket, user)
    socket.on('close', () => this.connections.delete(socket))
  }

  /** Sends a frame to every phone on which the user is signed in. */
  push(userId: number, frame: Frame): void {
    for (const [socket, user] of this.connections) if (user.id === userId) socket.send(JSON.stringify(frame))
  }
}

export const gatewayOf = defineState(() => new Gateway())
