import { notFoundPage, resolveTarget } from '@/router/resolve'
import { appFolder } from '@/runtime/network/folder'
import { writeAddress, type Target } from '@/runtime/stack/address'

/** The web view would show whatever site a code names, under the app's own title bar. */
const closedToCodes = [notFoundPage, '/pages/public/webview']

/** Where the server keeps the app. The scanners of other phones know this folder, whichever one serves this app. */
const webFolder = '/h5/'

/** The address of one of the app's pages, for a QR code: it opens in a browser as well as in the app's scanner. */
export const appLink = (page: Target, server: string): string => `${server}${webFolder}#${writeAddress(page)}`

/**
 * Where a scanned code leads. An address of the app's own server opens the page that it names, if there is such a page.
 * Any other text is the payment code of a shop.
 */
export function scanTarget(text: string, server: string): Required<Target> {
  if (text.startsWith(`${server}/`)) {
    const path = text.slice(server.length)
    const folder = [webFolder, appFolder].find(start => path.startsWith(start)) ?? '/'
    const page = resolveTarget(path.slice(folder.length - 1).replace(/^\/#/, ''))
    if (!closedToCodes.includes(page.path)) return page
  }
  return { path: '/pages/user/citys/payment', query: { shop_hash: text } }
}
