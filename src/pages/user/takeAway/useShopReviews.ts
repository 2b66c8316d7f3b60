import { reactive, ref, watch } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import { onShow } from '@/runtime/stack/page-events'

export type ReviewType = 'takeaway' | 'selfetch'

/** A shop's reviews of deliveries, or of pickups. They are ready before their tab is. */
export function useShopReviews(shop_id: ServerNumber) {
  const type = ref<ReviewType>('takeaway')
  const list = usePagedList(page => $http('take.comment_list', { shop_id, type: type.value, page }), {
    rows: data => data.list.data,
    atOnce: false,
  })

  watch(type, list.restart)
  onShow(list.refresh)

  return reactive({ type, list })
}
