import { useNextStep } from '@/composables/useNextStep'
import { useRecord } from '@/composables/useRecord'
import { useTimeout } from '@/composables/useTimeout'
import { $http, unasked } from '@/kavero/request'
import { isLost, isOn, type ApiReply, type ServerNumber } from '@/records/reply'

/** The restaurant that heads the desk and the hub, and its switch. */
export function useRestaurant(shop_id: ServerNumber) {
  const next = useNextStep()
  const after = useTimeout()
  let latestAnswer: Promise<ApiReply> | undefined
  // The editors lead back here, and the switch may have been moved elsewhere.
  const record = useRecord(() => (latestAnswer = $http('take.shop_info', { shop_id })), { loads: 'onShow' })

  /** The server is told no state: it turns over the one that it has, so only it can say what holds afterwards. */
  async function setOpen(isOpen: boolean): Promise<unknown> {
    const isUpToDate = (await latestAnswer)?.code === 1 || (await record.load())
    if (!isUpToDate || (record.data && isOn(record.data.shop.open_status) === isOpen)) return
    const reply = await $http('take.open_status_set', { shop_id })
    if (isLost(reply)) return unasked(record.restart)
    if (reply.code !== 1 || !record.data) return unasked(record.load)
    record.put({ shop: { ...record.data.shop, open_status: Number(isOpen) } })
    next.say(reply.msg)
    after(1500, () => void unasked(record.load))
  }

  return { record, setOpen }
}
