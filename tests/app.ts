import type { Page, Route } from 'playwright-core'
import { expect, inject, onTestFinished } from 'vitest'
import type { ApiKey } from '@/kavero/request/catalogue'
import type { StorageRecords } from '@/records/storage'
import { joinClock, moveClock } from './harness/clock'
import { secondsHeard } from './harness/devices'
import { Line, type Fields, type Reply } from './harness/line'
import { patience } from './harness/patience'
import { hostFor, newPhone, newWindow, type PhoneOptions } from './harness/phone'
import { Screen } from './harness/screen'
import { control, newWorld, person } from './harness/server'
import { Traffic } from './harness/traffic'

export { heldReply, lateReply, pagedReply, type HeldReply, type Reply } from './harness/line'
export { person }

export interface AppOptions extends PhoneOptions {
  /** What the phone remembers from earlier, besides that its owner knows the shop's privacy agreement. */
  storage?: Partial<StorageRecords>
  replies?: Partial<Record<ApiKey, Reply>>
  /** A real session of the sample server: true for zhangsan1, or another user's name. */
  signedIn?: boolean | string
  /** Sets the phone's clock, which `pass` moves. */
  now?: Date | string
  /** A new visit, which begins with the advert and the check for updates. Otherwise the person has been here a while. */
  freshStart?: boolean
  /** The `world` of another app: both people then meet on one server. */
  world?: string
  /** The world has the history that a visitor of the sample server finds, instead of a clean sheet. */
  livedIn?: boolean
  /** Sets the scene before the app starts. What a test does right after `openApp` races with the first page. */
  before?(app: App): Promise<unknown>
}

/** One person with the app open on a phone. What they do with eyes and fingers stands in harness/screen.ts. */
export class App extends Screen {
  readonly origin: string
  private readonly line: Line

  static async in(page: Page, world: string, phone: PhoneOptions): Promise<App> {
    return new App(page, await Traffic.of(page), world, phone)
  }

  private constructor(
    page: Page,
    traffic: Traffic,
    readonly world: string,
    private readonly phone: PhoneOptions,
  ) {
    super(page, traffic)
    this.origin = inject('origin').replace('127.0.0.1', hostFor(phone))
    this.line = new Line(page, traffic)
    onTestFinished(() => {
      if (this.errors.length) throw new Error(`The page failed:\n${this.errors.join('\n')}`)
    })
  }

  /** From now on the server answers this to the key; undefined hands it back to the sample server. */
  reply(key: ApiKey, reply: Reply | undefined): Promise<void> {
    return this.line.reply(key, reply)
  }

  /** From now on, whatever is asked at such an address stays on its way: for ever, or until `answer` lets it arrive. */
  async holdsUp(address: RegExp, answer: (route: Route) => unknown = () => {}): Promise<void> {
    this.traffic.giveUp(address)
    await this.page.route(address, answer)
  }

  /** The fields of each call so far, oldest first. */
  sent(key: ApiKey): Fields[] {
    return this.line.sent(key)
  }

  /** Waits until the key was called so many times, and answers with the fields of the last call. */
  async sends(key: ApiKey, times = 1): Promise<Fields> {
    await expect.poll(() => this.sent(key).length, { message: `calls of ${key}`, timeout: patience }).toBeGreaterThanOrEqual(times)
    await this.rests()
    return this.sent(key)[times - 1]!
  }

  /** What the app has sent over the socket with this path so far, oldest first. Without a path, to the chat gateway. */
  sentFrames(path = '/'): unknown[] {
    return this.line.sentFrames(path)
  }

  /** Waits until the app has sent a frame with these fields. */
  async sendsFrame(fields: Fields, path = '/'): Promise<void> {
    await expect.poll(() => this.sentFrames(path), { message: 'frames sent', timeout: patience }).toContainEqual(expect.objectContaining(fields))
  }

  /** Lets time go by, on the server and on every phone of this world. The first phone must be opened with `now`. */
  pass(seconds: number): Promise<void> {
    return this.act(async () => {
      if (this.phone.microphone) await this.letMicrophoneHear()
      await moveClock(this.world, seconds, 'runFor')
    })
  }

  /** Sound doesn't follow the clock: a minute that passes in no time would leave a recording with nothing in it. */
  private async letMicrophoneHear(): Promise<void> {
    const heard = () => this.page.evaluate(secondsHeard)
    const before = await heard()
    if (before !== undefined) await expect.poll(heard, { message: 'seconds of sound', timeout: patience }).toBeGreaterThan(before + 0.2)
  }

  /** The same for hours and days: the phones sleep through them, and each of their timers fires once at most. */
  skip(seconds: number): Promise<void> {
    return this.act(() => moveClock(this.world, seconds, 'fastForward'))
  }

  /** The code that the server has texted to this mobile last. */
  async smsCode(mobile: string): Promise<string> {
    let code = ''
    const arrives = async () => (code = (await this.control<{ code: string }>('sms', { mobile })).code)
    await expect.poll(arrives, { message: `a text message to ${mobile}`, timeout: patience }).not.toBe('')
    return code
  }

  /** What the phone remembers under this key, or null. */
  stored<Value = unknown>(key: string): Promise<Value> {
    return this.page.evaluate(name => JSON.parse(localStorage.getItem(name) ?? 'null'), key)
  }

  /** Sets the scene on the server's side: see the `controls` of the sample server's domains. */
  control<Data>(path: string, fields: Fields = {}): Promise<Data> {
    return control(this.world, path, fields)
  }

  /** Somebody in this world who needs no screen. */
  person(username: string) {
    return person(username, this.world)
  }

  /** The app once more on the same phone: the two windows share what is stored. */
  async secondWindow(route = ''): Promise<App> {
    const page = await newWindow(this.page.context(), { entries: [], isVisiting: true }, this.phone)
    return start(await App.in(page, this.world, this.phone), route)
  }

  /** The phone puts this window to sleep, as it does with a forgotten one. Answers with the way to wake it. */
  async fallAsleep(): Promise<() => Promise<void>> {
    const script = await this.page.context().newCDPSession(this.page)
    await script.send('Debugger.enable')
    await script.send('Debugger.pause')
    return async () => {
      await script.send('Debugger.resume')
      await script.detach()
    }
  }
}

async function start(app: App, route: string): Promise<App> {
  await app.page.goto(`${app.origin}/${route && `#${route}`}`, { waitUntil: 'commit' })
  return app
}

async function setScene(world: string, { livedIn, signedIn }: AppOptions): Promise<Partial<StorageRecords>> {
  if (livedIn) await control(world, 'seed')
  if (!signedIn) return {}
  const { token, call } = await person(signedIn === true ? 'zhangsan1' : signedIn, world)
  return { token, isLogin: true, userInfo: await call('user.info') }
}

/** Opens the app on a fresh phone, at a page such as "/pages/goods/detail?id=25". It closes by itself after the test. */
export async function openApp(route = '', options: AppOptions = {}): Promise<App> {
  const { storage, replies = {}, now, freshStart = false, world = newWorld() } = options
  const [phone, session] = await Promise.all([newPhone(world, options), setScene(world, options)])
  onTestFinished(() => phone.close())
  const stored = Object.entries({ privacySeen: true, ...session, ...storage })
  const entries = stored.map(([key, value]) => [key, JSON.stringify(value)] as const)
  const app = await App.in(await newWindow(phone, { entries, isVisiting: !freshStart }, options), world, options)
  for (const [key, reply] of Object.entries(replies)) await app.reply(key as ApiKey, reply)
  await joinClock(phone, world, now)
  await options.before?.(app)
  return start(app, route)
}
