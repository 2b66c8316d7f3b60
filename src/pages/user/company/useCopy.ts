import { useNextStep } from '@/composables/useNextStep'
import { copyText } from '@/runtime/device'

/** Copies a text, and says so once it is on the clipboard. */
export function useCopy() {
  const next = useNextStep()
  return async (text: string): Promise<void> => {
    if (await copyText(text)) next.say('已复制到剪切板')
  }
}
