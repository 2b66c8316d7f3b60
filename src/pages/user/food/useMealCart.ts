/*
 * Puts set meals into the cart through the server and gives pages a live count taken from the
 * shared store.
 */
import { computed, reactive } from 'vue'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import { useCartStore } from '@/kavero/store/cart'
import type { ServerNumber } from '@/records/reply'
import { onShow } from '@/runtime/stack/page-events'

/** The cart, for the pages from which set meals go into it. */
export function useMealCart() {
  const store = useCartStore()
  const next = useNextStep()

  async function add(goods_id: ServerNumber): Promise<void> {
    const { code } = await $http('shops.care', { goods_id })
    if (code === 1) next.say('添加成功')
    // The count is fetched anew after a refusal too; only a code of 1 brings the word of success.
    await store.chageShopNum()
  }

  onShow(() => void store.chageShopNum())
  return reactive({ count: computed(() => Number(store.shopCartNum) || 0), add })
}
