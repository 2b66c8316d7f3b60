import type { ServerNumber } from '@/records/reply'

type Search = Record<string, ServerNumber | undefined>
type Link = { keywords?: string; from?: string; category_id?: string; shopCa?: string }

/** What a link asks the goods list to look for; nothing where it shows the whole shop. */
export function searchOf({ keywords, from, category_id, shopCa }: Link, shopId: ServerNumber | undefined): Search | undefined {
  if (shopCa) return { store_goods_category_id: shopCa, subregion_id: 0, shop_type: 1 }
  if (category_id) return { category_id, subregion_id: 0, shop_type: 1 }
  return keywords ? { keywords, shop_type: 1, ...(from && { store_id: shopId }) } : undefined
}

export const wholeShop = (store_id: ServerNumber | undefined): Search => ({
  category_id: 0,
  keywords: '',
  subregion_id: 0,
  shop_type: 1,
  store_id,
  store_goods_category_id: '',
})
