import type { AppEvents } from '@/records/events'

type Handler<Data> = (data: Data) => void

const handlers = new Map<keyof AppEvents, Set<Handler<never>>>()

/** Tells everyone who listens, in the order in which they began to. */
export function emitEvent<Name extends keyof AppEvents>(
  name: Name,
  ...[data]: undefined extends AppEvents[Name] ? [data?: AppEvents[Name]] : [data: AppEvents[Name]]
): void {
  for (const handler of [...(handlers.get(name) ?? [])]) (handler as Handler<unknown>)(data)
}

/** Listens until the returned function is called. Pages use `useEvent`, which ends with them. */
export function listen<Name extends keyof AppEvents>(name: Name, handler: Handler<AppEvents[Name]>): () => void {
  const listeners = handlers.get(name) ?? new Set()
  handlers.set(name, listeners.add(handler as Handler<never>))
  return () => listeners.delete(handler as Handler<never>)
}
