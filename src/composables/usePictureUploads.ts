import { inject, onScopeDispose, shallowReactive } from 'vue'
import { pageKey } from '@/runtime/stack/page-events'

export type UploadState = 'uploading' | 'done' | 'failed'

const uploaders = shallowReactive(new Map<() => UploadState[], unknown>())

/** Whatever uploads pictures tells its page how they stand, so that no form is sent without them. */
export function reportUploads(states: () => UploadState[]): void {
  uploaders.set(states, inject(pageKey, undefined))
  onScopeDispose(() => uploaders.delete(states))
}

/** Answers whether any picture of this page is in a state. */
export function usePictureUploads(): (state: UploadState) => boolean {
  const page = inject(pageKey, undefined)
  return state => [...uploaders].some(([states, owner]) => owner === page && states().includes(state))
}
