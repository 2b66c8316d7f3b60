interface Translation {
  text: Text
  words: string
  font: HTMLFontElement
}

/**
 * A browser that translates the page puts a <font> before each text, then takes the text out. Vue would go on writing to it, and people
 * would read what was true before. So each text comes back, but empty, and before its <font>, where Vue may insert something before it.
 * Once Vue writes to the text, moves it or removes it, the <font> goes, and the browser translates anew.
 */
export function keepTranslatedTexts(): void {
  /** Each stands here twice: under its text and under its <font>. */
  const translations = new WeakMap<Node, Translation>()

  function begin(text: Text, font: HTMLFontElement): void {
    const translation = { text, words: text.data, font }
    translations.set(text, translation).set(font, translation)
    text.data = ''
    font.before(text)
    observer.observe(text, { characterData: true })
  }

  function end({ text, words, font }: Translation, isWritten: boolean): void {
    translations.delete(text)
    translations.delete(font)
    font.remove()
    if (!isWritten) text.data = words
  }

  const observer = new MutationObserver(changes => {
    const changed = new Set(changes.map(({ target }) => target))
    for (const { type, target, removedNodes, previousSibling: font } of changes) {
      for (const node of type === 'characterData' ? [target] : removedNodes) {
        const known = translations.get(node)
        if (known) end(known, changed.has(known.text))
        // Behind the <font> of another text, or of one that has just changed, a text is removed by Vue.
        else if (node instanceof Text && font instanceof HTMLFontElement && font.isConnected && !translations.has(font)) begin(node, font)
      }
    }
    // What has just been done here is no news.
    observer.takeRecords()
  })
  observer.observe(document.body, { childList: true, subtree: true })
}
