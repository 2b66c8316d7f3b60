import { onScopeDispose } from 'vue'

/** Acts once, when a burst of calls is over. */
export function useDebounce(action: () => void, milliseconds = 250): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  return () => {
    clearTimeout(timer)
    timer = setTimeout(action, milliseconds)
  }
}
