import type { DeliveryMode } from '../../../src/records/checkout.ts'
import type { Goods } from './goods.ts'

export const freeDelivery = { fee: '0.00', freeFrom: '0.00' }

/** What each company takes for sending, and from which amount it sends for free. Both in yuan. The others always do. */
export const deliveryRules: Record<number, { fee: string; freeFrom: string }> = {
  1: { fee: '8.00', freeFrom: '59.00' },
  2: { fee: '10.00', freeFrom: '99.00' },
}

/** A potted plant doesn't survive a parcel. */
const fetchedOnly = [28]
const freshFood = 1
const electronics = 5

/** How a goods can get to its buyer. */
export function deliveryModesOf({ id, categoryId }: Goods): DeliveryMode[] {
  if (fetchedOnly.includes(id)) return ['selfetch']
  const category = Number(String(categoryId)[0])
  if (category === electronics) return ['express']
  return category === freshFood ? ['express', 'selfetch', 'store'] : ['express', 'selfetch']
}
