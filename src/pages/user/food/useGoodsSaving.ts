import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import { compare } from '@/kavero/utils/decimal'
import type { LocalGoodsForm } from '@/records/local-shop'
import { isLost, type ApiReply } from '@/records/reply'
import { emitEvent } from '@/runtime/bus'
import { showToast } from '@/runtime/feedback'
import { usePage } from '@/runtime/page-events'
import { returnTo } from '@/runtime/pages'
import { goodsManagement } from '../shop/back-office'
import { goodsProblem } from './goods-forms'

/** What the editors of dishes and set meals hand to their form's `submit`. */
export function useGoodsSaving(goods: LocalGoodsForm, loadingText: string) {
  const page = usePage()
  const next = useNextStep()

  /** Answers with nothing where the new goods are not on the server. */
  async function findAdded(): Promise<ApiReply | undefined> {
    const reply = await $http('user.goods_list', { goods_type: goods.goods_type, status: 'up', page: 1 }, loadingText)
    if (reply.code !== 1) return reply
    const isThere = reply.data.list.data.some(({ title, price }) => title === goods.title.trim() && compare(price, '=', goods.price))
    return isThere ? { ...reply, msg: '添加成功' } : undefined
  }

  /** New goods whose answer was lost are looked for before they are sent again. */
  async function send(): Promise<ApiReply | void> {
    const problem = goodsProblem(goods)
    if (problem) return showToast(problem)
    const reply = (page.kept('lost') ? await findAdded() : undefined) ?? (await $http('user.addgoods', { ...goods }, loadingText))
    if (isLost(reply) && !goods.id) page.keep('lost', true)
    return reply
  }

  function leave(word: string): Promise<void> {
    emitEvent('LOCAL_GOODS_SAVED')
    return next.run(() => returnTo(goodsManagement), word, 2000)
  }

  return { send, leave }
}
