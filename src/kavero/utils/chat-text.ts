/** A typed text as it travels. */
export const withBreakTags = (typed: string): string => typed.replace(/\r?\n/g, '<br/>')

export const withLineFeeds = (sent: string): string => sent.replaceAll('<br/>', '\n')

/** A message's text in pieces: the emoji that it names, and what stands between them, which is only ever text. */
export function textParts<Emoji extends { name: string }>(sent: string, emojiList: Emoji[]): (string | Emoji)[] {
  const pieces = withLineFeeds(sent).split(/(\[[^[\]\n]+\])/)
  return pieces.filter(Boolean).map(piece => emojiList.find(({ name }) => name === piece) ?? piece)
}
