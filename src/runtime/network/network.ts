/** Whether the phone has a network. A server that doesn't answer is another matter. */
export const hasNetwork = (): boolean => navigator.onLine

/** Tells each time the network goes or comes back, until the returned function is called. */
export function watchNetwork(change: (isConnected: boolean) => void): () => void {
  const tell = (): void => change(hasNetwork())
  window.addEventListener('online', tell)
  window.addEventListener('offline', tell)
  return () => {
    window.removeEventListener('online', tell)
    window.removeEventListener('offline', tell)
  }
}

/** Completes at once, or when the network is back. */
export async function networkIsThere(): Promise<void> {
  if (!hasNetwork()) await new Promise(resolve => window.addEventListener('online', resolve, { once: true }))
}
