import type { ServerNumber } from './reply'

export interface CategoryEntry {
  id: ServerNumber
  name: string
  /** May be empty. */
  image: string
  /** The entries of the next level. */
  children?: CategoryEntry[]
}

/** One way to lay out the categories. */
export interface CategoryStyle {
  id: ServerNumber
  name: string
  /** 4 three levels, 3 two levels, 2 one level with goods, 1 takeaway style. */
  type?: ServerNumber
}

declare module './reply' {
  interface Replies {
    'category.info': CategoryStyle
    'category.detail': { children: CategoryEntry[] }
    /** A page that the shop's owner has put together; `readBlocks` checks its blocks. */
    'common.custom': { name: string; template: unknown }
  }
}
