import type { PriceRow, SpecGroup, SpecValue } from '@/records/company-goods'

const usualNames = ['颜色', '尺码/长度']

const namesOf = ({ children }: SpecGroup): string[] => children.map(({ name }) => name.trim()).filter(Boolean)

/** What the combinations depend on. */
export const valuesKey = (groups: SpecGroup[]): string => JSON.stringify(groups.map(namesOf))

/** The same for two rows of one combination, which may name its values as a list or as a text, and an unused second group as nothing. */
export const combinationOf = ({ goods_sku_text }: Pick<PriceRow, 'goods_sku_text'>): string =>
  String(goods_sku_text).split(',').map(name => name.trim()).join().replace(/,+$/, '')

/** The same by the numbers of its values, which stay when one gets another name. No name begins with a space. */
function numbersOf(row: PriceRow, groups: SpecGroup[]): string {
  const combination = combinationOf(row)
  const used = groups.filter(group => namesOf(group).length)
  const numbers = combination.split(',').map((name, place) => used[place]?.children.find(value => value.name.trim() === name)?.temp_id)
  return numbers.includes(undefined) ? combination : ` ${numbers.join()}`
}

/** Before and after the values have changed. A group's first value adds its number to each row, and its last one takes it away. */
export function isSameRow(row: PriceRow, groups: SpecGroup[], later: PriceRow, laterGroups: SpecGroup[]): boolean {
  const numbers = numbersOf(row, groups).trim().split(',')
  const laterNumbers = numbersOf(later, laterGroups).trim().split(',')
  return numbers.every(one => laterNumbers.includes(one)) || laterNumbers.every(one => numbers.includes(one))
}

type Terms = Pick<PriceRow, 'price' | 'in_price' | 'stock'>
export type TermsByCombination = Record<string, Terms>

/** What was set for each combination of these groups. While a name stands there twice, the first row counts. */
export function termsOf(rows: PriceRow[], groups: SpecGroup[]): TermsByCombination {
  const entries = rows.map(row => [row, { price: row.price, in_price: row.in_price, stock: row.stock }] as const).reverse()
  return Object.fromEntries(entries.flatMap(([row, terms]) => [[numbersOf(row, groups), terms], [combinationOf(row), terms]]))
}

/** A renamed value keeps its terms. One without a price finds those that stood under its name. */
export function earlierTermsOf(row: PriceRow, groups: SpecGroup[], earlier: TermsByCombination): Terms | undefined {
  const own = earlier[numbersOf(row, groups)]
  return Number(own?.price) ? own : (earlier[combinationOf(row)] ?? own)
}

/**
 * A group's first value gives all rows another form, and so does the loss of its last one. What was set for a row then holds for
 * the first later one that is the same: for all, the stock would double. A value that comes back brings the earlier terms of its
 * own, unless others were set in the meantime.
 */
export function inheritedTerms(
  rows: PriceRow[],
  groups: SpecGroup[],
  later: PriceRow[],
  laterGroups: SpecGroup[],
  earlier: TermsByCombination,
): TermsByCombination {
  const laterNumbers = later.map(row => numbersOf(row, laterGroups))
  const inherited: TermsByCombination = {}
  for (const row of rows) {
    const numbers = numbersOf(row, groups)
    const heir = later.find(one => isSameRow(row, groups, one, laterGroups))
    if (!heir || laterNumbers.includes(numbers)) continue
    const terms = termsOf([row], groups)[numbers]!
    const heirNumbers = numbersOf(heir, laterGroups)
    const comesBack = heirNumbers.length > numbers.length && Number(earlierTermsOf(heir, laterGroups, earlier)?.price)
    const isUntouched = JSON.stringify(terms) === JSON.stringify(earlier[numbers])
    if (!(comesBack && isUntouched)) inherited[heirNumbers] ??= terms
  }
  return inherited
}

/** A number that no value of these groups has. */
export const nextNumber = (groups: SpecGroup[]): number => Math.max(4, ...groups.flatMap(({ children }) => children.map(one => one.temp_id))) + 1

export const emptyValue = (place: number, temp_id: number): SpecValue =>
  place === 0 ? { temp_id, name: '', image: '', show: false, id: 0, sImg: [] } : { name: '', temp_id, id: 0 }

/** Always two groups with a value each. Values keep their numbers, which the combinations may point at, unless one is missing or taken. */
export function editableGroups(listData: SpecGroup[]): SpecGroup[] {
  const taken = new Set([0])
  let free = nextNumber(listData)

  function numbered(value: SpecValue): SpecValue {
    const temp_id = taken.has(value.temp_id) ? free++ : value.temp_id
    taken.add(temp_id)
    return { ...value, temp_id, ...(value.image && { sImg: [{ url: value.image }] }) }
  }

  return usualNames.map((usualName, place) => {
    const { id = 0, name = '', children = [] } = listData[place] ?? {}
    if (children.length) return { id, temp_id: place, name, children: children.map(numbered) }
    return { id, temp_id: place, name: name || usualName, children: [numbered(emptyValue(place, place + 2))] }
  })
}

/** The groups as the server and the form get them: the second one counts once a value of it has a name. */
export const groupsToSend = (groups: SpecGroup[]): SpecGroup[] =>
  groups.map((group, place) => {
    if (place === 0 || namesOf(group).length) return group
    return { ...group, name: group.name === usualNames[place] ? '' : group.name, children: [] }
  })
