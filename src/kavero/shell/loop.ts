import { $http, holdSession, userOfToken } from '@/kavero/request'
import { together } from '@/kavero/request/together'
import { useUserStore } from '@/kavero/store'
import type { ApiReply, ServerNumber } from '@/records/reply'
import type { UserInfo } from '@/records/user'
import { getStorage } from '@/runtime/device/storage'
import { isMusicPlaying, setMusic, setMusic2 } from './broadcast'
import { wakeOutbox } from './wake-outbox'

const period = 3000

let timer: ReturnType<typeof setInterval> | undefined

/** A role that hasn't arrived yet counts as held: the server knows better. */
const holds = (role: ServerNumber | undefined): boolean => Number(role ?? 1) !== 0

async function scan_pay_notify(): Promise<void> {
  if (isMusicPlaying()) return
  const { code, data } = await $http('wallet.scan_pay_notify')
  if (code === 1 && Number(data?.num) > 0) setMusic(data!)
}

async function order_notify(): Promise<void> {
  const { code, data } = await $http('wallet.scan_pay_notify2')
  if (code === 1 && Number(data?.id) > 0) setMusic2(data!.mp3)
}

async function company_notify(): Promise<void> {
  const { code, data } = await $http('company.scan_pay_notify')
  if (code === 1 && Number(data?.id) > 0 && getStorage('open_music2')) setMusic2(data!.mp3)
}

/** The answer that tells whose session has begun can get lost. Until it is here, the app takes the person for a visitor. */
async function meetUser(token: string): Promise<ApiReply<UserInfo>> {
  const isCurrentSession = holdSession()
  const reply = await userOfToken(token)
  if (reply.code === 1 && isCurrentSession()) useUserStore().beginSession(token, reply.data)
  return reply
}

/** A slow server gets each question again once it has answered: the pages need the connections, too. */
function tick(): void {
  const token = getStorage('token')
  if (!token) return
  const { isLogin, userData } = useUserStore()
  if (!isLogin) void together(token, () => meetUser(token))
  if (isLogin && holds(userData.is_shop)) {
    void together('scan_pay_notify', scan_pay_notify)
    void together('order_notify', order_notify)
  }
  if (isLogin && holds(userData.companye_id)) void together('company_notify', company_notify)
  wakeOutbox()
}

/**
 * Asks every three seconds for money and orders that have come in, and who has signed in if that isn't known yet, and looks for
 * messages and files that another window has left.
 */
export function time_loop(): void {
  clearInterval(timer)
  timer = setInterval(tick, period)
}
