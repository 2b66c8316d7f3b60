import { reactive, ref, shallowRef } from 'vue'
import { useBusy } from '@/composables/useBusy'
import { useInterval } from '@/composables/useInterval'
import { useRecord } from '@/composables/useRecord'
import { useTimeout } from '@/composables/useTimeout'
import { $http } from '@/kavero/request'
import { isLost, type ServerNumber } from '@/records/reply'
import type { RiderTrack, TakeOrderRecord } from '@/records/takeaway'
import { onHide, usePage } from '@/runtime/stack/page-events'
import { isTracked } from './order-rules'

const deliveryOver = 10

/** An order, read each time its page shows, and its rider, who is followed for as long as the page is in view. */
export function useTrackedOrder(order_id: ServerNumber) {
  const page = usePage()
  const after = useTimeout()
  const order = useRecord(() => $http('take.order_detail', { order_id }), { loads: 'onShow', arrived: follow })
  const track = shallowRef<RiderTrack>()
  /** False after a refusal: the texts stay, but nobody stands on the map. */
  const isLocated = ref(false)
  const poll = useInterval(locate, 5000, { atOnce: false })
  // On a slow line a turn is left out, so that no old position overtakes a newer one.
  const { run } = useBusy()
  /** The order can lag behind its rider; the end of the ride counts once for each visit. */
  let isOver = false

  function follow(record: TakeOrderRecord): void {
    if (isTracked(record) && !isOver) poll.start()
    else poll.stop()
    if (isTracked(record) && page.isInFront()) void locate()
  }

  function locate(): Promise<void> {
    return run(async () => {
      const reply = await $http('take.delivery_order_detail', { order_code: order.data?.delivery_order_code })
      if (!isLost(reply)) isLocated.value = reply.code === 1
      if (reply.code !== 1) return
      track.value = reply.data
      if (Number(reply.data.state) !== deliveryOver || isOver || !page.isInFront()) return
      isOver = true
      poll.stop()
      after(2000, () => void order.load())
    })
  }

  onHide(() => void (isOver = false))

  return { order, rider: reactive({ track, isLocated, locate }) }
}
