/* What an open page keeps for a reload. It belongs to this window and to the page's visit, and ends with either. */
const keyOf = (visit: string): string => `page:${visit}`

function readAll(visit: string): Record<string, unknown> {
  try {
    return JSON.parse(sessionStorage.getItem(keyOf(visit)) ?? '{}') as Record<string, unknown>
  } catch {
    return {}
  }
}

export const recall = <Value>(visit: string, name: string): Value | undefined => readAll(visit)[name] as Value | undefined

export function keep(visit: string, name: string, value: unknown): void {
  try {
    sessionStorage.setItem(keyOf(visit), JSON.stringify({ ...readAll(visit), [name]: value }))
  } catch (error) {
    // A full storage must not stop somebody's typing.
    console.warn(`storage is full, ${name} was not kept`, error)
  }
}

export const forget = (visit: string): void => sessionStorage.removeItem(keyOf(visit))
