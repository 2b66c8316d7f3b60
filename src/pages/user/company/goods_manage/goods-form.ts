import type { CategoryNode, GoodsPublishForm, StoredGoods } from '@/records/company-goods'
import type { ServerNumber } from '@/records/reply'
import { sameId } from '../office'

export const emptyGoods = (company_id: ServerNumber, id: ServerNumber): GoodsPublishForm => ({
  images: [],
  title: '',
  in_price: '',
  price: '',
  original_price: '',
  dispatch_ids: '',
  category_ids: '',
  company_region_business_id: '',
  dispatch_time_type: 1,
  dispatch_type: 'express',
  order_type: 'goods',
  is_sku: 0,
  stock: '',
  company_id,
  id,
  contentimages: [],
  listData: [],
  priceData: [],
  params: [],
})

/** The spec groups stay with the server until the spec editor asks for them. */
export const formOf = ({ sku_price, stock, is_sku, dispatch_time_type, ...same }: StoredGoods): Partial<GoodsPublishForm> => ({
  ...same,
  id: Number(same.id),
  in_price: String(sku_price[0]?.in_price ?? ''),
  stock: String(stock ?? ''),
  is_sku: Number(is_sku) ? 1 : 0,
  dispatch_time_type: Number(dispatch_time_type) === 1 ? 1 : 2,
  priceData: sku_price,
})

export const dispatchTimes = [
  { id: 1, name: '24小时内发货' },
  { id: 2, name: '48小时内发货' },
]

/** The way down to the category with this id on the deepest level; empty where the tree doesn't have it. */
export function pathTo(tree: CategoryNode[], id: ServerNumber, depth: number): CategoryNode[] {
  for (const node of tree) {
    if (depth === 1 && sameId(node.id, id)) return [node]
    const below = depth > 1 ? pathTo(node.children ?? [], id, depth - 1) : []
    if (below.length) return [node, ...below]
  }
  return []
}

/** The first entry of each level, as far as there is one. */
export const firstPath = ([first]: CategoryNode[] = [], depth = 1): CategoryNode[] =>
  first && depth > 0 ? [first, ...firstPath(first.children, depth - 1)] : []
