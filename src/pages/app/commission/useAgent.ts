import { useRecord } from '@/composables/useRecord'
import { useUserStore } from '@/kavero/store'

/** Brings the store's `agentInfo`, and the balance beside it, up to date each time the page shows or is pulled down. */
export function useAgent() {
  const user = useUserStore()
  return useRecord(async () => (await Promise.all([user.getAgent(), user.getUserInfo()]))[0], { loads: 'onShow' })
}
