import { randomUUID } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { HttpServer } from 'vite'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Frame } from './gateway.ts'
import { readCookie } from './request.ts'
import { worldNamed, type World } from './world.ts'

const firstMessageAfter = 20_000

function connect(socket: WebSocket, world: World, query: URLSearchParams): void {
  const answer = (frame: Frame): void => socket.send(JSON.stringify(frame))
  socket.on('error', () => socket.terminate())
  socket.on('message', text => {
    if (String(text).includes('"ping"')) answer({ code: 1, type: 'pong' })
  })
  const user = world.userOfSession(query.get('token') ?? '')
  if (!user) return
  world.gateway.join(socket, user)
  answer({ code: 1, type: 'init', msg_type: 'chat_one', data: { session_id: query.get('session_id') || randomUUID() } })
  world.chats.tellCounts(user.id)
  // Somebody writes while the app is open, so that a visitor sees and hears it.
  const writing = setTimeout(() => world.chats.greet(user.id), firstMessageAfter)
  socket.on('close', () => clearTimeout(writing))
}

/** The chat gateway listens on the port of the app. */
export function serveGateway(server: HttpServer): void {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    // Vite talks to its own pages on the same port.
    if (request.headers['sec-websocket-protocol']?.startsWith('vite-')) return
    const world = worldNamed(readCookie(request, 'world'))
    if (world.gateway.isAway) return void stream.destroy()
    const { searchParams } = new URL(request.url ?? '/', 'http://localhost')
    sockets.handleUpgrade(request, stream, head, socket => connect(socket, world, searchParams))
  })
}
