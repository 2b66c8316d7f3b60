import { watch } from 'vue'
import { until } from '@/composables/until'
import { useKept } from '@/composables/useKept'
import { useUserStore } from '@/kavero/store/user'
import { startSession } from '@/kavero/utils/session'
import { isLost } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'
import { usePage } from '@/runtime/stack/page-events'

/** The last steps of a sign-in: who it is, and who has invited them. */
export function useEntry() {
  const page = usePage()
  const user = useUserStore()
  const question = 'asksInviteCode'
  const asksInviteCode = useKept(question, false)
  // It lets nobody past, and without a session nobody can answer it.
  if (!getStorage('token')) asksInviteCode.value = false
  watch(
    () => user.isLogin,
    isLogin => (asksInviteCode.value &&= isLogin),
  )

  /** `goOn` waits for the answer who it is: before that, the person's next tap would count as a visitor's. */
  const goIn = (token: string, needsInviteCode: boolean, goOn: () => unknown) =>
    startSession(token, async entered => {
      page.keep(question, needsInviteCode)
      const reply = await entered
      asksInviteCode.value = needsInviteCode
      // The app asks again by itself when that answer was lost. A question gives it the time.
      if (isLost(reply) && !needsInviteCode) await until(() => user.isLogin || !page.isInFront())
      if (needsInviteCode || getStorage('token')) await goOn()
    })

  return { asksInviteCode, goIn }
}
