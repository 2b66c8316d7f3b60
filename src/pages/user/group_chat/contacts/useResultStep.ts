import { useNextStep } from '@/composables/useNextStep'
import type { Target } from '@/runtime/stack/address'
import { returnTo } from '@/runtime/stack/pages'

export const timeToRead = 1000

/** After a change: a word, and a second later the page that shows the result. That page loads anew when it shows. */
export function useResultStep(): (word: string, target: Target) => Promise<void> {
  const next = useNextStep()
  return (word, target) => next.run(() => returnTo(target), word, timeToRead)
}
