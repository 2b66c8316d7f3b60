import { request } from '@/runtime/http'

/** Asks a web service that isn't the app's own server. It gets no token, and answers with data, never with a script. */
export function $jsonp<T = unknown>(address: string, params: Record<string, unknown> = {}): Promise<T> {
  return request({ url: address, method: 'GET', data: params }) as Promise<T>
}
