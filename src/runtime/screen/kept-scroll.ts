import { onBeforeUnmount } from 'vue'
import { keep, recall } from '../stack/page-memory'
import type { LivePage } from '../stack/pages'

/**
 * A reload brings a page back to where it was scrolled. The page follows its content down as that arrives (a list at its
 * end fetches more), until the place is reached or the person takes over.
 */
export function useKeptScroll(page: LivePage) {
  let wanted = recall<number>(page.key, 'scrollTop') ?? 0
  let scrollTop = 0

  function save(): void {
    keep(page.key, 'scrollTop', wanted || scrollTop)
  }
  window.addEventListener('pagehide', save)
  // A phone drops a window in the background without another word.
  document.addEventListener('visibilitychange', save)
  onBeforeUnmount(() => {
    window.removeEventListener('pagehide', save)
    document.removeEventListener('visibilitychange', save)
  })

  return {
    note: (top: number): void => void (scrollTop = top),
    giveUp: (): void => void (wanted = 0),
    comeBack(box: HTMLElement): void {
      if (!wanted) return
      box.scrollTop = wanted
      if (box.scrollTop >= wanted - 1) wanted = 0
    },
  }
}
