import type { CDPSession, Page } from 'playwright-core'

/** What changes the screen when it comes: even a picture can push a button away from under the finger. */
const awaited = new Set(['Document', 'Script', 'Stylesheet', 'Font', 'Image', 'Fetch', 'XHR'])

/** The files and answers that one window is waiting for. */
export class Traffic {
  /** How many there have been. */
  begun = 0
  private readonly open = new Map<string, { url: string; loaderId: string }>()
  private readonly held = new Set<string>()
  private readonly unanswered: RegExp[] = []

  private constructor(browser: CDPSession, mainFrame: string) {
    browser.on('Network.requestWillBeSent', ({ requestId, loaderId, frameId, type = '', request }) => {
      if (frameId !== mainFrame || !awaited.has(type)) return
      this.begun++
      this.open.set(requestId, { url: request.url, loaderId })
    })
    browser.on('Network.loadingFinished', ({ requestId }) => this.open.delete(requestId))
    browser.on('Network.loadingFailed', ({ requestId }) => this.open.delete(requestId))
    // Nothing more is heard of what the document before a reload had asked for.
    browser.on('Page.frameNavigated', ({ frame }) => {
      for (const [id, { loaderId }] of this.open) if (frame.id === mainFrame && loaderId !== frame.loaderId) this.open.delete(id)
    })
  }

  static async of(page: Page): Promise<Traffic> {
    const browser = await page.context().newCDPSession(page)
    const [{ frameTree }] = await Promise.all([browser.send('Page.getFrameTree'), browser.send('Page.enable'), browser.send('Network.enable')])
    return new Traffic(browser, frameTree.frame.id)
  }

  /** The addresses that are on their way, without those that the test holds back. */
  underWay(): string[] {
    const urls = [...this.open].filter(([id]) => !this.held.has(id)).map(([, { url }]) => url)
    return urls.filter(url => !this.unanswered.some(address => address.test(url)))
  }

  async holdBack(id: string, until: Promise<void>): Promise<void> {
    this.held.add(id)
    await until
    this.held.delete(id)
  }

  giveUp(address: RegExp): void {
    this.unanswered.push(address)
  }
}
