import { getStorage, setStorage } from './storage'

export const devicePlatform = (): 'android' | 'ios' => (/android/i.test(navigator.userAgent) ? 'android' : 'ios')

/** The person asked the browser to spend as little data as possible. */
export const savesData = (): boolean => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData ?? false

/** Where the app itself is served from. */
export const appOrigin = (): string => (typeof location === 'undefined' ? 'http://localhost' : location.origin)

/** On plain http, browsers give a page no position, camera, microphone or signatures. */
export const isPlainHttp = (): boolean => globalThis.isSecureContext === false

/** Tells this phone from others. A browser has no such name: it gets one by chance, and keeps it. */
export function deviceId(): string {
  const id = getStorage('device_id') ?? crypto.getRandomValues(new Uint32Array(4)).join('')
  setStorage('device_id', id)
  return id
}

export interface SystemInfo {
  platform: 'android' | 'ios'
  system: string
  windowWidth: number
  windowHeight: number
  pixelRatio: number
  language: string
  safeTop: number
  safeBottom: number
}

function inset(name: '--safe-top' | '--safe-bottom'): number {
  return Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue(name)) || 0
}

export function systemInfo(): SystemInfo {
  return {
    platform: devicePlatform(),
    system: navigator.userAgent,
    windowWidth: Math.min(innerWidth, 480),
    windowHeight: innerHeight,
    pixelRatio: devicePixelRatio,
    language: navigator.language,
    safeTop: inset('--safe-top'),
    safeBottom: inset('--safe-bottom'),
  }
}

/** The older way, which needs no https: it copies what is selected. */
function copyBySelection(text: string): boolean {
  const selection = getSelection()
  const before = selection?.rangeCount ? selection.getRangeAt(0) : undefined
  const holder = document.body.appendChild(document.createElement('pre'))
  holder.textContent = text
  holder.style.cssText = 'position: fixed; opacity: 0; -webkit-user-select: text; user-select: text'
  const asPlainText = (event: ClipboardEvent): void => {
    event.clipboardData?.setData('text/plain', text)
    if (event.clipboardData) event.preventDefault()
  }
  selection?.selectAllChildren(holder)
  document.addEventListener('copy', asPlainText)
  const isCopied = document.execCommand('copy')
  document.removeEventListener('copy', asPlainText)
  holder.remove()
  selection?.removeAllRanges()
  if (before) selection?.addRange(before)
  return isCopied
}

export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/** Browsers let an app shake the phone only after the first tap, and complain about each earlier try. */
export function vibrate(milliseconds: number): void {
  if (navigator.userActivation?.hasBeenActive !== false) navigator.vibrate?.(milliseconds)
}

/** The number on the app's icon; 0 takes it away. Browsers that can't show one stay silent. */
export function setBadgeNumber(count: number): void {
  void navigator.setAppBadge?.(count).catch(() => {})
}

export function hideKeyboard(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

export function dial(number: string): void {
  location.href = `tel:${number.replace(/[^\d+*#,]/g, '')}`
}

/** Only web addresses are ever opened: no scripts, no other apps. */
export function isWebAddress(address: string): boolean {
  return /^https?:\/\//i.test(address) && URL.canParse(address)
}

/** Opens an address outside the app. */
export function openAddress(address: string): boolean {
  if (!isWebAddress(address)) return false
  window.open(address, '_blank', 'noopener,noreferrer')
  return true
}

/** For the update prompt alone: opens an app store, too. */
export function openStore(address: string): void {
  if (/^(market|itms-apps):\/\//i.test(address)) location.assign(address)
  else openAddress(address)
}

/** Leaves the app for an address, which may lead back to it. */
export function leaveForAddress(address: string): boolean {
  if (!isWebAddress(address)) return false
  location.assign(address)
  return true
}

/**
 * A picture's file. Some storages let a site read a picture only when they are told its name, as an <img> doesn't: what the browser
 * has kept from that is no use here, and the picture must come anew.
 */
export async function fetchPicture(address: string): Promise<Blob> {
  const answer = await fetch(address).catch(() => fetch(address, { cache: 'reload' }))
  if (!answer.ok) throw new Error(`picture not found: ${answer.status}`)
  return answer.blob()
}

/** Hands a picture to the person's downloads, the album of a browser. */
export async function savePicture(address: string): Promise<void> {
  const picture = await fetchPicture(address)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = `tovami-${Date.now()}.${picture.type.split('/')[1]?.replace(/\+.*/, '') ?? 'png'}`
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000)
}
