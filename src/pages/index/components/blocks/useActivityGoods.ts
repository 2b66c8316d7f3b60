/*
 * Fetches the goods of one promotion for a block on the page. Nothing is requested until the block
 * calls `load`, which fills the shared state and also returns the whole offer, or `undefined` when
 * the reply's code isn't 1.
 */
import { reactive, ref, shallowRef } from 'vue'
import { $http } from '@/kavero/request'
import type { ActivityOffer, GoodsInfo } from '@/records/goods'
import type { ServerNumber } from '@/records/reply'

/** The goods of a promotion. Its block hides itself when the server knows of none. */
export function useActivityGoods(activityId: ServerNumber | undefined) {
  const goodsList = shallowRef<GoodsInfo[]>([])
  const showActivity = ref(true)
  const isLoading = ref(true)

  async function load(): Promise<ActivityOffer | undefined> {
    const { code, data } = await $http('goods.activity', { activity_id: activityId, need_buyer: 1 })
    isLoading.value = false
    showActivity.value = code === 1
    if (code !== 1) return undefined
    goodsList.value = data.goods.data
    return data
  }

  // `reactive` unwraps the refs, so users read `goodsList` without `.value`.
  return reactive({ goodsList, showActivity, isLoading, load })
}

export type ActivityGoods = ReturnType<typeof useActivityGoods>
