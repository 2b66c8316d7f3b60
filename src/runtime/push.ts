import { hasStandIns } from './stand-ins'
import { getStorage } from './storage'

/** Where the server's push messages reach this phone. A browser has no push service: the stand-in has only the address. */
export function pushClientId(): Promise<string | undefined> {
  return Promise.resolve(hasStandIns() ? (getStorage('cid') ?? `sample-${Math.random().toString(36).slice(2)}`) : undefined)
}
