import type { OverlayProps } from 'vant'
import { computed, useId, watch } from 'vue'
import { takeFocusById } from '@/runtime/screen/focus'
import { useOwnersStyles } from '@/runtime/screen/owners-styles'
import { useLivePage } from '@/runtime/stack/page-events'
import { useBackToClose } from './useBackToClose'

/**
 * What every sheet and pop-up does while it is open: it covers the whole page, takes the focus, leaves all behind it
 * inert, and closes on back and Escape. Answers with what `<van-popup v-bind="popup">` needs for that.
 */
export function usePopup(isOpen: () => unknown, close: () => void) {
  const page = useLivePage()
  const id = useId()
  const ownersStyles = useOwnersStyles()

  useBackToClose(isOpen, close)
  watch(
    () => Boolean(isOpen()),
    (open, _, onClose) => {
      if (!open) return
      page.popups = [...page.popups, id]
      const handBack = takeFocusById(id)
      onClose(() => {
        page.popups = page.popups.filter(other => other !== id)
        handBack()
      })
    },
    { immediate: true },
  )

  return computed(() => ({
    ...ownersStyles,
    id,
    'aria-modal': true,
    show: Boolean(isOpen()),
    teleport: page.frame?.popups,
    inert: page.popups.slice(0, -1).includes(id),
    // The shade is no button for keyboards and screen readers: they have the cross and Escape.
    overlayProps: { role: undefined, tabindex: undefined } as Partial<OverlayProps>,
    transitionAppear: true,
    'onUpdate:show': close,
  }))
}
