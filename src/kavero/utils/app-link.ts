import { notFoundPage, resolveTarget, type RouterTarget } from '@/router/resolve'
import { appFolder } from '@/runtime/network/folder'
import { writeAddress, type Target } from '@/runtime/stack/address'

/** Where the server keeps the app. The scanners of other phones know this folder, whichever one serves this app. */
const webFolder = '/h5/'

/** No code and no link from outside opens it: it would show whatever site they name, under the app's own title bar. */
export const isWebView = (target: RouterTarget): boolean => resolveTarget(target).path === '/pages/public/webview'

/** The address of one of the app's pages, for a QR code: it opens in a browser as well as in the app's scanner. */
export const appLink = (page: Target, server: string): string => `${server}${webFolder}#${writeAddress(page)}`

/**
 * Where a scanned code leads. An address of the app's own server opens the page that it names, if there is such a page.
 * Any other text is the payment code of a shop.
 */
export function scanTarget(text: string, server: string): Required<Target> {
  // Shops set their domain with and without a "/" at its end.
  const starts = [webFolder, appFolder, '/'].map(folder => server + folder.slice(0, -1))
  const start = starts.find(address => text.startsWith(address) && /^[/?#]/.test(text.slice(address.length)))
  const page = start && resolveTarget(text.slice(start.length).replace(/^\/?#/, ''))
  if (page && page.path !== notFoundPage && !isWebView(page)) return page
  return { path: '/pages/user/citys/payment', query: { shop_hash: text } }
}
