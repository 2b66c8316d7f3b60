/** The phone's keyboard takes half of the screen: the box that somebody types in stays in sight, above any foot bar. */
export function keepTypingInSight(): void {
  const view = window.visualViewport
  view?.addEventListener('resize', () => {
    // An iPhone lays its keyboard over the window instead of making that smaller.
    const isCovered = view.scale === 1 && view.height < window.innerHeight - 1
    document.documentElement.style.height = isCovered ? `${view.height}px` : ''
    if (isCovered) window.scrollTo(0, 0)
    const box = document.activeElement
    if (box?.matches('input, textarea')) box.scrollIntoView({ block: 'center' })
  })
}
