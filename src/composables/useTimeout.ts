import { onScopeDispose } from 'vue'

/** `const after = useTimeout()`, then `after(1500, goBack)`: what is still waiting when the page ends never happens. */
export function useTimeout() {
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let hasEnded = false

  onScopeDispose(() => {
    hasEnded = true
    timers.forEach(timer => clearTimeout(timer))
  })

  return function after(milliseconds: number, action: () => void): void {
    if (hasEnded) return
    const timer = setTimeout(() => {
      timers.delete(timer)
      action()
    }, milliseconds)
    timers.add(timer)
  }
}
