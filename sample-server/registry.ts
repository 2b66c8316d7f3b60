import * as listed from './domains.ts'
import type { Domain } from './domain.ts'

export const domains: Domain[] = Object.values(listed)

/** One table from those of all domains. Who takes what another has taken is told at start, instead of winning silently. */
export function gather<Entry>(tablesOf: (domain: Domain) => (Record<string, Entry> | undefined)[], placeOf = (name: string) => name) {
  const entries = new Map<string, Entry>()
  const owners = new Map<string, string>()
  for (const [domainName, domain] of Object.entries<Domain>(listed)) {
    for (const [name, entry] of tablesOf(domain).flatMap(table => Object.entries(table ?? {}))) {
      const place = placeOf(name)
      const owner = `"${name}" of ${domainName}`
      if (entries.has(place) && entries.get(place) !== entry) {
        throw new Error(`sample server: ${place} is answered twice, by ${owners.get(place)} and by ${owner}`)
      }
      entries.set(place, entry)
      owners.set(place, owner)
    }
  }
  return entries
}
