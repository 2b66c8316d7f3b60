/**
 * One of the browser's two storages. What it has no room for lasts as long as the app is open, and so does everything where
 * the person or the browser forbids it: then the mere look at it throws.
 */
function storageOf(open: () => Storage | null) {
  const unkept = new Map<string, string>()

  function allowed(): Storage | null {
    try {
      return open()
    } catch {
      return null
    }
  }

  return {
    read: (key: string): string | null => unkept.get(key) ?? allowed()?.getItem(key) ?? null,
    write(key: string, text: string): void {
      unkept.delete(key)
      try {
        open()!.setItem(key, text)
      } catch (error) {
        console.warn(`${key} is kept only until the app closes`, error)
        unkept.set(key, text)
      }
    },
    remove(key: string): void {
      unkept.delete(key)
      allowed()?.removeItem(key)
    },
    keys: (): string[] => [...new Set([...Object.keys(allowed() ?? {}), ...unkept.keys()])],
  }
}

/** Outlasts the app, and belongs to all of its windows. */
export const lasting = storageOf(() => localStorage)
/** Outlasts a reload, and belongs to this window. */
export const ofWindow = storageOf(() => sessionStorage)
