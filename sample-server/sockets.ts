/*
 * Takes over the server's upgrade requests and hands each to the service registered for its path.
 * Origin, path and availability are checked before the handshake, so a refused client gets a plain
 * HTTP status and never an open socket.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { HttpServer } from 'vite'
import { WebSocketServer } from 'ws'
import { asSeenFrom, isFromOwnOrigin } from './origin.ts'
import { gather } from './registry.ts'
import { readCookie } from './request.ts'
import { worldNamed } from './worlds.ts'

const services = gather(domain => [domain.sockets])

/** All sockets listen on the port of the app, and are told apart by their path. */
export function serveSockets(server: HttpServer): void {
  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    // Vite talks to its own pages on the same port.
    if (request.headers['sec-websocket-protocol']?.startsWith('vite-')) return
    // The error handler comes first, as a client that has already gone would otherwise raise an
    // unhandled error.
    const turnAway = (status: string): void => void stream.on('error', () => stream.destroy()).end(`HTTP/1.1 ${status}\r\n\r\n`)
    if (!isFromOwnOrigin(request.headers)) return turnAway('403 Forbidden')
    const [path = '', ...query] = (request.url ?? '/').split('?')
    const service = services.get(path)
    if (!service) return turnAway('404 Not Found')
    const world = worldNamed(readCookie(request, 'world'))
    if (service.isAway?.(world)) return turnAway('503 Service Unavailable')
    sockets.handleUpgrade(request, stream, head, socket => {
      socket.on('error', () => socket.terminate())
      const send = socket.send.bind(socket)
      // Replaced before connect, so every frame the service sends is adapted to this client's
      // request headers.
      socket.send = (frame: string) => send(asSeenFrom(request.headers, frame))
      service.connect(socket, world, new URLSearchParams(query.join('?')))
    })
  })
}
