import type { IncomingMessage, ServerResponse } from 'node:http'
import type { WebSocket } from 'ws'
import type { ApiReply } from '../src/records/reply.ts'
import type { Additions, Answers, Claims, Fields } from './answer.ts'
import type { World } from './world.ts'

/** Answers a POST to a path below /sample/. */
export type Control = (call: { fields: Fields; world: World }) => ApiReply

export interface SocketService {
  /** Nobody gets through at the moment. */
  isAway?(world: World): boolean
  connect(socket: WebSocket, world: World, query: URLSearchParams): void
}

export type Route = (exchange: { request: IncomingMessage; response: ServerResponse; url: URL; world: World }) => void | Promise<void>

/** All that one folder of the sample server brings. A key, a control, a socket or a route has one owner. */
export interface Domain {
  /** By the keys of the catalogue, in as many groups as the domain has files. */
  answers?: Answers[]
  /** For keys that serve several domains: these are asked before the owner, and answer undefined to what isn't theirs. */
  claims?: Claims
  /** Fields that this domain adds to the record with which another one answers. */
  additions?: Additions
  /** By their path below /sample/: tests set the scene with them, and the apps that the phone lacks reach their own companies. */
  controls?: Record<string, Control>
  /** By the path of their address. */
  sockets?: Record<string, SocketService>
  /** Whatever is no call of the API, by the beginning of its path. */
  routes?: Record<string, Route>
  /** The same for what any page may load as a script, also from a frame without an origin. It knows no world and no person. */
  scripts?: Record<string, (response: ServerResponse, url: URL) => void>
  /** By their folder: "/imgs/dish/noodles/7.png" asks `dish('noodles', '7')` for an SVG. Undefined leaves it to others. */
  pictures?: Record<string, (name: string, file: string) => string | undefined>
  /** What has happened before a visitor comes. Tests get it only when they ask, and no seed may count on that of another domain. */
  seed?(world: World): void
}
