import { inject, onScopeDispose, watch } from 'vue'
import { holdBack } from '@/runtime/layers'
import { pageKey } from '@/runtime/page-events'

/** While something lies open over the page, the phone's back button closes that instead of the page. */
export function useBackToClose(isOpen: () => boolean, close: () => void): void {
  const page = inject(pageKey, undefined)
  let release: (() => void) | undefined

  watch(
    isOpen,
    open => {
      release?.()
      release = open ? holdBack(close, page) : undefined
    },
    { immediate: true },
  )
  onScopeDispose(() => release?.())
}
