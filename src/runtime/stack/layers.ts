interface Layer {
  close(): void
  /** The page that it lies over, which is only ever compared; without one, it lies over the whole app. */
  page?: object
}

/** What lies over the page in front (a dialog, a preview, a chooser) and closes before the page does. */
const layers: Layer[] = []

/** Back now calls `close` instead of leaving the page, until the returned function is called. */
export function holdBack(close: () => void, page?: object): () => void {
  const layer = { close, page }
  layers.push(layer)
  return () => {
    const place = layers.indexOf(layer)
    if (place >= 0) layers.splice(place, 1)
  }
}

/** Closes the uppermost layer that can be seen while this page stands in front; false when there is none. */
export function closeLayer(front: object | undefined): boolean {
  const place = layers.findLastIndex(({ page }) => !page || page === front)
  if (place < 0) return false
  layers.splice(place, 1)[0]!.close()
  return true
}
