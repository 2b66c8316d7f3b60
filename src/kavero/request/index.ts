import { API_URL } from '@/config'
import type { ApiReply } from '@/records/reply'
import type { UserInfo } from '@/records/user'
import { hideLoading, showLoading, showToast } from '@/runtime/feedback'
import { request } from '@/runtime/http'
import { navigateTo, pageStack } from '@/runtime/pages'
import { getStorage } from '@/runtime/storage'
import { lookUp, type ApiKey } from './catalogue'

/** What this layer asks of the signed-in user. */
interface SessionKeeper {
  showAuthModal(): void
  logout(): void
}

/** The login page and its neighbours: registering, a forgotten password. */
const waysIn = '/pages/user/login/'

/** The payment poll and the shop's template: their refusals are everyday answers, not news for the user. */
const quietKeys = new Set<ApiKey>(['wallet.scan_pay_notify', 'common.template'])

/** What the app asks by itself, whatever a page is doing: the page's mask stays. */
const backgroundKeys = new Set<ApiKey>([
  'wallet.scan_pay_notify',
  'wallet.scan_pay_notify2',
  'company.scan_pay_notify',
  'common.chat',
  'common.shareAdd',
  'imchat.sample',
  'imchat.Preload',
  'addons.bind_push_cid',
])

let keeper: SessionKeeper
let underWay = 0
const waiting: (() => void)[] = []
let redirectingToLogin = false

/** The user store calls the server and the server's answers change the user store: the entry joins the two. */
export function installSession(sessionKeeper: SessionKeeper): void {
  keeper = sessionKeeper
}

/** Remembers the current session; the answer tells whether it is still the current one. */
export function holdSession(): () => boolean {
  const token = getStorage('token')
  return () => getStorage('token') === token
}

/** However many calls ask for it, one login page opens, and nobody is taken away from signing in. */
async function openLogin(): Promise<void> {
  redirectingToLogin = true
  keeper.showAuthModal()
  hideLoading()
  try {
    if (!pageStack().at(-1)?.route.startsWith(waysIn)) await navigateTo(`${waysIn}login`)
  } finally {
    redirectingToLogin = false
  }
}

/** Completes once no call is under way. */
export const lineIsFree = (): Promise<void> => (underWay === 0 ? Promise.resolve() : new Promise(resolve => waiting.push(resolve)))

function endCall(): void {
  if (--underWay > 0) return
  for (const goOn of waiting.splice(0)) goOn()
}

async function send<T>(key: ApiKey, fields: object, token: string): Promise<ApiReply<T>> {
  const { url, method } = lookUp(key)
  underWay++
  const headers: Record<string, string> = { 'content-type': 'application/json', platform: 'App' }
  if (token) headers.token = token
  try {
    const body = (await request({ url: API_URL + url, method, headers, data: { ...fields } })) as ApiReply<T> | null
    const code = Number(body?.code ?? Number.NaN)
    if (Number.isInteger(code)) return { ...body!, code, msg: body!.msg ?? '' }
  } catch {
    // No network, no answer in time, or no JSON: all the same to the caller.
  } finally {
    endCall()
  }
  return { code: -1, msg: '网络不给力，请稍后重试', data: null as T }
}

/** Asks the server whose session a token is, without leaving the current one. */
export const userOfToken = (token: string): Promise<ApiReply<UserInfo>> => send('user.info', {}, token)

/**
 * Calls the server and always completes with its reply; a page acts on code 1.
 * A loading text covers the app with a mask while the call runs. Refusals are toasted unless `toast` is false.
 */
export async function $http<T = unknown>(
  key: ApiKey,
  fields: object = {},
  loadingText = '',
  toast = true,
): Promise<ApiReply<T>> {
  const token = getStorage('token') ?? ''
  const isCurrentSession = holdSession()
  const needsLogin = lookUp(key).auth && !token
  if (needsLogin && !redirectingToLogin) void openLogin()
  if (loadingText) showLoading(loadingText)

  const reply = await send<T>(key, fields, token)

  if (loadingText || !backgroundKeys.has(key)) hideLoading()
  if (reply.code === 0 && toast && !quietKeys.has(key)) {
    showToast({ title: reply.msg || '请求出错,稍后重试', duration: 1000, mask: true })
  }
  if (reply.code === -1 && toast && loadingText) showToast(reply.msg)
  // The late answer to a former session must not end the one that has begun since, and whoever has come back from the
  // login page without signing in isn't sent there again by the answer to the same call.
  if (reply.code === 401 && !needsLogin && !redirectingToLogin && isCurrentSession()) {
    keeper.logout()
    void openLogin()
  }
  return reply
}
