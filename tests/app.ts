import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import { chromium, type Browser, type BrowserContext, type Locator, type Page, type Request, type Route } from 'playwright-core'
import { expect, inject, onTestFinished } from 'vitest'
import { chromiumOptions } from '../scripts/chromium.mjs'
import { catalogue, type ApiKey } from '@/kavero/request/catalogue'
import type { StorageRecords } from '@/records/storage'

type Fields = Record<string, unknown>
type Body = { code: number; msg?: string; data?: unknown }

/** The server's answer to a key: a reply, a function of the fields, no answer at all, or one that waits. */
export type Reply = Body | ((fields: Fields) => Body) | 'offline' | HeldReply

export interface HeldReply {
  released: Promise<void>
  release(): void
  /** Missing: the sample server answers. */
  reply?: Body
}

/** A reply that stays out until `release()`, to see what the page does in the meantime. */
export function heldReply(reply?: Body): HeldReply {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  return { released, release, reply }
}

export interface AppOptions {
  /** What the phone remembers from earlier, besides that its owner knows the shop's privacy agreement. */
  storage?: Partial<StorageRecords>
  replies?: Partial<Record<ApiKey, Reply>>
  /** A real session of the sample server: true for zhangsan1, or another user's name. */
  signedIn?: boolean | string
  /** Sets the phone's clock, which `pass` moves. */
  now?: Date | string
  /** The phone runs Android. */
  android?: boolean
  /** Where the phone is. Without it the person doesn't let the app know. */
  position?: { latitude: number; longitude: number }
  /** A new visit, which begins with the advert and the check for updates. Otherwise the person has been here a while. */
  freshStart?: boolean
  /** The `world` of another app: both people then meet on one server. */
  world?: string
}

// Generous: only a test that fails waits this long, and a busy machine must not fail one.
const patience = 8000
const apiPath = '/norvic/'
const redDot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGP4z8DwHwAFAAH/iZk9HQAAAABJRU5ErkJggg==',
  'base64',
)

/** One for each worker: a browser shared by all would hold them up. */
let sharedBrowser: Promise<Browser> | undefined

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

async function openSession(origin: string, world: string, username: string): Promise<Partial<StorageRecords>> {
  const headers = { cookie: `world=${world}`, 'content-type': 'application/json' }
  const session = await fetch(`${origin}/sample/session`, { method: 'POST', headers, body: JSON.stringify({ username }) })
  const { data } = (await session.json()) as { data: { token: string } | null }
  if (!data) throw new Error(`The sample server knows no user ${username}`)
  const reply = await fetch(`${origin}${apiPath}${catalogue['user.info'].url}`, { headers: { ...headers, token: data.token } })
  const user = (await reply.json()) as { data: StorageRecords['userInfo'] }
  return { token: data.token, isLogin: true, userInfo: user.data }
}

/** Runs in the browser: everything that a person could read now. */
function readScreen(): string {
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')]
  const typed = fields.filter(field => field.checkVisibility({ visibilityProperty: true })).map(field => field.value || field.placeholder)
  return [document.body.innerText, ...typed].join('\n')
}

interface Place {
  x: number
  y: number
}

/**
 * Runs in the browser: the middle of the first element that a finger can reach, so not one that lies under a dialog.
 * Brings it into view first, as a person would.
 */
function findPlace(elements: Element[]): Place | undefined {
  for (const element of elements) {
    const before = element.getBoundingClientRect()
    if (before.bottom > innerHeight || before.top < 0 || before.right > innerWidth || before.left < 0) {
      element.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
    }
    const { left, top, width, height } = element.getBoundingClientRect()
    const place = { x: left + width / 2, y: top + height / 2 }
    const hit = document.elementFromPoint(place.x, place.y)
    if (hit && (element.contains(hit) || hit.contains(element))) {
      // Tests are fast: two taps of theirs must not count as one double tap.
      document.body.dispatchEvent(new MouseEvent('click', { detail: 1 }))
      return place
    }
  }
  return undefined
}

/** One person with the app open on a phone. */
export class App {
  /** Uncaught errors. What is left here when the test ends fails it. */
  readonly errors: string[] = []
  private readonly calls: { address: string; fields: Fields }[] = []
  private readonly replies = new Map<string, Reply>()
  private replacing = false

  constructor(
    readonly page: Page,
    readonly origin: string,
    readonly world: string,
  ) {
    page.on('pageerror', error => this.errors.push(error.stack ?? String(error)))
    page.on('console', message => {
      // Requests that fail on purpose are no fault of the page.
      if (message.type() === 'error' && !/^(Failed to load resource|WebSocket connection)/.test(message.text())) this.errors.push(message.text())
    })
    page.on('request', request => {
      const address = addressCalled(request)
      if (address) this.calls.push({ address, fields: fieldsOf(request) })
    })
  }

  /** From now on the server answers this to the key; undefined hands it back to the sample server. */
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
    const request = route.request()
    let reply = this.replies.get(addressCalled(request) ?? '')
    if (typeof reply === 'object' && 'released' in reply) {
      await reply.released
      reply = reply.reply
    }
    // The page may be gone by now.
    if (!reply) return route.fallback().catch(() => {})
    if (reply === 'offline') return route.abort().catch(() => {})
    const body = typeof reply === 'function' ? reply(fieldsOf(request)) : reply
    await route.fulfill({ json: { msg: '', data: null, ...body } }).catch(() => {})
  }

  /** The fields of each call so far, oldest first. */
  sent(key: ApiKey): Fields[] {
    return this.calls.filter(call => call.address === addressOf(key)).map(call => call.fields)
  }

  /** Waits until the key was called so many times, and answers with the fields of the last call. */
  async sends(key: ApiKey, times = 1): Promise<Fields> {
    await expect.poll(() => this.sent(key).length, { message: `calls of ${key}`, timeout: patience }).toBeGreaterThanOrEqual(times)
    return this.sent(key)[times - 1]!
  }

  /** A text as it stands on the screen, or a CSS selector such as ".row button". */
  find(target: string): Locator {
    return /^[.#]|^\[[a-z]/.test(target) ? this.page.locator(target) : this.page.getByText(target, { exact: true })
  }

  /** Touches the first such text (or aria-label, or selector) that nothing covers, once it stands still. */
  async tap(target: string): Promise<void> {
    const named = this.find(target).or(this.page.getByLabel(target, { exact: true })).filter({ visible: true })
    const deadline = Date.now() + patience
    let before: Place | undefined
    let place = await named.evaluateAll(findPlace)
    for (let pause = 10; !place || place.x !== before?.x || place.y !== before.y; pause = Math.min(pause * 1.5, 100)) {
      if (Date.now() > deadline) throw await this.unlike(`“${target}” can't be tapped`)
      await sleep(pause)
      before = place
      place = await named.evaluateAll(findPlace)
    }
    await this.page.touchscreen.tap(place.x, place.y)
    await this.settle()
  }

  /** A person sees what a tap has done before they do the next thing. */
  private async settle(): Promise<void> {
    const shown = this.page.evaluate(() => new Promise<void>(resolve => requestAnimationFrame(() => setTimeout(resolve))))
    // Frames stand still with the phone's clock, and the tap may have led away from the document.
    await Promise.race([shown.catch(() => {}), sleep(50)])
  }

  /** Fills in the field with this placeholder, label or selector. */
  async type(field: string, text: string): Promise<void> {
    const { page } = this
    const fields = page.getByPlaceholder(field).or(page.getByLabel(field)).or(page.locator(/^[.#[]/.test(field) ? field : 'no-such-tag'))
    await fields.filter({ visible: true }).first().fill(text, { timeout: patience })
  }

  /** Taps what asks for pictures, and chooses so many. */
  async choosePictures(target: string, count = 1): Promise<void> {
    const chooser = this.page.waitForEvent('filechooser')
    await this.tap(target)
    const files = Array.from({ length: count }, (_, place) => ({ name: `${place + 1}.png`, mimeType: 'image/png', buffer: redDot }))
    await (await chooser).setFiles(files)
  }

  /** Waits until the screen shows the text; line breaks and gaps don't matter. */
  async sees(text: string): Promise<void> {
    if (!(await this.waitForText(text, true))) throw await this.unlike(`“${text}” doesn't show`)
  }

  async seesNot(text: string): Promise<void> {
    if (!(await this.waitForText(text, false))) throw await this.unlike(`“${text}” still shows`)
  }

  private async waitForText(text: string, shown: boolean): Promise<boolean> {
    const bare = (value: string) => value.replace(/\s+/g, '')
    const deadline = Date.now() + patience
    for (let pause = 10; bare(await this.screen()).includes(bare(text)) !== shown; pause = Math.min(pause * 1.5, 100)) {
      if (Date.now() > deadline) return false
      await sleep(pause)
    }
    return true
  }

  /** Everything that a person could read now. */
  screen(): Promise<string> {
    return this.page.evaluate(readScreen)
  }

  private async unlike(message: string): Promise<Error> {
    const error = new Error([`${message} on ${this.route()}. The screen shows:`, await this.screen(), ...this.errors].join('\n'))
    Error.captureStackTrace(error, this.tap)
    return error
  }

  /** The page in front, with its query as it stands in the address. */
  route(): string {
    return new URL(this.page.url()).hash.slice(1)
  }

  /** Waits until the page in front is this one; its query counts only when you give one. */
  async arrives(route: string): Promise<void> {
    const reached = () => (route.includes('?') ? this.route() : this.route().split('?')[0])
    await expect.poll(reached, { message: 'the page in front', timeout: patience }).toBe(route)
    // The address changes first, the screen a moment later.
    await this.page.locator(`[data-route="${route.split('?')[0]}"]:not(.hidden)`).last().waitFor({ state: 'attached' })
  }

  /** Opens one more page on top, like a link to it does. */
  async open(route: string): Promise<void> {
    await this.page.evaluate(address => void (location.hash = address), route)
    await this.arrives(route)
  }

  /** The phone's back button. */
  async back(): Promise<void> {
    await this.page.evaluate(() => history.back())
  }

  /** Pulls the page down from its top to refresh it. */
  async pullDown(): Promise<void> {
    await this.drag({ x: 195, y: 200 }, { x: 195, y: 440 })
  }

  /** Moves a finger over the screen. */
  async drag(from: { x: number; y: number }, to: { x: number; y: number }): Promise<void> {
    const phone = await this.page.context().newCDPSession(this.page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
      phone.send('Input.dispatchTouchEvent', { type, touchPoints })
    await touch('touchStart', [from])
    for (const part of [0.1, 0.4, 0.7, 1]) {
      await touch('touchMove', [{ x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part }])
    }
    await touch('touchEnd', [])
    await phone.detach()
  }

  /** Scrolls the page in front to its end, where a list fetches its next page. */
  async scrollToEnd(): Promise<void> {
    await this.page.evaluate(() => {
      const boxes = [...document.querySelectorAll('[data-route] .scroll-box')]
      const box = boxes.findLast(element => element.checkVisibility({ visibilityProperty: true }))
      box?.scrollTo({ top: box.scrollHeight, behavior: 'instant' })
    })
  }

  /** Lets time go by, on the phone (opened with `now`) and on the server. */
  async pass(seconds: number): Promise<void> {
    await this.control('clock', { seconds })
    await this.page.clock.runFor(seconds * 1000)
  }

  /** The code that the server has texted to this mobile last. */
  async smsCode(mobile: string): Promise<string> {
    let code = ''
    const arrives = async () => (code = (await this.control<{ code: string }>('sms', { mobile })).code)
    await expect.poll(arrives, { message: `a text message to ${mobile}`, timeout: patience }).not.toBe('')
    return code
  }

  /** Sets the scene on the server's side: see sample-server/control.ts. */
  async control<T>(path: string, fields: Fields = {}): Promise<T> {
    const reply = await fetch(`${this.origin}/sample/${path}`, {
      method: 'POST',
      headers: { cookie: `world=${this.world}`, 'content-type': 'application/json' },
      body: JSON.stringify(fields),
    })
    return ((await reply.json()) as { data: T }).data
  }
}

async function newPhone(world: string, { android, position }: AppOptions): Promise<BrowserContext> {
  const browser = await (sharedBrowser ??= chromium.launch(chromiumOptions()))
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    userAgent: android ? 'Mozilla/5.0 (Linux; Android 14) Mobile' : undefined,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
    geolocation: position,
    permissions: position && ['geolocation'],
    storageState: {
      origins: [],
      cookies: [
        { name: 'world', value: world, domain: '127.0.0.1', path: '/', expires: -1, httpOnly: false, secure: false, sameSite: 'Lax' },
      ],
    },
  })
  context.setDefaultTimeout(patience)
  return context
}

/** Opens the app on a fresh phone, at a page such as "/pages/goods/detail?id=25". It closes by itself after the test. */
export async function openApp(route = '', options: AppOptions = {}): Promise<App> {
  const { storage, replies = {}, signedIn, now, freshStart = false, world = randomUUID() } = options
  const origin = inject('origin')
  const [context, session] = await Promise.all([
    newPhone(world, options),
    signedIn ? openSession(origin, world, signedIn === true ? 'zhangsan1' : signedIn) : {},
  ])
  const app = new App(await context.newPage(), origin, world)
  onTestFinished(async () => {
    await context.close()
    if (app.errors.length) throw new Error(`The page failed:\n${app.errors.join('\n')}`)
  })

  const kept = Object.entries({ privacySeen: true, ...session, ...storage }).map(([key, value]) => [key, JSON.stringify(value)] as const)
  await app.page.addInitScript(({ entries, isVisiting }) => {
    // Only the first time: a reload finds what the app has written since.
    if (window !== top) return
    // This phone saves data: it fetches no page that nobody opens, which would slow the tests beside this one.
    Object.defineProperty(navigator, 'connection', { value: { saveData: true } })
    if (sessionStorage.getItem('seeded')) return
    sessionStorage.setItem('seeded', 'yes')
    if (isVisiting) sessionStorage.setItem('visiting', 'yes')
    for (const [key, value] of entries) localStorage.setItem(key, value)
  }, { entries: kept, isVisiting: !freshStart })
  for (const [key, reply] of Object.entries(replies)) await app.reply(key as ApiKey, reply)
  if (now) await app.page.clock.install({ time: now })
  await app.page.goto(`${origin}/${route && `#${route}`}`, { waitUntil: 'commit' })
  return app
}
