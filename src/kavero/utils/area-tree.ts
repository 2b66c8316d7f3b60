import type { AreaLists, AreaNode } from '@/records/address'
import type { ServerNumber } from '@/records/reply'

export const areaName = ({ label, name }: AreaNode): string => label || name || ''
export const areaId = ({ id, value }: AreaNode): ServerNumber => id ?? value ?? ''

/** Provinces with their cities and districts as `children`. */
export function buildAreaTree({ provinceData, cityData, areaData }: AreaLists): AreaNode[] {
  return provinceData.map((province, p) => ({
    ...province,
    children: (cityData[p] ?? []).map((city, c) => ({ ...city, children: areaData[p]?.[c] ?? [] })),
  }))
}
