import { nextTick } from 'vue'
import { userOfToken } from '@/kavero/request'
import { together } from '@/kavero/request/together'
import { useUserStore } from '@/kavero/store/user'
import type { ApiReply } from '@/records/reply'
import type { UserInfo } from '@/records/user'
import { emitEvent } from '@/runtime/device/bus'
import { showToast } from '@/runtime/screen/feedback'
import { frontPage } from '@/runtime/stack/pages'

/**
 * Changes to another account's session. The current one stays when the server doesn't tell whose it is, and when the person has
 * gone on in the meantime: their page would act in another name.
 */
export async function changeSession(token: string): Promise<ApiReply<UserInfo>> {
  const page = frontPage()
  const reply = await userOfToken(token)
  if (reply.code === 1 && page === frontPage()) useUserStore().beginSession(token, reply.data)
  return reply
}

/**
 * After a sign-in: enters the session, opens what comes next, and lets the rest of the app follow. Completes with the user.
 * `goOn` opens the one page that comes next, or nothing while the user is still being asked something; it may wait for the user.
 */
export async function startSession(token: string, goOn: (entered: Promise<ApiReply>) => unknown): Promise<ApiReply<UserInfo>> {
  const user = useUserStore()
  const isChange = user.isLogin
  user.showAuthModal('')
  // When that answer gets lost, the shell's loop asks again.
  const entered = isChange ? changeSession(token) : together(token, () => user.getUserInfo(token))
  if (isChange && (await entered).code !== 1) {
    showToast((await entered).msg)
    return entered
  }
  await goOn(entered)
  // The home tab listens only once it stands in front.
  await nextTick()
  emitEvent('Homepage_refresh', { status: true })
  emitEvent('login', { islogin: true })
  return entered
}
