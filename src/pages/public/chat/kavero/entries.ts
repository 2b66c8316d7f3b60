import { timeFilter } from '@/kavero/utils/time'
import type { GoodsInfo } from '@/records/goods'
import type { GoodsCard, OrderCard, ServiceChatEntry, ServiceContent, ServiceOrder } from '@/records/service'

const quietSeconds = 5 * 60

/** A time stands above the first message, and above each one that ends a pause. */
export function showTime(entries: ServiceChatEntry[], index: number): boolean {
  const isMessage = ({ type }: ServiceChatEntry): boolean => type !== 'system' && type !== 'template'
  const before = entries.findLast((entry, place) => place < index && isMessage(entry))
  return isMessage(entries[index]!) && (!before || entries[index]!.date - before.date > quietSeconds)
}

function isContent({ type, msg }: { type?: string; msg?: unknown }): boolean {
  if (type === 'order' || type === 'goods') return typeof msg === 'object' && msg !== null
  return type === 'template' || ((type === 'text' || type === 'system') && typeof msg === 'string')
}

/** What an entry has of its own, when it is made on this phone. */
export const newStamp = () => ({ uuid: `${Date.now()}-${Math.random().toString(36).slice(2)}`, date: Math.floor(Date.now() / 1000) })

/** Frames come unchecked: what can't be drawn is left out, and what has no id or time gets one. */
export function readEntries(sent: (Partial<ServiceChatEntry> | null | undefined)[]): ServiceChatEntry[] {
  return sent.flatMap(entry => {
    if (!entry || !isContent(entry)) return []
    const { uuid, date } = newStamp()
    return { ...entry, uuid: entry.uuid || uuid, date: Number(entry.date) || date } as ServiceChatEntry
  })
}

function orderCard({ id, order_sn, status_name, item: [first] }: ServiceOrder): OrderCard {
  return { id, order_sn, status_name, image: first?.goods_image ?? '', title: first?.goods_title ?? '', price: first?.goods_price }
}

export const orderContent = (order: ServiceOrder): ServiceContent => ({ type: 'order', msg: orderCard(order) })
export const goodsContent = ({ id, image, title, price, goods_type }: GoodsCard): ServiceContent => ({
  type: 'goods',
  msg: { id, image, title, price, goods_type },
})

export const shownOrder = ({ order_sn, image, title, price, status_name }: OrderCard) => ({
  head: `订单号：${order_sn}`,
  image,
  title,
  price,
  state: status_name,
})

export const orderRow = (order: ServiceOrder) => ({
  ...shownOrder(orderCard(order)),
  time: timeFilter(order.createtime, 'ymdhm').replace(/^\d+-/, ''),
  note: `数量：${order.item[0]?.goods_num ?? 0}`,
})

export const goodsRow = ({ image, title, subtitle, price }: GoodsInfo) => ({ image, title, note: subtitle, price })
