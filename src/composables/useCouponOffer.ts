import { reactive, ref, watch } from 'vue'
import { $http } from '@/kavero/request'
import { useUserStore } from '@/kavero/store/user'
import type { ServerNumber } from '@/records/reply'
import { useBusy } from './useBusy'
import { useNextStep } from './useNextStep'

/** Coupons that can be taken where they are shown. `take` tells whether the person has got it. */
export function useCouponOffer() {
  const { busy, run } = useBusy()
  const next = useNextStep()
  const user = useUserStore()
  const taken = ref<ServerNumber[]>([])
  // The tabs outlive an account.
  watch(() => user.userInfo.id, () => (taken.value = []))

  const take = (id: ServerNumber): Promise<boolean | undefined> =>
    run(async () => {
      const { code, msg } = await $http('coupons.get', { id }, '领取中...')
      if (code !== 1) return false
      taken.value.push(id)
      next.say(msg || '领取成功')
      return true
    })

  return reactive({ busy, taken, take })
}
