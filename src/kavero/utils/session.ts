import { nextTick } from 'vue'
import { userOfToken } from '@/kavero/request'
import { useUserStore } from '@/kavero/store/user'
import type { ApiReply } from '@/records/reply'
import type { UserInfo } from '@/records/user'
import { emitEvent } from '@/runtime/bus'

/** Makes a session the current one; completes with its user. */
export function enterSession(token: string): Promise<ApiReply<UserInfo>> {
  const user = useUserStore()
  user.showAuthModal('')
  return user.getUserInfo(token)
}

/**
 * After a sign-in: enters the session, opens what comes next, and lets the rest of the app follow.
 * `goOn` opens the one page that comes next, or nothing while the user is still being asked something.
 */
export async function startSession(token: string, goOn: () => Promise<unknown>): Promise<ApiReply<UserInfo>> {
  const entered = enterSession(token)
  await goOn()
  // The home tab listens only once it stands in front.
  await nextTick()
  emitEvent('Homepage_refresh', { status: true })
  emitEvent('login', { islogin: true })
  return entered
}

/** Changes to another account's session. When the server refuses that one, the current session stays. */
export async function changeSession(token: string): Promise<ApiReply<UserInfo>> {
  const asked = await userOfToken(token)
  return asked.code === 1 ? enterSession(token) : asked
}
