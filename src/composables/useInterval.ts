import { inject, onScopeDispose } from 'vue'
import { unasked } from '@/kavero/request'
import { onHide, onShow, pageKey } from '@/runtime/stack/page-events'

/**
 * Repeats an action until the page ends. It rests while the page is hidden, and makes up for that with one turn when the page
 * is back. Starts at once, unless told to wait for `start`. Its calls are the app's own: nobody is told when one is lost.
 */
export function useInterval(action: () => unknown, milliseconds: number, { atOnce = true, whileHidden = false } = {}) {
  let timer: ReturnType<typeof setInterval> | undefined
  let isRunning = false
  let hasEnded = false
  let isHidden = false
  let lastTurn = 0

  function turn(): void {
    lastTurn = Date.now()
    unasked(action)
  }

  function arm(): void {
    clearInterval(timer)
    if (isRunning && !isHidden && !hasEnded) timer = setInterval(turn, milliseconds)
  }

  function start(): void {
    isRunning = true
    lastTurn = Date.now()
    arm()
  }

  function stop(): void {
    isRunning = false
    arm()
  }

  if (!whileHidden && inject(pageKey, undefined)) {
    onHide(() => {
      isHidden = true
      arm()
    })
    onShow(() => {
      if (!isHidden) return
      isHidden = false
      arm()
      if (isRunning && Date.now() - lastTurn >= milliseconds) turn()
    })
  }
  if (atOnce) start()
  onScopeDispose(() => {
    hasEnded = true
    stop()
  })
  return { start, stop }
}
