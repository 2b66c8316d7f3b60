import { useAiQuota } from '@/composables/useAiQuota'
import { $http } from '@/kavero/request'
import { isLost, type ApiReply, type ServerNumber } from '@/records/reply'
import { usePage } from '@/runtime/page-events'

interface DrawingOrder {
  size: ServerNumber
  style: ServerNumber
  prompt: string
}

/** Orders a drawing. Each costs a use: after a lost answer, the same order is looked for among the user's works first. */
export function useDrawOnce() {
  const page = usePage()
  const hasUsesLeft = useAiQuota()

  return async function drawOnce(order: DrawingOrder): Promise<ApiReply<ServerNumber> | undefined> {
    if (page.kept('unconfirmed') === JSON.stringify(order)) {
      const works = await $http('user.draw_log', { type: 2, page: 1 })
      if (works.code !== 1) return undefined
      page.keep('unconfirmed', undefined)
      const newest = works.data[0]?.data[0]
      const isNew = newest?.title === order.prompt && String(newest.id) !== page.kept('lastDrawn')
      if (isNew) return remember({ ...works, data: newest.id })
    }
    if (!(await hasUsesLeft())) return undefined
    const reply = await $http('user.pelio_draw', { ...order })
    page.keep('unconfirmed', isLost(reply) ? JSON.stringify(order) : undefined)
    return remember(reply)
  }

  function remember(reply: ApiReply<ServerNumber>): ApiReply<ServerNumber> {
    if (reply.code === 1) page.keep('lastDrawn', String(reply.data))
    return reply
  }
}
