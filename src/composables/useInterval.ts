import { onScopeDispose } from 'vue'

/** Repeats an action until the page ends. Starts at once, unless told to wait for `start`. */
export function useInterval(action: () => void, milliseconds: number, { atOnce = true } = {}) {
  let timer: ReturnType<typeof setInterval> | undefined

  function stop(): void {
    clearInterval(timer)
  }

  function start(): void {
    stop()
    timer = setInterval(action, milliseconds)
  }

  if (atOnce) start()
  onScopeDispose(stop)
  return { start, stop }
}
