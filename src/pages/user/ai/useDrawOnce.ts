import { useAddOnce } from '@/composables/useAddOnce'
import { useAiQuota } from '@/composables/useAiQuota'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'

interface DrawingOrder {
  size: ServerNumber
  style: ServerNumber
  prompt: string
}

/** Orders a drawing, and answers with its id. Each costs a use: after a lost answer, it is looked for among the user's works first. */
export function useDrawOnce() {
  const addOnce = useAddOnce()
  const hasUsesLeft = useAiQuota()

  return (order: DrawingOrder) =>
    addOnce({
      values: order,
      add: async () => ((await hasUsesLeft()) ? $http('user.pelio_draw', { ...order }) : { code: 0, msg: '', data: null }),
      list: () => $http('user.draw_log', { type: 2, page: 1 }, '', false),
      // The newest work comes first.
      rows: ([works]) => works?.data ?? [],
      isAlike: ({ title }) => title === order.prompt,
    })
}
