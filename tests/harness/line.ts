import type { Page, Request, Route } from 'playwright-core'
import { catalogue, type ApiKey } from '@/kavero/request/catalogue'
import { apiPath } from './server'

export type Fields = Record<string, unknown>
type Body = { code: number; msg?: string; data?: unknown }

/** 'offline': the call never reaches the server. 'lost': the server does what it is asked, but its answer never arrives. */
type Ending = Body | 'offline' | 'lost'

/** The server's answer to a key: a reply, a function of the fields, no answer at all, or one that waits. */
export type Reply = Ending | ((fields: Fields) => Body) | HeldReply

export interface HeldReply {
  released: Promise<void>
  release(): void
  /** Missing: the sample server answers. */
  reply?: Ending
  /** The sample server gets the call at once, and it is the answer that waits. */
  isLate?: boolean
}

/** A call that stays on its way until `release()`, to see what the page does in the meantime. */
export function heldReply(reply?: Ending): HeldReply {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  return { released, release, reply }
}

/** The server answers at once, but that arrives only with `release()`, when it may be out of date. */
export const lateReply = (): HeldReply => ({ ...heldReply(), isLate: true })

const addressOf = (key: ApiKey): string => `${catalogue[key].method} ${catalogue[key].url.replace(/^\/+/, '')}`

function addressCalled(request: Request): string | undefined {
  const { pathname } = new URL(request.url())
  return pathname.startsWith(apiPath) ? `${request.method()} ${decodeURI(pathname.slice(apiPath.length)).replace(/^\/+/, '')}` : undefined
}

function fieldsOf(request: Request): Fields {
  if (request.method() === 'GET') return Object.fromEntries(new URL(request.url()).searchParams)
  try {
    return request.postDataJSON() ?? {}
  } catch {
    // A file upload.
    return {}
  }
}

function parseFrame(payload: string | Buffer): unknown {
  try {
    return JSON.parse(String(payload))
  } catch {
    return String(payload)
  }
}

/** Between one window and the server: sees all that is sent, and can answer in the server's place. */
export class Line {
  private readonly calls: { address: string; fields: Fields }[] = []
  private readonly frames: { path: string; frame: unknown }[] = []
  private readonly replies = new Map<string, Reply>()
  private replacing = false

  constructor(private readonly page: Page) {
    page.on('request', request => {
      const address = addressCalled(request)
      if (address) this.calls.push({ address, fields: fieldsOf(request) })
    })
    page.on('websocket', socket => {
      const path = new URL(socket.url()).pathname
      socket.on('framesent', ({ payload }) => this.frames.push({ path, frame: parseFrame(payload) }))
    })
  }

  sent(key: ApiKey): Fields[] {
    return this.calls.filter(call => call.address === addressOf(key)).map(call => call.fields)
  }

  sentFrames(path: string): unknown[] {
    return this.frames.filter(sent => sent.path === path).map(({ frame }) => frame)
  }

  async reply(key: ApiKey, reply: Reply | undefined): Promise<void> {
    if (reply) this.replies.set(addressOf(key), reply)
    else this.replies.delete(addressOf(key))
    if (this.replacing || !reply) return
    this.replacing = true
    // Chromium loses sight of a page's requests when they begin to be replaced while it loads.
    await this.page.waitForLoadState()
    await this.page.route(url => url.pathname.startsWith(apiPath), route => this.answer(route))
  }

  private async answer(route: Route): Promise<void> {
    const chosen = this.replies.get(addressCalled(route.request()) ?? '')
    const reply = typeof chosen === 'function' ? chosen(fieldsOf(route.request())) : chosen
    // The page may be gone by now.
    await deliver(route, reply).catch(() => {})
  }
}

async function deliver(route: Route, reply: Ending | HeldReply | undefined): Promise<void> {
  if (!reply) return route.fallback()
  if (reply === 'lost') await route.fetch()
  if (reply === 'lost' || reply === 'offline') return route.abort()
  if (!('released' in reply)) return route.fulfill({ json: { msg: '', data: null, ...reply } })
  const response = reply.isLate && (await route.fetch())
  await reply.released
  return response ? route.fulfill({ response }) : deliver(route, reply.reply)
}
