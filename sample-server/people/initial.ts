const byPinyin = new Intl.Collator('zh-CN-u-co-pinyin')
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
/** The first character of each letter, in the order of their readings. */
const firstCharacters = [...'吖八嚓咑妸发旮哈丌咔垃呣拏喔妑七呥仨他屲夕丫帀']

export const compareNames = byPinyin.compare

/** The letter under which a list of people shows a name; "#" where there is none. */
export function initialOf(name: string): string {
  const [first = ''] = name
  if (/[a-z]/i.test(first)) return first.toUpperCase()
  if (!/\p{Script=Han}/u.test(first)) return '#'
  return letters[firstCharacters.findLastIndex(character => compareNames(character, first) <= 0)] ?? '#'
}
