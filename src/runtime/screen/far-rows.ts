/* Keeps the work that the rows of a long list cause out of the frames in which it scrolls fast. */
import { onBeforeUnmount, onMounted, ref, type InjectionKey, type Ref } from 'vue'

/** Pixels from one frame to the next at which nobody looks at the pictures that pass. */
const flyingStep = 80
const restingTime = 150

const lastPlaces = new WeakMap<EventTarget, number>()
const afterLanding = new Set<() => void>()
let flight: ReturnType<typeof setTimeout> | undefined

function land(): void {
  flight = undefined
  for (const task of afterLanding) task()
  afterLanding.clear()
}

function noteScroll({ target }: Event): void {
  if (!(target instanceof Element)) return
  const step = Math.abs(target.scrollTop - (lastPlaces.get(target) ?? 0))
  lastPlaces.set(target, target.scrollTop)
  if (step < flyingStep) return
  clearTimeout(flight)
  flight = setTimeout(land, restingTime)
}

const unmeasured = new Set<HTMLElement>()
let isMeasuring = false

/** A block's first layout takes longer than a frame on a slow phone. Asking for a size has it done now, and the browser keeps it. */
function measureWhenIdle(): void {
  isMeasuring = unmeasured.size > 0
  if (!isMeasuring) return
  requestIdleCallback(deadline => {
    for (const block of unmeasured) {
      if (flight || deadline.timeRemaining() < 8) break
      block.firstElementChild?.getBoundingClientRect()
      unmeasured.delete(block)
    }
    measureWhenIdle()
  })
}

/** Tells the pictures inside a block of rows whether their time has come. */
export const picturesDueKey: InjectionKey<Readonly<Ref<boolean>>> = Symbol('pictures are due')

/** For a block with `content-visibility: auto`. Answers whether it has been near the screen at a pace at which one sees it. */
export function useFarRows(block: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<boolean>> {
  const wasNear = ref(!('ContentVisibilityAutoStateChangeEvent' in window))
  if (wasNear.value) return wasNear
  const arrive = (): void => void (wasNear.value = true)

  onMounted(() => {
    document.addEventListener('scroll', noteScroll, { capture: true, passive: true })
    block.value!.addEventListener('contentvisibilityautostatechange', event => {
      if (event.target !== block.value) return
      if ((event as ContentVisibilityAutoStateChangeEvent).skipped) afterLanding.delete(arrive)
      else if (flight) afterLanding.add(arrive)
      else arrive()
    })
    if (!('requestIdleCallback' in window)) return
    unmeasured.add(block.value!)
    if (!isMeasuring) measureWhenIdle()
  })
  onBeforeUnmount(() => unmeasured.delete(block.value!))
  return wasNear
}
