/** What lies over the page in front (a dialog, a preview, a chooser) and closes before the page does. */
const layers: (() => void)[] = []

/** Back now calls `close` instead of leaving the page, until the returned function is called. */
export function holdBack(close: () => void): () => void {
  layers.push(close)
  return () => {
    const place = layers.lastIndexOf(close)
    if (place >= 0) layers.splice(place, 1)
  }
}

export const isHeldBack = (): boolean => layers.length > 0

export function releaseTop(): void {
  layers.pop()?.()
}
