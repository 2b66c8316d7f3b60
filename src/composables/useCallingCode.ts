import { computed, reactive, ref } from 'vue'
import { router } from '@/router'
import { onShow } from '@/runtime/page-events'
import { getStorage, setStorage } from '@/runtime/storage'

const mainland = '+86'

/** The calling code that the user picked last, on whichever page that was. Read again each time the page shows. */
export function useCallingCode() {
  const code = ref(mainland)

  onShow(() => {
    code.value = getStorage('area_code') || mainland
    setStorage('area_code', code.value)
  })

  const isMainland = computed(() => code.value === mainland)

  /** A number as the server gets it, with its calling code in front. */
  const areaCodeMobile = (mobile: string): string => `${code.value}|${mobile}`

  const pick = (): void => void router.push('/pages/user/phone/select_phone')

  return reactive({ code, isMainland, areaCodeMobile, pick })
}

export type CallingCode = ReturnType<typeof useCallingCode>
