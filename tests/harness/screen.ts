import { setTimeout as sleep } from 'node:timers/promises'
import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { findPlace, readScreen, standsStill, type Place } from './eyes'
import { patience } from './patience'
import type { Traffic } from './traffic'

const longPressTime = 700
const redDot = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGP4z8DwHwAFAAH/iZk9HQAAAABJRU5ErkJggg==',
  'base64',
)

/** A finger that rests on the screen. */
interface Finger {
  /** By so many pixels: `{ y: -120 }` slides up. */
  move(by: Partial<Place>): Promise<void>
  release(): Promise<void>
  /** The phone takes the touch away, as for an incoming call. */
  cancel(): Promise<void>
}

interface ChosenFile {
  name: string
  type: string
  content: string | Uint8Array
}

/** What a person does with eyes and fingers. */
export class Screen {
  /** Uncaught errors. What is left here when the test ends fails it. */
  readonly errors: string[] = []

  constructor(
    readonly page: Page,
    protected readonly traffic: Traffic,
  ) {
    page.on('pageerror', error => this.errors.push(error.stack ?? String(error)))
    page.on('console', message => {
      // Requests that fail on purpose are no fault of the page.
      const isRequest = /^(Failed to load resource|WebSocket connection)/.test(message.text())
      if (message.type() === 'error' && !isRequest) this.errors.push(message.text())
    })
  }

  /** A text as it stands on the screen, or a CSS selector such as ".row button". */
  find(target: string): Locator {
    return /^[.#]|^\[[a-z]/.test(target) ? this.page.locator(target) : this.page.getByText(target, { exact: true })
  }

  /** Touches the first such text (or aria-label, or selector) that nothing covers, once it stands still. */
  async tap(target: string): Promise<void> {
    const { x, y } = await this.placeOf(target)
    await this.page.touchscreen.tap(x, y)
    await this.rests()
  }

  /** Puts a finger on something, and leaves it there. */
  async hold(target: string | Place): Promise<Finger> {
    await this.rests()
    let place = typeof target === 'string' ? await this.placeOf(target) : target
    const phone = await this.page.context().newCDPSession(this.page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', touchPoints: Place[]) =>
      phone.send('Input.dispatchTouchEvent', { type, touchPoints })
    const lift = async (type: 'touchEnd' | 'touchCancel'): Promise<void> => {
      await touch(type, [])
      await phone.detach()
      await this.rests()
    }
    await touch('touchStart', [place])
    return {
      async move({ x = 0, y = 0 }) {
        const from = place
        for (const part of [0.1, 0.4, 0.7, 1]) await touch('touchMove', [(place = { x: from.x + x * part, y: from.y + y * part })])
      },
      release: () => lift('touchEnd'),
      cancel: () => lift('touchCancel'),
    }
  }

  async longPress(target: string): Promise<void> {
    const finger = await this.hold(target)
    // On the page's own timers: however busy the machine, the one that waits for a long press comes before.
    await this.page.evaluate(time => new Promise(resolve => setTimeout(resolve, time)), longPressTime)
    await finger.release()
  }

  /** Moves a finger over the screen. */
  async drag(from: Place, to: Place): Promise<void> {
    const finger = await this.hold(from)
    await finger.move({ x: to.x - from.x, y: to.y - from.y })
    await finger.release()
  }

  /** Pulls the page down from its top to refresh it. */
  async pullDown(): Promise<void> {
    await this.drag({ x: 195, y: 200 }, { x: 195, y: 440 })
  }

  private async placeOf(target: string): Promise<Place> {
    const named = this.find(target).or(this.page.getByLabel(target, { exact: true })).filter({ visible: true })
    const deadline = Date.now() + patience
    for (let pause = 10; Date.now() < deadline; pause = Math.min(pause * 1.5, 100)) {
      const before = await named.evaluateAll(findPlace)
      await (before ? this.rests() : sleep(pause))
      const place = before && (await named.evaluateAll(findPlace))
      if (place && place.x === before.x && place.y === before.y) return place
    }
    throw await this.unlike(`“${target}” can't be tapped`)
  }

  /**
   * Waits until all files and answers are here, except those that the test holds back, and what they brought stands still.
   * Each step here does so, as a person would: a test needs it only after something done through `page`.
   */
  async rests(): Promise<void> {
    const { traffic } = this
    const deadline = Date.now() + patience
    while (Date.now() < deadline) {
      const { begun } = traffic
      if (traffic.underWay().length) await sleep(4)
      else if ((await this.isDrawn()) && traffic.begun === begun && !traffic.underWay().length) return
    }
    throw await this.unlike(`The app still waits for ${traffic.underWay().join(', ')}`)
  }

  /** False when the document has given way to another one meanwhile. */
  private async isDrawn(): Promise<boolean> {
    // An installed browser hardly draws a window behind another one.
    if (this.page.context().pages().length > 1) await this.page.bringToFront()
    return this.page.evaluate(standsStill).then(
      () => true,
      () => this.page.isClosed(),
    )
  }

  /** Does something in a page at rest, and lets it come to rest again. */
  protected async act(action: () => Promise<unknown>): Promise<void> {
    await this.rests()
    await this.page.evaluate(() => void (eyes.toasts = []))
    await action()
    await this.rests()
  }

  /** Fills in the field with this placeholder, label or selector. */
  async type(field: string, text: string): Promise<void> {
    const { page } = this
    const fields = page.getByPlaceholder(field).or(page.getByLabel(field)).or(page.locator(/^[.#[]/.test(field) ? field : 'no-such-tag'))
    const box = fields.filter({ visible: true }).first()
    await box.waitFor()
    await this.act(() => box.fill(text))
  }

  /**
   * Types into the field in front with a keyboard that underlines a word until it is finished: "n", "ni" are two letters.
   * Answers with the way to finish it, as it stands or as another word.
   */
  async underline(...letters: string[]): Promise<(chosen?: string) => Promise<void>> {
    const keyboard = await this.page.context().newCDPSession(this.page)
    for (const text of letters) {
      const caret = text.length
      await this.act(() => keyboard.send('Input.imeSetComposition', { text, selectionStart: caret, selectionEnd: caret }))
    }
    return (text = letters.at(-1)!) => this.act(() => keyboard.send('Input.insertText', { text }))
  }

  /** Taps what asks for files, and chooses these. */
  async chooseFiles(target: string, ...files: ChosenFile[]): Promise<void> {
    const chooser = this.page.waitForEvent('filechooser')
    await this.tap(target)
    await (await chooser).setFiles(files.map(({ name, type, content }) => ({ name, mimeType: type, buffer: Buffer.from(content) })))
  }

  /** Taps what asks for pictures, and chooses so many. */
  choosePictures(target: string, count = 1): Promise<void> {
    const files = Array.from({ length: count }, (_, place) => ({ name: `${place + 1}.png`, type: 'image/png', content: redDot }))
    return this.chooseFiles(target, ...files)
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
    const look = () => this.page.evaluate(readScreen, shown)
    const deadline = Date.now() + patience
    for (let pause = 10; bare(await look()).includes(bare(text)) !== shown; pause = Math.min(pause * 1.5, 100)) {
      if (Date.now() > deadline) return false
      await sleep(pause)
    }
    await this.rests()
    return true
  }

  /** Everything that a person could read now. */
  screen(): Promise<string> {
    return this.page.evaluate(readScreen, false)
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
    await this.rests()
  }

  /** Opens one more page on top, like a link to it does. */
  async open(route: string): Promise<void> {
    await this.rests()
    await this.page.evaluate(address => void (location.hash = address), route)
    await this.arrives(route)
  }

  /** The phone's back button. */
  async back(): Promise<void> {
    // The browser takes its time to go back, and says so when it has.
    const goBack = () =>
      new Promise(resolve => {
        addEventListener('popstate', resolve, { once: true })
        history.back()
      })
    // Back may lead out of the app.
    await this.act(() => this.page.evaluate(goBack).catch(() => {}))
  }

  /**
   * The same with the browser's own button, so many times in a row. It passes the entries of an app that adds them by itself. To the
   * browser each script that a test runs is a touch, so here is none: what shows in between can't be read.
   */
  async pressBack(times: number): Promise<void> {
    const phone = await this.page.context().newCDPSession(this.page)
    for (let press = 0; press < times; press++) {
      const moved = this.page.waitForEvent('framenavigated')
      await phone.send('Input.dispatchMouseEvent', { type: 'mouseReleased', button: 'back', x: 0, y: 0 })
      await moved
      // Answered once the page has done what it does then.
      await phone.send('Page.getLayoutMetrics')
    }
    await phone.detach()
  }

  /** Takes a call, pays in another app or reads a message, and comes back. */
  async looksElsewhere(): Promise<void> {
    const leaveAndReturn = () => {
      for (const hidden of [true, false]) {
        Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }
    }
    await this.act(() => this.page.evaluate(leaveAndReturn))
  }

  /** Reloads the window, and waits until the same page stands again. */
  async reload(): Promise<void> {
    await this.rests()
    const [route = ''] = this.route().split('?')
    await this.page.reload({ waitUntil: 'commit' })
    await this.arrives(route)
  }

  /** Scrolls the page in front to its end, where a list fetches its next page. */
  async scrollToEnd(): Promise<void> {
    const scroll = () => {
      const boxes = [...document.querySelectorAll('[data-route] .scroll-box')]
      const box = boxes.findLast(element => element.checkVisibility({ visibilityProperty: true }))
      box?.scrollTo({ top: box.scrollHeight, behavior: 'instant' })
    }
    await this.act(() => this.page.evaluate(scroll))
  }
}
