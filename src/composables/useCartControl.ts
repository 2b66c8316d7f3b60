import { computed, reactive, ref, shallowRef } from 'vue'
import { $http } from '@/kavero/request'
import { useCartStore } from '@/kavero/store/cart'
import { $noMultipleClicks } from '@/kavero/utils/filter'
import { hasSpecs, limitNotice, purchaseLimit } from '@/kavero/utils/goods'
import { openGoods } from '@/kavero/utils/open-goods'
import type { GoodsInfo } from '@/records/goods'
import { showModal, showToast } from '@/runtime/screen/feedback'
import { useBusy } from './useBusy'
import { useNextStep } from './useNextStep'

/** Asks before a line leaves the cart. */
export async function removeFromCart(lineId: number | string): Promise<void> {
  const { confirm } = await showModal({ title: '删除提示', content: '是否确认从购物车中删除此商品?' })
  if (confirm) await useCartStore().changeCartList({ ids: [lineId], art: 'delete' })
}

/**
 * What a goods card does with the cart. The quantities live in the cart store, so all cards of a goods agree.
 * The component <cart-control> draws it; a card with buttons of its own takes this.
 */
export function useCartControl(goods: () => GoodsInfo) {
  const cart = useCartStore()
  const { busy, run } = useBusy()
  const next = useNextStep()
  const showSku = ref(false)
  const goodsInfo = shallowRef<GoodsInfo>()

  const spec = computed(() => goods().sku_price?.[0])
  const stock = computed(() => Number(spec.value?.stock ?? 0))
  /** Goods with several specs can have several lines: their card always offers to choose. */
  const line = computed(() => (hasSpecs(goods()) ? undefined : cart.checkCart[goods().id]))
  const quantity = computed(() => Number(line.value?.num ?? 0))

  async function addCart(): Promise<void> {
    if (!spec.value) return
    const { goods_id, id, price } = spec.value
    const list = [{ goods_id, goods_num: 1, sku_price_id: id, goods_price: price }]
    const { code, msg } = await cart.addCartGoods({ list, from: 'goods' })
    if (code === 1) next.say(msg)
  }

  /** Opens the spec popup with the goods' full record. */
  async function selSku(): Promise<void> {
    goodsInfo.value = undefined
    const { code, data } = await $http('goods.detail', { id: goods().id })
    if (code !== 1) return
    goodsInfo.value = data
    showSku.value = true
  }

  /** The cart button. Goods of a promotion are bought on their own page. */
  async function press(): Promise<void> {
    if (!hasSpecs(goods()) && stock.value <= 0) showToast('库存不足')
    else if (goods().activity_type) await openGoods(goods())
    else await run(hasSpecs(goods()) ? selSku : addCart)
  }

  /** Answers whether the server took the new quantity; 0 asks whether the goods should go. */
  async function changeNum(count: number): Promise<boolean> {
    if (!line.value || count === quantity.value) return false
    if (count === 0) {
      await removeFromCart(line.value.cartOrderId)
      return false
    }
    const limit = purchaseLimit(goods())
    if (limit && count > quantity.value && count >= limit) showToast(limitNotice(limit))
    const { code } = await cart.changeCartList({ ids: [line.value.cartOrderId], goodsNum: count, art: 'change' })
    if (code !== 1) void cart.getCartList()
    return code === 1
  }

  return reactive({ busy, quantity, stock, showSku, goodsInfo, changeNum, press: () => $noMultipleClicks(press) })
}
