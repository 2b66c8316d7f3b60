/**
 * Calls `pressed` once a pointer has rested for 450 ms, or at once when a context menu is asked
 * for. The handlers share one timer, which lifting, leaving or moving more than 10 px from the
 * start stops.
 */
export interface Point {
  x: number
  y: number
}

const pressTime = 450
const steadyWithin = 10

/** Listeners for `v-on`: a finger that rests, the right mouse button, or the keyboard's menu key. */
export function longPress(pressed: (at: Point) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start: Point = { x: 0, y: 0 }
  const giveUp = (): void => clearTimeout(timer)

  return {
    pointerdown({ clientX: x, clientY: y }: PointerEvent): void {
      giveUp()
      start = { x, y }
      timer = setTimeout(() => pressed(start), pressTime)
    },
    pointermove({ clientX, clientY }: PointerEvent): void {
      if (Math.hypot(clientX - start.x, clientY - start.y) > steadyWithin) giveUp()
    },
    pointerup: giveUp,
    pointercancel: giveUp,
    pointerleave: giveUp,
    contextmenu(event: MouseEvent): void {
      event.preventDefault()
      // A resting finger can raise this event as well; a timer still running would call `pressed`
      // a second time.
      giveUp()
      pressed({ x: event.clientX, y: event.clientY })
    },
  }
}
