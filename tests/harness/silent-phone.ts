import { createPinia, setActivePinia } from 'pinia'
import { vi } from 'vitest'
import { API_URL } from '@/config'
import { catalogue, type ApiKey } from '@/kavero/request/catalogue'

type Fields = Record<string, unknown>
type Body = { code: number; msg?: string; data?: unknown }

/**
 * A phone without a screen, for tests of the app's core: an empty storage, fresh stores, and a server that gives
 * each key the answer that stands in `replies`, or a promise of one.
 */
export function silentPhone(replies: Partial<Record<ApiKey, unknown>> = {}) {
  /** Its keys can be listed, as those of a real one. */
  const storage: Record<string, string> = Object.create({
    getItem: (key: string) => storage[key] ?? null,
    setItem: (key: string, value: string) => (storage[key] = value),
    removeItem: (key: string) => delete storage[key],
  })
  const calls: { key: ApiKey; fields: Fields; token: string | undefined }[] = []
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('fetch', async (address: string, { method, headers, body }: RequestInit) => {
    const { origin, pathname, searchParams } = new URL(address)
    const key = (Object.keys(catalogue) as ApiKey[]).find(
      name => API_URL + catalogue[name].url === origin + pathname && catalogue[name].method === method,
    )!
    const fields = body ? (JSON.parse(body as string) as Fields) : Object.fromEntries(searchParams)
    calls.push({ key, fields, token: (headers as Record<string, string>).token })
    const reply = await replies[key]
    if (reply === undefined) throw new TypeError('no network')
    return { json: async () => reply }
  })
  setActivePinia(createPinia())
  return { replies, sent: (key: ApiKey) => calls.filter(call => call.key === key) }
}

/** A reply that stays out until it is given. */
export function lateReply() {
  let give!: (body: Body) => void
  const reply = new Promise<Body>(resolve => (give = resolve))
  return { reply, give }
}
