/*
 * Supplies what the oldest browsers (scripts/oldest-browsers.mjs) lack, as far as the app and its packages use it.
 * It stands first in index.html itself, so no other code can come before it. scripts/check-browsers.mjs reads the calls of `supply`.
 */
{
  const supply = (owner: object, name: string, value: unknown): void => {
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
  }

  type Fits = (item: unknown, place: number, list: unknown[]) => unknown

  const at = function (this: ArrayLike<unknown>, place: number): unknown {
    const whole = Math.trunc(place) || 0
    return this[whole < 0 ? this.length + whole : whole]
  }
  supply(Array.prototype, 'at', at)
  supply(String.prototype, 'at', at)

  supply(Array.prototype, 'findLastIndex', function (this: unknown[], fits: Fits) {
    let place = this.length - 1
    while (place >= 0 && !fits(this[place], place, this)) place--
    return place
  })
  supply(Array.prototype, 'findLast', function (this: unknown[], fits: Fits) {
    return this[this.findLastIndex(fits)]
  })
  supply(Array.prototype, 'toReversed', function (this: unknown[]) {
    return [...this].reverse()
  })

  supply(Object, 'hasOwn', (record: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(record, key))

  supply(AbortSignal, 'timeout', (milliseconds: number) => {
    const call = new AbortController()
    setTimeout(() => call.abort(), milliseconds)
    return call.signal
  })

  supply(URL, 'canParse', (address: string, base?: string) => {
    try {
      return Boolean(base === undefined ? new URL(address) : new URL(address, base))
    } catch {
      return false
    }
  })

  // What is inert takes no tap and no focus, and a screen reader passes over it.
  const supplyInert = (owner: object, name: string): void => {
    if (name in owner) return
    const dropFocus = (): void => {
      const focused = document.activeElement as HTMLElement | null
      if (focused?.closest('[inert]')) focused.blur()
    }
    Object.defineProperty(owner, name, {
      get(this: HTMLElement) {
        return this.hasAttribute(name)
      },
      set(this: HTMLElement, isInert: unknown) {
        if (this.inert === Boolean(isInert)) return
        if (this.toggleAttribute(name)) this.setAttribute('aria-hidden', 'true')
        else this.removeAttribute('aria-hidden')
        dropFocus()
      },
    })
    document.addEventListener('focusin', dropFocus)
    document.head.appendChild(document.createElement('style')).textContent = '[inert],[inert] *{pointer-events:none!important}'
  }
  supplyInert(HTMLElement.prototype, 'inert')
}
