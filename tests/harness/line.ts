import type { CDPSession, Page } from 'playwright-core'
import { catalogue, type ApiKey } from '@/kavero/request/catalogue'
import { apiPath } from './server'
import type { Traffic } from './traffic'

export type Fields = Record<string, unknown>
type Body = { code: number; msg?: string; data?: unknown }

/**
 * 'offline': the call never reaches the server. 'lost': the server does what it is asked, but its answer never arrives.
 * 'broken': the server fails, and answers with an error page.
 */
type Ending = Body | 'offline' | 'lost' | 'broken'

/** The server's answer to a key: a reply, a function of the fields, no answer at all, or one that waits. */
export type Reply = Ending | ((fields: Fields) => Ending | undefined) | HeldReply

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

/** The first page of a list. */
export const pagedReply = (rows: unknown[], last_page = 1) => ({ code: 1, data: { current_page: 1, last_page, data: rows } })

const addressOf = (key: ApiKey): string => `${catalogue[key].method} ${catalogue[key].url.replace(/^\/+/, '')}`

interface Request {
  method: string
  url: string
  postData?: string | null
}

function addressCalled({ method, url }: Request): string | undefined {
  const { pathname } = new URL(url)
  return pathname.startsWith(apiPath) ? `${method} ${decodeURI(pathname.slice(apiPath.length)).replace(/^\/+/, '')}` : undefined
}

function fieldsOf({ method, url, postData }: Request): Fields {
  if (method === 'GET') return Object.fromEntries(new URL(url).searchParams)
  try {
    return JSON.parse(postData ?? '{}')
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
  private replacing?: Promise<void>
  /** What becomes of the answers to the calls that were let through to the server, by their request's id. */
  private readonly onTheWayBack = new Map<string, 'lost' | HeldReply>()

  constructor(
    private readonly page: Page,
    private readonly traffic: Traffic,
  ) {
    page.on('request', sent => {
      const request = { method: sent.method(), url: sent.url(), postData: sent.postData() }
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
    if (reply) await (this.replacing ??= this.stepIn())
  }

  /** Playwright's own `route` stops every script and picture as well and turns the cache off, which doubles the cost of a test. */
  private async stepIn(): Promise<void> {
    // Chromium loses sight of a page's requests when they begin to be replaced while it loads.
    await this.page.waitForLoadState()
    const browser = await this.page.context().newCDPSession(this.page)
    browser.on('Fetch.requestPaused', ({ requestId, networkId = '', request }) => {
      const chosen = this.replies.get(addressCalled(request) ?? '')
      const fate = this.onTheWayBack.get(requestId)
      const held = fate ?? chosen
      if (typeof held === 'object' && 'released' in held && (fate || !held.isLate)) void this.traffic.holdBack(networkId, held.released)
      const done = fate
        ? this.bringBack(browser, requestId)
        : this.answer(browser, requestId, typeof chosen === 'function' ? chosen(fieldsOf(request)) : chosen)
      // The page may be gone by now.
      done.catch(() => {})
    })
    await browser.send('Fetch.enable', { patterns: [{ urlPattern: `*${apiPath}*` }] })
  }

  private async answer(browser: CDPSession, requestId: string, reply: Ending | HeldReply | undefined): Promise<unknown> {
    if (!reply) return browser.send('Fetch.continueRequest', { requestId })
    if (reply === 'offline') return browser.send('Fetch.failRequest', { requestId, errorReason: 'Failed' })
    if (reply === 'broken') return browser.send('Fetch.fulfillRequest', { requestId, responseCode: 500, body: btoa('<h1>Server Error</h1>') })
    if (reply === 'lost' || ('released' in reply && reply.isLate)) {
      this.onTheWayBack.set(requestId, reply)
      return browser.send('Fetch.continueRequest', { requestId, interceptResponse: true })
    }
    if ('released' in reply) return reply.released.then(() => this.answer(browser, requestId, reply.reply))
    const body = Buffer.from(JSON.stringify({ msg: '', data: null, ...reply })).toString('base64')
    const responseHeaders = [{ name: 'content-type', value: 'application/json' }]
    return browser.send('Fetch.fulfillRequest', { requestId, responseCode: 200, responseHeaders, body })
  }

  private async bringBack(browser: CDPSession, requestId: string): Promise<unknown> {
    const fate = this.onTheWayBack.get(requestId)!
    this.onTheWayBack.delete(requestId)
    if (fate !== 'lost') await fate.released
    return this.answer(browser, requestId, fate === 'lost' ? 'offline' : undefined)
  }
}
