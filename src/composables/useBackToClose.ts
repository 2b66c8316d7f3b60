import { onScopeDispose, watch } from 'vue'
import { holdBack } from '@/runtime/layers'

/** While something lies open over the page, the phone's back button closes that instead of the page. */
export function useBackToClose(isOpen: () => boolean, close: () => void): void {
  let release: (() => void) | undefined

  watch(
    isOpen,
    open => {
      release?.()
      release = open ? holdBack(close) : undefined
    },
    { immediate: true },
  )
  onScopeDispose(() => release?.())
}
