import { computed, reactive } from 'vue'
import { useRecord } from '@/composables/useRecord'
import { useStored } from '@/composables/useStored'
import { hasDeclinedLogin } from '@/kavero/request'
import type { ApiReply } from '@/records/reply'
import type { Query } from '@/runtime/stack/address'
import { onShow, usePage } from '@/runtime/stack/page-events'
import { frontPage } from '@/runtime/stack/pages'

/**
 * The record behind a card's link, which anybody may open. A visitor is sent to sign in, but only once: who comes back
 * without having done so stays here. `wayBack` tells the login page where to lead afterwards.
 */
export function useInvitation<Data>(ask: () => Promise<ApiReply<Data>>, wayBack: Query, loads: 'once' | 'onShow' = 'onShow') {
  const page = usePage()
  const token = useStored('token')
  const record = useRecord(ask, { loads: 'byHand' })

  const signIn = (): void => void page.open({ path: '/pages/user/login/login', query: wayBack })

  onShow(() => {
    const isFirstShow = !page.kept('wasShown')
    page.keep('wasShown', true)
    if (!token.value && isFirstShow && !hasDeclinedLogin(frontPage())) signIn()
    if (token.value && (loads === 'onShow' || record.state !== 'ready')) void record.load()
  })

  return reactive({ record, isSignedIn: computed(() => Boolean(token.value)), signIn })
}
