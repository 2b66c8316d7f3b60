import type { ListedGroup, ListedItem, ListedOrder } from '@/records/order'
import type { ServerNumber } from '@/records/reply'

/** One card of an order: what is fetched together, or one goods that travels by itself. */
export interface OrderCard {
  kind: 'selfetch' | 'company' | 'express'
  /** Missing: the card stands under the head of the one before. */
  head?: { title: string; status: string }
  items: ListedItem[]
  /** The company whose shop the head opens. */
  store_id?: ServerNumber
  amounts: Pick<ListedItem, 'discount_fee' | 'dispatch_fee' | 'status' | 'pay_price'>
  btns?: string[]
}

function pickupCard(group: ListedGroup): OrderCard {
  const { store_name = '', status_name = '', data, discount_fee, status, pay_price } = group
  const amounts = { discount_fee, status, pay_price }
  return { kind: 'selfetch', head: { title: store_name, status: status_name }, items: data, amounts, btns: data[0]!.btns }
}

/** The cards of an order, as the tab shows them. */
export function cardsOf({ item }: ListedOrder, tab: string): OrderCard[] {
  const { selfetch, company, selfetchsecond, express } = item
  const shows = ({ status_code }: ListedItem): boolean => ['all', 'nopay', status_code].includes(tab)
  return [
    ...(selfetch?.data?.length ? [pickupCard(selfetch)] : []),
    ...(company?.data ?? []).filter(shows).map((row, place) => ({
      kind: 'company' as const,
      head: place === 0 ? { title: company!.store_name ?? '', status: company!.status_name ?? '' } : undefined,
      items: [row],
      store_id: company!.store_id,
      amounts: row,
      btns: row.btns,
    })),
    ...(selfetchsecond?.data?.length ? [pickupCard(selfetchsecond)] : []),
    ...(express?.data ?? []).map(row => ({
      kind: 'express' as const,
      head: { title: row.order_sn ?? '', status: row.status_name ?? '' },
      items: [row],
      amounts: row,
      btns: row.btns,
    })),
  ]
}
