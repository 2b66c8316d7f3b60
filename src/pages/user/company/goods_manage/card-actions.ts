/*
 * Decides what the foot of a managed goods' card offers, from its tab, its review state and the
 * right to edit. The tab list also supplies the tab type, and the questions hold the texts for
 * confirming an action.
 */
import type { ManagedGoods } from '@/records/company-goods'

export const goodsTabs = [
  { value: 'onSale', text: '在售中' },
  { value: 'down', text: '已下架' },
  { value: 'saleOut', text: '发布中/驳回' },
] as const

export type GoodsTab = (typeof goodsTabs)[number]['value']
export type GoodsAction = '改价格/改库存' | '下架' | '上架' | '编辑' | '重新发布'

export interface CardFoot {
  hasMore: boolean
  buttons: GoodsAction[]
  isUnderReview?: boolean
  rejection?: string
}

export function footOf({ verify_status, forrejection }: ManagedGoods, tab: GoodsTab, mayEdit: boolean): CardFoot {
  // Without the right to edit the list is empty, whatever was asked for.
  const buttons = (...others: GoodsAction[]): GoodsAction[] => (mayEdit ? ['改价格/改库存', ...others] : [])
  if (tab === 'onSale') return { hasMore: true, buttons: buttons('下架', '编辑') }
  if (tab === 'down') return { hasMore: false, buttons: buttons('上架', '编辑') }
  if (Number(verify_status) === 2) return { hasMore: true, buttons: buttons('重新发布'), rejection: forrejection }
  // State 0 is under review; another state, such as 1, gets neither buttons nor that mark.
  return { hasMore: false, buttons: [], isUnderReview: Number(verify_status) === 0 }
}

export const questions = {
  下架: { title: '下架', content: '正在操作商品下架，下架后将无法进行售卖，请确认商品信息后操作。', confirmText: '确认下架' },
  上架: { title: '上架', content: '正在操作商品上架，上架后将直接进行售卖，请确认商品信息后操作。', confirmText: '确认上架' },
  删除: { title: '删除商品', content: '删除商品后，将无法恢复；请谨慎操作！', confirmText: '确认删除' },
}
