const steps: Record<string, (place: number, count: number) => number> = {
  ArrowLeft: (place, count) => (place + count - 1) % count,
  ArrowRight: (place, count) => (place + 1) % count,
  Home: () => 0,
  End: (_, count) => count - 1,
}
const upright: Record<string, string> = { ArrowUp: 'ArrowLeft', ArrowDown: 'ArrowRight' }

/**
 * The arrow keys move through every row of tabs, and choose the tab that they reach. In a `data-arrow-keys` row, whose
 * buttons lead to other pages, they move the focus only.
 */
export function moveTabsWithKeys(): void {
  document.addEventListener('keydown', event => {
    if (event.altKey || event.ctrlKey || event.metaKey || event.defaultPrevented) return
    const row = (event.target as Element).closest('[role="tablist"], [data-arrow-keys]')
    const step = steps[(row?.ariaOrientation === 'vertical' && upright[event.key]) || event.key]
    if (!row || !step) return
    const tabs = [...row.querySelectorAll<HTMLElement>(':is([role="tab"], button):not(:disabled, [aria-disabled="true"])')]
    const place = tabs.indexOf(event.target as HTMLElement)
    if (place < 0) return
    event.preventDefault()
    const next = tabs[step(place, tabs.length)]!
    next.focus()
    if (next.role === 'tab') next.click()
  })
}
