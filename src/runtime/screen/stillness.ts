/* Knows when the screen is still: nobody scrolls, touches or types, and no page slides. Only then is there time for chores. */
import { pause } from '../device/pause'

/** Milliseconds in which the next stroke or key is likely to come. */
const afterMove = 500
const afterKey = 1500

let stillFrom = 0
let isTouched = false
let slides = 0

const stir = (time = afterMove): void => void (stillFrom = Math.max(stillFrom, performance.now() + time))

function noteFingers({ touches }: TouchEvent): void {
  isTouched = touches.length > 0
  stir()
}

export function watchStillness(): void {
  const quietly = { capture: true, passive: true }
  // A list that rolls on after the finger has left it tells of that by `scroll` alone.
  for (const type of ['scroll', 'wheel', 'pointerdown']) document.addEventListener(type, () => stir(), quietly)
  for (const type of ['keydown', 'input']) document.addEventListener(type, () => stir(afterKey), quietly)
  // Pointer events won't do: they end when scrolling begins.
  document.addEventListener(
    'touchstart',
    event => {
      noteFingers(event)
      // Only what was touched hears of the end, if it has left the page by then.
      for (const type of ['touchend', 'touchcancel'] as const) (event.target as HTMLElement).addEventListener(type, noteFingers, quietly)
    },
    quietly,
  )
}

/** The screen isn't still until this has ended. */
export async function sliding(slide: Promise<unknown>): Promise<void> {
  slides++
  await slide.catch(() => {})
  slides--
  stir()
}

/** Completes at once, or when the screen is still again. */
export async function screenIsStill(): Promise<void> {
  while (isTouched || slides > 0 || performance.now() < stillFrom) await pause(100)
}
