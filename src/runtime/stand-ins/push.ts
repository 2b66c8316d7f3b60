import { getStorage } from '../device/storage'
import { callOutside, hasStandIns } from './stand-ins'

/** Where the server's push messages reach this phone. A browser has no push service: the stand-in has only the address. */
export function pushClientId(): Promise<string | undefined> {
  return Promise.resolve(hasStandIns() ? (getStorage('cid') ?? `sample-${Math.random().toString(36).slice(2)}`) : undefined)
}

export interface PushMessage {
  /** The addresses of the phones. */
  cids: string[]
  title: string
  content: string
  data: unknown
  request_id: string
}

/** Has the push service send a message, and answers whether it took it. */
export async function sendPush(message: PushMessage): Promise<boolean> {
  return hasStandIns() && (await callOutside<{ success: boolean }>('push/send', { ...message }))?.success === true
}
