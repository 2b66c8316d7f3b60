import { reactive, ref } from 'vue'
import { until } from '@/composables/until'
import { useNextStep } from '@/composables/useNextStep'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { TakeCartItem } from '@/records/takeaway'
import { onShow } from '@/runtime/stack/page-events'

/** The two lists that show a dish's count. */
type Source = 'menu' | 'contents'

/**
 * A shop's menu and the cart that the server keeps for it. Counts are sent as a whole, reckoned from those that show, so a dish
 * takes no further change before its new count has been read.
 */
export function useShopCart(shop_id: ServerNumber) {
  const next = useNextStep()
  /** The dishes whose count may have changed since the list last arrived. */
  const unread = { menu: new Set<string>(), contents: new Set<string>() }
  const menu = useRecord(() => $http('take.takeaway_goods', { shop_id }), { loads: 'byHand', arrived: () => unread.menu.clear() })
  const contents = useRecord(() => $http('take.cart', { shop_id }), { loads: 'byHand', arrived: () => unread.contents.clear() })
  const changing = reactive(new Set<string>())
  const runningReads = ref(0)

  /** A later read drops the answers of an earlier one, so the counts are new only when the last has ended. */
  async function read(doubtfulIds: string[] = []): Promise<void> {
    for (const ids of Object.values(unread)) doubtfulIds.forEach(id => ids.add(id))
    runningReads.value++
    await Promise.all([menu.load(), contents.load()])
    runningReads.value--
    await until(() => runningReads.value === 0)
  }

  /** Nothing while the server doesn't tell. */
  async function countIn(source: Source, id: string): Promise<number | undefined> {
    if (unread[source].has(id)) await read()
    if (unread[source].has(id)) return undefined
    if (source === 'contents') return contents.data?.cart_list.find(({ goods_id }) => String(goods_id) === id)?.goods_num ?? 0
    return menu.data?.list.flatMap(({ goods }) => goods).find(dish => String(dish.id) === id)?.cart_num
  }

  const isChanging = (goodsId: ServerNumber): boolean => changing.has(String(goodsId))

  /** One portion more, or one less. */
  async function change(source: Source, { goods_id, sku_price_id }: Omit<TakeCartItem, 'goods_num'>, step: 1 | -1): Promise<void> {
    const id = String(goods_id)
    if (changing.has(id)) return
    changing.add(id)
    const count = await countIn(source, id)
    if (count !== undefined && count + step >= 0) {
      const goods_list = [{ goods_id, goods_num: count + step, shop_id, sku_price_id }]
      const { code, msg } = await $http('take.cart_add', { shop_id, from: 'takeaway', goods_list })
      if (code === 1) next.say(msg)
      await read([id])
    }
    changing.delete(id)
  }

  // An order may have emptied the cart meanwhile.
  onShow(() => read(contents.data?.cart_list.map(({ goods_id }) => String(goods_id))))

  return { menu, contents, isChanging, change, changesHold: () => until(() => changing.size === 0) }
}

export type ShopCart = ReturnType<typeof useShopCart>
