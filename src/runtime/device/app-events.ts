let errands = 0

/**
 * The person fetches something for the app: a picture, a file, a place, a code. A phone hides the app meanwhile, but
 * they haven't left it, and nobody is told so.
 */
export async function onErrand<Result>(errand: Promise<Result>): Promise<Result> {
  errands++
  try {
    return await errand
  } finally {
    errands--
  }
}

export const isInForeground = (): boolean => !document.hidden || errands > 0

/** The app went to the background or came back. */
export function watchForeground(change: (inFront: boolean) => void): void {
  let told = isInForeground()
  document.addEventListener('visibilitychange', () => {
    if (isInForeground() === told) return
    told = !told
    change(told)
  })
}

/** Runs something of little weight when the page stands and nothing else is to do. */
export function whenIdle(task: () => void): void {
  if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: 10_000 })
  else setTimeout(task, 1000)
}
