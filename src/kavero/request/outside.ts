import { request } from '@/runtime/http'

/** People wait for these services in the middle of a form, which can do without them. */
const patience = 5000

/** Asks a web service that isn't the app's own server. It gets no token, and answers with data, never with a script. */
export function $jsonp<T = unknown>(address: string, params: Record<string, unknown> = {}): Promise<T> {
  return request({ url: address, method: 'GET', data: params, patience }) as Promise<T>
}
