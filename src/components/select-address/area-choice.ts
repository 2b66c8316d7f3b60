import type { Area, AreaTable } from '@/records/address'

export interface AreaChoice {
  /** The areas to choose from, a list for each open level. */
  levels: Area[][]
  /** Names from the province down. */
  names: string[]
  /** Nothing is left to choose. */
  isComplete: boolean
}

export const listOf = (table: AreaTable | undefined): Area[] => Object.values(table ?? {})

export const nothingChosen = (table: AreaTable): AreaChoice => ({ levels: [listOf(table)], names: [], isComplete: false })

/** What was chosen below this level belongs to another area: it goes. */
export function chooseArea({ levels, names }: AreaChoice, level: number, area: Area): AreaChoice {
  const below = listOf(level === 0 ? area.city : area.area)
  return {
    levels: [...levels.slice(0, level + 1), ...(below.length ? [below] : [])],
    names: [...names.slice(0, level), area.name],
    isComplete: !below.length,
  }
}

export const openTitle = '请选择'

export const titlesOf = ({ names, isComplete }: AreaChoice): string[] => (isComplete ? names : [...names, openTitle])

/** Where the bar, 30 pixels wide, begins under the middle of a title. */
export const barPosition = (titleLeft: number, titleWidth: number): number => titleLeft + titleWidth / 2 - 15
