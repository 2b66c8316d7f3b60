/*
 * Keeps the browser's history in step with the page stack. Above a floor entry, which tells when back is pressed on the
 * last page, each open page has an entry. It remembers the addresses of all pages up to its own, so that a reload finds
 * them again. The stack decides, the history follows.
 */
interface Moves {
  back(pages: number): void
  forward(addresses: string[]): void
}

/** The addresses of the entry where the browser stands, and those of the page stack. */
let trail: string[] = []
let wanted: string[] = []
let following = false
let arrived: (() => void) | undefined

function writeEntry(change: 'pushState' | 'replaceState', addresses: string[]): void {
  trail = addresses
  history[change]({ trail }, '', `${import.meta.env.BASE_URL}#${trail.at(-1) ?? ''}`)
}

/** The page that the address bar asks for: behind "#", or as a plain path, or the home tab with a query. */
function typedAddress(): string {
  const behindHash = location.hash.replace(/^#/, '')
  const path = location.pathname.slice(import.meta.env.BASE_URL.length - 1).replace(/\/(index\.html)?$/, '')
  const address = behindHash || path
  if (!location.search) return address
  return address + (address.includes('?') ? '&' : '?') + location.search.slice(1)
}

function moveBy(entries: number): Promise<void> {
  return new Promise(resolve => {
    arrived = resolve
    history.go(entries)
  })
}

async function follow(): Promise<void> {
  if (following) return
  following = true
  for (;;) {
    const change = wanted.findIndex((address, place) => address !== trail[place])
    const kept = change < 0 ? wanted.length : change
    // Never down to the floor: a browser whose history is full drops it first, and the step would leave the app.
    if (trail.length > wanted.length) await moveBy(Math.max(kept, 1) - trail.length)
    else if (trail.length === 1 && kept === 0) writeEntry('replaceState', wanted.slice(0, 1))
    else if (trail.length < wanted.length) writeEntry('pushState', wanted.slice(0, trail.length + 1))
    else if (kept < wanted.length) writeEntry('replaceState', wanted)
    else break
  }
  following = false
}

export function followStack(addresses: string[]): void {
  wanted = addresses
  void follow()
}

export function quitApp(): void {
  window.close()
  history.go(-trail.length - 1)
}

/** Answers with the addresses to open, lowest first; "" stands for the home tab. */
export function startHistory(moves: Moves): string[] {
  window.addEventListener('popstate', event => {
    const before = trail.length
    if (event.state?.trail) trail = event.state.trail
    // Somebody typed another address.
    else writeEntry('replaceState', [...trail, typedAddress()])
    if (arrived) {
      arrived()
      arrived = undefined
    } else if (trail.length < before) {
      moves.back(before - trail.length)
    } else if (trail.length > before) {
      moves.forward(trail.slice(before))
    }
  })

  trail = history.state?.trail ?? []
  if (trail.length) return trail
  const address = typedAddress()
  writeEntry('replaceState', [])
  return [address]
}
