import { useAddOnce } from '@/composables/useAddOnce'
import { useNextStep } from '@/composables/useNextStep'
import type { LoadedRecord } from '@/composables/useRecord'
import { $http, asTheyCame } from '@/kavero/request'
import { compare } from '@/kavero/utils/decimal'
import type { LocalGoodsDetail, LocalGoodsForm } from '@/records/local-shop'
import type { ApiReply } from '@/records/reply'
import { emitEvent } from '@/runtime/device/bus'
import { showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { frontPage, pageStack, passOver, returnTo } from '@/runtime/stack/pages'
import { dishPicker, goodsManagement } from '../shop/back-office'
import { goodsProblem } from './goods-forms'

/** What the editors of dishes and set meals hand to their form's `submit`. */
export function useGoodsSaving(goods: LocalGoodsForm, loadingText: string, stored?: LoadedRecord<LocalGoodsDetail>) {
  const page = usePage()
  const addOnce = useAddOnce()
  const next = useNextStep()

  const store = () => $http('user.addgoods', asTheyCame(goods, stored?.data), loadingText)

  async function send(): Promise<ApiReply | void> {
    const problem = goodsProblem(goods)
    if (problem) return showToast(problem)
    if (goods.id) return store()
    return addOnce({
      to: goods.goods_type,
      values: goods,
      add: store,
      list: page => $http('user.goods_list', { goods_type: goods.goods_type, status: 'up', page }, '', false),
      rows: ({ list }) => list,
      isAlike: ({ title, price }) => title === goods.title.trim() && compare(price, '=', goods.price),
    })
  }

  /** Beneath the dish picker a set meal waits unsaved, which the way to the goods would close. */
  function leave(word: string): Promise<void> {
    const isOverPicker = goods.goods_type === 1 && pageStack().at(-2)?.route === dishPicker
    // The picker and the editors beneath a saved set meal have its old dishes and price.
    if (goods.goods_type === 2 && page.isInFront()) {
      passOver(beneath => beneath !== frontPage() && [page.route, dishPicker].includes(beneath.route))
    }
    emitEvent('LOCAL_GOODS_SAVED')
    return next.run(() => returnTo(isOverPicker ? dishPicker : goodsManagement), word, 2000)
  }

  return { send, leave }
}
