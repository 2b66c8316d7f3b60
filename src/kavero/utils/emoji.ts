import { BASE_URL } from '@/config'
import { getStorage, watchStorage } from '@/runtime/device/storage'
import { computed, shallowRef } from 'vue'

export interface Emoji {
  /** Its code in a text: a word in square brackets. */
  name: string
  file: string
}

const isEmoji = (item: Partial<Emoji> | null): item is Emoji => typeof item?.name === 'string' && typeof item.file === 'string'

function storedEmoji(): Emoji[] {
  const list = getStorage('chatEmojiList')
  return Array.isArray(list) ? list.filter(isEmoji) : []
}

/** The shop's own emoji. They may arrive after the first texts. */
export const emojiList = shallowRef(storedEmoji())
watchStorage('chatEmojiList', () => (emojiList.value = storedEmoji()))

export const emojiPicture = ({ file }: Emoji): string => `${BASE_URL}/assets/addons/kavero/img/emoji/${file}`

export interface ShownEmoji {
  name: string
  picture: string
}

export const shopEmoji = computed((): ShownEmoji[] => emojiList.value.map(emoji => ({ name: emoji.name, picture: emojiPicture(emoji) })))
