/** The app went to the background or came back. */
export function watchForeground(change: (inFront: boolean) => void): void {
  document.addEventListener('visibilitychange', () => change(!document.hidden))
}

/** Runs something of little weight when the page stands and nothing else is to do. */
export function whenIdle(task: () => void): void {
  if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: 10_000 })
  else setTimeout(task, 1000)
}
