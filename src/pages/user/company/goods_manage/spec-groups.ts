import type { PriceRow, SpecGroup, SpecValue } from '@/records/company-goods'

const usualNames = ['颜色', '尺码/长度']

const namesOf = ({ children }: SpecGroup): string[] => children.map(({ name }) => name.trim()).filter(Boolean)

/** What the combinations depend on. */
export const valuesKey = (groups: SpecGroup[]): string => JSON.stringify(groups.map(namesOf))

/** The same for two rows of one combination, which may name its values as a list or as a text, and an unused second group as nothing. */
export const combinationOf = ({ goods_sku_text }: Pick<PriceRow, 'goods_sku_text'>): string =>
  String(goods_sku_text).split(',').map(name => name.trim()).join().replace(/,+$/, '')

export type TermsByCombination = Record<string, Pick<PriceRow, 'price' | 'in_price' | 'stock'>>

/** What was set for each combination. While a name stands there twice, the first row counts. */
export const termsOf = (rows: PriceRow[]): TermsByCombination =>
  Object.fromEntries(rows.map(row => [combinationOf(row), { price: row.price, in_price: row.in_price, stock: row.stock }] as const).reverse())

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
