/*
 * Loads a shop's promotions of one kind page by page: 'cash' is a full reduction, 'newcomer' an
 * offer for new guests. The list is refreshed whenever its page shows, so edits made on another
 * page appear on return.
 */
import { usePagedList } from '@/composables/usePagedList'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { TakeCouponRecord } from '@/records/restaurant'
import { onShow, useBackToHub } from '@/runtime/stack/page-events'
import { hubOf } from './office'

type PromotionType = 'cash' | 'newcomer'

export const isEnded = ({ status }: TakeCouponRecord): boolean => Number(status) === -1

export const askForPromotions = (shop_id: ServerNumber, type: PromotionType, page = 1) => $http('take.coupons_list', { shop_id, page, type })

/** The list page of one kind of promotion. */
export function usePromotionList(shop_id: ServerNumber, type: PromotionType) {
  // atOnce is off because onShow does the loading.
  const promotions = usePagedList(page => askForPromotions(shop_id, type, page), { rows: data => data.list.data, atOnce: false })
  onShow(promotions.refresh)
  useBackToHub(() => hubOf(shop_id))
  return promotions
}
