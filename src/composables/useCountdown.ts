import { reactive, ref } from 'vue'
import { useInterval } from './useInterval'

/** Counts whole seconds down. It measures against the clock, so it is still right after the phone has slept. */
export function useCountdown(onEnd?: () => void) {
  const left = ref(0)
  let end = 0
  const ticks = useInterval(tick, 1000, { atOnce: false })

  function tick(): void {
    left.value = Math.max(0, Math.round((end - Date.now()) / 1000))
    if (left.value > 0) return
    ticks.stop()
    onEnd?.()
  }

  function start(seconds: number): void {
    end = Date.now() + seconds * 1000
    left.value = Math.max(0, Math.round(seconds))
    if (left.value > 0) ticks.start()
    else ticks.stop()
  }

  function stop(): void {
    ticks.stop()
    left.value = 0
  }

  return reactive({ left, start, stop })
}
