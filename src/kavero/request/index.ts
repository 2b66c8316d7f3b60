import { API_URL } from '@/config'
import type { ApiReply, Replies } from '@/records/reply'
import type { UserInfo } from '@/records/user'
import { getStorage } from '@/runtime/device/storage'
import { causeOfFailure, GarbledAnswer, noteFailure } from '@/runtime/network/faults'
import { request } from '@/runtime/network/http'
import { hideLoading, showLoading, showToast } from '@/runtime/screen/feedback'
import { navigateTo, pageStack, type LivePage } from '@/runtime/stack/pages'
import { lookUp, type ApiKey } from './catalogue'
import { emptyLists, fitData, unfit } from './shapes'

export { asTheyCame } from './shapes'

/** What this layer asks of the signed-in user. */
interface SessionKeeper {
  showAuthModal(): void
  logout(): void
}

/** The login page and its neighbours: registering, a forgotten password. */
const waysIn = '/pages/user/login/'

export const isWayIn = ({ route }: Pick<LivePage, 'route'>): boolean => route.startsWith(waysIn)

/** The payment poll and the shop's template: their refusals are everyday answers, not news for the user. */
const quietKeys = new Set<ApiKey>(['wallet.scan_pay_notify', 'common.template'])

/** What the app asks by itself, whatever a page is doing: the page's mask stays, and nobody is told when it is lost. */
const backgroundKeys = new Set<ApiKey>([
  'wallet.scan_pay_notify',
  'wallet.scan_pay_notify2',
  'company.scan_pay_notify',
  'common.init',
  'common.template',
  'common.chat',
  'common.shareAdd',
  'imchat.sample',
  'imchat.Preload',
  'addons.bind_push_cid',
  'user.logout',
])

const vagueRefusal = '请求出错,稍后重试'

let keeper: SessionKeeper
let underWay = 0
const waiting: (() => void)[] = []
let redirectingToLogin = false
let isUnasked = false
/** The page that has led to the login last, and how often it had been touched by then. */
let ledToLogin: { page: LivePage; touches: number } | undefined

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
  // Where whoever declines comes back to.
  const page = pageStack().findLast(({ isOver }) => !isOver)
  try {
    if (page && isWayIn(page)) return
    ledToLogin = page && { page, touches: page.touches }
    await navigateTo(`${waysIn}login`)
  } finally {
    redirectingToLogin = false
  }
}

/** Whoever comes back without signing in must be able to leave: a page that loads each time it shows asks again only after a tap. */
export const hasDeclinedLogin = (page?: LivePage): boolean => !!ledToLogin && ledToLogin.page === page && ledToLogin.touches === page.touches

/** Completes once no call is under way. */
export const lineIsFree = (): Promise<void> => (underWay === 0 ? Promise.resolve() : new Promise(resolve => waiting.push(resolve)))

function endCall(): void {
  if (--underWay > 0) return
  for (const goOn of waiting.splice(0)) goOn()
}

/** The calls that `action` starts, up to its first `await`, are the app's own: a poll, a refresh that nobody waits for. */
export function unasked<Result>(action: () => Result): Result {
  const before = isUnasked
  isUnasked = true
  try {
    return action()
  } finally {
    isUnasked = before
  }
}

const lost = (msg: string): ApiReply<never> => ({ code: -1, msg, data: null as never, lost: true })

async function send<Key extends keyof Replies>(key: Key, fields: object, token: string): Promise<ApiReply<Replies[Key]>> {
  const { url, method } = lookUp(key)
  underWay++
  const headers: Record<string, string> = { 'content-type': 'application/json', platform: 'App' }
  if (token) headers.token = token
  try {
    const body = (await request({ url: API_URL + url, method, headers, data: unfit({ ...fields }) })) as ApiReply | null
    const code = Number(body?.code ?? Number.NaN)
    if (body && Number.isInteger(code)) {
      const data = code === 1 ? fitData(key, body.data) : (body.data ?? null)
      if (data !== undefined) return { ...body, code, msg: body.msg ?? '', data: data as Replies[Key] }
      const lists = emptyLists(key, body.data)
      if (lists === undefined) return { ...lost(vagueRefusal), isEmpty: true }
      return { ...body, code, msg: body.msg ?? '', data: lists as Replies[Key], isEmpty: true }
    }
    throw new GarbledAnswer('no code')
  } catch (error) {
    // Also after a fault of the app's own, nobody knows whether the server has acted.
    noteFailure(error)
    const reply = lost(`${causeOfFailure()}，请稍后重试`)
    return error instanceof GarbledAnswer ? { ...reply, isGarbled: true } : reply
  } finally {
    endCall()
  }
}

/** Asks the server whose session a token is, without leaving the current one. */
export const userOfToken = (token: string): Promise<ApiReply<UserInfo>> => send('user.info', {}, token)

/**
 * Calls the server and always completes with its reply; a page acts on code 1.
 * A loading text covers the app with a mask while the call runs. Refusals and lost answers are toasted,
 * unless `toast` is false or the person has moved on to another page.
 */
export async function $http<Key extends keyof Replies>(
  key: Key,
  fields: object = {},
  loadingText = '',
  toast = true,
): Promise<ApiReply<Replies[Key]>> {
  const isOwnCall = isUnasked || backgroundKeys.has(key)
  const page = pageStack().at(-1)
  const token = getStorage('token') ?? ''
  const isCurrentSession = holdSession()
  const needsLogin = lookUp(key).auth && !token
  const hasDeclined = !token && hasDeclinedLogin(page)
  if (needsLogin && !hasDeclined && !redirectingToLogin) void openLogin()
  if (loadingText) showLoading(loadingText)

  const reply = await send(key, fields, token)

  if (loadingText || !isOwnCall) hideLoading()
  if (toast && pageStack().at(-1) === page) {
    if (reply.code === 0 && !quietKeys.has(key)) showToast({ title: reply.msg || vagueRefusal, duration: 1000, mask: true })
    if (reply.lost && (loadingText || !isOwnCall)) showToast(reply.msg)
  }
  // The late answer to a former session must not end the one that has begun since, and whoever has come back from the
  // login page without signing in isn't sent there again by the answer to the same call.
  if (reply.code === 401 && !needsLogin && !hasDeclined && !redirectingToLogin && isCurrentSession()) {
    keeper.logout()
    void openLogin()
  }
  return reply
}
