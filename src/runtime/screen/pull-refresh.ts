/*
 * Turns a one-finger pull at the top of a box into a `distance` to draw, and calls `refresh` if
 * the finger lets go far enough down. `pulling` carries the decision from `start` through `move`
 * to `end`.
 */
import { ref, type Ref } from 'vue'

const enough = 60

/** Follows a finger that pulls a page down from its top. */
export function usePullRefresh(box: Readonly<Ref<HTMLElement | null>>, refresh: () => void) {
  const distance = ref(0)
  const pulling = ref(false)
  let startX = 0
  let startY = 0

  function start(event: TouchEvent): void {
    const touch = event.touches[0]!
    pulling.value = event.touches.length === 1 && box.value?.scrollTop === 0
    startX = touch.clientX
    startY = touch.clientY
  }

  function move(event: TouchEvent): void {
    if (!pulling.value) return
    const touch = event.touches[0]!
    const down = touch.clientY - startY
    // Undecided below 6 pixels; upwards or mainly sideways, the gesture is given up until the next
    // touch.
    if (distance.value === 0 && (down < 6 || Math.abs(touch.clientX - startX) > down)) {
      if (down < 0 || Math.abs(touch.clientX - startX) > 6) pulling.value = false
      return
    }
    if (event.cancelable) event.preventDefault()
    // The page lags behind the finger: 100 pixels give about 50, and `enough` takes about 124.
    distance.value = Math.max(0, down) ** 0.85
  }

  function end(): void {
    if (pulling.value && distance.value >= enough) refresh()
    pulling.value = false
    distance.value = 0
  }

  return { distance, pulling, enough, start, move, end }
}
