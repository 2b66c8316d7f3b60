import type { IncomingHttpHeaders } from 'node:http'
import { isIP } from 'node:net'

const ownNames = new Set(['localhost'])

/** The name that the server was told to listen under. */
export const addOwnName = (name: string): void => void ownNames.add(name.toLowerCase())

/** Any other name could be a stranger's, whose name server has pointed it at this machine. */
function isThisMachine(host: string): boolean {
  const name = host.replace(/:\d+$/, '').replace(/^\[(.*)\]$/, '$1')
  return ownNames.has(name) || name.endsWith('.localhost') || isIP(name) !== 0
}

/** The request comes from the app itself or from no browser at all, and not from a foreign page that is open beside it. */
export function isFromOwnOrigin({ host = '', origin, 'sec-fetch-site': site }: IncomingHttpHeaders): boolean {
  if (!isThisMachine(host)) return false
  if (origin !== undefined) return origin === `http://${host}` || origin === `https://${host}`
  // Pictures, scripts and links name no origin.
  return site !== 'cross-site' && site !== 'same-site'
}

const portOf = (host: string): string => /:(\d+)$/.exec(host)?.[1] ?? ''

/**
 * A file's address names this server as its sender reached it. Another device knows the server under another name:
 * "127.0.0.1" means nothing to a phone.
 */
export function asSeenFrom({ host = '' }: IncomingHttpHeaders, text: string): string {
  return text.replace(/http:\/\/([\w.:[\]-]+)(?=\/(?:storage|uploads|imgs|v3)\/)/g, (origin, named: string) =>
    isThisMachine(named) && portOf(named) === portOf(host) ? `http://${host}` : origin,
  )
}
