import { reactive, ref } from 'vue'
import { usePagedList } from '@/composables/usePagedList'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'

/** The restaurants around a place, narrowed by `filter` and by the search box. */
export function useShopList(place: () => { lat: ServerNumber; lng: ServerNumber }, cate_id: ServerNumber = 0) {
  const filter = reactive({ cate_id, condition: '' as ServerNumber, sort_type: 'default', shop_name: '' })
  /** Counts from the next restart on: the further pages of a list belong to the search of its first. */
  const searchText = ref('')
  const shops = usePagedList(page => $http('take.shop_list', { lat: place().lat, lng: place().lng, ...filter, page }), {
    rows: data => data.list.data,
  })

  function narrow(change: Partial<typeof filter> = {}): void {
    Object.assign(filter, change, { shop_name: searchText.value.trim() })
    void shops.restart()
  }

  return { shops, filter, searchText, narrow }
}
