import { textParts } from '@/kavero/utils/chat-text'

interface Emoji {
  name: string
  picture: string
}

const wholeAddress = /(https?:\/\/[\w.~:/?#@!$&*+,;=%-]*[\w/=#-])/
/** What the add-on's clients take for a link: it ends at the first "/" or capital letter. */
export const addonAddress = /(https?:\/\/[a-z0-9.]+[?&=a-z0-9]*(?:#[a-z0-9-]+)?)/
const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

const escaped = (text: string): string => text.replace(/[&<>"]/g, sign => entities[sign]!)

export const linkHtml = (address: string): string =>
  `<a target="_blank" class="link" title="${escaped(address)}" href="${escaped(address)}">${escaped(address)}</a>`

export const pictureHtml = (address: string): string => `<img src="${escaped(address)}" alt="图片">`

const emojiHtml = ({ name, picture }: Emoji): string => `<img class="emoji" src="${escaped(picture)}" alt="${escaped(name)}">`

/** What somebody has typed, as the HTML that service chats carry: links and emoji, and all the rest as text. */
export function typedAsHtml(typed: string, emojiList: Emoji[], webAddress = wholeAddress): string {
  const wordsHtml = (words: string): string =>
    textParts(escaped(words), emojiList)
      .map(part => (typeof part === 'string' ? part.replaceAll('\n', '<br/>') : emojiHtml(part)))
      .join('')
  return typed
    .split(webAddress)
    .map((piece, place) => (place % 2 ? linkHtml(piece) : wordsHtml(piece)))
    .join('')
}
