import { onScopeDispose } from 'vue'

/** `const after = useTimeout()`, then `after(1500, goBack)`: what is still waiting when the page ends never happens. */
export function useTimeout() {
  const timers = new Set<ReturnType<typeof setTimeout>>()

  onScopeDispose(() => timers.forEach(timer => clearTimeout(timer)))

  return function after(milliseconds: number, action: () => void): void {
    const timer = setTimeout(() => {
      timers.delete(timer)
      action()
    }, milliseconds)
    timers.add(timer)
  }
}
