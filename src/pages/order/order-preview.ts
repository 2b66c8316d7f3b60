import type { ListedItem, ListedOrder, OrderDetail } from '@/records/order'

/** On its way from the list to the order's page. */
let handedOver: { itemId: string; order: OrderDetail } | undefined

/** Lets the order's page show what the list knows, until it has the whole order. */
export function handOver({ id, item: groups }: ListedOrder, opened: ListedItem): void {
  // The buttons of a list's rows are those of their order.
  const item = Object.values(groups).flatMap(({ data }) => data.map(row => ({ ...row, btns: [] })))
  const { order_sn = '', status = '', status_code, status_name } = opened
  const order = { id, order_sn, status, status_code, status_desc: status_name, item }
  handedOver = { itemId: String(opened.id), order }
}

/** What was handed over for this goods row, once. */
export function takePreview(itemId: unknown): OrderDetail | undefined {
  const preview = handedOver?.itemId === String(itemId) ? handedOver.order : undefined
  handedOver = undefined
  return preview
}
