import { inject, onScopeDispose, watch } from 'vue'
import { holdBack } from '@/runtime/stack/layers'
import { pageKey } from '@/runtime/stack/page-events'

/**
 * While something lies open over the page, the phone's back button closes that instead of the page.
 * Where one thing follows another, `isOpen` names it, so that each takes a press of its own.
 */
export function useBackToClose(isOpen: () => unknown, close: () => void): void {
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
