/*
 * Keeps the browser's history in step with the page stack: one entry for each open page, above a floor entry that
 * tells when back is pressed on the last one. The stack decides, the history follows.
 */
interface Moves {
  back(pages: number): void
  forward(addresses: string[]): void
}

const trailKey = 'pageTrail'

let position = 0
let trail: string[] = []
let wanted: string[] = []
let following = false
let arrived: (() => void) | undefined

const hashAddress = (address: string): string => `${import.meta.env.BASE_URL}#${address}`

function keepTrail(): void {
  sessionStorage.setItem(trailKey, JSON.stringify(trail))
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
  while (position !== wanted.length || wanted.some((address, place) => trail[place] !== address)) {
    if (position > wanted.length) {
      const entries = wanted.length - position
      await moveBy(entries)
      position += entries
      continue
    }
    const same = position === wanted.length
    if (!same) position++
    trail = wanted.slice(0, position)
    const change = same ? 'replaceState' : 'pushState'
    history[change]({ position }, '', hashAddress(trail[position - 1]!))
  }
  keepTrail()
  following = false
}

export function followStack(addresses: string[]): void {
  wanted = addresses
  void follow()
}

export function leaveApp(): void {
  window.close()
  history.go(-position - 1)
}

/** Answers with the addresses to open, lowest first; "" stands for the home tab. */
export function startHistory(moves: Moves): string[] {
  window.addEventListener('popstate', event => {
    if (arrived) {
      arrived()
      arrived = undefined
      return
    }
    const target: number | undefined = event.state?.position
    if (target === undefined) {
      // Somebody typed another address.
      const address = typedAddress()
      position++
      history.replaceState({ position }, '')
      trail = [...trail.slice(0, position - 1), address]
      moves.forward([address])
    } else if (target < position) {
      const pages = position - target
      position = target
      moves.back(pages)
    } else if (target > position) {
      const opened = trail.slice(position, target)
      position = target
      moves.forward(opened)
    }
  })

  const kept: number | undefined = history.state?.position
  if (kept) {
    trail = JSON.parse(sessionStorage.getItem(trailKey) ?? '[]')
    position = kept
    if (trail.length >= kept) return trail.slice(0, kept)
  }
  const address = typedAddress()
  history.replaceState({ position: 0 }, '', hashAddress(''))
  position = 0
  trail = []
  return [address]
}
