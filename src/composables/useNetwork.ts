import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { hasNetwork, watchNetwork } from '@/runtime/network/network'

/** Follows whether the phone has a network. */
export function useNetwork(): Readonly<Ref<boolean>> {
  const isConnected = ref(hasNetwork())
  onScopeDispose(watchNetwork(now => (isConnected.value = now)))
  return readonly(isConnected)
}
