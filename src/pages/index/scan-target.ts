import { notFoundPage, resolveTarget } from '@/router/resolve'
import type { Target } from '@/runtime/address'

/**
 * Where a scanned code leads. An address of the app's own server opens the page that it names, if there is such a page.
 * Any other text is the payment code of a shop.
 */
export function scanTarget(text: string, server: string): Required<Target> {
  if (text.startsWith(`${server}/`)) {
    const page = resolveTarget(text.slice(server.length).replace(/^(\/h5)?\/#/, ''))
    if (page.path !== notFoundPage) return page
  }
  return { path: '/pages/user/citys/payment', query: { shop_hash: text } }
}
