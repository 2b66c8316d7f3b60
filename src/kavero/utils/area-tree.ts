import type { AreaLists, AreaNode } from '@/records/address'
import type { ServerNumber } from '@/records/reply'

export const areaName = ({ label, name }: AreaNode): string => label || name || ''
export const areaId = ({ id, value }: AreaNode): ServerNumber => id ?? value ?? ''

/** What lies beneath some rows, in their order. A server may leave out empty lists, but then not their numbers. */
const beneath = <List>(rows: AreaNode[], lists: List[] = []): (List | undefined)[] => {
  const present = Object.values(lists)
  return present.length === rows.length ? present : lists
}

/** Provinces with their cities and districts as `children`. */
export function buildAreaTree({ provinceData, cityData, areaData }: AreaLists): AreaNode[] {
  const cities = beneath(provinceData, cityData)
  const districts = beneath(provinceData, areaData)
  return provinceData.map((province, p) => {
    const within = beneath(cities[p] ?? [], districts[p])
    return { ...province, children: (cities[p] ?? []).map((city, c) => ({ ...city, children: within[c] ?? [] })) }
  })
}
