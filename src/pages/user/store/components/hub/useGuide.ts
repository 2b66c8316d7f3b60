import { reactive, ref } from 'vue'
import { useBackToClose } from '@/composables/useBackToClose'
import { useTimeout } from '@/composables/useTimeout'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { onHide, onShow, usePage } from '@/runtime/stack/page-events'

export const lastStep = 3

/** The hub's tour for a new owner. It comes back each time the hub shows, until it has been followed to its end. */
export function useGuide() {
  const page = usePage()
  const after = useTimeout()
  /** 0: no tour. */
  const step = ref(0)
  let visit = 0

  function leave(): void {
    visit++
    step.value = 0
  }

  function goOn(): void {
    if (step.value < lastStep) return void step.value++
    setStorage('showInputModal2', 1)
    leave()
  }

  onShow(() => {
    if (getStorage('showInputModal2')) return
    const thisVisit = ++visit
    after(0, () => page.scrollTo(300, true))
    after(1500, () => void (visit === thisVisit && (step.value = 1)))
  })
  onHide(leave)
  useBackToClose(() => step.value, leave)

  return reactive({ step, goOn, leave })
}
