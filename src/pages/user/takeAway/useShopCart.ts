import { reactive, ref } from 'vue'
import { until } from '@/composables/until'
import { useNextStep } from '@/composables/useNextStep'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { TakeCartItem } from '@/records/takeaway'
import { onShow } from '@/runtime/page-events'

/**
 * A shop's menu and the cart that the server keeps for it. Counts are sent as a whole, reckoned from those that show, so a dish
 * takes no further change before its new count has been read.
 */
export function useShopCart(shop_id: ServerNumber) {
  const next = useNextStep()
  const menu = useRecord(() => $http('take.takeaway_goods', { shop_id }), { loads: 'byHand' })
  const contents = useRecord(() => $http('take.cart', { shop_id }), { loads: 'byHand' })
  const changing = reactive(new Set<string>())
  const runningReads = ref(0)

  /** A later read drops the answers of an earlier one, so the counts are new only when the last has ended. */
  async function read(): Promise<void> {
    runningReads.value++
    await Promise.all([menu.load(), contents.load()])
    runningReads.value--
    await until(() => runningReads.value === 0)
  }

  const isChanging = (goodsId: ServerNumber): boolean => changing.has(String(goodsId))

  async function setCount({ goods_id, sku_price_id }: Omit<TakeCartItem, 'goods_num'>, goods_num: number): Promise<void> {
    if (isChanging(goods_id)) return
    changing.add(String(goods_id))
    const goods_list = [{ goods_id, goods_num, shop_id, sku_price_id }]
    const { code, msg } = await $http('take.cart_add', { shop_id, from: 'takeaway', goods_list })
    if (code === 1) next.say(msg)
    await read()
    changing.delete(String(goods_id))
  }

  onShow(read)

  return { menu, contents, isChanging, setCount, changesHold: () => until(() => changing.size === 0) }
}

export type ShopCart = ReturnType<typeof useShopCart>
