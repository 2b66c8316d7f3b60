import type { ServerNumber } from './reply'

/** A picture or a row of a block that leads somewhere. */
export interface TemplateLink {
  image: string
  name?: string
  /** A page, a tab or a web address; may be empty. */
  path?: string
}

export interface CategoryTab {
  id: ServerNumber
  name: string
}

/** The settings of a block. Which of them it has depends on its type. */
export interface BlockContent {
  list?: TemplateLink[]
  /** A look (1, 2), or how many entries share a row. */
  style?: ServerNumber
  name?: string
  /** The promotion or the article that the block shows. */
  id?: ServerNumber
  /** Goods, as "12,30". */
  ids?: string
  image?: string
  color?: string
  /** Offsets, corners and height in rpx. */
  x?: ServerNumber
  y?: ServerNumber
  radius?: ServerNumber
  height?: ServerNumber
  /** Last block: the tabs of goods at the page's foot. */
  category_arr?: CategoryTab[]
}

/** One block of a page that the shop's owner has put together. */
export interface TemplateBlock {
  id: ServerNumber
  type: string
  /** How a list of links is laid out on the home tab. */
  type_qu?: ServerNumber
  content: BlockContent
}
