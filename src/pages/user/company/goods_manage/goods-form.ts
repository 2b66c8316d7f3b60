import type { CategoryNode, GoodsPublishForm, ManagedGoods, StoredGoods } from '@/records/company-goods'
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
export const formOf = (goods: StoredGoods): Partial<GoodsPublishForm> => ({
  images: goods.images,
  title: goods.title,
  in_price: goods.sku_price[0]?.in_price,
  price: goods.price,
  original_price: goods.original_price,
  dispatch_ids: goods.dispatch_ids,
  category_ids: goods.category_ids,
  company_region_business_id: goods.company_region_business_id,
  dispatch_time_type: goods.dispatch_time_type,
  is_sku: Number(goods.is_sku) ? 1 : 0,
  stock: goods.stock,
  contentimages: goods.contentimages,
  priceData: goods.sku_price,
  params: goods.params,
})

/** Whether a listed goods came from this form. An older namesake, such as a rejected one that is published anew, has another picture. */
export const isMadeFrom = ({ title, images }: GoodsPublishForm, row: ManagedGoods): boolean =>
  row.title === title.trim() && (Number(row.verify_status) === 0 || row.image === images[0])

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
