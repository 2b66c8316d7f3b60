import { showToast } from '@/runtime/screen/feedback'
import type { Target } from '@/runtime/stack/address'
import { usePage } from '@/runtime/stack/page-events'
import { useTimeout } from './useTimeout'

const timeToRead = 1500

/**
 * What follows an answer: a word, time to read it, and the next page. None of it happens over a page that the person has moved
 * to since. Await a step inside `useBusy`, `useForm` or `usePayFlow`, and the button stays busy until the page has gone.
 */
export function useNextStep() {
  const page = usePage()
  const after = useTimeout()

  function say(word: string): void {
    if (word && page.isInFront()) showToast(word)
  }

  /** Without a word there is nothing to wait for, unless a time is given. */
  async function run(action: () => unknown, word = '', milliseconds = word ? timeToRead : 0): Promise<void> {
    if (!page.isInFront()) return
    say(word)
    if (milliseconds > 0) await new Promise<void>(resolve => after(milliseconds, resolve))
    if (page.isInFront()) await action()
  }

  return {
    say,
    run,
    close: (word?: string, milliseconds?: number) => run(() => page.close(), word, milliseconds),
    open: (target: string | Target, word?: string, milliseconds?: number) => run(() => page.open(target), word, milliseconds),
    replace: (target: string | Target, word?: string, milliseconds?: number) => run(() => page.replace(target), word, milliseconds),
  }
}
