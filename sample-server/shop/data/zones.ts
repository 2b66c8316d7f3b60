import { activityOf } from '../goods-records.ts'
import type { Goods } from './goods.ts'
import { pointsPrices } from './points-goods.ts'

/** Parts of the shop that links open by name. Goods of zone 5 are never put into the cart. */
export const zones: { id: number; name: string; has(goods: Goods): boolean }[] = [
  { id: 1, name: '品质专区', has: ({ price }) => Number(price) >= 150 },
  { id: 2, name: '特价专区', has: ({ price, originalPrice }) => Number(price) < Number(originalPrice) * 0.68 },
  { id: 3, name: '活动专区', has: goods => activityOf(goods) !== undefined },
  { id: 4, name: '生态专区', has: ({ categoryId }) => String(categoryId).startsWith('1') },
  { id: 5, name: '换购专区', has: ({ id }) => id in pointsPrices },
  { id: 6, name: '跨境专区', has: ({ category }) => ['香水', '口红', '面霜', '咖啡', '牛油果'].includes(category) },
  { id: 7, name: '自营专区', has: ({ companyId }) => companyId === 1 },
]
