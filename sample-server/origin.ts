import type { IncomingHttpHeaders } from 'node:http'
import { isIP } from 'node:net'

/** Any other name could be a stranger's, whose name server has pointed it at this machine. */
function isThisMachine(host: string): boolean {
  const name = host.replace(/:\d+$/, '').replace(/^\[(.*)\]$/, '$1')
  return name === 'localhost' || name.endsWith('.localhost') || isIP(name) !== 0
}

/** The request comes from the app itself or from no browser at all, and not from a foreign page that is open beside it. */
export function isFromOwnOrigin({ host = '', origin, 'sec-fetch-site': site }: IncomingHttpHeaders): boolean {
  if (!isThisMachine(host)) return false
  if (origin !== undefined) return origin === `http://${host}` || origin === `https://${host}`
  // Pictures, scripts and links name no origin.
  return site !== 'cross-site' && site !== 'same-site'
}
