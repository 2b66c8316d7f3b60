// These functions run in the browser, so each brings all that it needs.

/** Controls that a finger can't meet on 40 × 40 px, neither by their size nor by an edge around them. */
export function smallTargets(): string[] {
  const least = 40
  const roles = ['button', 'tab', 'checkbox', 'radio', 'switch'].map(role => `[role='${role}']`)
  const controls = ['button', 'a[href]', 'input', 'textarea', 'select', '.pressable', ...roles].join()
  const exempt = '[inert] *, :disabled, input[readonly], [aria-disabled=true], [aria-readonly=true] *, .card-link, p > a, .server-html *'

  function reach(control: HTMLElement): [number, number] | undefined {
    control.scrollIntoView({ block: 'center', inline: 'nearest', behavior: 'instant' })
    const { left, top, width, height } = control.getBoundingClientRect()
    const [x, y] = [left + width / 2, top + height / 2]
    const own = control.closest('label') ?? control
    // What floats over it for now can be scrolled away; what counts is that no box cuts its edge off.
    const meets = (dx: number, dy: number) => document.elementsFromPoint(x + dx, y + dy).some(hit => own.contains(hit))
    if (!meets(0, 0)) return undefined
    const run = (dx: number, dy: number) => {
      let length = 0
      while (length < least && meets(dx * (length + 1), dy * (length + 1))) length++
      return length
    }
    return [Math.max(Math.round(width), run(-1, 0) + 1 + run(1, 0)), Math.max(Math.round(height), run(0, -1) + 1 + run(0, 1))]
  }

  // Rows of a list are alike: one of each kind and size tells about all.
  const kinds = new Set<string>()
  const found = [...document.querySelectorAll<HTMLElement>(controls)].flatMap(control => {
    if (control.matches(exempt) || !control.checkVisibility({ visibilityProperty: true })) return []
    const { width, height } = control.getBoundingClientRect()
    const kind = [control.tagName, control.className, control.parentElement?.className, width, height].join()
    if (Math.min(width, height) > least - 0.5 || kinds.has(kind)) return []
    kinds.add(kind)
    const size = reach(control)
    // Measuring in whole pixels can lose one.
    if (!size || Math.min(...size) >= least - 1) return []
    const name = control.ariaLabel || control.innerText.replace(/\s+/g, ' ').trim().slice(0, 16) || control.getAttribute('placeholder') || ''
    return [`target of ${size.join(' × ')} px: <${control.localName} class="${control.className}"> ${name}`]
  })
  for (const box of document.querySelectorAll('.scroll-box')) box.scrollTo({ top: 0, behavior: 'instant' })
  return found
}

/** Text boxes on which an iPhone would zoom in, and stay so. Those in closed sheets and folded parts count too. */
export function smallTyping(): string[] {
  const notTyped = '[type=checkbox], [type=radio], [type=range], [type=file], [type=hidden]'
  const boxes = [...document.querySelectorAll<HTMLElement>(`input:not(${notTyped}), textarea, select, [contenteditable]`)]
  const measure = () =>
    boxes.flatMap(box => {
      const { fontSize } = getComputedStyle(box)
      const name = box.ariaLabel || box.getAttribute('placeholder') || ''
      return Number.parseFloat(fontSize) < 16 ? [`typed at ${fontSize}: <${box.localName} class="${box.className}"> ${name}`] : []
    })
  // The chat's settings make its type smaller still.
  const chats = [...document.querySelectorAll<HTMLElement>('[data-chat-scale]')].map(page => [page, page.style.cssText] as const)
  for (const [page] of chats) page.style.setProperty('--text-scale', '0.5')
  const found = measure()
  for (const [page, style] of chats) page.style.cssText = style
  return found
}

/** Texts that run over the screen's sides, unless they end in "…" or lie in something that is swiped sideways. */
export function textsOffScreen(): string[] {
  function isHeldIn(element: Element | null): boolean {
    if (!element || element.matches('.scroll-box')) return false
    const { overflowX, textOverflow } = getComputedStyle(element)
    // A sheet scrolls, but isn't meant to do so sideways.
    const scrolls = overflowX === 'auto' && !element.matches('.van-popup, .van-popup > *')
    const isSwiped = scrolls || element.matches('.van-swipe, .van-swipe-cell, .van-notice-bar')
    return isSwiped || textOverflow === 'ellipsis' || isHeldIn(element.parentElement)
  }

  const found: string[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const element = text.parentElement!
    const words = text.textContent!.trim()
    if (!words || element.closest('svg, [aria-hidden=true]') || !element.checkVisibility({ visibilityProperty: true })) continue
    range.selectNodeContents(text)
    const { left, right, top, bottom } = range.getBoundingClientRect()
    const { clientWidth } = document.documentElement
    if (bottom > top && (left < -1 || right > clientWidth + 1) && !isHeldIn(element)) {
      found.push(`leaves the screen with doubled text: <${element.localName} class="${element.className}"> ${words.slice(0, 20)}`)
    }
  }
  return found
}

/** Amounts of money that break in two, or end in "…". */
export function brokenAmounts(): string[] {
  const found: string[] = []
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const element = text.parentElement!
    if (!element.checkVisibility({ visibilityProperty: true })) continue
    const end = element.closest('.ellipsis')?.getBoundingClientRect().right ?? Infinity
    for (const { 0: amount, index } of text.textContent!.matchAll(/￥?\d+\.\d\d(?!\d)/g)) {
      range.setStart(text, index)
      range.setEnd(text, index + amount.length)
      const lines = new Set([...range.getClientRects()].map(({ top }) => Math.round(top)))
      const isWhole = lines.size < 2 && range.getBoundingClientRect().right < end + 1
      if (!isWhole) found.push(`an amount that can't be read whole: <${element.localName} class="${element.className}"> ${amount}`)
    }
  }
  return found
}

/** Texts that run over their neighbour, be it a text, an icon, a switch or a box that is typed in. */
export function textsOverOthers(): string[] {
  interface Part {
    element: Element
    left: number
    right: number
    top: number
    bottom: number
  }

  /** Badges, bars and sheets are meant to lie over something. */
  const isFloating = (element: Element | null): boolean =>
    element !== null && !element.matches('.scroll-box') && (/absolute|fixed|sticky/.test(getComputedStyle(element).position) || isFloating(element.parentElement))

  /** What the boxes around it leave to be seen. */
  function seen(element: Element, { left, right, top, bottom }: DOMRect): Part[] {
    const part = { element, left, right, top, bottom }
    for (let box: Element | null = element; box && !box.matches('.scroll-box'); box = box.parentElement) {
      if (getComputedStyle(box).overflowX === 'visible') continue
      const edge = box.getBoundingClientRect()
      part.left = Math.max(part.left, edge.left)
      part.right = Math.min(part.right, edge.right)
      part.top = Math.max(part.top, edge.top)
      part.bottom = Math.min(part.bottom, edge.bottom)
    }
    return part.right > part.left && part.bottom > part.top ? [part] : []
  }

  const isShown = (element: Element): boolean => element.checkVisibility({ visibilityProperty: true, opacityProperty: true })
  const controls = [...document.querySelectorAll('input, textarea, .van-icon, .van-switch')]
  const parts = controls.filter(isShown).flatMap(control => seen(control, control.getBoundingClientRect()))
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  const found: string[] = []
  for (let text = walker.nextNode(); text; text = walker.nextNode()) {
    const element = text.parentElement!
    if (!text.textContent!.trim() || element.closest('svg') || !isShown(element)) continue
    range.selectNodeContents(text)
    const own = [...range.getClientRects()].flatMap(line => seen(element, line))
    const isOver = (one: Part, other: Part) =>
      Math.min(one.right, other.right) - Math.max(one.left, other.left) > 3 && Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 6
    const neighbour = parts.find(other => !other.element.contains(element) && !element.contains(other.element) && own.some(one => isOver(one, other)))
    if (neighbour && !isFloating(element) && !isFloating(neighbour.element)) {
      const words = text.textContent!.trim().slice(0, 20)
      found.push(`lies over its neighbour: <${element.localName} class="${element.className}"> ${words} over <${neighbour.element.localName} class="${neighbour.element.className}">`)
    }
    parts.push(...own)
  }
  return found
}

/**
 * Runs before the app: once the window's storage says so, the server leaves out every text and number that may be missing. What
 * remains is what makes a record that record: its id, its kind and its state.
 */
export function emptyReplies(): void {
  const needed = /(^is_|id|ids|uuid|status|state|types?|action|code|_sn|val|token|_page)$/
  const emptied = (name: string, value: unknown): unknown => (Object(value) === value || needed.test(name) ? value : null)
  const read = Response.prototype.json
  Response.prototype.json = async function () {
    const reply = await read.call(this)
    if (!sessionStorage.getItem('emptied') || !Object(reply).data) return reply
    // Texts in a list have their place for a name.
    return { ...reply, data: JSON.parse(JSON.stringify(reply.data), (name, value) => (/^\d*$/.test(name) ? value : emptied(name, value))) }
  }
}

/** What a program says where it has nothing to say, also in sheets that are closed and in what only a screen reader reads. */
export function programWords(): string[] {
  const isOdd = (text?: string | null) => /undefined|null|NaN|\[object/.test(text ?? '')
  return [...document.querySelectorAll<HTMLInputElement>('#app *, .van-popup *')].flatMap(element => {
    const own = [...element.childNodes].map(node => (node.nodeType === Node.TEXT_NODE ? node.textContent : ''))
    const said = [...own, element.value, element.ariaLabel, element.getAttribute('placeholder'), element.getAttribute('alt')]
    const page = element.closest<HTMLElement>('[data-route]')?.dataset.route ?? 'a sheet'
    return said.filter(isOdd).map(text => `${page}: says “${String(text).trim().slice(0, 40)}” for what the server leaves out`)
  })
}
