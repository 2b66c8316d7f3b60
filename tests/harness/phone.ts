import { chromium, type Browser, type BrowserContext, type Page } from 'playwright-core'
import encodeQR from 'qr'
import { chromiumOptions } from '../../scripts/chromium.mjs'
import { pretendDevices } from './devices'
import { openEyes } from './eyes'
import { makeOlder } from './older-phone'
import { patience } from './patience'

export interface PhoneOptions {
  /** The phone runs Android. */
  android?: boolean
  /** It has none of the functions that iOS 15.0 or Chrome 90 lacks. */
  older?: boolean
  /** Where the phone is. Without it the person doesn't let the app know. */
  position?: { latitude: number; longitude: number }
  /** 390 × 844 unless it is given. */
  screen?: { width: number; height: number }
  /** The text size that the person has set: 2 is twice the usual. */
  textScale?: number
  /** The person lets the app listen, and it hears a tone. */
  microphone?: boolean
  /** The person lets the app look: at a white wall, or at the QR code of this text. */
  camera?: boolean | string
  /** The phone fetches all pages ahead, as most do. Otherwise it saves data, which spares the tests beside this one. */
  fetchesAhead?: boolean
  /** The phone reaches the app as another device of the network would: on plain http, which no browser holds for secure. */
  plainHttp?: boolean
}

/** An address that is kept free for examples. The tests' browsers find this machine under it. */
const inTheNetwork = '192.0.2.1'

export const hostFor = ({ plainHttp }: PhoneOptions): string => (plainHttp ? inTheNetwork : '127.0.0.1')

/** `hosts` leads each name to another address, as in `{ '*.example.com': '127.0.0.1:8080' }`. */
export function launchBrowser(hosts: Record<string, string>): Promise<Browser> {
  const options = chromiumOptions()
  const rules = Object.entries(hosts).map(([name, address]) => `MAP ${name} ${address}`)
  const launch = () => chromium.launch({ ...options, args: [...options.args, `--host-resolver-rules=${rules.join(',')}`] })
  // Once in a long while Chromium crashes as it starts.
  return launch().catch(launch)
}

/** One for each worker: a browser shared by all would hold them up. */
let sharedBrowser: Promise<Browser> | undefined

async function launchShared(): Promise<Browser> {
  const browser = await launchBrowser({ [inTheNetwork]: '127.0.0.1' })
  // One that has crashed must not fail every later test of the worker.
  return browser.on('disconnected', () => (sharedBrowser = undefined))
}

export async function newPhone(world: string, options: PhoneOptions, ownBrowser?: Browser): Promise<BrowserContext> {
  const { android, position, screen = { width: 390, height: 844 }, microphone = false, camera } = options
  const browser = ownBrowser ?? (await (sharedBrowser ??= launchShared()))
  const context = await browser.newContext({
    viewport: screen,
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
        { name: 'world', value: world, domain: hostFor(options), path: '/', expires: -1, httpOnly: false, secure: false, sameSite: 'Lax' },
      ],
    },
  })
  context.setDefaultTimeout(patience)
  await context.addInitScript(openEyes)
  if (options.older) await makeOlder(context)
  if (microphone || camera) {
    const sight = typeof camera === 'string' ? encodeQR(camera, 'raw') : camera ? [] : undefined
    await context.addInitScript(pretendDevices, { hasMicrophone: microphone, sight })
  }
  return context
}

interface Memory {
  /** What the phone has stored, as texts by their keys. */
  entries: (readonly [string, string])[]
  isVisiting: boolean
}

/** Runs in the browser, before the app. */
function prepareWindow({ entries, isVisiting }: Memory): void {
  if (window !== top) return
  // Only the first time: a reload finds what the app has written since.
  if (sessionStorage.getItem('seeded')) return
  sessionStorage.setItem('seeded', 'yes')
  if (isVisiting) sessionStorage.setItem('visiting', 'yes')
  for (const [key, value] of entries) localStorage.setItem(key, value)
}

export async function newWindow(phone: BrowserContext, memory: Memory, { textScale, fetchesAhead }: PhoneOptions): Promise<Page> {
  const page = await phone.newPage()
  await page.addInitScript(prepareWindow, memory)
  if (!fetchesAhead) await page.addInitScript(() => void Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
  if (textScale) {
    const settings = await phone.newCDPSession(page)
    await settings.send('Page.enable')
    await settings.send('Page.setFontSizes', { fontSizes: { standard: Math.round(16 * textScale) } })
  }
  return page
}
