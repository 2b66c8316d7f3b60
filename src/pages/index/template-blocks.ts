import type { BlockContent, TemplateBlock } from '@/records/template'

/** The pages that the shop's owner puts together out of blocks. */
export type TemplatePage = 'home' | 'custom' | 'user'

interface PageSettings {
  /** The banner that stands first isn't drawn: it is meant for the page's own header. */
  headBanner: boolean
  /** Height of the other banners, where it isn't up to the block. */
  bannerHeight?: number
  without: string[]
}

const pages: Record<TemplatePage, PageSettings> = {
  home: { headBanner: true, bannerHeight: 280, without: [] },
  custom: { headBanner: false, without: ['goods-list-member', 'groupon_shequ'] },
  user: { headBanner: true, without: ['goods-list-member', 'groupon_shequ'] },
}

const detail = (content: BlockContent) => ({ detail: content })
const none = () => ({})

/** Which component draws a type of block, and what it gets of the block. */
const table = {
  banner: ['kvBanner', ({ x, y, radius, height, list }: BlockContent) => ({ Px: x, Py: y, borderRadius: radius, height, list })],
  search: ['kvSearch', none],
  menu: ['kvGridSwiper', ({ list, style }: BlockContent) => ({ list, oneRowNum: style })],
  'goods-list-member': ['kvVipGoodsCard', detail],
  'goods-list': ['kvHotGoods', detail],
  'goods-group': ['kvHotGoods', detail],
  adv: ['kvAdv', detail],
  coupons: ['kvCoupon', detail],
  seckill: ['kvSeckill', detail],
  groupon: ['kvGroupon', detail],
  groupon_shequ: ['kvCommunityGroupon', detail],
  'rich-text': ['kvRichtext', ({ id }: BlockContent) => ({ richId: id })],
  'nav-list': ['kvCell', ({ list }: BlockContent) => ({ list })],
  'grid-list': ['kvGrid', ({ list }: BlockContent) => ({ list })],
  'title-block': ['kvTitleCard', ({ name, image, color }: BlockContent) => ({ title: name, bgImage: image, titleColor: color })],
  'wallet-card': ['kvWallet', none],
  'order-card': ['kvOrderCard', none],
} as const

type BlockType = keyof typeof table
export type BlockComponent = (typeof table)[BlockType][0]

interface DrawnBlock {
  /** When the template comes anew, a block that is still the same keeps its component; one with other settings loads afresh. */
  key: string
  component: BlockComponent
  props: Record<string, unknown>
}

const isKnown = (type: string): type is BlockType => Object.hasOwn(table, type)

/** The components of a page from top to bottom. Types that the page doesn't know take no place. */
export function drawnBlocks(template: TemplateBlock[], page: TemplatePage): DrawnBlock[] {
  const { headBanner, bannerHeight, without } = pages[page]
  return template.flatMap(({ id, type, type_qu, content }, place) => {
    if (!isKnown(type) || without.includes(type) || (headBanner && place === 0 && type === 'banner')) return []
    const [component, settings] = table[type]
    const props: Record<string, unknown> = settings(content)
    if (type === 'banner' && bannerHeight) props.height = bannerHeight
    if (type === 'nav-list' && page === 'home') props.type = type_qu
    return [{ key: `${id}_${type}_${JSON.stringify(content)}`, component, props }]
  })
}

/** The last block carries the tabs of goods at the page's foot. */
export function categoryTabs(template: TemplateBlock[]) {
  const { category_arr = [], style } = template.at(-1)?.content ?? {}
  return category_arr.length > 0 ? { tabsList: category_arr, styleType: style } : undefined
}
