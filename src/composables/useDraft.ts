import { ref, watch, type Ref } from 'vue'
import { usePage } from '@/runtime/stack/page-events'

/** The text in a chat's field. A reload brings it back. */
export function useDraft(): Ref<string> {
  const page = usePage()
  const draft = ref(page.kept<string>('draft') ?? '')
  watch(draft, text => page.keep('draft', text || undefined))
  return draft
}
