/** A typed text as it travels. */
export const withBreakTags = (typed: string): string => typed.replace(/\r?\n/g, '<br/>')

export const withLineFeeds = (sent: string): string => sent.replaceAll('<br/>', '\n')

const pictureTag = /<img(?:\s+(?:class|style|width|height|src)="[^"<>]*")+\s*\/?>/g

/** Some apps forward a text as they show it, with a tag for each emoji. Those of the list become their codes again. */
export const withEmojiCodes = (sent: string, emojiList: { name: string; file: string }[]): string =>
  sent.replace(pictureTag, tag => {
    const file = tag.includes('class="chat-img"') && /\ssrc="[^"]*\/emoji\/([^"]+)"/.exec(tag)?.[1]
    return emojiList.find(emoji => emoji.file === file)?.name ?? tag
  })

/** A message's text in pieces: the emoji that it names, and what stands between them, which is only ever text. */
export function textParts<Emoji extends { name: string }>(sent: string, emojiList: Emoji[]): (string | Emoji)[] {
  const pieces = withLineFeeds(sent).split(/(\[[^[\]\n]+\])/)
  return pieces.filter(Boolean).map(piece => emojiList.find(({ name }) => name === piece) ?? piece)
}
