import { reactive, ref } from 'vue'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import { useBusy } from './useBusy'
import { useNextStep } from './useNextStep'

/** Coupons that can be taken where they are shown. */
export function useCouponOffer() {
  const { busy, run } = useBusy()
  const next = useNextStep()
  const taken = ref<ServerNumber[]>([])

  const take = (id: ServerNumber): Promise<void> =>
    run(async () => {
      const { code, msg } = await $http('coupons.get', { id }, '领取中...')
      if (code !== 1) return
      taken.value.push(id)
      next.say(msg || '领取成功')
    })

  return reactive({ busy, taken, take })
}
