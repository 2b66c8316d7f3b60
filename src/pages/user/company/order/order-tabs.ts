import type { Right } from '@/records/company'
import type { OrderCounts, SellerOrder, SellerOrderItem } from '@/records/company-order'

export const sellerOrderTabs: { value: string; text: string; count?: keyof OrderCounts }[] = [
  { value: 'all', text: '全部' },
  { value: 'nopay', text: '待付款', count: 'no_pay' },
  { value: 'nosend', text: '待发货', count: 'no_send' },
  { value: 'noget', text: '待收货', count: 'no_get' },
  { value: 'aftersale', text: '退款/售后', count: 'after_sale' },
]

/** A link names a tab by its code and by its place; one alone doesn't count. */
export const firstTab = ({ types, id }: { types?: string; id?: string }): string =>
  (id && sellerOrderTabs.find(({ value }) => value === types)?.value) || 'all'

/** The items that are in the tab's state. */
export const itemsOf = ({ item }: SellerOrder, tab: string): SellerOrderItem[] =>
  item.filter(({ status_code }) => tab === 'all' || status_code === tab)

export type ItemAction = '查看地址' | '去发货' | '查看物流'

export function actionsOf(order: SellerOrder, item: SellerOrderItem, may: (right: Right) => boolean): ItemAction[] {
  if (!may('order_fahuo') || ['nopay', 'invalid'].includes(order.status_code)) return []
  if (item.status_code === 'nosend') return ['查看地址', '去发货']
  return item.status_code === 'noget' ? ['查看地址', '查看物流'] : ['查看地址']
}
