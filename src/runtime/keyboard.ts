/** The phone's keyboard takes half of the screen: the box that somebody types in stays in sight, above any foot bar. */
export function keepTypingInSight(): void {
  window.addEventListener('resize', () => {
    const box = document.activeElement
    if (box?.matches('input, textarea')) box.scrollIntoView({ block: 'center' })
  })
}
