import { nextTick } from 'vue'

/** Moves the focus into a pop-up once it is drawn. The returned function hands it back to where it was. */
export function takeFocus(popup: () => HTMLElement | null): () => void {
  const before = document.activeElement as HTMLElement | null
  void nextTick(() => {
    if (!popup()?.contains(document.activeElement)) popup()?.focus({ preventScroll: true })
  })
  return () =>
    void nextTick(() => {
      const now = document.activeElement
      const isFree = now === document.body || popup()?.contains(now)
      // A text box would bring the phone's keyboard up again.
      if (isFree && !before?.matches('input, textarea')) before?.focus({ preventScroll: true })
    })
}

export const takeFocusById = (id: string): (() => void) => takeFocus(() => document.getElementById(id))

/** Whether the focus has come by a key, not by a finger. Older browsers can't tell, and throw when they are asked. */
export const isFocusedByKeys = (element: Element | null): boolean =>
  CSS.supports('selector(:focus-visible)') && Boolean(element?.matches(':focus-visible'))
