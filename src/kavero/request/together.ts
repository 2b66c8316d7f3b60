const underWay = new Map<string, Promise<unknown>>()

/** Whoever asks the same while the answer is on its way waits for that one, and takes no further connection. */
export function together<T>(name: string, load: () => Promise<T>): Promise<T> {
  const running = underWay.get(name) ?? load().finally(() => underWay.delete(name))
  underWay.set(name, running)
  return running as Promise<T>
}
