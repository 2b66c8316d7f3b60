/* All of this runs in the browser. */

export interface Place {
  x: number
  y: number
}

declare global {
  /** What the harness keeps in each window. */
  var eyes: {
    /** The browser's next frame has been drawn, even if the test has stopped the phone's clock. */
    nextFrame(): Promise<void>
    /** The toasts since the person's last action. They last a second, which a busy machine may let pass between two looks. */
    toasts: string[]
  }
}

/** Before the app, and before a test takes the clock in hand. */
export function openEyes(): void {
  const frame = requestAnimationFrame.bind(window)
  const later = setTimeout.bind(window)
  window.eyes = { nextFrame: () => new Promise(resolve => frame(() => later(resolve))), toasts: [] }

  const veils = document.getElementsByClassName('veil clear')
  let shown: string | null | undefined
  new MutationObserver(() => {
    const toast = veils[0]?.textContent
    if (toast && toast !== shown) eyes.toasts.push(toast)
    shown = toast
  }).observe(document, { subtree: true, childList: true, characterData: true })
}

/** Everything that a person could read now. */
export function readScreen(withToasts: boolean): string {
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')]
  const typed = fields.filter(field => field.checkVisibility({ visibilityProperty: true })).map(field => field.value || field.placeholder)
  return [document.body?.innerText, ...typed, ...(withToasts ? eyes.toasts : [])].join('\n')
}

/** Ends when the page in front is built and nothing moves. It counts frames, not time, so a busy machine changes nothing. */
export async function standsStill(): Promise<void> {
  const isMoving = (): boolean =>
    document.querySelector('[data-route][aria-busy="true"]:not(.hidden), [class*="-enter-from"], [class*="-leave-active"]') !== null ||
    document.getAnimations().some(({ playState, effect }) => playState === 'running' && Number(effect?.getComputedTiming().endTime) < 1000)

  // Some things never end: a countdown's bar, or a fading that a stopped clock holds up.
  let frames = 15
  do await eyes.nextFrame()
  while (isMoving() && --frames > 0)
}

/**
 * The middle of the first element that a finger can reach, so not one that lies under a dialog, or a button that is still disabled.
 * Brings it into view first, as a person would.
 */
export function findPlace(elements: Element[]): Place | undefined {
  for (const element of elements) {
    const before = element.getBoundingClientRect()
    if (before.bottom > innerHeight || before.top < 0 || before.right > innerWidth || before.left < 0) {
      element.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' })
    }
    const { left, top, width, height } = element.getBoundingClientRect()
    const place = { x: left + width / 2, y: top + height / 2 }
    const hit = document.elementFromPoint(place.x, place.y)
    if (hit && (element.contains(hit) || hit.contains(element)) && !element.closest('[inert], :disabled')) {
      // Tests are fast: two taps of theirs must not count as one double tap.
      document.body.dispatchEvent(new MouseEvent('click', { detail: 1 }))
      eyes.toasts = []
      return place
    }
  }
  return undefined
}
