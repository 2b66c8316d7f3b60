import { ref, watch, type Ref } from 'vue'
import { usePage } from '@/runtime/stack/page-events'

/** A JSON value of the page that a reload brings back. Assign it as a whole. */
export function useKept<Value>(name: string, first: Value): Ref<Value> {
  const page = usePage()
  const value = ref(page.kept<Value>(name) ?? first) as Ref<Value>
  watch(value, latest => page.keep(name, latest))
  return value
}
