import { ofWindow } from '../device/browser-storage'

/* What an open page keeps for a reload. It belongs to this window and to the page's visit, and ends with either. */
const keyOf = (visit: string): string => `page:${visit}`

function readAll(visit: string): Record<string, unknown> {
  try {
    return JSON.parse(ofWindow.read(keyOf(visit)) ?? '{}') as Record<string, unknown>
  } catch {
    return {}
  }
}

export const recall = <Value>(visit: string, name: string): Value | undefined => readAll(visit)[name] as Value | undefined

export const keep = (visit: string, name: string, value: unknown): void =>
  ofWindow.write(keyOf(visit), JSON.stringify({ ...readAll(visit), [name]: value }))

export const forget = (visit: string): void => ofWindow.remove(keyOf(visit))
