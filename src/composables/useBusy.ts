import { ref } from 'vue'

/** Guards an action that must not run twice at once: creating, paying, sending. */
export function useBusy() {
  const busy = ref(false)

  /** Runs the action, or nothing while an earlier one is still under way. */
  async function run<Result>(action: () => Promise<Result>): Promise<Result | undefined> {
    if (busy.value) return undefined
    busy.value = true
    try {
      return await action()
    } finally {
      busy.value = false
    }
  }

  return { busy, run }
}
