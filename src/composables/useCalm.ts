import { onMounted, readonly, ref, type Ref } from 'vue'
import { lineIsFree } from '@/kavero/request'
import { whenIdle } from '@/runtime/device/app-events'
import { useTimeout } from './useTimeout'

/** An answer that doesn't come holds nothing up for longer. */
const patience = 2000

/** Turns true when what the page asked for first is on the screen: time for everything that can wait. */
export function useCalm(): Readonly<Ref<boolean>> {
  const isCalm = ref(false)
  const after = useTimeout()
  const calmDown = (): void => void (isCalm.value = true)

  onMounted(async () => {
    after(patience, calmDown)
    await lineIsFree()
    whenIdle(calmDown)
  })
  return readonly(isCalm)
}
