import { computed, reactive, ref } from 'vue'
import { rules } from '@/kavero/utils/validation'
import { router } from '@/router'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { onShow } from '@/runtime/stack/page-events'
import { useKept } from './useKept'

const mainland = '+86'

/** The calling code that the user picked last, on whichever page that was. Read again each time the page shows. */
export function useCallingCode() {
  const code = ref(mainland)
  /** The code belongs to a stored number, not to the last pick. */
  let isOwn = false
  /** Another one was picked in place of a stored number's own. */
  const isReplaced = useKept('calling-code-replaced', false)

  onShow(() => {
    if (isOwn) return
    code.value = getStorage('area_code') || mainland
    setStorage('area_code', code.value)
  })

  const isMainland = computed(() => code.value === mainland)
  /** What a number under this code looks like. */
  const check = computed(() => (isMainland.value ? rules.mobile : rules.otherMobile))

  /** A number as the server gets it, with its calling code in front. */
  const areaCodeMobile = (mobile: string): string => `${code.value}|${mobile}`

  /**
   * Takes over a stored number such as "+852|91234567": its code stays until another one is picked. Answers with the rest.
   * Numbers of the mainland may be stored without theirs.
   */
  function split(stored: string): string {
    const [mobile = '', own = rules.mobile(mobile) ? '' : mainland] = stored.split('|').reverse()
    if (own && !isReplaced.value) {
      code.value = own
      isOwn = true
    }
    return mobile
  }

  function pick(): void {
    // Whoever leaves the picker without a choice keeps the number's own code.
    if (isOwn) {
      setStorage('area_code', code.value)
      isReplaced.value = true
    }
    isOwn = false
    void router.push('/pages/user/phone/select_phone')
  }

  return reactive({ code, isMainland, check, areaCodeMobile, split, pick })
}

export type CallingCode = ReturnType<typeof useCallingCode>
