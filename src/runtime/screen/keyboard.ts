/** The phone's keyboard takes half of the screen: the box that somebody types in stays in sight, above any foot bar. */
export function keepTypingInSight(): void {
  const view = window.visualViewport
  view?.addEventListener('resize', () => {
    // An iPhone lays its keyboard over the window instead of making that smaller.
    const isCovered = view.scale === 1 && view.height < window.innerHeight - 1
    document.documentElement.style.height = isCovered ? `${view.height}px` : ''
    if (isCovered) window.scrollTo(0, 0)
    const box = document.activeElement
    if (box?.matches('input, textarea')) box.scrollIntoView({ block: 'center' })
  })
}

type TextBox = HTMLInputElement | HTMLTextAreaElement

/** So long after a press a keyboard may still hand in the word that the press has finished. Nobody writes it again that fast. */
const timeForEcho = 500

/** Leaving the box makes the keyboard let go of its word. It stays open, since the focus is back at once. */
function finishWord(box: TextBox): void {
  box.blur()
  box.focus({ preventScroll: true })
}

/**
 * A phone's keyboard underlines the word that is being typed, and until that is finished, forms and chats do without it.
 * It finishes when the box is left: so it does too when a button is pressed that leaves the focus where it is.
 */
export function finishTypedWords(): void {
  let typing: { box: TextBox; word: string } | undefined
  let finished: { box: TextBox; word: string; text: string; at: number } | undefined

  /** Some keyboards hand in their word once more, also when the box has been emptied. */
  function dropEcho(event: Event): void {
    if (!finished || !event.isTrusted) return
    const { box, word, text, at } = finished
    const { data, isComposing } = event as InputEvent
    const rest = box.value.slice(0, -word.length)
    // A single letter may well be typed again.
    const isEcho = event.target === box && data === word && word.length > 1 && Date.now() - at < timeForEcho
    if (!isEcho || (rest !== '' && rest !== text)) return void (finished = undefined)
    if (isComposing) finishWord(box)
    box.value = rest
  }

  document.addEventListener('compositionupdate', ({ target, data }) => (typing = { box: target as TextBox, word: data }), true)
  document.addEventListener('compositionend', () => (typing = undefined), true)
  document.addEventListener('input', dropEcho, true)
  document.addEventListener(
    'click',
    ({ target }) => {
      const box = typing?.box
      // A box for figures is read at each digit, and may correct them when it is left.
      if (!typing || !box || document.activeElement !== box || box.inputMode || (target as Node).contains(box)) return
      finished = { ...typing, text: box.value, at: Date.now() }
      finishWord(box)
    },
    true,
  )
}
