/*
 * Chooses the page a shop is run from by its type: 1 has a fixed address without an id, any other
 * type carries the shop's id in the query.
 */
import type { ServerNumber } from '@/records/reply'

export interface NearbyShop {
  id: ServerNumber
  type: ServerNumber
}

export const sellsInStore = ({ type }: NearbyShop): boolean => Number(type) === 1

/** Where a shop is run from. */
export const officeOf = (shop: NearbyShop): string =>
  sellsInStore(shop) ? '/pages/user/food/mer-index' : `/pages/user/store/index?id=${encodeURIComponent(shop.id)}`
