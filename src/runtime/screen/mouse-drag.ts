/** Further than a hand trembles while it clicks. */
const tremble = 6

const scrollsSideways = (box: Element): boolean =>
  box.scrollWidth > box.clientWidth && ['auto', 'scroll'].includes(getComputedStyle(box).overflowX)

function rowAround(target: Element): Element | undefined {
  for (let box: Element | null = target; box; box = box.parentElement) if (scrollsSideways(box)) return box
}

/**
 * On a desktop a dragged mouse does what a finger does: it turns pictures and wheels, moves rows sideways and pulls a
 * page down to refresh it. Components hear it as touches. A drag isn't a click on what lies under it.
 */
export function dragWithMouse(): void {
  let drag: { target: Element; row?: Element; startX: number; startY: number; lastX: number; moved: boolean } | undefined

  function touch(type: string, { clientX, clientY, pageX, pageY, screenX, screenY }: PointerEvent): void {
    const { target } = drag!
    const points = [{ identifier: 1, target, clientX, clientY, pageX, pageY, screenX, screenY }]
    const touches = type === 'touchend' ? [] : points
    const event = new Event(type, { bubbles: true, cancelable: true })
    target.dispatchEvent(Object.assign(event, { touches, targetTouches: touches, changedTouches: points }))
  }

  function press(event: PointerEvent): void {
    const target = event.target as Element
    if (event.pointerType !== 'mouse' || event.button !== 0 || target.closest('input, textarea, select')) return
    drag = { target, row: rowAround(target), startX: event.clientX, startY: event.clientY, lastX: event.clientX, moved: false }
    touch('touchstart', event)
  }

  function move(event: PointerEvent): void {
    if (!drag) return
    drag.moved ||= Math.hypot(event.clientX - drag.startX, event.clientY - drag.startY) > tremble
    if (!drag.moved) return
    getSelection()?.removeAllRanges()
    drag.row?.scrollBy({ left: drag.lastX - event.clientX, behavior: 'instant' })
    drag.lastX = event.clientX
    touch('touchmove', event)
  }

  function letGo(event: PointerEvent): void {
    if (!drag) return
    touch('touchend', event)
    const { moved } = drag
    drag = undefined
    if (!moved) return
    const dropClick = (click: Event): void => click.stopPropagation()
    document.addEventListener('click', dropClick, true)
    // The click, if there is one, follows at once.
    setTimeout(() => document.removeEventListener('click', dropClick, true))
  }

  document.addEventListener('pointerdown', press)
  document.addEventListener('pointermove', move)
  document.addEventListener('pointerup', letGo)
  document.addEventListener('pointercancel', letGo)
  // The browser would carry the picture away instead.
  document.addEventListener('dragstart', event => event.preventDefault())
}
