import { savePicture } from '@/runtime/device/device'
import { showToast } from '@/runtime/screen/feedback'
import { navigateBack, navigateTo, pageStack, switchTab } from '@/runtime/stack/pages'

// Everything this module exports is a name that every template reaches.
export * from './decimal'
export { timeAgo, timeFilter } from './time'

/** A figure that isn't known, yet or at all, is a dash. */
export const $orDash = (figure: string | number | null | undefined): string | number => (figure === '' ? '--' : (figure ?? '--'))

/** Opens a page on top; "./income" is the neighbour of the page in front. */
export function $navTo(url: string): Promise<boolean> {
  if (!url.startsWith('.')) return navigateTo(url)
  const scheme = 'page:'
  return navigateTo(new URL(url, scheme + (pageStack().at(-1)?.route ?? '/')).href.slice(scheme.length))
}

export const $navBack = (pages = 1): void => navigateBack(pages || 1)

export const $tabTo = (url: string): Promise<boolean> => switchTab(url)

let isClicked = false

/** One tap in two seconds, across the whole app. */
export function $noMultipleClicks<T>(handler: (argument?: T) => unknown, argument?: T): void {
  if (isClicked) {
    showToast('请稍后点击')
    return
  }
  isClicked = true
  setTimeout(() => (isClicked = false), 2000)
  if (argument === undefined || argument === '') handler()
  else handler(argument)
}

/** Saves a picture that came as Base64 text. */
export async function $saveHeadImgFile(picture: string): Promise<void> {
  const address = picture.startsWith('data:') ? picture : `data:image/png;base64,${picture}`
  if (!/^data:image\/[\w+.-]+;base64,[A-Za-z\d+/\s]+=*\s*$/.test(address)) {
    showToast('加载图片失败')
    return
  }
  try {
    await savePicture(address)
    showToast('保存成功')
  } catch {
    showToast('保存图片失败')
  }
}

/** Many number pads have a comma for the point, and a Chinese keyboard has "，" and "。". In "1,234" it parts thousands. */
export const withPoint = (text: string): string => text.replace(/^([^.]*)[,，。](\d{0,2})$/, '$1.$2')

/** Cleans what is typed into an amount field, character by character as it grows. */
export function $oninput(text: number | string, decimals = 0): string {
  const amount = withPoint(String(text))
    .replace(/[^\d.]/g, '')
    .replace(/^00/, '0.')
    .replace(/^\./, '0.')
    .replace(/^0(?=\d)/, '')
  const [whole = '', ...rest] = amount.split('.')
  return rest.length && decimals > 0 ? `${whole}.${rest.join('').slice(0, decimals)}` : whole
}

/** Hides the middle of a name, a number or an address. */
export function plusXing(text: string, head: number, tail: number): string {
  return `${text.slice(0, head)}****${text.slice(Math.max(0, text.length - tail))}`
}

/** The characters as people see them: one emoji can be several for a computer. */
export const charactersOf = (text: string): string[] => Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)

export function FilterTextMaxLength(text: string | null | undefined, max = 10): string {
  const characters = charactersOf(text ?? '')
  return characters.length > max ? `${characters.slice(0, max).join('')}...` : (text ?? '')
}
