/* Web services that aren't the app's own server. They get no token. */
import { request } from '@/runtime/network/http'
import { requestByScript } from '@/runtime/network/jsonp'

/** People wait for these services in the middle of a form, which can do without them. */
const patience = 5000

/** Asks a service that lets other origins read its answers. */
export function getOutside<T = unknown>(address: string, params: Record<string, unknown> = {}): Promise<T> {
  return request({ url: address, method: 'GET', data: params, patience }) as Promise<T>
}

/** Asks one that doesn't, and answers with a script instead. */
export function $jsonp<T = unknown>(address: string, params: Record<string, unknown> = {}): Promise<T> {
  return requestByScript(address, params, patience) as Promise<T>
}
