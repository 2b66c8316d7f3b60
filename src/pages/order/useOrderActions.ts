/*
 * Gives the order buttons one function: it takes a code and an order, finds the code's entry in a
 * table and runs it through `run`. An entry sends a request, opens a page with an id from the
 * order in its query, or, for parcels, does first the one and then the other. `gone` is called
 * only when a cancel or delete was answered with code 1.
 */
import { useBusy } from '@/composables/useBusy'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import type { OrderCode } from '@/kavero/utils/order'
import type { OrderExtra } from '@/records/order'
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { showModal } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'

/** What the buttons need to know of an order. */
interface ActionOrder {
  id: ServerNumber
  ext_arr?: OrderExtra | null
  /** Its first goods. */
  goods_id?: ServerNumber
}

/** What the buttons of an order do, in the list and on its own page. `gone` hears of an order cancelled or deleted. */
export function useOrderActions(gone: () => unknown) {
  const page = usePage()
  const next = useNextStep()
  const { run } = useBusy()

  const actions: Record<OrderCode, (order: ActionOrder) => Promise<unknown>> = {
    async cancel({ id }) {
      if ((await $http('order.cancel', { id }, '取消中...')).code === 1) gone()
    },

    async delete({ id }) {
      const { confirm } = await showModal({ title: '删除订单', content: '确定要删除这个订单么？', confirmText: '删除' })
      // `&&` stops at a false `confirm`, so nothing is sent unless the dialog was confirmed.
      if (confirm && (await $http('order.deleteOrder', { id })).code === 1) gone()
    },

    async express({ id }) {
      const { code, data } = await $http('order.expressList', { order_id: id })
      if (code !== 1) return
      // `data[0]!` below relies on this case coming first: 0 parcels give a message, 2 or more
      // open the list, and exactly 1 opens that parcel by its id.
      if (data.length === 0) next.say('暂无包裹~')
      else if (data.length > 1) await page.open({ path: '/pages/order/express/express-list', query: { orderId: id } })
      else await page.open({ path: '/pages/order/express/express-detail', query: { orderId: id, expressId: data[0]!.id } })
    },

    pay: ({ id }) => router.push({ path: '/pages/order/payment/method', query: { orderId: id } }),
    groupon: ({ ext_arr }) => router.push({ path: '/pages/activity/groupon/detail', query: { id: ext_arr?.groupon_id } }),
    groupon_shequ: ({ goods_id }) => router.push({ path: '/pages/goods/detail', query: { id: goods_id } }),
  }

  return (code: OrderCode, order: ActionOrder) => run(() => actions[code](order))
}
