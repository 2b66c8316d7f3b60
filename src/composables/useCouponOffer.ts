import { reactive, ref } from 'vue'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import { showToast } from '@/runtime/feedback'
import { useBusy } from './useBusy'

/** Coupons that can be taken where they are shown. */
export function useCouponOffer() {
  const { busy, run } = useBusy()
  const taken = ref<ServerNumber[]>([])

  const take = (id: ServerNumber): Promise<void> =>
    run(async () => {
      const { code, msg } = await $http('coupons.get', { id }, '领取中...')
      if (code !== 1) return
      taken.value.push(id)
      showToast(msg || '领取成功')
    })

  return reactive({ busy, taken, take })
}
